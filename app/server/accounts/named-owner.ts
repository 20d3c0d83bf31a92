// Whoever types wrong codes all day uses up the attempts of his address, and a school is one address. A player who says his
// name too needs none of them: to find the code of one certain player by guessing is hopeless, while thousands of accounts
// make it thousands of times easier to find somebody's.
import type { Exchange, ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hashToken, hashTokenLegacy, hmac } from "../state/server-secret.ts";
import { isAnybodys, normalizePseudo } from "./player-names.ts";
import { normalizedRecoveryCode } from "./recovery-codes.ts";

/** Shorter ones, of very old accounts, can be guessed. */
const LONG_CODE = 8;

/**
 * Beside one name, for as long as an index lives. A server answers so many in a second, and a help code has six signs only; but
 * somebody who tries with the names of his whole class must not get there. After that it takes an attempt again.
 */
const MOST_MISSES = 20_000;

interface Index {
  madeAt: number;
  /** By what the account holds of its code. */
  owners: Map<unknown, string>;
  /** Everybody who has one. */
  players: string[];
  /** Names share these places by their hash: invented ones do not fill the memory. */
  misses: Uint16Array;
}

/** A younger code comes in with an attempt. */
const INDEX_LIFE_MS = 300_000;
const indexes = new WeakMap<ServerContext["rankings"], Index>();

/** A walk over all accounts for each attempt would hold up everybody. */
function indexOf({ rankings, now }: ServerContext): Index {
  const known = indexes.get(rankings);
  if (known && Math.abs(now() - known.madeAt) < INDEX_LIFE_MS) return known;
  const index: Index = { madeAt: now(), owners: new Map(), players: [], misses: new Uint16Array(2 ** 16) };
  for (const [playerId, entry] of rankings) {
    const held = entry?.recoveryHash || entry?.recoveryCode;
    if (held) index.owners.set(held, playerId);
  }
  index.players = [...index.owners.values()];
  indexes.set(rankings, index);
  return index;
}

function ownerOfCode(server: ServerContext, code: string): string {
  if (code.length < LONG_CODE) return "";
  const { owners } = indexOf(server);
  const forms = [hashToken(server, code), hashTokenLegacy(code), code];
  const playerId = forms.map((form) => owners.get(form)).find(Boolean) ?? "";
  // He may have got another code since.
  const { recoveryHash, recoveryCode } = server.rankings.peek(playerId) ?? {};
  return forms.includes(String(recoveryHash || recoveryCode)) ? playerId : "";
}

/** Without accents, capitals, blanks and hyphens, which are easily forgotten. */
const plainName = (name: unknown): string =>
  normalizePseudo(name)
    .normalize("NFD")
    .replace(/[\p{M}\p{P}\p{Z}]/gu, "");

const isNamed = ({ playerName, _syncedProfile: profile }: AccountEntry, typed: string): boolean =>
  [playerName, profile?.onlinePseudo, profile?.studentName]
    .map((name) => plainName(name) === typed && !isAnybodys(normalizePseudo(name)))
    .includes(true);

/** The account that the request opens, when it names its player beside the code. */
export function namedOwner({ server, path, body }: Exchange): string | undefined {
  const typed = plainName(body["playerName"]);
  if (!typed) return;
  const { misses, players } = indexOf(server);
  const place = Number.parseInt(hmac(server, typed).slice(0, 4), 16);
  if (misses[place]! >= MOST_MISSES) return;
  const playerId =
    path === "/api/account/redeem-reset-code"
      ? server.teacherResetCodes.get(normalizedRecoveryCode(body["resetCode"], true))?.playerId
      : ownerOfCode(server, normalizedRecoveryCode(body["recoveryCode"]));
  // A refusal must take as long for a code that exists: whoever found one without its name would need a single attempt.
  const entry = server.rankings.peek(playerId || players[Math.floor(Math.random() * players.length)] || "");
  if (entry && isNamed(entry, typed) && playerId) return `account ${playerId}`;
  misses[place]!++;
  return;
}

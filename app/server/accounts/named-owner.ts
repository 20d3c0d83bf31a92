// Whoever types wrong codes all day uses up the attempts of his address, and a school is one address. A player who says his
// name too needs none of them: to find the code of one certain player by guessing is hopeless, while thousands of accounts
// make it thousands of times easier to find somebody's.
import type { Exchange, ServerContext } from "../server-context.ts";
import { hashToken, hashTokenLegacy } from "../state/server-secret.ts";
import { isAnybodys, normalizePseudo } from "./player-names.ts";
import { normalizedRecoveryCode, recoveryCodeTest } from "./recovery-codes.ts";

/** Shorter ones, of very old accounts, can be guessed. */
const LONG_CODE = 8;

/** With a first name that more players have, one would look for all of them at once. */
const MOST_NAMESAKES = 100;

interface Index {
  madeAt: number;
  /** By what the account holds of its code. */
  owners: Map<unknown, string>;
  firstNames: Map<unknown, number>;
}

/** A younger code comes in with an attempt. */
const INDEX_LIFE_MS = 300_000;
const indexes = new WeakMap<ServerContext["rankings"], Index>();

/** A walk over all accounts for each attempt would hold up everybody. */
function indexOf({ rankings, now }: ServerContext): Index {
  const known = indexes.get(rankings);
  if (known && Math.abs(now() - known.madeAt) < INDEX_LIFE_MS) return known;
  const index: Index = { madeAt: now(), owners: new Map(), firstNames: new Map() };
  for (const [playerId, entry] of rankings) {
    const held = entry?.recoveryHash || entry?.recoveryCode;
    if (held) index.owners.set(held, playerId);
    const firstName = entry?._syncedProfile?.studentName;
    if (firstName) index.firstNames.set(firstName, (index.firstNames.get(firstName) ?? 0) + 1);
  }
  indexes.set(rankings, index);
  return index;
}

function ownerOfCode(server: ServerContext, code: string): string | undefined {
  if (code.length < LONG_CODE) return;
  const { owners } = indexOf(server);
  const held = [hashToken(server, code), hashTokenLegacy(code), code].find((held) => owners.has(held));
  const playerId = owners.get(held) ?? "";
  const entry = server.rankings.peek(playerId);
  return entry && recoveryCodeTest(server, code)(entry) ? playerId : undefined;
}

/** Without accents, capitals and hyphens, which are easily forgotten. */
const plainName = (name: unknown): string =>
  normalizePseudo(name)
    .normalize("NFD")
    .replace(/[^\p{L}\d]/gu, "");

function isNamed(server: ServerContext, playerId: string, typed: string): boolean {
  const { playerName, _syncedProfile: { studentName, onlinePseudo } = {} } = server.rankings.peek(playerId) ?? {};
  const isTyped = (name: unknown) => plainName(name) === typed;
  return (
    [playerName, onlinePseudo].some((name) => isTyped(name) && !isAnybodys(normalizePseudo(name))) ||
    (isTyped(studentName) && (indexOf(server).firstNames.get(studentName) ?? 0) <= MOST_NAMESAKES)
  );
}

/** The account that the request opens, when it names its player beside the code. */
export function namedOwner({ server, path, body }: Exchange): string | undefined {
  const typed = plainName(body["playerName"]);
  if (!typed) return;
  const playerId =
    path === "/api/account/redeem-reset-code"
      ? server.teacherResetCodes.get(normalizedRecoveryCode(body["resetCode"], true))?.playerId
      : ownerOfCode(server, normalizedRecoveryCode(body["recoveryCode"]));
  return playerId && isNamed(server, playerId, typed) ? `account ${playerId}` : undefined;
}

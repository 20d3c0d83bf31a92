// Challenges as short codes that a friend types or scans. A code contains the level, the operation, the style, a seed and the
// score to beat.

import { levelOfRound } from "../catalogue/round-levels.ts";
import { LEVELS, type Niveau, OPERATIONS, type Operation, STYLES } from "../catalogue/tables.ts";
import { state } from "../game-state.ts";
import { runtimeUi } from "../language/runtime-texts.ts";
import { page } from "../page.ts";

export interface Challenge {
  niveau: Niveau;
  operation: Operation;
  style: string;
  seed: number;
  /** NaN when the code contains no score. */
  targetScore: number;
  /** The number of questions, if the score was made with fewer than the style has, as in a player's first game. */
  questions?: number;
}

// Codes store positions in these lists.
const OPERATION_IDS = OPERATIONS.map(({ id }) => id);
const STYLE_IDS = Object.keys(STYLES);

const base36 = (n: number) => n.toString(36).toUpperCase();

export function encodeChallengeCode(
  niveau: string,
  operation: Operation | null,
  style: string,
  seed: number,
  score: number,
  questions: number | null = null,
): string {
  const positions = [
    LEVELS.indexOf(niveau as Niveau),
    OPERATIONS.findIndex(({ id }) => id === operation),
    STYLE_IDS.indexOf(style),
  ];
  // Readers that do not know this last part ignore it.
  const length = questions ? `-${base36(questions)}` : "";
  return `D${positions.map(base36).join("")}-${base36(seed >>> 0)}-${base36(score)}${length}`;
}

const entryAt = <T>(ids: readonly T[], digit: string | undefined): T | undefined =>
  digit && /[0-9A-Z]/.test(digit) ? ids[Number.parseInt(digit, 36)] : undefined;

/** Reads the number at the start of a part of the code. */
const leadingNumber = (part: string) => Number.parseInt(/^[0-9A-Z]*/.exec(part)![0], 36);

export function decodeChallengeCode(text: unknown): Challenge | null {
  if (typeof text !== "string") return null;
  const code = text.replace(/\s/g, "").toUpperCase();
  if (!code.startsWith("D")) return null;
  const [game, seed, score, count = ""] = code.slice(1).split("-");
  if (game === undefined || seed === undefined || score === undefined) return null;
  const niveau = entryAt(LEVELS, game[0]);
  const operation = entryAt(OPERATION_IDS, game[1]);
  const style = entryAt(STYLE_IDS, game[2]);
  if (!niveau || !operation || !style) return null;
  const challenge = { niveau, operation, style, seed: leadingNumber(seed) >>> 0, targetScore: leadingNumber(score) };
  const questions = leadingNumber(count);
  // More questions than the style has are refused, because the score also counts in rankings.
  return questions && questions < (STYLES[style]?.questions ?? 0) ? { ...challenge, questions } : challenge;
}

/** A code for a game like the one just played, but with new questions. */
export function genererCodeDefi(): string {
  const [seed] = crypto.getRandomValues(new Uint32Array(1));
  const { niveau, operation, style, score, totalQuestions } = state;
  const questions = totalQuestions === STYLES[style ?? ""]?.questions ? null : totalQuestions;
  return encodeChallengeCode(levelOfRound(niveau ?? "", operation), operation, style ?? "", seed!, score, questions);
}

/** Starts the challenge whose code is typed on the screen. An invalid code is reported in its field. */
export function lancerDefiAmi(): void {
  const fields = ["welcomeChallengeCode", "onlineChallengeCode"]
    .map((id) => document.getElementById(id) as HTMLInputElement | null)
    .filter((field) => field !== null);
  const field = fields.find(({ value }) => value.trim()) ?? fields[0];
  const challenge = decodeChallengeCode(field?.value);
  field?.setCustomValidity(challenge ? "" : runtimeUi("Ce code n’est pas un défi valide."));
  if (challenge) playChallenge(challenge);
  else field?.reportValidity();
}

export function playChallenge({ niveau, operation, style, seed, targetScore, questions }: Challenge): void {
  if (page.verifierAccesJeuParental?.() === false) return;
  Object.assign(state, { niveau, operation, negatifs: false });
  const round = { id: "friend-challenge", seed, targetScore };
  page.choisirStyle?.(style, questions ? { round, totalQuestions: questions } : { round });
}

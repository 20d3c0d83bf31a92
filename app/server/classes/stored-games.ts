// Sanitises the games that a pupil's device has sent, before his teacher or parents get them. Only texts, numbers and booleans
// are kept: a value of another type could break the page that shows the whole class.
import { isStorageRecord, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { StoredGame } from "../../rules/replies/class-replies.ts";
import { shortText } from "../request/sanitize.ts";

/** Games and records use different names for these counts. */
const ALL = ["total", "totalQuestions", "played"];
const RIGHT = ["correct", "correctes"];
const NUMBERS = new Set([...ALL, ...RIGHT, "score", "best", "pct"]);
const MAX_ANSWERS = 100_000;

function plainValue(name: string, value: unknown): string | number | boolean | undefined {
  if (typeof value === "boolean") return value;
  if (typeof value !== "string" && typeof value !== "number") return;
  if (!NUMBERS.has(name))
    return typeof value === "string" ? shortText(value) : Number.isFinite(value) ? value : undefined;
  const number = Number(value);
  return Number.isFinite(number) ? number : undefined;
}

export function storedGame(sent: UnknownRecord): StoredGame {
  const game = new Map<string, string | number | boolean>();
  for (const [name, value] of Object.entries(sent)) {
    const plain = plainValue(name, value);
    if (plain !== undefined) game.set(name, plain);
  }
  const limit = (names: readonly string[], most: number) => {
    for (const name of names) if (game.has(name)) game.set(name, Math.min(Math.max(Number(game.get(name)), 0), most));
  };
  limit(ALL, MAX_ANSWERS);
  limit(RIGHT, Math.max(...ALL.map((name) => Number(game.get(name)) || 0)));
  return Object.fromEntries(game);
}

export const storedRecords = (sent: unknown): Record<string, StoredGame> | null =>
  isStorageRecord(sent)
    ? Object.fromEntries(
        Object.entries(recordOf(sent)).flatMap(([key, record]) =>
          isStorageRecord(record) ? [[key, storedGame(record)]] : [],
        ),
      )
    : null;

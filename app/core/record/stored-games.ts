// Repairs the games of a record when it is read, so that other code can rely on their fields.
import { isNumber, isStorageRecord, isText, type UnknownRecord } from "./record-shapes.ts";
import type { GameRecord, RecordEntry } from "./saved-data-types.ts";

const NUMBERS = [
  ...["score", "correctes", "total", "meilleurCombo", "tempsMoyen", "reponsesRapides", "viesRestantes"],
  ...["miroirReussies", "bossReussies", "bonusReussies", "streakDays", "xpGain", "_ascensionMaxLevelIdx"],
];
const TEXTS = [
  ...["niveau", "operation", "style", "date", "activityId", "rewardId"],
  ...["roomName", "teamName", "studentName"],
];

const FLAGS = ["negatifs", "schoolLevelFixed", "classChallengeSuccess", "allowChallengeProgress", "completed"];
/** No value of a real game is larger. */
const MOST = 1_000_000;

const isFigure = (value: unknown): value is number => isNumber(value) && value >= 0 && value <= MOST;

/** Repairs a game without copying it. Returns undefined if it is no longer known what was played or with which result. */
function repairGame(game: unknown): GameRecord | undefined {
  if (!isStorageRecord(game)) return;
  for (const name of NUMBERS) if (game[name] !== undefined && !isFigure(game[name])) repairNumber(game, name);
  for (const name of TEXTS) if (game[name] !== undefined && !isText(game[name])) delete game[name];
  // Games outside shared rounds contain null here. Deleting it from hundreds of games took most of the time of a read.
  if (game.sharedRoundId !== null && !isText(game.sharedRoundId)) delete game.sharedRoundId;
  for (const name of FLAGS) if (game[name] !== undefined && typeof game[name] !== "boolean") delete game[name];
  if (game.date !== undefined && Number.isNaN(Date.parse(game.date as string))) delete game.date;
  const { niveau, operation, total, correctes } = game;
  if (!niveau || !operation || total === undefined || correctes === undefined) return;
  game.style ??= "normal";
  game.score ??= 0;
  return game as GameRecord;
}

function repairNumber(game: UnknownRecord, name: string): void {
  const number = isText(game[name]) && game[name].trim() ? Number(game[name]) : undefined;
  if (isFigure(number)) game[name] = number;
  else delete game[name];
}

export const repairGames = (games: readonly unknown[]): GameRecord[] =>
  games.map(repairGame).filter((game) => game !== undefined);

/** Repairs the best games. They are stored like other games. */
export function repairBestGames(records: UnknownRecord): Record<string, RecordEntry> {
  for (const name in records) if (!repairGame(records[name])) delete records[name];
  return records as Record<string, RecordEntry>;
}

// A device serves several players in turn, and holds the record of one. What the others played today stays here, so that
// going and coming back brings nobody a second limit.
import { isStorageRecord, sectionOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { dayOfPlay, MINUTES, minutesPlayed } from "./played-minutes.ts";

const KEY = "tallyfox_played_today";

interface LeftBehind {
  day: string;
  /** By player. */
  minutes: Record<string, number>;
}

function read(day: string): LeftBehind {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(KEY) ?? "null");
    if (isStorageRecord(stored) && stored["day"] === day && isStorageRecord(stored["minutes"]))
      return stored as unknown as LeftBehind;
  } catch {
    // Nobody left anything.
  }
  return { day, minutes: {} };
}

function write(left: LeftBehind): void {
  try {
    localStorage.setItem(KEY, JSON.stringify(left));
  } catch {
    // The storage is full. The player's games of today still count once they are back.
  }
}

export const playedToday = (data: Readonly<SavedData>): number => {
  const today = dayOfPlay(data);
  return minutesPlayed(data, (day) => day === today);
};

/** Without the games that came from his other devices: they go with him. */
export const playedHere = (data: Readonly<SavedData>): number => Number(data.stats[MINUTES]?.[dayOfPlay(data)]) || 0;

/** Once another player has taken the place of the one in `data`. */
export function leaveMinutes(data: Readonly<SavedData>): void {
  const left = read(dayOfPlay(data));
  left.minutes[data.profile.playerId] = playedHere(data);
  write(left);
}

/** The player is back. */
export function takeMinutesBack(): void {
  const { profile } = viewData();
  const left = read(dayOfPlay(viewData()));
  const minutes = Number(left.minutes[profile.playerId]);
  if (!minutes) return;
  const data = loadData();
  const counted = sectionOf(data.stats, MINUTES);
  counted[left.day] = (Number(counted[left.day]) || 0) + minutes;
  if (!saveData(data)) return;
  delete left.minutes[profile.playerId];
  write(left);
}

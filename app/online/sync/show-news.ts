// What another device has brought appears where the player looks, if he is doing nothing there.
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { renderApplicationHome } from "../../home/pages/homes.ts";
import { updateExperience } from "../../home/shell/shell.ts";

export function showNews(now: Readonly<SavedData>, before: Readonly<SavedData>): void {
  if (!globalThis.document) return;
  try {
    showTheme(now.settings.darkMode, before.settings.darkMode);
    // It makes the browser look at every element again, so not after each game.
    if (looksOf(now) !== looksOf(before)) applyPlayerTheme();
    if (shownAtHome(now) === shownAtHome(before)) return;
    updateExperience();
    const isIdle = document.activeElement?.matches("body, h1") && !document.querySelector("dialog[open]");
    if (isIdle && document.querySelector(".hv2-welcome-modes")) renderApplicationHome({ play: true });
  } catch (error) {
    // It is saved; every other screen shows it when it is drawn.
    console.warn("[sync]", error);
  }
}

function showTheme(isDark: unknown, wasDark: unknown): void {
  // A new player has chosen none yet: the server's first answer is no news.
  if (typeof isDark !== "boolean" || typeof wasDark !== "boolean" || isDark === wasDark) return;
  const theme = isDark ? "dark" : "light";
  document.documentElement.dataset["theme"] = theme;
  localStorage.setItem("theme", theme);
}

const looksOf = ({ settings }: Readonly<SavedData>): string =>
  JSON.stringify([settings.darkMode, settings.backgroundId, settings.unlockedBackgroundIds, settings.volume]);

const shownAtHome = ({ stats, profile, settings, badges }: Readonly<SavedData>): string =>
  JSON.stringify([
    ...[stats.xp, stats.streakDays, badges.length, settings.storyProgress, settings.defaultLevel],
    ...[profile.studentName, profile.avatarId, profile.sudokuRun, profile.dailyPractice],
  ]);

// Shows changes from other devices at once, unless the player is busy with the screen.
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { renderApplicationHome } from "../../home/pages/homes.ts";
import { updateExperience } from "../../home/shell/shell.ts";

export function showNews(now: Readonly<SavedData>, before: Readonly<SavedData>): void {
  if (!globalThis.document) return;
  try {
    showTheme(now.settings.darkMode, before.settings.darkMode);
    // Applying the theme makes the browser restyle every element, so only when it has changed.
    if (looksOf(now) !== looksOf(before)) applyPlayerTheme();
    if (shownAtHome(now) === shownAtHome(before)) return;
    updateExperience();
    const isIdle = document.activeElement?.matches("body, h1") && !document.querySelector("dialog[open]");
    if (isIdle && document.querySelector(".hv2-welcome-modes")) renderApplicationHome({ play: true });
  } catch (error) {
    // The data is saved, so other screens show it when they are drawn.
    console.warn("[sync]", error);
  }
}

function showTheme(isDark: unknown, wasDark: unknown): void {
  // For a new player both are unset: the first answer of the server is no change.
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

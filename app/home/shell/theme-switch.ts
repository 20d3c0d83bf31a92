// Light or dark, at once and without drawing the screen again: the colours follow the root element.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { announce } from "../../core/screen/announcer.ts";

/** What the switch does next. */
export const themeSwitchLabel = (): string =>
  runtimeUi(document.documentElement.dataset["theme"] === "light" ? "Mode sombre" : "Mode clair");

export function toggleTheme(): void {
  const root = document.documentElement.dataset;
  const isDark = root["theme"] === "light";
  root["theme"] = isDark ? "dark" : "light";
  try {
    localStorage.setItem("theme", root["theme"]);
  } catch {
    // The next start is dark then.
  }
  saveSettings({ darkMode: isDark });
  applyPlayerTheme();
  for (const control of document.querySelectorAll("[data-theme-switch]")) control.textContent = themeSwitchLabel();
  announce(isDark ? runtimeUi("Thème sombre activé.") : runtimeUi("Thème clair activé."));
}

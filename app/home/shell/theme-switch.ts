// Switches between light and dark without drawing the screen again, because all colours depend on an attribute of the root
// element.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { announce } from "../../core/screen/announcer.ts";

/** The label names the theme that the next press selects. */
export const themeSwitchLabel = (): string =>
  runtimeUi(document.documentElement.dataset["theme"] === "light" ? "Mode sombre" : "Mode clair");

export function toggleTheme(): void {
  const root = document.documentElement.dataset;
  const isDark = root["theme"] === "light";
  root["theme"] = isDark ? "dark" : "light";
  try {
    localStorage.setItem("theme", root["theme"]);
  } catch {
    // If the storage fails, the next start uses the dark theme.
  }
  saveSettings({ darkMode: isDark });
  applyPlayerTheme();
  for (const control of document.querySelectorAll("[data-theme-switch]")) control.textContent = themeSwitchLabel();
  announce(isDark ? runtimeUi("Thème sombre activé.") : runtimeUi("Thème clair activé."));
}

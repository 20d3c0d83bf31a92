// Light or dark, at once and without drawing the screen again: the colours follow the root element.

import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { redraw } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html } from "../../core/screen/markup.ts";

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
  for (const control of document.querySelectorAll("[data-theme-switch]")) {
    redraw(control, html`${renderUiLabel(t(isDark ? "theme_to_light" : "theme_to_dark"))}`);
    control.setAttribute("aria-label", t(isDark ? "theme_switch_to_light_aria" : "theme_switch_to_dark_aria"));
  }
  announce(isDark ? runtimeUi("Thème sombre activé.") : runtimeUi("Thème clair activé."));
}

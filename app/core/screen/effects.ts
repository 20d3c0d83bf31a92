// Small visual rewards. They must not use `rand`, because a shared round would then ask other questions than on the other
// devices.

import { runtimeUi } from "../language/runtime-texts.ts";
import { renderUiIcon } from "../look/icons.ts";
import type { SoundName } from "../neighbours.ts";
import { page } from "../page.ts";
import { viewData } from "../record/storage.ts";
import { saveSettings } from "../record/writers.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "./actions.ts";
import { html, type Markup } from "./markup.ts";

const between = (min: number, max: number) => min + Math.random() * (max - min);
const oneOf = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)]!;

/** With reduced motion, flying elements would stay in a heap above the text. */
const standsStill = (): boolean => matchMedia("(prefers-reduced-motion: reduce)").matches;

const CONFETTI_COLOURS = ["#7c3aed", "#3b82f6", "#10b981", "#f59e0b", "#ef4444", "#ec4899", "#06b6d4"];

export function lancerConfettis(count = 50): void {
  if (standsStill()) return;
  const pieces = Array.from(
    { length: count },
    () =>
      html`<div class="confetti-piece" style="left:${between(0, 100)}%;background:${oneOf(CONFETTI_COLOURS)};animation-delay:${between(0, 1.5)}s;animation-duration:${between(2, 4)}s;width:${between(6, 14)}px;height:${between(6, 14)}px;border-radius:${oneOf(["50%", "2px"])}"></div>`,
  );
  const container = addToPage(html`<div class="confetti-container" aria-hidden="true">${pieces}</div>`);
  setTimeout(() => container.remove(), 4000);
}

export type MascotFace = "idle" | "happy" | "celebrate" | "sad" | "thinking";

const MASCOTS = {
  F: { idle: "assets/mascotte-fille.webp", faces: "assets/mascots/lea" },
  M: { idle: "assets/mascotte-garcon.webp", faces: "assets/mascots/max" },
} as const;

let _mascotEl: HTMLElement | null = null;
let _mascotGenderCache: "F" | "M" | null = null;

/** The player's mascot. All screens use this function, so that the same fox is shown everywhere. */
export const mascotPicture = (face: MascotFace): string => `${MASCOTS[getMascotGender()].faces}-${face}.png`;
export const mascotPortrait = (): string => MASCOTS[getMascotGender()].idle;

/** The fox in the highlighted panel of a screen, unless the settings hide the mascot everywhere. */
export const spotlightFox = (picture: string): Markup | false =>
  !viewData().settings.mascotHidden && html`<img class="spotlight-figure" src="${picture}" alt="">`;

/** Whether the mascot is shown in the corner of the page. */
export const hasMascot = ({ mascotHidden, mascotSentAway } = viewData().settings): boolean =>
  !mascotHidden && !mascotSentAway;

/** Shows the mascot with this face, unless the player has hidden it. */
export function showMascot(face: MascotFace = "idle"): void {
  if (!hasMascot()) return;
  _mascotEl ??= addToPage(html`<div class="mascot" role="img" ${uiActionAttrs(sendMascotAway)}><img alt=""></div>`);
  // The element stays when the screen or the language changes, so its texts are updated here.
  _mascotEl.ariaLabel = runtimeUi("Mascotte");
  _mascotEl.title = runtimeUi("Cliquer pour masquer");
  _mascotEl.dataset.gender = getMascotGender();
  _mascotEl.className = `mascot mascot-${face}`;
  _mascotEl.querySelector("img")!.src = face === "idle" ? mascotPortrait() : mascotPicture(face);
}

/** Resets the mascot's face after a game, however the game ended. */
export function restMascot(): void {
  if (_mascotEl && !_mascotEl.classList.contains("mascot-idle")) showMascot("idle");
}

export function hideMascot(): void {
  _mascotEl?.remove();
  _mascotEl = null;
  pruneUiActions();
}

function sendMascotAway(): void {
  hideMascot();
  saveSettings({ mascotSentAway: true });
  page.showOnlineToast?.(
    runtimeUi("La mascotte a quitté ce coin. Pour la faire revenir : Paramètres, « Afficher la mascotte »."),
  );
}

/**
 * Uses the player's gender. Without one, it depends on the player's id, so that the fox stays the same. A new player has no
 * stored id yet, so the choice is also kept while the page is open.
 */
export function getMascotGender(): "F" | "M" {
  const { gender, playerId } = viewData().profile;
  if (gender === "F" || gender === "M") return gender;
  _mascotGenderCache ??= playerId.charCodeAt(playerId.length - 1) % 2 ? "M" : "F";
  return _mascotGenderCache;
}

/** Shows stars flying from the answer field, from three right answers in a row on. */
export function comboEffect(combo: number): void {
  const origin = document.getElementById("answerInput") ?? document.querySelector(".validate-btn");
  if (combo < 3 || !origin || standsStill()) return;
  const { left, width, top } = origin.getBoundingClientRect();
  for (let i = 0; i < Math.min(combo, 8); i++) setTimeout(() => spawnComboStar(left + width / 2, top), i * 80);
}

function spawnComboStar(x: number, y: number): void {
  const star = addToPage(
    html`<div class="combo-star" aria-hidden="true" style="left:${x + between(-30, 30)}px;top:${y + between(-30, 30)}px">${renderUiIcon(oneOf(["star", "sparkles", "sparkles", "bolt"]))}</div>`,
  );
  setTimeout(() => star.remove(), 900);
}

/** "deuteranopia", "protanopia" or "tritanopia"; "" turns the mode off. */
export function setColorblindMode(mode: string | null = ""): void {
  if (mode) document.documentElement.dataset["colorblind"] = mode;
  else delete document.documentElement.dataset["colorblind"];
  saveSettings({ colorblindMode: mode || "" });
}

export function getLevelTheme(level: number): string {
  if (level >= 12) return "level-legend";
  if (level >= 8) return "level-master";
  return level >= 4 ? "level-rising" : "level-starter";
}

function play(name: SoundName, delay = 0): void {
  if (delay) {
    setTimeout(play, delay, name);
    return;
  }
  try {
    page.SFX?.[name]?.();
  } catch {
    // A missing sound is no reason for an error message.
  }
}

export function playVictorySound(): void {
  play("correct");
  play("combo", 200);
  play("record", 400);
}

export function playDefeatSound(): void {
  play("wrong");
  play("timeout", 300);
}

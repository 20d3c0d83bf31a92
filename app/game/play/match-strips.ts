// The strip above a question in games with or against other players.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLives } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

/**
 * Limits how many lives are drawn, whatever number the server sends.
 */
const MOST_LIVES = 30;

const between = (min: number, value: number, max: number) => Math.min(max, Math.max(min, value));
/**
 * Turns any received number or text into a whole number from 0 to `max`: "abc" gives 0, 2.7 gives
 * 2, and 99 gives `max`.
 */
const wholeLives = (value: unknown, max: number) => between(0, Math.trunc(Number(value)) || 0, max);

/** The boss and the lives of the team. `picture` shows the boss. */
export function renderCoopGameStatus(room: CoopRoom, picture: Markup): Markup | false {
  // A missing maximum becomes NaN and null becomes 0. Both end in `false`, so no strip is drawn
  // and the division for the bar never has a zero below it.
  const max = Number(room.bossMaxHp);
  const points = Number(room.bossHp);
  if (!Number.isFinite(max) || !Number.isFinite(points) || max <= 0) return false;
  // Keeps the bar between 0 and 100 %: 120 points of 100 count as 100, and -5 as 0.
  const left = between(0, points, max);
  // The maximum is limited first and then limits the lives, so 5 lives with a maximum of 3 show as
  // 3.
  const mostLives = wholeLives(room.sharedLivesMax, MOST_LIVES);
  return html`<section class="match-strip" aria-label="${runtimeUi("État de l’équipe")}">
<span class="opponent" aria-hidden="true">${picture}</span><strong>${String(room.bossName || "Boss")}</strong> <span class="num" id="coopBossHpText">${left} / ${max} HP</span>
<div class="bar"><span id="coopBossHpBar" style="inline-size:${(left / max) * 100}%"></span></div>
<span>${runtimeUi("Vies partagées : ")}<span id="coopSharedLives">${renderUiLives(wholeLives(room.sharedLives, mostLives), mostLives)}</span></span>
</section>`;
}

/** A co-operative fight as received from the room server. Its values are not checked. */
interface CoopRoom {
  bossName?: unknown;
  bossHp?: unknown;
  bossMaxHp?: unknown;
  sharedLives?: unknown;
  sharedLivesMax?: unknown;
}

interface SchoolWarInfo {
  themeLabel?: string;
  attemptsUsed?: number;
  maxAttempts?: number;
  bestToday?: number;
  rank?: number;
  totalInCategory?: number;
}

export function renderSchoolWarStrip(info: SchoolWarInfo): Markup {
  // The strip shows the attempt being played, one more than those used: 0 used of 3 reads "1/3".
  const { themeLabel = "", attemptsUsed = 0, maxAttempts = 3, bestToday = 0, rank, totalInCategory } = info;
  const fact = (name: string, value: string) => html`<span>${name} <strong class="num">${value}</strong></span>`;
  // The theme stays untranslated if the page has no `onlineUiText`. The rank needs both its
  // numbers, otherwise its place stays empty.
  return html`<section class="match-strip" id="schoolWarOverlay">
<strong>${renderUiIcon("school")} ${runtimeUi("Guerre des Écoles")}</strong> <span>${page.onlineUiText?.(themeLabel) ?? themeLabel}</span>
${fact(runtimeUi("Tentative"), `${attemptsUsed + 1}/${maxAttempts}`)}
${fact(runtimeUi("Meilleur"), runtimeUi("{score} pts", { score: bestToday }))}
${rank && totalInCategory && fact(runtimeUi("École"), `#${rank}/${totalInCategory}`)}
</section>`;
}

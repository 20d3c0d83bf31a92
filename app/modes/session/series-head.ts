// The lines in the header of a series.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, renderUiLives } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { remainingTime } from "./deadline.ts";
import { prepareSpecialModeSession, type SpecialModeSession } from "./session.ts";

interface HeadSession extends SpecialModeSession {
  score: number;
  streak?: number;
  lives: number | null;
  questionNum: number;
  totalQuestions: number | null;
}

/** For example "3/20 • Score : 24 • Combo : 2", with the remaining time of a timed series and the remaining lives. */
export function specialModeSubtitle(session: HeadSession): Markup {
  prepareSpecialModeSession(session);
  const { contreMontreFin, questionNum, totalQuestions, lives, score, streak } = session;
  const parts: Fragment[] = [
    contreMontreFin
      ? html`<span class="num" data-special-countdown="${session._specialSessionId}">${remainingTime(contreMontreFin)}</span>`
      : html`<span class="num">${totalQuestions === null ? questionNum : `${questionNum}/${totalQuestions}`}</span>`,
  ];
  if (lives !== null) parts.push(renderUiLives(lives, 3));
  parts.push(runtimeUi("Score : {v0}", { v0: score }));
  if (streak !== undefined) parts.push(runtimeUi("Combo : {combo}", { combo: streak }));
  return joined(parts);
}

export const joined = (parts: readonly Fragment[]): Markup =>
  html`${parts.map((part, i) => (i ? html` • ${part}` : part))}`;

/** The division sign is no emoji, so `renderUiLabel` does not replace it by an icon. */
export function renderSpecialModeTitle(title: string): Markup {
  const division = /^➗\s*(.*)$/su.exec(title);
  return division ? html`${renderUiIcon("division")} ${renderUiLabel(division[1])}` : renderUiLabel(title);
}

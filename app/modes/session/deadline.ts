// The time limit of a series. The remaining time is shown in the header. If that screen is gone, the series ends without
// results.
import { renderUiIcon } from "../../core/look/icons.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { finishSpecialModeSession, type SpecialModeSession, specialModeSessionOwned } from "./session.ts";

const TICK = 100;

/** Returns true when the session has ended, now or earlier, and the caller must stop. */
export function expireSpecialModeIfNeeded(
  session: SpecialModeSession | null | undefined,
  onExpire: () => void,
): boolean {
  if (!session || session._finished) return true;
  if (!session.contreMontreFin || performance.now() < session.contreMontreFin) return false;
  onExpire();
  return true;
}

export function remainingTime(deadline: number): Markup {
  const seconds = Math.max(Math.ceil((deadline - performance.now()) / 1000), 0);
  return html`${renderUiIcon("timer")} ${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
}

/** May be called again for each question. The screen with the remaining time must already be drawn. */
export function watchSpecialModeDeadline(session: SpecialModeSession, onExpire: () => void): void {
  if (!session.contreMontreFin || session._deadlineTimerId || session._finished) return;
  let shown = "";
  const tick = () => {
    if (session._finished) return;
    const label = document.querySelector(`[data-special-countdown="${session._specialSessionId}"]`);
    if (!label || !specialModeSessionOwned(session)) return void finishSpecialModeSession(session);
    if (expireSpecialModeIfNeeded(session, onExpire)) return;
    const time = remainingTime(session.contreMontreFin!);
    if (time.markup === shown && label.hasChildNodes()) return;
    shown = time.markup;
    redraw(label, time);
  };
  session._deadlineTimerId = setInterval(tick, TICK);
  tick();
}

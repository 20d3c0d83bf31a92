// The clock of a round runs by the server's time, whatever this device believes.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { type ConquestSession, conquestIsCurrent } from "./conquest-session.ts";

const TICK_MS = 250;
const SOON = 10;
const LAST = 3;
/** How long rounds and reveals last when nobody shortens them. */
const USUAL_MS = { playing: 45_000, reveal: 4000 };

export function conquestStartClock(session: ConquestSession): void {
  if (session.clockTimer) return;
  let shown = 0;
  const tick = () => {
    const clock = document.querySelector<HTMLElement>("#app [data-conquest-clock]");
    const { deadline, status } = session.room;
    if (!clock || !deadline || !conquestIsCurrent(session) || (status !== "playing" && status !== "reveal")) return;
    const left = Math.max(0, deadline - Date.now() - session.serverOffset);
    const seconds = Math.ceil(left / 1000);
    clock.style.setProperty("--left", String(Math.min(1, left / USUAL_MS[status])));
    if (shown === seconds && clock.dataset["time"]) return;
    const isLast = status === "playing" && seconds <= LAST;
    if (isLast && seconds < shown && seconds && !session.room.me.committed) page.SFX?.tick?.();
    shown = seconds;
    clock.dataset["time"] = isLast ? "last" : status === "playing" && seconds <= SOON ? "soon" : "calm";
    clock.querySelector("b")!.textContent = seconds ? `${seconds} s` : runtimeUi("Résolution…");
  };
  tick();
  session.clockTimer = setInterval(tick, TICK_MS);
}

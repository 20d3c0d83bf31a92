// The clock of a round. It follows the server's time, because the clock of the device may be wrong.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { type ConquestSession, conquestIsCurrent } from "./conquest-session.ts";

const TICK_MS = 250;
const SOON = 10;
const LAST = 3;
/** The usual length of a round and of its reveal, in milliseconds. */
const USUAL_MS = { playing: 45_000, reveal: 4000 };

/**
 * `serverOffset` is what must be added to the device's time to get the server's. With a deadline
 * of 100000, a device time of 80000 and an offset of 5000, 15000 ms are left: 15 seconds, a share
 * of 0.333, and "calm". Rounding up keeps "1 s" until nothing is left. A missing deadline counts
 * as expired.
 */
function readClock({ room, serverOffset }: ConquestSession) {
  const isPlaying = room.status === "playing";
  const left = Math.max(0, (room.deadline ?? 0) - Date.now() - serverOffset);
  const seconds = Math.ceil(left / 1000);
  return {
    seconds,
    share: Math.min(1, left / USUAL_MS[isPlaying ? "playing" : "reveal"]).toFixed(3),
    time: isPlaying && seconds <= LAST ? "last" : isPlaying && seconds <= SOON ? "soon" : "calm",
    text: seconds ? `${seconds} s` : runtimeUi("Résolution…"),
  };
}

export function renderConquestClock(session: ConquestSession): Markup {
  const { share, time, text } = readClock(session);
  return html`<p class="conquest-clock num" role="timer" data-conquest-clock data-time="${time}" style="--left:${share}"><b>${text}</b></p>`;
}

export function conquestStartClock(session: ConquestSession): void {
  // A session has one timer at most, so calling this again is harmless.
  if (session.clockTimer) return;
  let last = 0;
  session.clockTimer = setInterval(() => {
    const clock = document.querySelector<HTMLElement>("#app [data-conquest-clock]");
    if (!clock || !conquestIsCurrent(session)) return;
    const { seconds, share, time, text } = readClock(session);
    clock.style.setProperty("--left", share);
    // The bar moves on each tick, but the text and the sound wait for a new second. Without this
    // line the sound would play about four times a second.
    if (seconds === last) return;
    last = seconds;
    clock.dataset["time"] = time;
    clock.querySelector("b")!.textContent = text;
    if (time === "last" && seconds && !session.room.me.committed) SFX.tick();
  }, TICK_MS);
}

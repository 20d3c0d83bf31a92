// A short celebration after a change of the room: rewards fly to their counters, new furniture sparkles and the
// apprentices cheer. It contains no information that is missing on the page.

import { uiNumber } from "../../core/language/localisation.ts";
import { addToPage } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { RESOURCES, type ResourceId } from "../../rules/academy/resources.ts";
import { ART, academyArt } from "../session/academy-pictures.ts";
import { type AcademySession, academyRoom } from "../session/academy-session.ts";
import { isCurrentChange, type RoomChange } from "../session/room-change.ts";
import { playLivingReaction } from "../workshop/living-event.ts";
import { roomState } from "./room-state.ts";

/**
 * Plays one short celebration over the room for each new revision. `playSuccess` decides whether
 * the change deserves one, `celebrate` builds a layer of tokens, sparks and stars at measured
 * screen positions, and `fly` animates them. The module holds a single running celebration in
 * `now`, and `clearSuccess` ends it, whether called by the timer, by a page event, by the next
 * celebration or when the tab closes.
 */
interface Point {
  x: number;
  y: number;
}

/**
 * Must outlast the slowest animation. The pulse takes 900 ms, the fourth star ends at 760 + 3 × 45
 * = 895 ms, and a token with index 5 would end at 760 + 5 × 65 = 1085 ms.
 */
const LASTS_MS = 1100;
/** The last revision that was celebrated or skipped. */
const consumed = new WeakMap<AcademySession, number>();
/**
 * Shared by all sessions, so at most one celebration runs. Null means that none is running.
 */
const now: { clear: (() => void) | null } = { clear: null };

/**
 * Has no effect when nothing runs, so the timer, the listeners and the tab can all call it without
 * a check.
 */
export function clearSuccess(): void {
  now.clear?.();
  now.clear = null;
}

/**
 * The point must lie in the rectangle and also in the browser window. In a window 800 pixels high,
 * a point at y = 900 fails even if the rectangle reaches from 500 to 1000. Edges count as inside.
 */
const isInside = ({ x, y }: Point, { left, top, right, bottom }: DOMRect): boolean =>
  x >= left && x <= right && y >= top && y <= bottom && x >= 0 && y >= 0 && x <= innerWidth && y <= innerHeight;
const middle = ({ left, top, width, height }: DOMRect): Point => ({ x: left + width / 2, y: top + height / 2 });

/** Celebrates each revision at most once, and only while the room is visible. */
export function playSuccess(session: AcademySession): void {
  const room = academyRoom();
  const { lastChange: change } = session;
  const viewport = document.querySelector("#app .academy-viewport");
  // These exits leave the revision unconsumed, so a later call can still celebrate it, for example
  // when the run has ended.
  if (!viewport || session.run || !isCurrentChange(room, change)) return;
  // The default of -1 lets revision 0 pass the first time. After revision 3 was consumed, 3 is
  // refused and 4 is accepted.
  if ((consumed.get(session) ?? -1) >= room.revision) return;
  // Recorded before the tests for visibility and reduced motion, so a change that was skipped
  // there is not celebrated later.
  consumed.set(session, room.revision);
  clearSuccess();
  const frame = viewport.getBoundingClientRect();
  // The room counts as seen when its centre is in the window. A width of 0 means that it has no
  // layout.
  const isSeen = frame.width > 0 && isInside(middle(frame), frame);
  if (document.hidden || !isSeen || matchMedia("(prefers-reduced-motion: reduce)").matches) return;
  const { view } = roomState(session);
  // Only one of the two celebrations, since the second one would end the first.
  if (view && !playLivingReaction(session, view)) view.playSuccessEvent(`${room.ownerId}:${room.revision}`);
  celebrate(session, change, frame);
}

function celebrate(session: AcademySession, change: RoomChange, frame: DOMRect): void {
  const { upgrade, returned, resources } = change;
  // Without a 3D view both lists are empty, and the origin comes from the picture or the frame.
  // The targets are compared with the frame, so they must be in window coordinates.
  const { pickTargets = [], apprenticePickTargets = [] } = roomState(session).view?.getDebugInfo() ?? {};
  const station = upgrade?.id === "teacherDesk" ? "board" : upgrade?.id;
  const drawn =
    pickTargets.find(({ id }) => id === station) ??
    placeOf(document.querySelector(`#app .academy-object[data-station="${station}"]`));
  // A piece outside the visible frame cannot be the origin, so the effects then start from the
  // centre.
  const origin = drawn && isInside(drawn, frame) ? drawn : middle(frame);

  // Only resources that grew get a token: 40 before and 55 after gives +15. At most four
  // apprentices cheer, each star 26 pixels above its target but at least 12 below the frame's top.
  // With the top at 100 and a target at 110, the star stands at 112.
  const layer = addToPage(
    html`<div class="academy-success" aria-hidden="true">${resources.map(
      ({ id, before, after }) =>
        after > before &&
        html`<span class="academy-token" data-resource="${id}">${academyArt(ART[id])}+${uiNumber(after - before)}</span>`,
    )}${upgrade && html`<span class="academy-pulse"></span>${[0, 1, 2, 3, 4].map(() => html`<span class="academy-spark"></span>`)}`}${
      (upgrade || returned.length > 0) &&
      apprenticePickTargets
        .filter((target) => isInside(target, frame))
        .slice(0, 4)
        .map(
          ({ x, y }) =>
            html`<span class="academy-cheer" style="left:${x}px;top:${Math.max(frame.top + 12, y - 26)}px"></span>`,
        )
    }</div>`,
  );
  // Must run before the test for an empty layer, because it removes tokens that have no visible
  // counter.
  fly(layer, origin);
  if (!layer.childElementCount) return void layer.remove();

  const listening = new AbortController();
  const timer = setTimeout(clearSuccess, LASTS_MS);
  now.clear = () => {
    clearTimeout(timer);
    listening.abort();
    layer.remove();
  };
  // Capture is needed because the scrolling of inner elements does not bubble to the window.
  // Positions are measured once, so scrolling or resizing would leave the effects in the wrong
  // place.
  const options = { signal: listening.signal, capture: true, passive: true };
  document.addEventListener("visibilitychange", clearSuccess, options);
  for (const event of ["pagehide", "resize", "scroll"]) window.addEventListener(event, clearSuccess, options);
}

const placeOf = (element: Element | null): Point | undefined =>
  element ? middle(element.getBoundingClientRect()) : undefined;

function fly(layer: HTMLElement, origin: Point): void {
  const place = (element: HTMLElement) => {
    element.style.left = `${origin.x}px`;
    element.style.top = `${origin.y}px`;
  };
  for (const token of layer.querySelectorAll<HTMLElement>(".academy-token")) {
    const resource = token.dataset["resource"] as ResourceId;
    const counter = document.querySelector(`#app [data-academy-resource="${resource}"]`)?.getBoundingClientRect();
    if (!counter || !isInside(middle(counter), counter)) {
      token.remove();
      continue;
    }
    place(token);
    const { x, y } = middle(counter);
    // The movement is relative to the origin: from (400, 300) to a counter at (700, 40) it is
    // 300px and -260px.
    const there = `${x - origin.x}px ${y - origin.y}px`;
    // Tokens start 65 ms apart in the order of `RESOURCES`. The fill mode keeps a waiting token
    // transparent during its delay.
    token.animate(
      [
        { translate: "0 0", scale: 0.6, opacity: 0 },
        { opacity: 1, offset: 0.15 },
        { opacity: 1, offset: 0.75 },
        { translate: there, scale: 0.65, opacity: 0 },
      ],
      { duration: 760, delay: 65 * RESOURCES.indexOf(resource), easing: "ease-in-out", fill: "both" },
    );
  }
  for (const pulse of layer.querySelectorAll<HTMLElement>(".academy-pulse")) {
    place(pulse);
    pulse.animate(
      [
        { scale: 0.65, opacity: 0 },
        { opacity: 1, offset: 0.25 },
        { scale: 1.45, opacity: 0 },
      ],
      { duration: 900, easing: "ease-out", fill: "both" },
    );
  }
  layer.querySelectorAll<HTMLElement>(".academy-spark").forEach((spark, i) => {
    place(spark);
    // Divides the circle by the five sparks created in `celebrate`, 72 degrees each. The path is a
    // flat ellipse moved 25 pixels up, so the first spark ends at 65px, -25px.
    const angle = (i / 5) * 2 * Math.PI;
    const there = `${Math.cos(angle) * 65}px ${Math.sin(angle) * 45 - 25}px`;
    spark.animate(
      [
        { translate: "0 0", scale: 0.3, opacity: 0 },
        { opacity: 1, offset: 0.2 },
        { translate: there, scale: 0.5, opacity: 0 },
      ],
      { duration: 820, easing: "ease-out", fill: "both" },
    );
  });
  layer.querySelectorAll<HTMLElement>(".academy-cheer").forEach((star, i) => {
    // Stars already have their position from the markup and are not moved to the origin.
    star.animate(
      [
        { translate: "0 7px", scale: 0.4, rotate: "-25deg", opacity: 0 },
        { scale: 1.1, opacity: 1, offset: 0.3 },
        { translate: "0 -22px", scale: 0.6, rotate: "25deg", opacity: 0 },
      ],
      { duration: 760, delay: 45 * i, easing: "ease-out", fill: "both" },
    );
  });
}

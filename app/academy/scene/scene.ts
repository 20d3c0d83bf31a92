// The 3D module, loaded when a room is shown.
import { createStage, type Stage } from "./stage.ts";
import type { View, ViewEvents } from "./view.ts";

export type Scene = Pick<Stage, "refresh" | "celebrate" | "describe"> & { close: () => void };

/** A closed stage is kept for this time, since every screen of the academy closes the scene and opens it again. */
const REST_MS = 20_000;

let resting: { stage: Stage; end: ReturnType<typeof setTimeout> } | null = null;

function rest(stage: Stage): void {
  stage.leave();
  if (resting || stage.isLost()) {
    stage.close();
    return;
  }
  const end = setTimeout(() => {
    resting = null;
    stage.close();
  }, REST_MS);
  resting = { stage, end };
}

function wake(): Stage | null {
  if (!resting) return null;
  const { stage, end } = resting;
  clearTimeout(end);
  resting = null;
  if (!stage.isLost()) return stage;
  stage.close();
  return null;
}

/** Creating the canvas and its shaders blocks the page, so the browser first gets time to draw the click's result. */
const painted = () =>
  new Promise<void>((resolve) => {
    if (document.hidden) setTimeout(resolve, 16);
    else requestAnimationFrame(() => setTimeout(resolve));
  });

/** Null when the view is no longer wanted after the wait. */
export async function openScene(view: View, events: ViewEvents, isWanted: () => boolean): Promise<Scene | null> {
  if (!resting) await painted();
  if (!isWanted()) return null;
  const stage = wake() ?? createStage();
  stage.enter(view, events);
  const { refresh, celebrate, describe } = stage;
  return { refresh, celebrate, describe, close: () => rest(stage) };
}

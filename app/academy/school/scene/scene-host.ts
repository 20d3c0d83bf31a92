// Keeps the 3D view of the school's counter or of a member's room. The view is created once and stays while the tab is
// redrawn. It shares the camera settings with the player's own room. Without 3D support the picture stays.

import { drawing, expectedLook, roomState } from "../../room/room-state.ts";
import type { Room3DController, Room3DOptions } from "../../scene/room-view.ts";
import { refreshAcademy } from "../../session/academy-screen.ts";
import type { AcademySession } from "../../session/academy-session.ts";

interface ShownScene {
  /** Options to create the view. */
  options: Pick<Room3DOptions, "room" | "cosmetics" | "market" | "grandQuests" | "guildIdentity">;
  /** Applies changed options to an existing view. */
  update: (view: Room3DController) => void;
}

const hosts = new WeakMap<AcademySession, { host: HTMLElement; source: string }>();

/** Returns the view once it is ready. */
export function keepScene(host: HTMLElement, session: AcademySession, scene: ShownScene): Room3DController | null {
  const state = roomState(session);
  const known = hosts.get(session);
  const source = JSON.stringify(scene.options);
  if (known?.host !== host) {
    closeScene(session);
    hosts.set(session, { host, source });
    void mount(host, session, scene);
  } else if (known.source !== source && state.look === "ready") {
    known.source = source;
    scene.update(state.view!);
  }
  return state.look === "ready" ? state.view : null;
}

async function mount(host: HTMLElement, session: AcademySession, { options }: ShownScene): Promise<void> {
  const state = roomState(session);
  const isCurrent = () => !session._finished && hosts.get(session)?.host === host && host.isConnected;
  const show = (look: "ready" | "fallback") => {
    if (!isCurrent()) return;
    if (look === "fallback") state.view = null;
    state.look = look;
    drawing.hasStood = look === "ready";
    host.dataset["renderState"] = look;
    refreshAcademy(session);
  };
  try {
    const { AcademyRoom3D } = await import("../../scene/room-view.ts");
    if (!isCurrent()) return;
    state.view = AcademyRoom3D.mount(host, {
      ...options,
      readOnly: true,
      camera: state.camera,
      theme: document.documentElement.dataset["theme"] ?? "dark",
      reduceMotion: matchMedia("(prefers-reduced-motion: reduce)").matches,
      onReady: () => show("ready"),
      onError: () => show("fallback"),
      onCameraChange: (camera) => {
        state.camera = camera;
      },
    });
  } catch {
    show("fallback");
  }
}

/** Keeps the camera settings for the next view. */
export function closeScene(session: AcademySession): void {
  if (!hosts.delete(session)) return;
  const state = roomState(session);
  if (state.view) state.camera = state.view.getCamera();
  state.view?.destroy();
  Object.assign(state, { view: null, look: expectedLook() });
}

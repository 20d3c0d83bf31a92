// Holds the school's counter or a member's room in 3D. It is mounted once and lives on while the tab is drawn again; the
// camera is the one of the player's own room. Where there is no 3D, the picture stays.

import { drawing, expectedLook, roomState } from "../../room/room-state.ts";
import type { Room3DController, Room3DOptions } from "../../scene/room-view.ts";
import { refreshAcademy } from "../../session/academy-screen.ts";
import type { AcademySession } from "../../session/academy-session.ts";

interface ShownScene {
  /** What the model is made from. */
  options: Pick<Room3DOptions, "room" | "cosmetics" | "market" | "grandQuests" | "guildIdentity">;
  /** The same, for a view that stands already. */
  update: (view: Room3DController) => void;
}

const hosts = new WeakMap<AcademySession, { host: HTMLElement; source: string }>();

/** Returns the view when it stands, and shows this scene. */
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

/** The camera stays as it was. */
export function closeScene(session: AcademySession): void {
  if (!hosts.delete(session)) return;
  const state = roomState(session);
  if (state.view) state.camera = state.view.getCamera();
  state.view?.destroy();
  Object.assign(state, { view: null, look: expectedLook() });
}

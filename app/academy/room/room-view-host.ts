// Keeps the 3D view of the room's tab. The view is created once and stays while the tab is redrawn. Without 3D support
// the picture stays, and all actions remain available.

import { identity } from "../../rules/academy/school/guild-identity.ts";
import { schoolState } from "../school/school-state.ts";
import { refreshAcademy } from "../session/academy-screen.ts";
import { type AcademySession, academyRoom } from "../session/academy-session.ts";
import type { AcademyView } from "../session/tabs.ts";
import { drawing, expectedLook, type RoomState, roomState, showDrafts } from "./room-state.ts";

export interface RoomViewEvents {
  select: (session: AcademySession, id: RoomState["selected"]) => void;
  place: (session: AcademySession, placement: NonNullable<RoomState["draft"]>) => void;
  apprentice: (session: AcademySession, id: string) => void;
  /** Called when the room is visible, in 3D or as a picture. */
  shown: (session: AcademySession) => void;
}

const hosts = new WeakMap<AcademySession, { host: HTMLElement; revision: number; finery: string }>();

/** The player's worn rewards and the crest of the player's school. */
function fineryOf(session: AcademySession) {
  const { personal, school } = schoolState(session);
  return { cosmetics: personal.equipped, guildIdentity: school && identity(school) };
}

export function keepRoomView(element: HTMLElement, { session, room }: AcademyView, events: RoomViewEvents): void {
  const host = element.querySelector<HTMLElement>("[data-academy-3d]")!;
  const known = hosts.get(session);
  const finery = JSON.stringify(fineryOf(session));
  if (known?.host !== host) {
    hosts.set(session, { host, revision: room.revision, finery });
    void mount(host, session, events);
    return;
  }
  if (known.finery !== finery) {
    known.finery = finery;
    const { view } = roomState(session);
    const { cosmetics, guildIdentity } = fineryOf(session);
    view?.updateCosmetics(cosmetics);
    view?.updateGuildIdentity(guildIdentity);
  }
  if (known.revision !== room.revision) {
    known.revision = room.revision;
    const state = roomState(session);
    state.view?.updateRoom(room);
    showDrafts(state);
    if (state.look === "ready" || state.look === "fallback") events.shown(session);
  }
}

async function mount(host: HTMLElement, session: AcademySession, events: RoomViewEvents): Promise<void> {
  const state = roomState(session);
  const isCurrent = () => !session._finished && hosts.get(session)?.host === host && host.isConnected;
  const show = (look: RoomState["look"]) => {
    state.look = look;
    drawing.hasStood = look === "ready";
    host.dataset["renderState"] = look;
    refreshAcademy(session);
    events.shown(session);
  };
  const usePicture = () => {
    if (!isCurrent()) return;
    Object.assign(state, { view: null, anchors: null });
    show("fallback");
  };
  try {
    const { AcademyRoom3D } = await import("../scene/room-view.ts");
    if (!isCurrent()) return;
    state.view = AcademyRoom3D.mount(host, {
      // The current room, which can have changed while the module was loading.
      room: academyRoom(),
      ...fineryOf(session),
      interactiveScene: true,
      camera: state.camera,
      theme: document.documentElement.dataset["theme"] ?? "dark",
      reduceMotion: matchMedia("(prefers-reduced-motion: reduce)").matches,
      onReady() {
        if (!isCurrent()) return;
        showDrafts(state);
        show("ready");
      },
      onError: usePicture,
      onSelect: (id) => isCurrent() && events.select(session, id),
      onApprenticeSelect: (id) => isCurrent() && events.apprentice(session, id),
      onPlacementChange: ({ x, z, rotation }) => isCurrent() && events.place(session, { x, z, rotation }),
      onCameraChange: (camera) => {
        state.camera = camera;
      },
      onAnchorLayout(anchors) {
        if (!isCurrent()) return;
        state.anchors = anchors;
        for (const pin of host.parentElement!.querySelectorAll<HTMLElement>("[data-academy-anchor]"))
          pin.style.cssText = pinPlace(session, pin.dataset["academyAnchor"] as PinName);
      },
    });
  } catch {
    usePicture();
  }
}

/** Destroys the view when the tab closes, and keeps its camera settings. */
export function closeRoomView(session: AcademySession): void {
  const state = roomState(session);
  hosts.delete(session);
  if (state.view) state.camera = state.view.getCamera();
  state.view?.destroy();
  Object.assign(state, { view: null, look: expectedLook() });
}

type PinName = "lina" | "workshop";

const within = (part: number, least: number, most: number) => Math.min(Math.max(100 * part, least), most);

/** Position of a pin in the 3D view, limited to the central part so that the pin stays inside. */
export function pinPlace(session: AcademySession, pin: PinName): string {
  const point = roomState(session).anchors?.[pin];
  return point && Number.isFinite(point.x) && Number.isFinite(point.y)
    ? `--x:${within(point.x, 12, 88)}%;--y:${within(point.y, 29, 69)}%`
    : "";
}

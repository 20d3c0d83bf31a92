// Moves furniture. Moving is free, and the new place is a draft until the player saves it.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { actAtOnce } from "../../modes/session/kept-exercises/acting.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { mayGoOn } from "../../modes/session/session.ts";
import type { AcademyAction } from "../../rules/academy/action.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import type { Placement } from "../../rules/academy/room/floor-plan.ts";
import { type AcademySession, academyRoom } from "../session/academy-session.ts";
import { actionDetails } from "../session/academy-text.ts";
import { forgetDrafts, roomState } from "./room-state.ts";

/** Selecting another piece cancels all previews. */
export function selectFurniture(session: AcademySession, id: FurnitureId): void {
  // Read before the drafts are dropped. `selected` is still the old piece here, so selecting the
  // same piece again puts its unsaved placement and note back, while another piece starts without
  // them.
  const state = roomState(session);
  const { selected, draft, draftNote } = state;
  forgetDrafts(session);
  if (id === selected && draft) Object.assign(state, { draft, draftNote });
  state.selected = id;
  state.view?.select(id);
}

/**
 * A piece at level 0 is not installed and cannot be moved. A finished session or a running series
 * also blocks moving.
 */
const canArrange = (session: AcademySession): boolean =>
  !session._finished && !session.run && academyRoom().upgrades[roomState(session).selected] > 0;

/**
 * Starts from the draft if there is one, so repeated changes add up instead of restarting from the
 * saved layout.
 */
const draftOf = (session: AcademySession): Placement => {
  const { draft, selected } = roomState(session);
  return draft ?? academyRoom().layout[selected];
};

/** Shows the selected piece at this place without saving it. */
export function tryPlacement(session: AcademySession, placement: Placement, note = ""): void {
  // Every way to start or change a draft in this module passes through this check.
  if (!canArrange(session)) return;
  const state = roomState(session);
  const { view, selected } = state;
  // A placement replaces a colour or upgrade preview, so these do not compete for the room.
  Object.assign(state, { draft: placement, draftNote: note, colour: null, upgrading: false });
  view?.setPlacementMode(true);
  // A coordinate that is not a finite number stays in the draft, but the view is not asked to draw
  // it.
  if (Object.values(placement).every(Number.isFinite)) view?.previewPlacement({ id: selected, ...placement });
}

/**
 * Makes a draft of the current place, unchanged, with an instruction as its note.
 */
export const beginPlacement = (session: AcademySession): void =>
  tryPlacement(
    session,
    draftOf(session),
    runtimeUi("Choisissez une case de la salle ou modifiez les coordonnées, puis validez l’aménagement."),
  );

/**
 * Quarter turns are counted from 0 to 3, and 3 goes back to 0. No note is passed, so the player
 * sees the verdict on the turned piece.
 */
export function rotateFurniture(session: AcademySession): void {
  const placement = draftOf(session);
  tryPlacement(session, { ...placement, rotation: (placement.rotation + 1) % 4 });
}

/**
 * The note is written after the drafts are dropped, which leaves it as the text that
 * `placementNews` shows.
 */
export function cancelPlacement(session: AcademySession): void {
  forgetDrafts(session);
  roomState(session).draftNote = runtimeUi("Aperçu annulé. L’aménagement enregistré est conservé.");
}

/**
 * Null without a draft, which is how the callers know that there is nothing to check or save.
 */
const arrangement = (session: AcademySession): AcademyAction | null => {
  const { draft, selected } = roomState(session);
  return draft && { type: "arrange", target: selected, ...draft };
};

interface PlacementNews {
  text: string;
  isError: boolean;
  maySave: boolean;
}

/**
 * A note takes priority over the verdict and is never marked as an error. Whether saving is
 * possible ignores the note: it needs a draft that passes the rules and a session in which
 * furniture may be moved.
 */
export function placementNews(session: AcademySession): PlacementNews {
  const { draftNote } = roomState(session);
  const action = arrangement(session);
  const details = action && actionDetails(academyRoom(), action);
  const verdict = !details
    ? runtimeUi("L’entrée et les emplacements des autres équipements doivent rester libres.")
    : details.ok
      ? runtimeUi("Emplacement disponible. Validez pour enregistrer ce changement.")
      : details.error;
  return {
    text: draftNote || verdict,
    isError: !draftNote && details?.ok === false,
    maySave: details?.ok === true && canArrange(session),
  };
}

export function savePlacement(session: AcademySession): void {
  const state = roomState(session);
  const action = arrangement(session);
  // `mayGoOn` comes last, so it is not asked when there is nothing to save or moving is blocked.
  if (!action || !canArrange(session) || !mayGoOn(session)) return;
  const failure = runtimeUi(
    "L’aménagement n’a pas pu être enregistré. Libérez de l’espace puis réessayez ; l’ancien emplacement est conservé.",
  );
  // The draft is dropped after a successful save. If saving fails, the draft stays and the player
  // can try again without placing the piece anew.
  if (actAtOnce(session, action, failure)) {
    forgetDrafts(session);
    state.draftNote = runtimeUi("Aménagement enregistré, sans dépense de ressource.");
  } else if (state.draft) {
    // The message belongs to the placement, so it appears next to its controls and not above the room.
    state.draftNote = session.message;
    tell(session);
  }
}

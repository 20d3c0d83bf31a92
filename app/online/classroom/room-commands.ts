// The teacher's commands at the room's table.

import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { closeRound } from "./close-round.ts";
import { ensureTeacherHostedRoom } from "./hosted-room.ts";
import { afficherBilanEnseignant } from "./report-screen.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { parseTeamsInput } from "./room-view.ts";
import { draft } from "./session-choice.ts";
import { startSession } from "./start-session.ts";

/**
 * A missing field gives "" just like an empty one, so callers can add their defaults with `||`.
 * Elements other than inputs and selects are ignored even if they carry the id.
 */
const field = (id: string) =>
  document.querySelector<HTMLInputElement | HTMLSelectElement>(`:is(input, select)#${id}`)?.value.trim() ?? "";

/** The groups of a session: the typed ones, else the whole class as one team. */
function buildExpressTeams({ className, roomName } = loadData().profile): string[] {
  if (field("expressMode") !== "teams") return [className || roomName || runtimeUi("Classe entière")];
  // Team mode with nothing usable typed still yields two teams.
  const typed = parseTeamsInput(field("expressTeams"));
  return typed.length ? typed : [runtimeUi("Équipe A"), runtimeUi("Équipe B")];
}

/** Runs the command and shows its result at the room's table, unless the teacher has left the table. */
async function atTable(command: () => Promise<string>, failure: string): Promise<void> {
  // Taken before the command runs. If the table is drawn again meanwhile, this element is no
  // longer connected, and the late result doesn't replace the newer screen.
  const table = document.getElementById("sharedRoomView");
  if (!loadData().profile.isTeacherHost) return;
  // A failed command becomes a notice too, so callers need no error handling of their own.
  const notice = await command().catch((error) =>
    runtimeUi(failure, { reason: appErrorUi(error) || runtimeUi("Serveur de salle indisponible") }),
  );
  // An empty notice means there is nothing to announce: the command was cancelled, or has opened a
  // screen itself.
  if (!notice || !table?.isConnected) return;
  // On a school's own network the answer may arrive before the second click of a double click.
  noteNewView();
  page.menuClassementPartage?.({ notice });
}

/**
 * atTable fills in {reason} from the error.
 */
const FAILED = "La salle n’a pas suivi : {reason}";

/**
 * The form is read completely before the first await, so later changes on the page can't mix into
 * this session. With "Révisions" typed, the session is called "Révisions" and its round "Révisions
 * • " plus the operation; with nothing typed, both are named after level and operation.
 */
export const lancerSeanceExpress = (): Promise<void> =>
  atTable(async () => {
    const given = field("expressSessionTitle");
    const operation = field("expressOperation") || "addition";
    const questions = { level: field("expressLevel") || "cm1", operation, style: field("expressStyle") || "normal" };
    const teams = buildExpressTeams();
    const title = `${given || getLevelLabel(questions.level)} • ${getOperationLabel(operation)}`;
    const room = getRoomApiProfile(await ensureTeacherHostedRoom());
    if (!(await startSession(room, { title: given || title, teams, round: { title, ...questions } }))) return "";
    // Cleared only after a successful start, so a failure leaves the teacher's choices in the
    // draft.
    draft.clear();
    return runtimeUi("Séance lancée pour la classe.");
  }, "Impossible de lancer la séance : {reason}");

/** Sends the teams before the session starts, so that the pupils can choose theirs. */
export const enregistrerEquipesSalle = (): Promise<void> =>
  atTable(async () => {
    // If this request fails, the draft isn't cleared and the teams can be sent again.
    await RoomClient.updateSharedTeams(getRoomApiProfile(), buildExpressTeams());
    draft.clear();
    return runtimeUi("Équipes mises à jour.");
  }, FAILED);

/**
 * Closes the round that the teacher sees. Without a summary a notice at the table is enough; with
 * one, the report opens, and its callback leads back to the table.
 */
export const terminerMancheSynchronisee = (seen: RoomView): Promise<void> =>
  atTable(async () => {
    const table = document.getElementById("sharedRoomView");
    const room = await closeRound(seen);
    if (!room) return "";
    if (!room.latestRoundSummary) return runtimeUi("Manche archivée dans le tournoi.");
    // The report replaces the table, so the command then returns "" to stop atTable from drawing
    // the table over it.
    if (table?.isConnected) afficherBilanEnseignant(room, () => page.menuClassementPartage?.({}));
    return "";
  }, FAILED);

export const reinitialiserClassementPartage = (): Promise<void> =>
  atTable(async () => {
    const sure = await showQuitConfirmModal({
      title: runtimeUi("Réinitialiser le classement partagé de cette salle ?"),
      message: runtimeUi("Les résultats et les manches de la salle sont effacés."),
      warning: "",
      confirmLabel: runtimeUi("Réinitialiser"),
      cancelLabel: runtimeUi("Annuler"),
    });
    // Nothing has been sent up to here, so cancelling leaves the room as it was.
    if (!sure) return "";
    await RoomClient.resetSharedRoom(getRoomApiProfile());
    return runtimeUi("Classement de salle réinitialisé.");
  }, FAILED);

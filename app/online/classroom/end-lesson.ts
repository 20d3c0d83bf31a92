// The end of a teacher's lesson. The empty room stays on its server for a while and tells pupils that the lesson is over.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { RoomClient } from "../client/room-client.ts";
import { forgetLesson, knownLesson } from "./lesson-memory.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { forgetRoom } from "./room-memory.ts";
import { draft } from "./session-choice.ts";

function preparerNouvelleSalle(): void {
  const { profile } = loadData();
  // The lesson ends on this device even when the server cannot be reached.
  const room = getRoomApiProfile(profile);
  void RoomClient.endSharedLesson(room).catch(() => {});
  forgetRoom();
  forgetLesson();
  draft.clear();
  saveProfile({ roomCode: "", adminKey: "" });
  menuPrincipal({ notice: runtimeUi("Séance terminée. Prête pour une nouvelle !") });
}

/** Asks first: a wrong press would close the room for all pupils. */
export async function quitterSalleEnseignant(): Promise<void> {
  const sure = await showQuitConfirmModal({
    title: runtimeUi("Terminer la séance ?"),
    message: runtimeUi("Les élèves quittent la salle et les résultats sont effacés."),
    warning: knownLesson(loadData().profile.roomCode)?.latestRoundSummary
      ? runtimeUi("Tu peux encore imprimer le bilan avant : « {results} », puis « {report} ».", {
          results: runtimeUi("Voir les résultats détaillés"),
          report: runtimeUi("Voir le bilan"),
        })
      : "",
    confirmLabel: runtimeUi("Terminer la séance"),
    cancelLabel: runtimeUi("Continuer la séance"),
  });
  if (sure) preparerNouvelleSalle();
}

offer({ quitterSalleEnseignant });

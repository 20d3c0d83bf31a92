// Adds pupils to a class by the pairing codes shown in their profiles, which the teacher types or scans one by one.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { openQRScanner } from "../../core/sharing/qr-scan.ts";
import { OTHER_KIND } from "../../rules/pairing-texts.ts";
import { parsePairingCode } from "../client/account-operations.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { fieldValue } from "./form-fields.ts";
import "./neighbours.ts";
import { confirmTeacher, type TeacherRequest, teacherRequest, tellFailure } from "./teacher-request.ts";

/**
 * Adds pupils to a class and removes them through `RoomClient`, then reopens the class page. A
 * typed code and a scanned one pass the same "class" check and share one sending helper. Every
 * server call goes through a teacher request, which supplies the teacher's id and token, and whose
 * `isCurrent` is asked before the class page is opened again.
 */
export const PUPIL_CODE_FIELD = "classPupilCode";

const unknown = () => runtimeUi("Inconnu");

const add = ({ ask }: TeacherRequest, classId: string, pairingCode: string) =>
  ask((teacherId, accountToken) =>
    RoomClient.addStudentToClass(ONLINE_SERVER_URL, { teacherId, accountToken, classId, pairingCode }),
  );

export async function ajouterEleveClasse(classId: string): Promise<void> {
  const typed = fieldValue(PUPIL_CODE_FIELD).trim();
  if (!typed) return showMessage(runtimeUi("Entre le code de rattachement temporaire de l’élève."));
  const code = parsePairingCode(typed, "class");
  // The second parse names no kind, so a code that passes only there belongs to another kind of
  // pairing and gets its own message.
  if (!code)
    return showMessage(
      parsePairingCode(typed)
        ? runtimeUi(OTHER_KIND.class)
        : runtimeUi("Utilise le code de rattachement Classe à 12 caractères, pas le code de récupération."),
    );
  const request = teacherRequest();
  try {
    const { playerName } = await add(request, classId, code);
    // The pupil is already added at this point; stopping here only skips the toast and the page
    // change when the request is no longer current.
    if (!request.isCurrent()) return;
    showOnlineToast(`✅ ${runtimeUi("Élève ajouté : {name}", { name: playerName || unknown() })}`);
    await page.menuDetailClasse?.(classId, true);
  } catch (error) {
    tellFailure(error, runtimeUi("Impossible d’ajouter l’élève."));
  }
}

export function scannerEleveClasse(classId: string, batch: boolean): Promise<void> {
  // One request serves the whole scanning session, so in a batch each code is sent with the same
  // `ask`.
  const request = teacherRequest();
  return openQRScanner({
    title: batch ? "📷 Scanne les QR codes des élèves (un par un)" : "📷 Scanne le QR code de l'élève",
    instructions: batch
      ? "Vise le QR code de chaque élève. Terminé quand tu as fini."
      : "Vise le QR code affiché dans le profil de l'élève.",
    batch,
    parse(text) {
      const code = parsePairingCode(text, "class");
      if (code) return { ok: true, code };
      // Without a kind, `parsePairingCode` gives an empty string for text that is no pairing code
      // at all.
      const isForFamily = parsePairingCode(text) !== "";
      const error = isForFamily ? OTHER_KIND.class : "Ce QR n’est pas un code de rattachement Classe valide.";
      return { ok: false, error };
    },
    // A failed add is not caught here: the rejection goes to the scanner. A pupil without a name
    // is announced by the code.
    onCode: async (code) =>
      runtimeUi("{name} ajouté", { name: (await add(request, classId, code)).playerName || code }),
    onClose(count) {
      // Closing with a count of 0 leaves the page as it is.
      if (count > 0 && request.isCurrent()) page.menuDetailClasse?.(classId);
    },
  });
}

export async function retirerEleve(classId: string, playerId: string, playerName: string): Promise<void> {
  const question = runtimeUi("Retirer {v0} de la classe ?", { v0: playerName || runtimeUi("cet élève") });
  if (!(await confirmTeacher(runtimeUi("Retirer de la classe"), question, runtimeUi("Retirer")))) return;
  // Taken only after the teacher has confirmed, so `isCurrent` covers the server call and not the
  // time the question was open.
  const { ask, isCurrent } = teacherRequest();
  try {
    await ask((teacherId, accountToken) =>
      RoomClient.removeStudentFromClass(ONLINE_SERVER_URL, { teacherId, accountToken, classId, playerId }),
    );
    if (isCurrent()) page.menuDetailClasse?.(classId);
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur lors du retrait."));
  }
}

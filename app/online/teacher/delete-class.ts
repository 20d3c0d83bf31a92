/*
 * Deletes a class once the teacher has confirmed, then clears its real names and goes back to the
 * list.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { RoomClient } from "../client/room-client.ts";
import { forgetRealNames } from "./real-names.ts";
import { confirmTeacher, teacherRequest, tellFailure } from "./teacher-request.ts";

export async function supprimerClasse(classId: string, className: string): Promise<void> {
  const question = runtimeUi("Supprimer la classe « {name} » et retirer tous les élèves ?", { name: className });
  const more = runtimeUi("Ses devoirs avec leurs résultats et les noms réels saisis seront supprimés.");
  const isSure = await confirmTeacher(
    runtimeUi("Supprimer cette classe"),
    `${question} ${more}`,
    runtimeUi("Supprimer"),
  );
  if (!isSure) return;
  const { ask, isCurrent } = teacherRequest();
  try {
    // Fetched before deleting, so that a failure here leaves the class and its names untouched.
    const { classes } = await ask((id, token) => RoomClient.fetchTeacherClasses(ONLINE_SERVER_URL, id, token));
    await ask((teacherId, accountToken) =>
      RoomClient.deleteTeacherClass(ONLINE_SERVER_URL, { teacherId, accountToken, classId }),
    );
    // Runs only after the server has deleted the class. The fetched list still contains it, hence
    // the filter.
    forgetRealNames(
      classId,
      classes.filter(({ id }) => id !== classId),
    );
    // The names are forgotten in any case; only the change of screen depends on the request still
    // being current.
    if (isCurrent()) page.menuMesClasses?.();
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur lors de la suppression."));
  }
}

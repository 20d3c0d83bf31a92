// Founding, joining and leaving a school.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { copyToClipboard } from "../../core/sharing/sharing.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { isTextAccepted } from "../../online/client/name-field.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { academyGuildCanLeave, mayAsk } from "./client/school-access.ts";
import { academyPost } from "./school-client.ts";
import { schoolState } from "./school-state.ts";

/**
 * Reads the fields of the academy page and carries out founding, joining and leaving a school.
 * Founding and joining take the same path: read the fields, refuse blanks, check the wording,
 * post, and announce success only if the post succeeded. Leaving has more steps, since it asks the
 * player first and the school may change meanwhile. The lookup is limited to the #app element, and
 * a field that is not there reads as an empty text.
 */
const fieldOf = (id: string) => document.querySelector<HTMLInputElement | HTMLTextAreaElement>(`#app #${id}`);

/** The trimmed text of a field in the academy. */
export const fieldText = (id: string): string => fieldOf(id)?.value.trim() ?? "";

/** Returns false when a field contains a text that other players may not see. The field then shows the reason. */
export const areFieldsAccepted = (...ids: string[]): boolean => ids.every((id) => isTextAccepted(fieldOf(id)));

/**
 * Blanks are refused before the wording is checked, so an empty form gets one general message.
 */
export async function academyCreateSchool(session: AcademySession): Promise<void> {
  const name = fieldText("academySchoolName");
  const alias = fieldText("academyAlias");
  if (!name || !alias) return tell(session, runtimeUi("Choisissez un nom d’école et un pseudo de jeu."), true);
  // The check stops at the first refused field. If both texts are unacceptable, only the alias
  // shows its reason at first.
  if (!areFieldsAccepted("academyAlias", "academySchoolName")) return;
  if (await academyPost(session, "create", { name, alias }, true))
    tell(session, runtimeUi("Votre école est fondée. Partagez son code pour accueillir les autres salles."));
}

export async function academyJoinSchool(session: AcademySession): Promise<void> {
  // Upper case lets a player type the code either way: " ab12 " is sent as "AB12".
  const code = fieldText("academySchoolCode").toUpperCase();
  const alias = fieldText("academyAlias");
  if (!code || !alias) return tell(session, runtimeUi("Saisissez le code de l’école et votre pseudo de jeu."), true);
  // Only the alias is checked, as the code is not a text that other players will see.
  if (!areFieldsAccepted("academyAlias")) return;
  if (await academyPost(session, "join", { code, alias }, true))
    tell(session, runtimeUi("Bienvenue dans votre école ! Votre salle et vos améliorations vous accompagnent."));
}

/** A master with other members must name a successor before leaving. */
export const mustHandOver = (session: AcademySession): boolean =>
  schoolState(session).features.guildManagementBeta === true && !academyGuildCanLeave(session);

/** Returns whether the player has left. */
export async function academyLeaveSchool(session: AcademySession): Promise<boolean> {
  // The same state object serves before and after the waits, so reading state.school again later
  // shows any change that was made to it meanwhile.
  const state = schoolState(session);
  if (!state.school) return false;
  // An unconfirmed operation has to be settled first, and this is tested before the question of a
  // successor.
  if (state.pending) {
    tell(session, runtimeUi("Confirmez l’opération en attente avant de quitter l’école."), true);
    return false;
  }
  if (mustHandOver(session)) {
    const refusal = runtimeUi("Transférez la direction à un autre membre avant de quitter la guilde.");
    tell(session, refusal, true);
    return false;
  }
  // Copied before the dialog opens, so that the request names the school and the revision on which
  // the player decided.
  const { id: schoolId, revision: schoolRevision, members } = state.school;
  if (!(await showQuitConfirmModal(farewell(members.length === 1)))) return false;
  // Members may have changed while the dialog was open. The service compares the revision that the dialog was based on.
  if (!mayAsk(session) || state.school?.id !== schoolId) return false;
  // A failed request ends here with the local state untouched. The clean-up below must come after
  // it.
  if (!(await academyPost(session, "leave", { schoolId, schoolRevision }))) return false;
  // Drops what belonged to the old school: the visited member, the feedback and the pending
  // answer. Both directory lists go too, as they were loaded while the player was still a member.
  Object.assign(state, { memberView: null, feedback: null, pendingAnswer: null });
  Object.assign(state.directory, { search: null, ranking: null });
  tell(session, runtimeUi("Vous avez quitté l’école. Votre salle est conservée."));
  return true;
}

/**
 * The last member is told that the guild itself will be deleted, any other that gifts and projects
 * stay behind.
 */
const farewell = (isLast: boolean) => ({
  ...(isLast
    ? {
        title: runtimeUi("Fermer votre guilde ?"),
        message: runtimeUi(
          "Vous êtes le dernier membre. La guilde et ses espaces communs seront supprimés. Votre salle et vos récompenses personnelles restent acquises.",
        ),
        confirmLabel: runtimeUi("Fermer la guilde"),
      }
    : {
        title: runtimeUi("Quitter votre guilde ?"),
        message: runtimeUi(
          "Votre salle et vos récompenses personnelles restent acquises. Les objets donnés et les projets communs restent dans la guilde.",
        ),
        confirmLabel: runtimeUi("Quitter la guilde"),
      }),
  warning: "",
  cancelLabel: runtimeUi("Annuler"),
});

/** When copying fails, the message contains the code. */
export async function academyCopyCode(session: AcademySession, code: string): Promise<void> {
  const isCopied = await copyToClipboard(code);
  tell(session, isCopied ? runtimeUi("Code d’invitation copié.") : runtimeUi("Code d’invitation : {v0}", { v0: code }));
}

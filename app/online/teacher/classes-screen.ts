// The list of the teacher's classes, with buttons to create and delete one.
import { isNiveau, LEVELS } from "../../core/catalogue/tables.ts";
import { formatDay } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { getLevelChoiceLabel, getLevelLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import type { TeacherClassView } from "../../rules/replies/class-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuProfilEnseignant } from "../profile/class-profiles.ts";
import { classAgeNotice } from "./class-age.ts";
import { menuDetailClasse } from "./class-screen.ts";
import { supprimerClasse } from "./delete-class.ts";
import { fieldValue, selectField, textField } from "./form-fields.ts";
import { drawTeacherScreen, openTeacherScreen, teacherRequest, tellFailure } from "./teacher-request.ts";

/**
 * Becomes the `maxlength` of the name field, so the browser stops the typing there. Spaces at
 * either end count towards it, though they are trimmed before sending.
 */
const LONGEST_NAME = 60;

/**
 * Shared by the signed-out, loading and loaded states, which differ only in their subtitle.
 */
const listFrame = (subtitle: string) => ({
  title: t("teacher_classes_title"),
  subtitle,
  heroBadge: t("teacher_classes_badge"),
  backAction: menuChoixRole,
});

const newClassButton = (): Markup =>
  html`<button type="button" class="validate-btn" ${uiActionAttrs(menuCreerClasse)}>${renderUiIcon("plus")} ${t("teacher_classes_btn_new")}</button>`;

/**
 * Shows one of three things: a panel leading to the profile, the list, or an invitation to create
 * the first class. It fetches the list at each call, so calling it again after a change is enough
 * to bring the screen up to date.
 */
export async function menuMesClasses(): Promise<void> {
  const { playerId, accountToken } = currentOwner();
  // Both the id and the token are needed to ask for classes. If either is missing, no request is
  // made.
  if (!playerId || !accountToken)
    return drawTeacherScreen(
      listFrame(t("teacher_classes_login_subtitle")),
      html`<div class="empty">${renderUiIcon("key")}<h2>${t("teacher_classes_login_panel_title")}</h2><p>${t("teacher_classes_login_panel_desc")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(() => menuProfilEnseignant())}>${runtimeUi("Ouvrir mon profil")}</button></div>`,
    );
  await openTeacherScreen({
    frame: listFrame(t("teacher_classes_loading")),
    // `ask` supplies the id and the token; the two values read above serve only to decide whether
    // to ask at all.
    load: ({ ask }) => ask((id, token) => RoomClient.fetchTeacherClasses(ONLINE_SERVER_URL, id, token)),
    draw: ({ classes }) =>
      drawTeacherScreen(
        listFrame(_ti18nFormat(t("teacher_classes_count"), { n: classes.length })),
        classes.length > 0
          ? html`<ul class="teacher-cards">${classes.map(classCard)}</ul><div class="network-actions">${newClassButton()}</div>`
          : html`<div class="empty">${renderUiIcon("school")}<p>${t("teacher_classes_empty")}</p>${newClassButton()}</div>`,
      ),
    failed: {
      subtitle: t("teacher_classes_load_error"),
      // A known reason is set into a sentence; without one, a complete default sentence is used,
      // so no gap shows.
      message: (msg) =>
        msg ? _ti18nFormat(t("teacher_classes_load_error_msg"), { msg }) : t("teacher_classes_load_error_default"),
    },
  });
}

function classCard({ id, className, niveau, createdAt, studentCount }: TeacherClassView): Markup {
  // The sentence below has a fixed place for the date, so a missing one becomes "?" instead of
  // leaving a hole.
  const date = formatDay(createdAt, { dateStyle: "medium" }) || "?";
  const remove = runtimeUi("Supprimer cette classe");
  // The level is put in front only if it is a known one. A class of level "cm1" shows the label of
  // that level, a bullet, then the count and date; with an empty level the text starts at the
  // count.
  return html`<li class="card">${renderUiIcon("school")}
<button type="button" class="teacher-opens" ${uiActionAttrs(() => menuDetailClasse(id))}><strong>${className}</strong><span>${isNiveau(niveau) && html`${getLevelLabel(niveau)} • `}${_ti18nFormat(t("teacher_classes_class_desc"), { n: studentCount, date })}</span></button>
<button type="button" class="icon-btn" title="${remove}" aria-label="${labelled(remove, className)}" ${uiActionAttrs(() => supprimerClasse(id, className), { stopPropagation: true })}>${renderUiIcon("trash")}</button></li>`;
}

/** The competition level is for single players, not for classes. */
const CLASS_LEVELS = LEVELS.filter((id) => id !== "concours");

/**
 * Draws the form without asking the server. The level chosen beforehand is the one saved in the
 * profile when the last class was created here, unless something else has changed it since.
 */
export function menuCreerClasse(): void {
  drawTeacherScreen(
    {
      title: t("teacher_create_title"),
      subtitle: t("teacher_create_subtitle"),
      heroBadge: runtimeUi("Nouvelle classe"),
      backAction: menuMesClasses,
    },
    html`${classAgeNotice()}<form class="info-panel teacher-form">
${textField("newClassName", runtimeUi("Nom de la classe"), { longest: LONGEST_NAME, example: "CM2-A" })}
${selectField(
  "newClassLevel",
  runtimeUi("Niveau scolaire"),
  CLASS_LEVELS.map((id) => [id, getLevelChoiceLabel(id)]),
  {
    chosen: viewData().profile.teacherClassLevel ?? "",
    help: runtimeUi(
      "Utilisé pour sélectionner les familles d’exercices du bilan par période. Les résultats restent des indicateurs d’entraînement à interpréter par l’enseignant.",
    ),
  },
)}
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(validerCreerClasse, { asks: true })}>${runtimeUi("Créer")}</button></div></form>`,
  );
  // The field exists only once the screen above has been drawn, so the focus comes last.
  document.getElementById("newClassName")?.focus();
}

async function validerCreerClasse(): Promise<void> {
  // "  CM2-A " is sent as "CM2-A". A name of spaces only becomes empty and stops at the message,
  // before any request, with the form left as it is.
  const className = fieldValue("newClassName").trim();
  if (!className) return showMessage(runtimeUi("Le nom de la classe est requis."));
  const niveau = fieldValue("newClassLevel");
  // Taken before the wait, so that `isCurrent` can be asked about this very request once the
  // answer is there.
  const { ask, isCurrent } = teacherRequest();
  try {
    await ask((teacherId, accountToken) =>
      RoomClient.createTeacherClass(ONLINE_SERVER_URL, { teacherId, accountToken, className, niveau }),
    );
    // The class has been created by now. If the request is no longer the current one, neither the
    // saved level nor the screen is touched.
    if (!isCurrent()) return;
    // The teacher's next lesson starts at the level of this class.
    saveProfile({ teacherClassLevel: niveau });
    // Fetches the list again, so the new class comes from the server and is not added by hand.
    // Awaited within the `try`, so that an error escaping from it would be told as well.
    await menuMesClasses();
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur lors de la création."));
  }
}

// class-screen.ts and delete-class.ts return here through `page`. They cannot import this module
// without a circle, because it imports both of them.
offerScreens({ menuMesClasses });

// The homework of a class or family, with the number of pupils who have finished it.
import { formatDay } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import { homeworkGame } from "../../home/pages/homework-name.ts";
import { menuFamille } from "../family/family-screen.ts";
import "../family/neighbours.ts";
import type { TeacherHomework } from "../../rules/replies/class-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { successOrToDo, voirResultatsDevoir } from "./homework-results.ts";
import "./neighbours.ts";
import {
  confirmTeacher,
  drawTeacherScreen,
  openTeacherScreen,
  teacherRequest,
  tellFailure,
} from "./teacher-request.ts";

/**
 * Chooses between two versions of the same screens: wording, way back, and whether homework can be
 * created from the list.
 */
export type HomeworkContext = "teacher" | "family";

/** `childId` limits the list of a family to the homework of one child. */
export function menuDevoirsClasse(classId: string, context: HomeworkContext = "teacher", childId = ""): Promise<void> {
  const isFamily = context === "family";
  // Shared by the loading, empty and filled states. The last two spread it and replace only the
  // subtitle, which here says that the list is still loading.
  const frame = {
    title: renderUiLabel(runtimeUi("📋 Devoirs")),
    subtitle: t("teacher_classes_loading"),
    heroBadge: isFamily ? runtimeUi("Famille") : runtimeUi("Devoirs"),
    // The target is looked up on the click, not while drawing, so the class screen may be
    // registered later than this list is opened.
    backAction: () => (isFamily ? menuFamille() : page.menuDetailClasse?.(classId)),
    ...(isFamily && { navSection: "homeworks" as const }),
  };
  // Gives `false` instead of a button for a family, whose homework is given from the family page.
  const newHomework = (kind: "validate-btn" | "mini-action-btn") =>
    !isFamily &&
    html`<button type="button" class="${kind}" ${uiActionAttrs(() => page.menuCreerDevoir?.(classId))}>${renderUiIcon("plus")} ${runtimeUi("Nouveau devoir")}</button>`;
  return openTeacherScreen({
    frame,
    // The request names no class, so the reply is narrowed down in `draw`.
    load: ({ ask }) => ask((id, token) => RoomClient.fetchTeacherHomeworks(ONLINE_SERVER_URL, id, token)),
    draw({ homeworks }) {
      // Homework without target pupils is for everyone, so it also belongs to each child. With
      // `childId` "a", the targets [] and ["a"] are kept and ["b"] is dropped. Without `childId`,
      // all homework of the class is kept. The sorting comes after the filter.
      const shown = openFirst(
        homeworks.filter(
          ({ classId: of, targetStudents }) =>
            of === classId && (!childId || targetStudents.length === 0 || targetStudents.includes(childId)),
        ),
      );
      // The empty state returns early with its own explanation, because a family and a teacher
      // create homework in different places. Only the teacher gets a button here.
      if (shown.length === 0)
        return drawTeacherScreen(
          {
            ...frame,
            subtitle: isFamily
              ? runtimeUi("Aucun devoir pour la famille")
              : runtimeUi("Aucun devoir pour cette classe"),
          },
          html`<div class="empty">${renderUiIcon("book")}<p>${
            isFamily
              ? runtimeUi(
                  "Aucun devoir en cours. Depuis la page famille, utilise le bouton Donner un devoir à côté d'un enfant pour lui en donner un.",
                )
              : runtimeUi("Aucun devoir en cours. Cliquez sur «\u202fDonner un devoir\u202f» pour en créer un.")
          }</p>${!isFamily && html`<button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuCreerDevoir?.(classId))}>${runtimeUi("Donner un devoir")}</button>`}</div>`,
        );
      // The number counts the homework left after filtering, and `{v0|devoir|devoirs}` picks the
      // singular or plural to go with it.
      drawTeacherScreen(
        { ...frame, subtitle: runtimeUi("{v0} {v0|devoir|devoirs}", { v0: shown.length }) },
        html`<ul class="teacher-cards">${shown.map((homework) => homeworkRow(homework, context))}</ul>
<div class="network-actions">${newHomework("validate-btn")}</div>`,
      );
    },
    failed: { message: (reason) => reason || runtimeUi("Erreur") },
  });
}

/** Running homework before ended homework, each with the newest first. */
const openFirst = (homeworks: readonly TeacherHomework[]): TeacherHomework[] =>
  [...homeworks].sort(
    (a, b) => Number(a.isExpired) - Number(b.isExpired) || Date.parse(b.createdAt) - Date.parse(a.createdAt),
  );

/**
 * For an only child a fraction would say little, so the success or "À faire" takes its place.
 * Otherwise the text counts members: 3 of 4 pupils gives "3/4 élèves (75%)". A class with a single
 * pupil keeps the fraction.
 */
const membersDone = (
  context: HomeworkContext,
  { completedCount: done, studentCount: count, success }: TeacherHomework,
) =>
  context === "family"
    ? count === 1
      ? successOrToDo(success)
      : runtimeUi("{done}/{count} {count|enfant|enfants} ({pct}%)", { done, count, pct: percentOf(done, count) })
    : runtimeUi("{done}/{count} {count|élève|élèves} ({pct}%)", { done, count, pct: percentOf(done, count) });

/** Shows the game too, because many teachers keep the default title "Devoir de calcul". */
function homeworkRow(homework: TeacherHomework, context: HomeworkContext): Markup {
  const { id, classId, title, completedCount: done, studentCount: count, success, isExpired, deadline } = homework;
  // The deadline is tested first, so ended homework shows the timer even if everybody has finished
  // it.
  const icon = isExpired ? "timer" : done === count ? "check-circle" : "book";
  const date = formatDay(deadline, { day: "numeric", month: "short" });
  // `isExpired` comes with the homework and is not worked out from the device's clock. The icon,
  // this text and the style of the card all follow it, so they agree with each other.
  const until = isExpired ? runtimeUi("Terminé le {date}", { date }) : runtimeUi("Avant le {date}", { date });
  // The same words on every row, so the spoken label below adds the title of the homework to tell
  // the buttons apart.
  const remove = runtimeUi("Supprimer ce devoir");
  // The bar shows the success if there is one and otherwise the share of members who have
  // finished. `??` matters here: a success of 0 keeps the bar empty instead of falling back to
  // that share. The delete button stops its click from reaching handlers further out.
  return html`<li class="card ${isExpired && "is-over"}">${renderUiIcon(icon)}
<button type="button" class="teacher-opens" ${uiActionAttrs(() => voirResultatsDevoir(id, context))}><strong>${title}</strong><span>${homeworkGame(homework)} • ${membersDone(context, homework)} • ${until}</span></button>
<button type="button" class="icon-btn" title="${remove}" aria-label="${labelled(remove, title)}" ${uiActionAttrs(() => supprimerDevoir(id, classId, context), { stopPropagation: true })}>${renderUiIcon("trash")}</button>
<span class="bar"><span style="inline-size:${success ?? percentOf(done, count)}%"></span></span></li>`;
}

/**
 * Asks first, because the pupils' submissions are lost with the homework. Refusing ends the
 * function before any request is made.
 */
async function supprimerDevoir(
  homeworkId: string,
  classId: string,
  context: HomeworkContext = "teacher",
): Promise<void> {
  const question = runtimeUi("Supprimer ce devoir ? Les soumissions seront perdues.");
  if (!(await confirmTeacher(runtimeUi("Supprimer ce devoir"), question, runtimeUi("Supprimer")))) return;
  const { ask, isCurrent } = teacherRequest();
  try {
    await ask((teacherId, accountToken) =>
      RoomClient.deleteHomework(ONLINE_SERVER_URL, { teacherId, accountToken, homeworkId }),
    );
    // Loads the list again instead of removing the row, so the counts and the empty state are
    // right as well. Since it is awaited inside the `try`, a rejection here is reported like a
    // failed deletion.
    if (isCurrent()) await menuDevoirsClasse(classId, context);
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur"));
  }
}

// The results screen goes back to this list through `page`, because this file imports the results
// screen and the reverse import would close a circle.
offerScreens({ menuDevoirsClasse });

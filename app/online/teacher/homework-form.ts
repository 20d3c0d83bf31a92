// The form for homework of any kind.

import { isNiveau, OPERATIONS } from "../../core/catalogue/tables.ts";
import { quoted } from "../../core/language/joined-texts.ts";
import { getLevelChoiceLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiLabelText } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { type Choice, optionsOf } from "../../core/screen/select-field.ts";
import { homeworkGames } from "../../home/pages/games.ts";
import { menuFamille } from "../family/family-screen.ts";
import { getNiveauxDevoir, getStylesDevoir } from "../homework/configurations.ts";
import { showOnlineToast } from "../online-toast.ts";
import { fieldNumber, fieldValue, numberField, selectField, textField } from "./form-fields.ts";
import { type HomeworkContext, menuDevoirsClasse } from "./homework-list.ts";
import "./neighbours.ts";
import { orderHomework, QUICK } from "./quick-homework.ts";
import { drawTeacherScreen, teacherRequest } from "./teacher-request.ts";

const CLASSIC = "classique";

const types = (): Choice[] =>
  [
    [CLASSIC, runtimeUi("Calcul classique"), runtimeUi("Addition, multiplication, fractions…")],
    ...Object.entries(homeworkGames()).map(([id, { task }]) => [id, getOperationLabel(id), runtimeUi(task)]),
  ].map(([id, label, description]) => [id!, `${label} — ${description}`]);

/** The usual game, then what the level lists offer. */
const FIRST = { niveau: "cm1", operation: "melange", style: "normal" };

/** A written exam is held in class. */
const stylesOf = (operation: string) => getStylesDevoir(operation).filter((style) => style !== "examen");
const levelChoices = (operation: string): Choice[] =>
  getNiveauxDevoir(operation).map((level) => [level, getLevelChoiceLabel(level)]);
const styleChoices = (operation: string): Choice[] =>
  stylesOf(operation).map((style) => [style, uiLabelText(getStyleLabel(style))]);

const backTo = (classId: string, context: HomeworkContext) => () =>
  context === "family" ? menuFamille() : page.menuDetailClasse?.(classId);

type HomeworkPupil = { playerId: string; name: string };

/** For the whole class, or for the one pupil who is named. */
export function menuCreerDevoir(classId: string, context: HomeworkContext = "teacher", pupil?: HomeworkPupil): void {
  const back = backTo(classId, context);
  const send = (event: MouseEvent) => {
    event.preventDefault();
    return envoyerDevoir(classId, context, pupil);
  };
  drawTeacherScreen(
    {
      title: t("teacher_homework_create_title"),
      subtitle: pupil ? `${pupil.name} • ${t("teacher_homework_personalized_title")}` : t("teacher_homework_sent"),
      heroBadge: runtimeUi("Devoirs"),
      backAction: back,
      ...(context === "family" && { navSection: "homeworks" as const }),
    },
    html`<form class="info-panel teacher-form" aria-label="${runtimeUi("Configuration du devoir")}">
${textField("homeworkTitle", runtimeUi("Titre du devoir"), { longest: 80, value: runtimeUi("Devoir de calcul"), example: runtimeUi("Ex: Révision tables semaine 12") })}
<div class="teacher-pair">${selectField("homeworkType", runtimeUi("Type de devoir"), types())}
${selectField(
  "homeworkOperation",
  runtimeUi("Opération"),
  OPERATIONS.map(({ id }) => [id, getOperationLabel(id)]),
  { chosen: FIRST.operation },
)}
${selectField("homeworkLevel", runtimeUi("Niveau"), levelChoices(FIRST.operation), { chosen: FIRST.niveau })}
${selectField("homeworkStyle", runtimeUi("Style de partie"), styleChoices(FIRST.operation), { chosen: FIRST.style })}
${numberField("homeworkGames", runtimeUi("Nombre de parties minimum"), { usual: QUICK.minParties, most: 20 })}
${numberField("homeworkDays", runtimeUi("Délai (jours)"), { usual: QUICK.deadlineDays, most: 14, help: runtimeUi("Les élèves auront ce nombre de jours pour faire le devoir.") })}</div>
<div class="network-actions"><button class="validate-btn" ${uiActionAttrs(send, { asks: true })}>${runtimeUi("Envoyer le devoir")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(back)}>${runtimeUi("Annuler")}</button></div></form>`,
  );
  for (const id of ["homeworkType", "homeworkOperation"])
    document.getElementById(id)!.addEventListener("change", actualiserConfigurationDevoir);
}

function chosenOperation(): string {
  const type = fieldValue("homeworkType") || CLASSIC;
  return type === CLASSIC ? fieldValue("homeworkOperation") || FIRST.operation : type;
}

/** Levels and styles follow what is practised; what was chosen stays where it is still offered. */
function actualiserConfigurationDevoir(): void {
  const operation = chosenOperation();
  const offerOnly = (id: string, choices: readonly Choice[]) => {
    const list = document.querySelector<HTMLSelectElement>(`#${id}`)!;
    list.innerHTML = optionsOf(choices, list.value).markup;
  };
  offerOnly("homeworkLevel", levelChoices(operation));
  offerOnly("homeworkStyle", styleChoices(operation));
  const type = fieldValue("homeworkType");
  document.getElementById("homeworkOperation")!.closest<HTMLElement>(".field")!.hidden = type !== CLASSIC;
}

async function envoyerDevoir(
  classId: string,
  context: HomeworkContext = "teacher",
  pupil?: HomeworkPupil,
): Promise<void> {
  const operation = chosenOperation();
  const niveau = fieldValue("homeworkLevel") || FIRST.niveau;
  const style = fieldValue("homeworkStyle") || FIRST.style;
  if (!isNiveau(niveau) || !getNiveauxDevoir(operation).includes(niveau) || !getStylesDevoir(operation).includes(style))
    return showMessage(
      runtimeUi("Cette combinaison de niveau et de style n'est pas disponible pour ce type de devoir."),
    );
  const title = fieldValue("homeworkTitle").trim() || runtimeUi("Devoir");
  const { isCurrent } = teacherRequest();
  const sent = await orderHomework({
    classId,
    title,
    operation,
    niveau,
    style,
    minParties: fieldNumber("homeworkGames", QUICK.minParties),
    deadlineDays: fieldNumber("homeworkDays", QUICK.deadlineDays),
    ...(pupil && { targetStudents: [pupil.playerId] }),
  });
  if (!sent) return;
  const news = pupil
    ? runtimeUi("Devoir {title} envoyé à {name} !", { title: quoted(title), name: pupil.name })
    : runtimeUi("Devoir envoyé ! Les élèves le verront dans leur application.");
  showOnlineToast(`✅ ${news}`);
  if (isCurrent()) await menuDevoirsClasse(classId, context);
}

offer({ menuCreerDevoir });

// The form that creates homework of any kind.

import { isNiveau, OPERATIONS } from "../../core/catalogue/tables.ts";
import { quoted } from "../../core/language/joined-texts.ts";
import { getLevelChoiceLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiLabelText } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { type Choice, optionsOf } from "../../core/screen/select-field.ts";
import { homeworkGames } from "../../home/pages/games.ts";
import { menuFamille } from "../family/family-screen.ts";
import { getNiveauxDevoir, getStylesDevoir } from "../homework/configurations.ts";
import { showOnlineToast } from "../online-toast.ts";
import { knownClassLevel } from "./class-progress.ts";
import { fieldNumber, fieldValue, numberField, selectField, textField } from "./form-fields.ts";
import { type HomeworkContext, menuDevoirsClasse } from "./homework-list.ts";
import "./neighbours.ts";
import { orderHomework, QUICK } from "./quick-homework.ts";
import { drawTeacherScreen, teacherRequest } from "./teacher-request.ts";

/**
 * Not an operation itself: it means that the operation field decides. Every other type is sent as
 * the operation.
 */
const CLASSIC = "classique";

/** The order of the list. Games that are not named here come last. */
const TYPES = ["problemes", "division_posee", "suite_logique", "equations", "calcul_enchaine"];
/**
 * "suite_logique" gets 2 and an unnamed game gets 5, the length of the list. Without this test
 * `indexOf` would give -1 and put unnamed games first. The sort is stable, so unnamed games keep
 * their order among themselves.
 */
const placeOf = (type: string) => (TYPES.includes(type) ? TYPES.indexOf(type) : TYPES.length);

/**
 * A function and not a constant, so that the texts are looked up each time the form is drawn. The
 * classic type is put in front and takes no part in the sorting.
 */
const types = (): Choice[] =>
  [
    [CLASSIC, runtimeUi("Calcul classique"), runtimeUi("Addition, multiplication, fractions…")],
    ...Object.entries(homeworkGames())
      .sort(([a], [b]) => placeOf(a) - placeOf(b))
      .map(([id, { task }]) => [id, getOperationLabel(id), runtimeUi(task)]),
  ].map(([id, label, description]) => [id!, `${label} — ${description}`]);

/** The initial values. The level is only used when neither the class nor the teacher has one. */
const FIRST = { niveau: "cm1", operation: "melange", style: "normal" };

/** Written exams take place in class, so they cannot be homework. */
const stylesOf = (operation: string) => getStylesDevoir(operation).filter((style) => style !== "examen");
/**
 * Built from the same function that `envoyerDevoir` checks against, so an offered level passes
 * that check for the same operation.
 */
const levelChoices = (operation: string): Choice[] =>
  getNiveauxDevoir(operation).map((level) => [level, getLevelChoiceLabel(level)]);
const styleChoices = (operation: string): Choice[] =>
  stylesOf(operation).map((style) => [style, uiLabelText(getStyleLabel(style))]);

/**
 * Says who gets the homework. It travels unchanged from the opening of the form to the sending and
 * the final message.
 */
interface Recipients {
  /**
   * "family" changes the texts, the screen behind the back button and the initial level. It is
   * also handed to the list that opens after sending.
   */
  context?: HomeworkContext;
  /** If missing, the homework is for the whole class or family. */
  pupil?: { playerId: string; name: string };
  /** The initial level, instead of the level of the class. */
  niveau?: string | undefined;
}

/**
 * Draws the form with the lists of the default operation, then starts the listener that adapts
 * them to the teacher's choices.
 */
export function menuCreerDevoir(classId: string, recipients: Recipients = {}): void {
  const { context, pupil } = recipients;
  const isFamily = context === "family";
  const forAll = isFamily ? runtimeUi("Pour tous tes enfants") : t("teacher_homework_sent");
  // The class screen is reached through `page`. The optional call does nothing if that screen has
  // not been registered.
  const backAction = () => (isFamily ? menuFamille() : page.menuDetailClasse?.(classId));
  // A family has no class level of its own, so the empty text lets the choice below fall through
  // to the default.
  const ownLevel = isFamily ? "" : viewData().profile.teacherClassLevel;
  // The first non-empty value wins: the level passed by the caller, the level known for the class,
  // the teacher's own level, then "cm1". `||` is needed here because an empty text must also count
  // as missing.
  const niveau = recipients.niveau || knownClassLevel(classId) || ownLevel || FIRST.niveau;
  drawTeacherScreen(
    {
      title: t("teacher_homework_create_title"),
      subtitle: pupil ? `${pupil.name} • ${t("teacher_homework_personalized_title")}` : forAll,
      heroBadge: isFamily ? runtimeUi("Famille") : runtimeUi("Devoirs"),
      backAction,
      ...(isFamily && { navSection: "homeworks" as const }),
    },
    homeworkForm(classId, recipients, niveau, backAction),
  );
  // Must come after the drawing, because it looks up the form and reads its fields in the
  // document.
  followChoices();
}

/**
 * The level and style lists start with what "melange" offers, which matches the operation selected
 * at first. Both buttons have the type "button", so a click runs their action and does not submit
 * the form in the browser's way.
 */
function homeworkForm(classId: string, recipients: Recipients, niveau: string, back: () => unknown): Markup {
  const send = () => envoyerDevoir(classId, recipients);
  const help =
    recipients.context === "family"
      ? runtimeUi("Tes enfants auront ce nombre de jours pour faire le devoir.")
      : runtimeUi("Les élèves auront ce nombre de jours pour faire le devoir.");
  return html`<form class="info-panel teacher-form" aria-label="${runtimeUi("Configuration du devoir")}">
${textField("homeworkTitle", runtimeUi("Titre du devoir"), { longest: 80, value: runtimeUi("Devoir de calcul"), example: runtimeUi("Ex: Révision tables semaine 12") })}
<div class="teacher-pair">${selectField("homeworkLevel", runtimeUi("Niveau"), levelChoices(FIRST.operation), { chosen: niveau })}
${selectField("homeworkType", runtimeUi("Type de devoir"), types())}
${selectField(
  "homeworkOperation",
  runtimeUi("Opération"),
  OPERATIONS.map(({ id }) => [id, getOperationLabel(id)]),
  { chosen: FIRST.operation },
)}
${selectField("homeworkStyle", runtimeUi("Style de partie"), styleChoices(FIRST.operation), { chosen: FIRST.style })}
${numberField("homeworkGames", runtimeUi("Nombre de parties minimum"), { usual: QUICK.minParties, most: 20 })}
${numberField("homeworkDays", runtimeUi("Délai (jours)"), { usual: QUICK.deadlineDays, most: 14, help })}</div>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(send, { asks: true })}>${runtimeUi("Envoyer le devoir")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(back)}>${runtimeUi("Annuler")}</button></div></form>`;
}

/**
 * Combines two fields into the one operation that is sent. With the type "equations" the result is
 * "equations", whatever the operation field holds. With "classique" and "fraction" it is
 * "fraction", and an empty operation field gives "melange".
 */
function chosenOperation(): string {
  const type = fieldValue("homeworkType") || CLASSIC;
  return type === CLASSIC ? fieldValue("homeworkOperation") || FIRST.operation : type;
}

/**
 * Shows only the levels and styles that the selected operation has. If an operation lacks the selected level or style, it is
 * selected again as soon as another operation has it.
 */
function followChoices(): void {
  // Holds what the teacher wants, which can differ from what the lists show. For example, "cm2" is
  // wanted and "trigo" is selected: the list shows "1ere", but "cm2" stays here. When "fraction"
  // is selected next, "cm2" is selected again. Only a change made by hand replaces a wanted value.
  const wanted: Record<string, string> = {
    homeworkLevel: fieldValue("homeworkLevel"),
    homeworkStyle: fieldValue("homeworkStyle"),
  };
  // Change events bubble, so one listener on the form serves all its fields. It belongs to this
  // form element, so drawing a new form needs a new call.
  document.querySelector(".teacher-form")!.addEventListener("change", ({ target }) => {
    const { id, value } = target as HTMLSelectElement;
    // A new level or style is only remembered. A new type or operation rebuilds the lists. Changes
    // to the title and the numbers match neither case and are ignored.
    if (id in wanted) wanted[id] = value;
    else if (id === "homeworkType" || id === "homeworkOperation") actualiserConfigurationDevoir(wanted);
  });
}

/**
 * Reads the operation from the fields but the level and style from `wanted`, since the visible
 * ones may be mere substitutes.
 */
function actualiserConfigurationDevoir(wanted: Readonly<Record<string, string>>): void {
  const operation = chosenOperation();
  const offerOnly = (id: string, choices: readonly Choice[]) => {
    // Replacing the options from code fires no change event, so a substitute selected by the
    // browser never gets into `wanted`.
    document.getElementById(id)!.innerHTML = optionsOf(choices, wanted[id]).markup;
  };
  offerOnly("homeworkLevel", levelChoices(operation));
  offerOnly("homeworkStyle", styleChoices(operation));
  const type = fieldValue("homeworkType");
  // Hides the whole field with its label. The select keeps its value, so going back to "classique"
  // brings back the operation chosen before.
  document.getElementById("homeworkOperation")!.closest<HTMLElement>(".field")!.hidden = type !== CLASSIC;
}

/**
 * Reads the fields at the moment of sending, checks the combination, orders the homework, and then
 * reports it and opens the list.
 */
async function envoyerDevoir(classId: string, { context, pupil }: Recipients): Promise<void> {
  const operation = chosenOperation();
  const niveau = fieldValue("homeworkLevel") || FIRST.niveau;
  const style = fieldValue("homeworkStyle") || FIRST.style;
  // The fields give plain texts. `isNiveau` narrows the level to its type for the calls that
  // follow, and the other two tests make sure that the operation has this level and style.
  if (!isNiveau(niveau) || !getNiveauxDevoir(operation).includes(niveau) || !getStylesDevoir(operation).includes(style))
    return showMessage(
      runtimeUi("Cette combinaison de niveau et de style n'est pas disponible pour ce type de devoir."),
    );
  // A title of spaces alone counts as empty and becomes the translated word "Devoir".
  const title = fieldValue("homeworkTitle").trim() || runtimeUi("Devoir");
  const { isCurrent } = teacherRequest();
  // `targetStudents` is added only for a single pupil. Leaving it out addresses everyone, which is
  // how the list of homework reads an empty selection too.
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
  // Without success the form stays as it is, with everything the teacher has entered.
  if (!sent) return;
  // The message appears even if the teacher has moved on meanwhile. Only the change of screen
  // depends on `isCurrent()`.
  showOnlineToast(`✅ ${newsOf(title, { context, pupil })}`);
  if (isCurrent()) await menuDevoirsClasse(classId, context);
}

/**
 * A named pupil takes precedence over the context, so homework for one child of a family also
 * names that child.
 */
function newsOf(title: string, { context, pupil }: Recipients): string {
  if (pupil) return runtimeUi("Devoir {title} envoyé à {name} !", { title: quoted(title), name: pupil.name });
  return context === "family"
    ? runtimeUi("Devoir envoyé ! Tes enfants le verront dans leur application.")
    : runtimeUi("Devoir envoyé ! Les élèves le verront dans leur application.");
}

// The list of homework opens this form through `page`. This file already imports the list, so an
// import in the other direction would close a circle.
offerScreens({ menuCreerDevoir });

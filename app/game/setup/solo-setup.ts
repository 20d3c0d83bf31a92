// The two steps before a solo game: what to practise, then how to play. The level, the operation and negative numbers are
// stored in the game state at once. The style is kept here, because `choisirStyle` starts the game.

import {
  getOperationsForLevel,
  isNiveau,
  isOperationAllowedForLevel,
  knownOperation,
  LEVELS,
  NIVEAUX,
  type Niveau,
  STYLES,
} from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import {
  getLevelChoiceLabel,
  getOperationDesc,
  getOperationLabel,
  getOperationSymbol,
  getStyleDesc,
  getStyleLabel,
} from "../../core/language/labels.ts";
import { type TextKey, t } from "../../core/language/legacy-text.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { setupMenuKeys } from "../../core/screen/menu-keys.ts";
import { renderMenuScreen, renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { cleanupSpecialModes } from "../play/clean-up.ts";
import { playStyle } from "../play/start.ts";
import { verifierAccesJeuParental } from "../stand-ins.ts";
import { menuConfigExamen } from "./exam-form.ts";
import { afficherNiveauVerrouille, byLevelGroup, renderSoloLevelProgression } from "./level-map.ts";
import { getNiveauProgressionStatus } from "./level-progress.ts";
import { type SoloSetupCopy, soloSetupCopy } from "./solo-setup-texts.ts";

/**
 * The fallback style, used when the last game has none or when a style is not a key of `STYLES`.
 */
const CALM = "calme";
let _soloSetupStyle = CALM;

/**
 * These levels show the checkbox for negative numbers. For other levels `menuOperation` sets
 * `negatifs` back to false.
 */
const WITH_NEGATIVES: readonly string[] = ["5eme", "4eme", "3eme", "2nde", "1ere", "terminale", "concours"];
/**
 * The style can come from a saved game, so only own keys count. An inherited name such as
 * "toString" is refused.
 */
const isStyle = (style: string) => Object.hasOwn(STYLES, style);
/**
 * A change of level can leave an operation that the new level does not allow, so this is checked
 * before drawing and again before launching.
 */
const isReady = () => isOperationAllowedForLevel(state.operation, state.niveau);

/** Opens the first step. The level and the operation of the player's last game are preselected. */
export function menuNiveau(): void {
  const data = loadData();
  const { historique, settings, profile } = data;
  const progress = getNiveauProgressionStatus(data);
  const last = historique.at(-1);
  // The order is the preference. With an empty `defaultLevel`, a locked `teacherClassLevel` "cm1"
  // and a last game in "ce2" that is not locked, the result is "ce2". `LEVELS` comes last as a
  // reserve.
  const wanted = [settings.defaultLevel || profile.teacherClassLevel, last?.niveau, state.niveau, ...LEVELS];
  // At least one entry of `LEVELS` must not be locked. `menuOperation` calls this function again
  // when the level is not valid, so a valid level has to be set before it is called.
  state.niveau = wanted.find((level): level is Niveau => isNiveau(level) && progress[level].status !== "locked")!;
  state.operation = knownOperation(last?.operation);
  // Unlike the level, the operation and the style, negative numbers are not taken over from the
  // last game.
  state.negatifs = false;
  _soloSetupStyle = last && isStyle(last.style) ? last.style : CALM;
  menuOperation();
}

/**
 * Draws the first step from the game state, after correcting values that do not fit together. It
 * is also the way back from the second step and the place where refused choices end, so it must
 * cope with any state.
 */
export function menuOperation(): void {
  const { niveau } = state;
  if (!isNiveau(niveau)) return void menuNiveau();
  const operations = getOperationsForLevel(niveau);
  // The first operation replaces one that the level does not allow. Each level therefore needs at
  // least one operation.
  if (!isReady()) state.operation = operations[0]!.id;
  // If the box was ticked for "5eme" and the player changes to "cm1", no box is left to untick, so
  // the value is cleared here.
  if (!WITH_NEGATIVES.includes(niveau)) state.negatifs = false;

  const copy = soloSetupCopy();
  const data = loadData();
  const progress = getNiveauProgressionStatus(data);
  // Locked levels stay visible in the list, with a note, but cannot be selected.
  const level = (key: Niveau) => {
    const locked = progress[key].status === "locked";
    return html`<option value="${key}" ${key === niveau && "selected"} ${locked && "disabled"}>${getLevelChoiceLabel(key)}${locked && ` · ${copy.locked}`}</option>`;
  };
  renderScreen({
    title: copy.title,
    subtitle: copy.hint,
    heroBadge: `${t("step1")} / 2`,
    navSection: "home",
    backAction: () => page.menuPrincipal?.(),
    content: html`<section class="setup">
${renderSoloSetupSteps(1)}
${selectField({
  id: "soloSetupLevel",
  label: copy.level,
  options: html`${byLevelGroup((title, levels) => html`<optgroup label="${title}">${levels.map(level)}</optgroup>`)}`,
})}
<fieldset class="field"><legend>${copy.operation}</legend><div class="setup-choices is-many">${operations.map(
      ({ id }) =>
        choice({
          mark: html`data-solo-operation="${id}"`,
          chosen: id === state.operation,
          symbol: getOperationSymbol(id),
          title: getOperationLabel(id),
          description: getOperationDesc(id),
          action: () => selectionnerOperationSolo(id),
        }),
    )}</div></fieldset>
${WITH_NEGATIVES.includes(niveau) && html`<label><input type="checkbox" id="toggleNegatifs" ${state.negatifs && "checked"}>${t("solomenu_op_negatives_label")}</label>`}
<div class="setup-next"><button type="button" class="validate-btn" ${uiActionAttrs(continuerConfigurationSolo)}>${copy.next} →</button></div>
</section>
<details class="fold"><summary>${copy.path}</summary>${renderSoloLevelProgression(data)}</details>`,
  });
  // The listeners can only be attached after `renderScreen`, because the elements are looked up in
  // the document. Each redraw needs them again.
  const select = document.querySelector<HTMLSelectElement>("#soloSetupLevel");
  select?.addEventListener("change", () => changerNiveauConfigurationSolo(select.value));
  const negatives = negativesBox();
  negatives?.addEventListener("change", () => {
    state.negatifs = negatives.checked;
  });
  // The handlers are in the same order as the operation buttons.
  setupMenuKeys(
    operations.map(
      ({ id }) =>
        () =>
          selectionnerOperationSolo(id),
    ),
  );
}

/**
 * What `choice` needs for one button. Operations and styles share it, so that `press` can treat
 * both groups alike.
 */
interface Choice {
  /** The attribute by which the button is found. */
  mark: Markup;
  /**
   * Only the state at the time of drawing. Later choices change `aria-pressed` through `press`,
   * without drawing the screen again.
   */
  chosen: boolean;
  symbol: string;
  title: string;
  description: string;
  action: () => unknown;
}

/**
 * `aria-pressed` is written as text, so that an unselected button says "false" instead of lacking
 * the attribute.
 */
const choice = ({ mark, chosen, symbol, title, description, action }: Choice): Markup =>
  html`<button type="button" class="setup-choice" ${mark} aria-pressed="${String(chosen)}" ${uiActionAttrs(action)}><span class="setup-symbol num" aria-hidden="true">${renderUiLabel(symbol)}</span><span class="card-title">${title}</span><small>${description}</small></button>`;

/**
 * Null when the box is not on the page, as for "cm1" or in the second step. Callers that read its
 * value then use false.
 */
const negativesBox = () => document.querySelector<HTMLInputElement>("#toggleNegatifs");

/** Marks one option of a group as selected, and returns its button. */
function press(attribute: "data-solo-operation" | "data-solo-style", value: string): Element | undefined {
  // Every button of the group is rewritten, so the previous choice is released too. If no button
  // has the value, all become "false" and the result is undefined.
  const buttons = [...document.querySelectorAll(`[${attribute}]`)];
  const chosen = buttons.find((button) => button.getAttribute(attribute) === value);
  for (const button of buttons) button.setAttribute("aria-pressed", String(button === chosen));
  return chosen;
}

/**
 * The index starts at 0 and the steps at 1, so for step 2 the entry with index 1 gets
 * `aria-current`.
 */
function renderSoloSetupSteps(step: 1 | 2): Markup {
  const { steps, work, play } = soloSetupCopy();
  return html`<ol class="setup-steps" aria-label="${steps}">${[work, play].map(
    (text, i) => html`<li ${i + 1 === step && html`aria-current="step"`}><span class="num">${i + 1}</span>${text}</li>`,
  )}</ol>`;
}

function changerNiveauConfigurationSolo(key: string): void {
  if (!isNiveau(key)) return;
  // The progress is read again here instead of relying on the disabled options. For a locked
  // level, the state stays as it was.
  if (getNiveauProgressionStatus(loadData())[key].status === "locked") return void afficherNiveauVerrouille(key);
  // The box must be read before `choisirNiveau` draws the screen again from the state. This keeps
  // a tick when changing from "5eme" to "4eme".
  state.negatifs = negativesBox()?.checked ?? false;
  choisirNiveau(key);
  // Drawing again replaces the select element, so the focus is given to the new one for players
  // who use the keyboard.
  document.getElementById("soloSetupLevel")?.focus();
}

/**
 * Accepts any string, because `menuOperation` checks the level and goes to `menuNiveau` if it is
 * unknown.
 */
export function choisirNiveau(key: string): void {
  cleanupSpecialModes();
  state.niveau = key;
  menuOperation();
}

/**
 * Changes only the state and the marked button. The screen is not drawn again, so the checkbox and
 * the open or closed fold stay as they are. Returns false if the level does not allow the
 * operation.
 */
function selectionnerOperationSolo(id: string): boolean {
  if (!isOperationAllowedForLevel(id, state.niveau)) return false;
  state.operation = id;
  press("data-solo-operation", id);
  return true;
}

const continuerConfigurationSolo = (): void => choisirOperation(state.operation ?? "");

/** Also used by screens that have chosen the level and the operation themselves. */
export function choisirOperation(id: string): void {
  if (!isOperationAllowedForLevel(id, state.niveau)) return void menuOperation();
  state.operation = id;
  // On a screen without the checkbox this gives false, even if `negatifs` was true before.
  // `menuNegatifs` therefore calls `menuStyle` directly.
  state.negatifs = negativesBox()?.checked ?? false;
  menuStyle();
}

/**
 * With "examen" the button leads to a form and not to a game, so its text differs. It is computed
 * again after each choice of style.
 */
const launchLabel = (copy: SoloSetupCopy) => (_soloSetupStyle === "examen" ? copy.configureExam : copy.start);
const styleSummary = () => `${getStyleLabel(_soloSetupStyle)} · ${getStyleDesc(_soloSetupStyle)}`;

/**
 * Draws the second step. It can be called without the first one, so a level and an operation that
 * do not fit lead back to `menuOperation`.
 */
export function menuStyle(): void {
  const { niveau, operation, negatifs } = state;
  if (!isNiveau(niveau) || !isReady()) return void menuOperation();
  if (!isStyle(_soloSetupStyle)) _soloSetupStyle = CALM;
  const copy = soloSetupCopy();
  // The first two keys of `STYLES` are shown at once and the others in a fold, so the order of
  // that table decides what is visible.
  const [first, more] = [Object.keys(STYLES).slice(0, 2), Object.keys(STYLES).slice(2)];
  const choices = (styles: readonly string[]) =>
    html`<div class="setup-choices">${styles.map((style) =>
      choice({
        mark: html`data-solo-style="${style}"`,
        chosen: style === _soloSetupStyle,
        symbol: STYLES[style]!.icon,
        title: getStyleLabel(style),
        description: unbroken(getStyleDesc(style)),
        action: () => selectionnerStyleSolo(style),
      }),
    )}</div>`;
  // The fold starts open if it contains the chosen style. Otherwise the selected button would be
  // hidden.
  renderScreen({
    title: copy.title,
    subtitle: copy.styles,
    heroBadge: `${t("step2")} / 2`,
    navSection: "home",
    backAction: menuOperation,
    content: html`<section class="setup">
${renderSoloSetupSteps(2)}
<p class="setup-game"><strong>${copy.summary}</strong> ${NIVEAUX[niveau].label} · ${getOperationLabel(operation)}${negatifs && ` · ${copy.negatives}`}</p>
${choices(first)}
<details class="fold" ${more.includes(_soloSetupStyle) && "open"}><summary>${copy.more}</summary>${choices(more)}</details>
<div class="setup-next"><p id="soloSetupStyleSummary" aria-live="polite">${styleSummary()}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(menuOperation)}>${copy.previous}</button>
<button type="button" class="validate-btn" id="soloSetupLaunch" ${uiActionAttrs(lancerConfigurationSolo)}>${launchLabel(copy)}</button></div>
</section>`,
  });
  // The keys also cover the styles in the closed fold, which `selectionnerStyleSolo` then opens.
  setupMenuKeys(Object.keys(STYLES).map((style) => () => selectionnerStyleSolo(style)));
}

function selectionnerStyleSolo(style: string): boolean {
  if (!isStyle(style)) return false;
  _soloSetupStyle = style;
  // The first two styles are in no `details` element, so `closest` finds nothing and there is
  // nothing to open.
  press("data-solo-style", style)?.closest("details")?.setAttribute("open", "");
  const write = (id: string, text: string) => {
    const element = document.getElementById(id);
    if (element) element.textContent = text;
  };
  // The summary is a live region, so screen readers announce the new style. Only the texts are
  // replaced, which keeps the focus on the pressed button.
  write("soloSetupStyleSummary", styleSummary());
  write("soloSetupLaunch", launchLabel(soloSetupCopy()));
  return true;
}

/** Returns true when a game was started or the form for an exam was opened. */
function lancerConfigurationSolo(): unknown {
  // The state is shared and may have changed since this step was drawn, so it is checked again
  // before the launch.
  if (!isReady()) return void menuOperation();
  if (_soloSetupStyle !== "examen") return playStyle(_soloSetupStyle);
  if (!verifierAccesJeuParental()) return false;
  menuConfigExamen();
  return true;
}

/** A screen of its own for the choice of negative numbers. */
export function menuNegatifs(): void {
  // Returns a handler for one answer. The state is set first, because `menuStyle` reads it for its
  // summary.
  const choose = (negatifs: boolean) => () => {
    state.negatifs = negatifs;
    menuStyle();
  };
  const card = (title: TextKey, description: TextKey, negatifs: boolean) =>
    html`<button type="button" class="card" ${uiActionAttrs(choose(negatifs))}><span class="setup-symbol num" aria-hidden="true">${negatifs ? "±" : "+"}</span><span class="card-title">${t(title)}</span><span>${t(description)}</span></button>`;
  renderMenuScreen({
    title: t("solomenu_neg_title"),
    navSection: "home",
    subtitle: t("solomenu_neg_subtitle"),
    heroBadge: t("solomenu_neg_badge"),
    backAction: menuOperation,
    cards: html`${card("solomenu_neg_pos_only", "solomenu_neg_pos_desc", false)}${card("solomenu_neg_with", "solomenu_neg_with_desc", true)}`,
  });
  // In the same order as the cards: without negative numbers first, then with them.
  setupMenuKeys([choose(false), choose(true)]);
}

offer({ choisirNiveau, menuNiveau, menuStyle });

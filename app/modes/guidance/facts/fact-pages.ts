// The dialog with the fact of the day, and the collection of all facts that were read.

import { renderEmpty } from "../../../core/empty.ts";
import { formatDay } from "../../../core/language/format-date.ts";
import { _ti18nFormat, t } from "../../../core/language/legacy-text.ts";
import { addUiRows, runtimeUi } from "../../../core/language/runtime-texts.ts";
import { getUiIconForSymbol, renderUiIcon, renderUiLabel } from "../../../core/look/icons.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../../core/record/storage.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { type Modal, openModal } from "../../../core/screen/modal.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { earnedIds } from "../../../game/rewards/badge-catalog.ts";
import { menuChoixRole } from "../../../home/pages/homes.ts";
import { mathsText } from "../../session/maths-text.ts";
import type { MathFactType } from "./fact-rows.ts";
import { factText, MATH_FACTS_DATA, type MathFact } from "./facts-of-the-day.ts";
import { factsRows } from "./facts-ui-rows.ts";

export { factText, getDailyMathFact } from "./facts-of-the-day.ts";

// Runs once, when the module is loaded, so the row is registered before riddle can ask runtimeUi
// for its label. The function factsRows is passed on as it is, without being called here.
addUiRows("facts", factsRows);

/**
 * This id is stored in the badges of readers and compared with earnedIds. With another value,
 * readers who already hold the badge would not be recognised and could earn it a second time.
 */
const BADGE = "fait_curieux";
/**
 * Counts different facts, not openings of the dialog. markMathFactSeen compares with >= and
 * showFactHistory subtracts from it, so both follow a change here: with 29 facts read, the history
 * announces 1 remaining, and the next new fact earns the badge.
 */
const READ_FOR_BADGE = 30;

/**
 * One entry of settings.seenMathFacts. New entries are appended, so the stored order is the order
 * of first reading, and showFactHistory relies on this to list the latest first.
 */
interface SeenFact {
  /**
   * Equal to the id of a MathFact. An entry whose id is no longer in MATH_FACTS_DATA still counts
   * towards the badge, but the history cannot list it.
   */
  id: string;
  /** The day on which the fact was first read. */
  date: string;
}

/**
 * Builds a new array each time, so that callers may push to it or reverse it without touching the
 * stored list; a caller that wants to keep its change must write the array back. Readers who have
 * no list yet get an empty one. The cast checks nothing at run time.
 */
const seenFacts = ({ settings }: Readonly<SavedData>): SeenFact[] => [
  ...((settings.seenMathFacts ?? []) as SeenFact[]),
];

/** Returns true when this fact has earned the badge. */
export function markMathFactSeen(id: string, day: string): boolean {
  // The same object is read, changed and handed to saveData below, so the list, the last date and
  // a new badge go into a single save.
  const data = loadData();
  const seen = seenFacts(data);
  // A fact that is opened again keeps its first date and its place in the list, and it does not
  // bring the badge closer.
  if (!seen.some((entry) => entry.id === id)) seen.push({ id, date: day });
  // Needed even when nothing was pushed, because lastMathFactDate must follow the day of the
  // latest opening. The list has to be assigned too, since seenFacts returned a copy.
  Object.assign(data.settings, { seenMathFacts: seen, lastMathFactDate: day });
  // Evaluated after the push, so the fact being opened counts: 29 entries and a new fact make 30,
  // which is enough. With >= instead of an equality, a reader who has more than 30 entries but
  // lacks the badge still gets it at the next opening. The second condition keeps the badge from
  // being added twice.
  const earns = seen.length >= READ_FOR_BADGE && !earnedIds(data).has(BADGE);
  // The badge carries the full time of earning in UTC, unlike the entries of the list, which carry
  // the plain day given by the caller.
  if (earns) data.badges.push({ id: BADGE, date: new Date().toISOString() });
  // saveData must stand first: with earns on the left, && would skip the save for every reading
  // that does not earn the badge. The result is true only if the save also reported success, so
  // the dialog does not announce a badge when the save reports a failure.
  return saveData(data) && earns;
}

/**
 * The start and end colour of the gradient for each type of fact. Because the record is keyed by
 * MathFactType, a new type does not compile until it has a pair here.
 */
const ACCENTS: Readonly<Record<MathFactType, readonly [from: string, to: string]>> = {
  citation: ["#7c3aed", "#3b82f6"],
  anecdote: ["#f59e0b", "#ef4444"],
  saviez: ["#06b6d4", "#3b82f6"],
  identite: ["#ec4899", "#8b5cf6"],
  enigme: ["#10b981", "#06b6d4"],
};

/**
 * Gives a whole style attribute, not an element, so it must be placed inside an opening tag, as
 * the dialog and the history entries do. For a riddle it yields --from:#10b981 and --to:#06b6d4,
 * which the style sheet can pick up as custom properties.
 */
const accentOf = ({ type }: MathFact): Markup => html`style="--from:${ACCENTS[type][0]};--to:${ACCENTS[type][1]}"`;
/**
 * The text key is put together from the type, for example math_fact_type_enigme, so a search for
 * the full key does not lead here. A new type needs a text under the matching key.
 */
const typeOf = ({ type }: MathFact): string => t(`math_fact_type_${type}`);
/**
 * The fallback "hint" covers a symbol without a matching icon. The tests require a match for every
 * fact of the catalogue.
 */
export const factIcon = ({ emoji }: MathFact): Markup => renderUiIcon(getUiIconForSymbol(emoji) ?? "hint");
/**
 * Shows the body in one piece, with the author below it. A fact without an author puts undefined
 * in that place, which html has to render as nothing. The history uses this for riddles too, so
 * there the question and the answer appear together.
 */
const told = (fact: MathFact): Markup =>
  html`<p class="fact-body">${mathsText(factText(fact, "body"))}</p>${fact.author && html`<p class="panel-desc">— ${fact.author}</p>`}`;

/** The answer is hidden at first, so that the reader can look for it. */
function riddle(fact: MathFact): Markup {
  // Relies on exactly one empty line in the body: a third part would be dropped, and without the
  // empty line there would be no answer. The split happens after factText, so the line breaks must
  // still be there after unbroken. For lyc_test_positif in French, the question ends with "malade
  // ?" and the answer starts with "Environ 9 %".
  const [question, answer] = factText(fact, "body").split("\n\n").map(mathsText);
  // A details element without the open attribute starts closed, and the browser itself opens it on
  // a click on the summary, so no action is needed. The French label must stay the same as the
  // first text of the row in factsRows.
  return html`<p class="fact-body">${question}</p><details class="fold fact-answer"><summary>${runtimeUi("Voir la réponse")}</summary><p class="fact-body">${answer}</p></details>`;
}

/** The fact counts as read as soon as the dialog opens, so that it is not shown again after closing the dialog quickly. */
export function showDailyMathFactModal(fact: MathFact, day: string): void {
  // While a fact dialog is open, a second call ends here, before anything is saved, so dialogs do
  // not pile up and the second fact is not marked as read.
  if (document.querySelector("dialog.fact")) return;
  // Has to run before the markup is built, because its result decides whether the line about the
  // badge is shown. It is also the step that saves the reading.
  const earnsBadge = markMathFactSeen(fact.id, day);
  // The handlers may use modal although it is still being assigned, because they run only on a
  // later action; using it directly in the markup would throw. A click inside the card has a child
  // element as its target, so the first handler closes the dialog only when the dialog element
  // itself is hit. The type "saviez" gets no label after the kicker. The history button closes the
  // dialog first, so that it does not stay open over the new screen.
  const modal: Modal = openModal(html`<dialog class="dialog fact" aria-labelledby="factTitle" ${uiActionAttrs(
    ({ target }) => {
      if (target === modal.element) modal.close();
    },
  )}><div class="fact-ground" ${accentOf(fact)}><div class="fact-card">
<span class="fact-sign">${factIcon(fact)}</span>
<p class="panel-kicker">${t("math_fact_kicker")}${fact.type !== "saviez" && ` · ${typeOf(fact)}`}</p>
<h2 id="factTitle">${factText(fact, "title")}</h2>
${fact.type === "enigme" ? riddle(fact) : told(fact)}
${earnsBadge && html`<p class="earned-line">${renderUiLabel(t("math_fact_history_badge_unlocked"))}</p>`}
<button type="button" class="validate-btn" ${uiActionAttrs(() => modal.close())}>${t("math_fact_btn_continue")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => {
    modal.close();
    showFactHistory();
  })}>${t("math_fact_btn_history")}</button></div></div></dialog>`);
}

/**
 * Renders the collection as a full screen: the progress at the top, then one fold per fact that
 * was read, or an empty state. It only reads the records, so opening it does not mark a fact or
 * award the badge.
 */
export function showFactHistory(): void {
  // viewData is enough here since nothing is saved, and the copy made by seenFacts is what allows
  // the list to be reversed in place below.
  const seen = seenFacts(viewData());
  // Zero or negative once enough facts were read: 12 entries leave 18, 30 leave 0 and 34 give -4.
  // The screen tests for > 0, so from 30 entries on it shows the line about the badge. That line
  // follows from this count, not from the stored badges.
  const remaining = READ_FOR_BADGE - seen.length;
  // Puts the fact read last at the top. reverse changes seen itself, but its length, which is used
  // further down, stays the same. flatMap allows an entry to be left out and pairs the others with
  // their fact in one pass.
  const facts = seen.reverse().flatMap(({ id, date }) => {
    // The search covers the facts of all audiences, so a reader who has moved from one audience to
    // another keeps the earlier facts in the collection.
    const fact = MATH_FACTS_DATA.find((known) => known.id === id);
    // An unknown id gives an empty array, which flatMap removes, so the markup below can count on
    // a fact in each pair.
    return fact ? [{ fact, date }] : [];
  });
  // The total is the size of the whole catalogue, not of the reader's audience, and the number of
  // facts read includes entries that could not be listed. The time T00:00 is added to the stored
  // day because JavaScript reads a plain date as midnight UTC, which can fall on the previous day
  // in time zones west of Greenwich, whereas a date with a time and no zone is read as local time.
  renderScreen({
    navSection: "home",
    title: renderUiLabel(t("math_fact_history_title")),
    subtitle: t("math_fact_history_subtitle"),
    heroBadge: t("math_fact_kicker"),
    accent: "hero-style",
    backAction: menuChoixRole,
    content: html`<section class="info-panel"><p class="panel-kicker">${renderUiLabel(t("math_fact_history_kicker"))}</p>
<h2 class="num">${_ti18nFormat(t("math_fact_history_progress"), { seen: seen.length, total: MATH_FACTS_DATA.length })}</h2>
${
  remaining > 0
    ? html`<p class="panel-desc">${_ti18nFormat(t("math_fact_history_badge_progress"), { remaining })}</p>`
    : html`<p class="earned-line">${renderUiLabel(t("math_fact_history_badge_unlocked"))}</p>`
}</section>
${
  seen.length
    ? html`<div class="fact-list">${facts.map(
        ({ fact, date }) =>
          html`<details class="fold" ${accentOf(fact)}><summary>${factIcon(fact)}<span>${factText(fact, "title")}</span><small class="num">${formatDay(`${date}T00:00`)}</small></summary><div>${told(fact)}<p class="panel-kicker">${typeOf(fact)}</p></div></details>`,
      )}</div>`
    : renderEmpty("book", t("math_fact_history_empty"))
}`,
  });
}

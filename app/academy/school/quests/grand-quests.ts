// The school's two grand quests: deposits, the vote on a proposal, and the final deposits.

import { labelled } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../../core/look/icons.ts";
import { isCount } from "../../../core/record/record-shapes.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import { AcademyGuildRules } from "../../../rules/academy/school/guild-rules.ts";
import type { QuestView } from "../../../rules/academy/school/quest-view.ts";
import type { SchoolView } from "../../../rules/academy/school/school-view.ts";
import { sum } from "../../../rules/academy/values.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyText } from "../../session/academy-text.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { recipeCard } from "../../workshop/counter.ts";
import { creationArt } from "../../workshop/creation-pictures.ts";
import { leadTo, stepList } from "../../workshop/tab-parts.ts";
import { isMarketBusy, marketProgress } from "../counter/market-parts.ts";
import { pendingNotice } from "../pending-notice.ts";
import { chosenQuantity, mostToGive, quantityList } from "../quantity.ts";
import { academyGrandQuestAction } from "../school-client.ts";
import { schoolState } from "../school-state.ts";
import { academyGuildCrest } from "./crest.ts";

/**
 * Draws the crest and heading, then a notice if a quest action still waits for its confirmation,
 * then one card for each quest in the order received.
 */
export function academyGrandQuestsMarkup(view: AcademyView, school: SchoolView): Markup {
  const { features } = schoolState(view.session);
  const heading = runtimeUi("Les grandes quêtes de l’école");
  // The cast admits that a reply can lack `grandQuests`, although the type requires it. `quests`
  // is then undefined and the section shows the update message instead of throwing.
  const quests = (school.grandQuests as SchoolView["grandQuests"] | undefined)?.quests;
  // Both conditions are needed: the flag must be exactly true and the quests must be an array. An
  // absent flag therefore counts as switched off.
  if (features.grandProjectsBeta !== true || !Array.isArray(quests))
    return html`<section class="quests"><h2>${heading}</h2><p class="panel-desc">${runtimeUi("Le serveur doit être mis à jour pour ouvrir les grandes quêtes communes.")}</p></section>`;
  return html`<section class="quests" data-academy-quests><header class="quests-head">${academyGuildCrest(school, true)}<div class="academy-heading"><p class="panel-kicker">${runtimeUi("Toute la guilde écrit l’histoire")}</p><h2 tabindex="-1">${heading}</h2><p class="panel-desc">${runtimeUi("Réunissez vos inventions, choisissez votre projet et exposez une création commune.")}</p></div></header>
<div>${waitingQuest(view)}</div>
<div class="quest-cards">${quests.map((quest) => questCard(view, school, quest))}</div>
<p class="academy-note">${runtimeUi("Les quêtes restent disponibles sans échéance. Les étapes récompensent l’école par une exposition, sans XP supplémentaire.")}</p></section>`;
}

const waitingQuest = (view: AcademyView): Markup | false =>
  pendingNotice(view, "quest", {
    text: runtimeUi("Votre contribution attend une confirmation. Réessayez le même envoi pour retrouver votre projet."),
    label: runtimeUi("Confirmer l’action de quête en attente"),
    // Passes null where the other calls name an action with its data. The notice promises the same
    // sending again, so no new quantity or choice is read here.
    confirm: (open) => academyGrandQuestAction(open, null),
  });

/**
 * Puts one of three bodies into the card. `complete` is tested first, so a finished quest shows
 * its exhibit whatever its status says. Otherwise the status `vote` shows the proposals, and any
 * other status shows the deposits.
 */
function questCard(view: AcademyView, school: SchoolView, quest: QuestView): Markup {
  const { id, phase, status, complete, selectedChoice } = quest;
  const kicker = complete
    ? runtimeUi("Création commune accomplie")
    : status === "vote"
      ? runtimeUi("Votre école choisit la suite")
      : runtimeUi("Une étape à construire ensemble");
  // The order matters, because `phase` goes to `stepList` together with these names. The page test
  // reaches the deposits with `questPhase` 0 and the vote with 1, which fits the first two
  // entries.
  const path = [runtimeUi("Réunir"), runtimeUi("Choisir"), runtimeUi("Construire")];
  // Read once and handed down, so that all buttons of a card agree within one drawing.
  const isBusy = isMarketBusy(view.session);
  return html`<article class="quest ${complete && "is-complete"}" data-academy-quest="${id}" data-phase="${phase}" data-key="${id}"><header><span class="quest-sign">${renderUiIcon(id === "exhibition" ? "sparkles" : "star")}</span><div><p class="panel-kicker">${kicker}</p><h3>${academyText(quest.title)}</h3></div></header>
${stepList(runtimeUi("Les trois étapes de la grande quête"), path, phase)}
${academyPanel(view, `quest-${id}`, { icon: "book", heading: runtimeUi("L’histoire du projet"), content: html`<p>${academyText(quest.intro)}</p>` })}
<div class="quest-now" data-key="${status}">${complete ? exhibited(quest) : status === "vote" ? academyGrandQuestVoteMarkup(view, quest, school, isBusy) : academyGrandQuestStageMarkup(view, quest, isBusy)}</div>
${selectedChoice && !complete && html`<p class="quest-chosen">${renderUiIcon("check")} ${runtimeUi("Choix de l’école : {v0}", { v0: academyText(selectedChoice.title) })}</p>`}</article>`;
}

/**
 * Used only for a complete quest. The reward and the chosen proposal are both optional here, and a
 * missing one leaves its line without a name instead of breaking the card.
 */
const exhibited = ({ reward, selectedChoice }: QuestView): Markup =>
  html`<div class="quest-work">${renderUiIcon("award")}<h4>${academyText(reward?.name ?? "")}</h4><p>${runtimeUi("Votre création collective est maintenant exposée au comptoir de l’école.")}</p><p class="academy-note">${academyText(selectedChoice?.title ?? "")}</p></div>`;

// ------------------------------------------------------------------ deposits

function academyGrandQuestStageMarkup(view: AcademyView, quest: QuestView, isBusy: boolean): Markup | false {
  const stage = quest.stage as QuestView["stage"] | undefined;
  // Without a stage there is nothing to deposit. The card then keeps its title, steps and story,
  // and only this part is left out.
  if (!stage) return false;
  const { recipes } = AcademyRules.workshopStatus(view.room);
  // Joins three sources by recipe id: the rules give the name, the stage gives what was delivered,
  // and the player's room gives the stock. An empty array drops an entry, so the totals below
  // count just the rows that are shown.
  const needs = Object.entries(stage.requirements).flatMap(([id, amount]) => {
    const recipe = AcademyRules.theoryRecipe(id);
    // Skips an id that the rules do not know, an amount that is not a count, and zero. A zero
    // would otherwise appear as a finished row with 0/0.
    if (!recipe || !isCount(amount) || amount === 0) return [];
    // Capped at the requirement, so that a surplus of one item cannot hide a lack of another in
    // the progress bar. With requirements of 2 and 3 and deliveries of 5 and 0, the bar shows 2 of
    // 5 and not 5 of 5.
    const brought = Math.min(amount, stage.delivered[id] ?? 0);
    // A recipe that is not in the workshop's list counts as a stock of 0.
    const stock = recipes.find((own) => own.id === id)?.stock ?? 0;
    return [{ id, name: academyText(recipe.name), amount, brought, stock, isBusy }];
  });
  const total = sum(needs.map(({ amount }) => amount));
  const gathered = sum(needs.map(({ brought }) => brought));
  return html`<h4>${academyText(stage.title)}</h4><p>${academyText(stage.description)}</p>
${marketProgress({ label: runtimeUi("Objets réunis pour cette étape"), value: gathered, most: total, strokes: true })}
<p class="academy-note">${renderUiIcon("info")} ${runtimeUi("Les objets apportés quittent votre réserve personnelle et restent donnés au projet de l’école.")}</p>
<ul class="quest-needs">${needs.map((need) => questNeed(view, quest.id, need))}</ul>`;
}

/**
 * One row of the deposit list. `brought` is at most `amount`, so their difference is never
 * negative, and 0 means that the row is finished.
 */
interface Need {
  id: string;
  name: string;
  amount: number;
  brought: number;
  /** Quantity in the player's room. */
  stock: number;
  isBusy: boolean;
}

/**
 * Draws one requirement. While something is missing, the row offers a quantity, the deposit button
 * and a way to the recipe. Once the amount is reached, a check mark replaces these controls, so a
 * finished row cannot be given more.
 */
function questNeed(
  { session, does }: AcademyView,
  questId: string,
  { id, name, amount, brought, stock, isBusy }: Need,
): Markup {
  const missing = amount - brought;
  // Limits one deposit by the player's stock and by what the project still lacks. The list of
  // quantities and the reading of the choice both use this limit.
  const most = mostToGive(stock, missing);
  // The list gets this id and `bring` looks the choice up by it, so both must use the same text.
  // It names the quest as well as the recipe, because the cards of several quests stand on the
  // page together and may ask for the same recipe.
  const field = `academyQuestQuantity-${questId}-${id}`;
  // With a stock of 0 and 0/2 delivered, as in the page test, `most` is below 1 and the deposit is
  // off. The recipe button depends on `isBusy` alone, so a player with no stock can still go and
  // make the item.
  const isOff = isBusy || most < 1;
  // Runs when the button is pressed, so it reads the quantity chosen by then and not the one at
  // the time of drawing.
  const bring = (open: AcademySession) => {
    const quantity = chosenQuantity(field, most);
    // A quantity of 0 ends here with false, and no action is sent.
    return quantity > 0 && academyGrandQuestAction(open, "quest-contribute", { questId, recipeId: id, quantity });
  };
  return html`<li class="${!missing && "is-ready"}" data-academy-quest-need="${id}">${creationArt(id)}<div class="quest-need"><strong>${name}</strong><span class="academy-note">${runtimeUi("Votre réserve : {v0}", { v0: stock })}</span></div><strong class="num quest-count">${brought}/${amount}</strong>
${
  missing
    ? html`<div class="quest-give">${quantityList({ id: field, label: runtimeUi("Quantité à apporter : {v0}", { v0: name }), most, isOff })}<button type="button" class="mini-action-btn" aria-label="${labelled(runtimeUi("Apporter au projet"), name)}" ${isOff && "disabled"} ${does(bring)}>${runtimeUi("Apporter au projet")}</button>
<button type="button" class="text-btn" aria-label="${labelled(runtimeUi("Voir la recette"), name)}" ${isBusy && "disabled"} ${uiActionAttrs(leadTo(session, "workshop", recipeCard(id)))}>${runtimeUi("Voir la recette")}</button></div>`
    : html`<p class="quest-there">${renderUiIcon("check")} ${runtimeUi("Créations réunies")}</p>`
}</li>`;
}

// ------------------------------------------------------------------ vote

const SIGNS: Readonly<Record<string, UiIconName>> = { garden: "leaf", wonder: "leaf", precision: "compass" };

/**
 * Draws the proposals with their votes, and below them the decision. Vote counts missing from the
 * reply are taken as 0.
 */
function academyGrandQuestVoteMarkup(
  view: AcademyView,
  { id: questId, decisionTitle, choices, voted, votesTotal = 0 }: QuestView,
  school: SchoolView,
  isBusy: boolean,
): Markup {
  const { room, does } = view;
  const { manageSettings, reviewApplications } = AcademyGuildRules.permissions(school, room.ownerId);
  // Either permission is enough to confirm the result. Without one of them, a note takes the place
  // of the button, which is why the page test finds no button for a plain member.
  const mayResolve = manageSettings || reviewApplications;
  // `voted` holds the id of the player's own choice and is null before the vote. Any other value
  // disables the buttons of all proposals, so a choice cannot be changed here. Only the label of
  // the chosen one tells that it was saved.
  const proposal = ({ id, title, description, votes = 0 }: QuestView["choices"][number]) =>
    html`<li class="${id === voted && "is-selected"}" data-academy-proposal="${id}">${renderUiIcon(SIGNS[id] ?? "star")}<h5>${academyText(title)}</h5><p>${academyText(description)}</p><p class="quest-votes num">${runtimeUi("{v0} voix", { v0: votes })}</p>
<button type="button" class="mini-action-btn" ${(isBusy || voted !== null) && "disabled"} ${does((open) => academyGrandQuestAction(open, "quest-vote", { questId, choice: id }))}>${id === voted ? runtimeUi("Votre choix est enregistré") : runtimeUi("Choisir cette proposition")}</button></li>`;
  // The proposals keep the order received, because the text promises a tie to the first one shown;
  // sorting them here would make that untrue. Confirming needs one vote, not all of them: it is
  // off at 0/5 and already possible at 1/5.
  return html`<h4>${academyText(decisionTitle)}</h4><p>${runtimeUi("Chaque membre peut exprimer un choix. Les responsables confirment ensuite la proposition majoritaire.")}</p>
<ul class="quest-proposals">${choices.map(proposal)}</ul>
<footer class="quest-decision"><div><strong>${runtimeUi("{v0}/{v1} membres ont voté", { v0: votesTotal, v1: school.members.length })}</strong><small>${runtimeUi("En cas d’égalité, la première proposition affichée est retenue.")}</small></div>
${
  mayResolve
    ? html`<button type="button" class="validate-btn" ${(isBusy || votesTotal < 1) && "disabled"} ${does((open) => academyGrandQuestAction(open, "quest-resolve", { questId }))}>${runtimeUi("Confirmer le choix collectif")}</button>`
    : html`<p class="academy-note">${runtimeUi("Le maître ou un officier pourra confirmer le choix collectif.")}</p>`
}</footer>`;
}

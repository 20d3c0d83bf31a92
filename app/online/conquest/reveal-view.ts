// The reveal of a round: what both camps chose, and why a cell was won or not.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { type ConquestTeam, TEAMS } from "../../rules/conquest/board.ts";
import type { ConquestRound, ConquestSolution } from "../../rules/conquest/room-view.ts";
import { ROUND_COUNT } from "../../rules/conquest/round.ts";
import { campName, conquestTeamName } from "./camps.ts";

/** Also true after the next round has begun. */
function pastOutcomeOf({ captures, successes, solutions }: ConquestRound, team: ConquestTeam): string {
  // Compared with null instead of tested for truth, so a capture stored as 0 would count too.
  if (captures[team] !== null) return runtimeUi("Case conquise.");
  // Reached only without a capture: the camp met its target, but the cell went to the other one.
  if (successes[team]) return runtimeUi("Objectif réussi, mais la case revient à l’autre camp.");
  // Without a capture or a success, a stored solution shows that a cell had been chosen. No
  // solution means that the camp chose none.
  return solutions[team] ? runtimeUi("Objectif pas encore atteint.") : runtimeUi("Pas de case choisie.");
}

/**
 * A camp that missed its target is pointed to the next round. In the last one, when round equals
 * ROUND_COUNT, there is no next round, so it gets the plain outcome from pastOutcomeOf instead.
 */
export const outcomeOf = (round: ConquestRound, team: ConquestTeam): string =>
  round.successes[team] || round.round === ROUND_COUNT
    ? pastOutcomeOf(round, team)
    : runtimeUi("Une nouvelle occasion à la manche suivante.");

/** "(2 + 4) × 3 = 18", without the outermost brackets. */
export function sumOf(expression: string, target: number): string {
  // "((2 + 4) × 3)" becomes "(2 + 4) × 3", while "(2 + 4) × 3" stays as it is because it does not
  // end with a bracket. The first and last brackets must form a pair, since the pattern does not
  // check that they match.
  return `${expression.replace(/^\((.*)\)$/, "$1")} = ${target}`;
}

/** The calculation that won the cell, or why the camp won none. */
function reasonInShort(round: ConquestRound, team: ConquestTeam): string {
  // The empty object stands in for a camp without a solution, so both values are undefined and the
  // text comes from pastOutcomeOf.
  const { expression, target } = round.solutions[team] ?? {};
  return round.captures[team] !== null && expression ? sumOf(expression, target!) : pastOutcomeOf(round, team);
}

/**
 * Without a conflict the result is false, which the templates show as nothing.
 */
const conflictText = ({ conflict, priority }: ConquestRound): string | false =>
  conflict &&
  runtimeUi("Les deux camps ont visé la même case. La priorité annoncée revenait au camp {team}.", {
    team: conquestTeamName(priority),
  });

/** With its numbers sorted: 4 + 2 counts as the same first step as 2 + 4. */
const firstStep = (expression: string): string | undefined =>
  /\(([^()]+)\)/.exec(expression)?.[1]?.split(" ").sort().join();

/** The camp's calculation, followed by the stored solution if that begins differently. */
function how({ expression, target, solution }: ConquestSolution): Markup {
  // Only the first bracketed step is compared. "(4 + 2) × 3" and "(2 + 4) × 3 = 18" both give
  // "+,2,4", so no second path is shown. Without an expression isKnown is falsy, and the stored
  // solution appears alone.
  const isKnown = expression && firstStep(solution) === firstStep(expression);
  // The stored solution may carry its own result. It is cut off at " = " before sumOf adds the
  // target, otherwise "= 18" would appear twice.
  const known = sumOf(solution.split(" = ")[0]!, target);
  return html`${expression && html`<p class="round-sum num">${sumOf(expression, target)}</p>`}${!isKnown && html`<p class="panel-desc">${runtimeUi("Un chemin possible : {solution}", { solution: known })}</p>`}`;
}

function campRound(round: ConquestRound, team: ConquestTeam): Markup {
  // The points are printed twice: as a large figure hidden from screen readers, and as hidden text
  // inside the heading, where they are read out together with the camp's name.
  const points = round.points[team];
  const solution = round.solutions[team];
  // The list for the camp is empty when the round brought it no alignment, and the +3 line is then
  // left out.
  const isAligned = round.alignments[team].length > 0;
  return html`<article class="round-camp" data-team="${team}" ${round.captures[team] !== null && "data-won"}>
<b class="num" aria-hidden="true">+${points}</b>
<div><h3>${campName(team)}<span class="sr-only"> +${points}</span></h3>
<p class="round-outcome">${renderUiIcon(round.captures[team] !== null ? "flag" : "close")}${outcomeOf(round, team)}</p>
${isAligned && html`<p class="round-line">${renderUiIcon("sparkles")}${runtimeUi("Alignement de trois cases : +3")}</p>`}
${solution && how(solution)}</div></article>`;
}

/**
 * A null round gives NOTHING, so callers can pass the round without a check. Both camps are drawn
 * in the order of TEAMS, after the explanation of a possible conflict.
 */
export const renderConquestReveal = (round: ConquestRound | null): Markup =>
  round
    ? html`<section class="conquest-work is-reveal" data-key="reveal"><h2 tabindex="-1">${runtimeUi("Manche {number} : les choix se révèlent", { number: round.round })}</h2>
${round.conflict && html`<p class="round-conflict">${conflictText(round)}</p>`}
${TEAMS.map((team) => campRound(round, team))}</section>`
    : NOTHING;

/** Shown until the player chooses the next cell, because the reveal lasts only four seconds. */
export const lastRoundInShort = (round: ConquestRound | null): Markup =>
  round
    ? html`<aside class="round-short"><h3>${runtimeUi("Manche {number}", { number: round.round })}</h3>
<dl>${TEAMS.map((team) => html`<div data-team="${team}"><dt>${conquestTeamName(team)} <b class="num">+${round.points[team]}</b></dt><dd class="num">${reasonInShort(round, team)}</dd></div>`)}</dl>${round.conflict && html`<p>${conflictText(round)}</p>`}</aside>`
    : NOTHING;

// The board of twenty-five cells. A cell shows its owner by a letter and a pattern, and is highlighted when it can be taken.
import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { type PublicCell, TEAMS } from "../../rules/conquest/board.ts";
import { conquestTeamName, conquestTeamSign } from "./camps.ts";
import { conquestSelectCell } from "./conquest-moves.ts";
import type { ConquestSession } from "./conquest-session.ts";

/**
 * Builds the spoken label of a cell. Row and column count from 0 in the data and from 1 in the
 * label, so row 0, column 2 is read as "Ligne 1, colonne 3.". A base puts its holder's name inside
 * the base text, any other cell gives the holder alone. The target is compared with null, so that
 * a target of 0 would still be read.
 */
function inWords({ row, col, base, owner, star, target }: PublicCell, state: string): string {
  const holder = owner ? conquestTeamName(owner) : runtimeUi("Libre");
  const parts = [
    runtimeUi("Ligne {row}, colonne {column}.", { row: row + 1, column: col + 1 }),
    base ? runtimeUi("Base {team}.", { team: holder }) : holder,
    star && runtimeUi("Étoile, deux points."),
    target !== null && runtimeUi("Objectif {value}.", { value: target }),
    state,
  ];
  // Parts that do not apply are false or an empty string at this point, and must go before the
  // sentences are joined.
  return sentences(...parts.filter((part): part is string => Boolean(part)));
}

/** What happened to this cell in the round that has just ended. */
function newsOf({ room }: ConquestSession, { index }: PublicCell) {
  const { status, lastRound } = room;
  // While a round is being played the result is empty, so the marks of the previous round
  // disappear from every cell as soon as the next one starts.
  if (status === "playing" || !lastRound) return {};
  const winner = TEAMS.find((team) => lastRound.captures[team] === index);
  // A team missed the cell when its solution named it but it captured nothing. `indexOf` gives -1
  // for a team whose alignment does not contain the cell. The first place of an alignment is 0, so
  // callers must compare `place` with undefined and not test whether it is truthy.
  return {
    winner,
    points: winner && lastRound.points[winner],
    missed: TEAMS.find((team) => lastRound.captures[team] === null && lastRound.solutions[team]?.cell === index),
    place: TEAMS.map((team) => lastRound.alignments[team].indexOf(index)).find((place) => place >= 0),
  };
}

function cellView(session: ConquestSession, cell: PublicCell): Markup {
  const { me, status, lastRound } = session.room;
  const { index, owner, base, star, target } = cell;
  const isLegal = status === "playing" && me.legalCells.includes(index);
  const isSelected = status === "playing" && me.selectedCell === index;
  const { winner, points, missed, place } = newsOf(session, cell);
  const marks = [
    base && "is-base",
    star && "is-star",
    isLegal && "is-legal",
    winner && "is-captured",
    place !== undefined && "is-aligned",
  ];
  // The selected cell can be a legal one too, and then only the selection is announced.
  const state = isSelected ? runtimeUi("Sélectionnée.") : isLegal ? runtimeUi("Accessible.") : "";
  // A legal cell keeps its highlight when the player may not select at the moment, but its button
  // is disabled and gets no action.
  const isOpen = isLegal && me.canSelect;
  return html`<button type="button" class="cell ${marks.filter(Boolean).join(" ")}" ${owner && html`data-team="${owner}"`} ${place !== undefined && html`style="--i:${place}"`} data-conquest-cell="${index}" aria-pressed="${String(isSelected)}" aria-label="${inWords(cell, state)}" ${!isOpen && "disabled"} ${isOpen && uiActionAttrs(() => conquestSelectCell(session, index))}>
${owner && html`<span class="cell-sign" ${!base && html`data-drawn="${conquestTeamSign(owner)}"`}>${base && renderUiIcon("flag")}</span>`}<b class="num">${target}</b><span class="cell-star">${star && renderUiIcon("star")}</span>
<span class="cell-news">${winner && html`<i class="cell-points num" data-key="${lastRound!.round}" data-drawn="+${points}"></i>`}${missed && html`<i class="cell-missed" data-team="${missed}" data-drawn="${conquestTeamSign(missed)}"></i>`}</span></button>`;
}

/**
 * The legend takes its letters from `conquestTeamSign`, as the cells do, so both stay the same in
 * each language.
 */
export const renderConquestBoard = (session: ConquestSession): Markup =>
  html`<section class="conquest-board" data-team="${session.room.me.team}"><h2 class="sr-only" tabindex="-1">${runtimeUi("Choisissez votre trajet")}</h2>
<div class="cells" role="group" aria-label="${runtimeUi("Plateau de conquête, cinq lignes et cinq colonnes")}">${session.room.board.map((cell) => cellView(session, cell))}</div>
<ul class="conquest-legend">${TEAMS.map((team) => html`<li data-team="${team}"><i aria-hidden="true">${conquestTeamSign(team)}</i>${conquestTeamName(team)}</li>`)}<li>${renderUiIcon("star")}${runtimeUi("Étoile : 2 points")}</li></ul></section>`;

// The parts that all rankings share: tabs, rows, and the player's own row below the list when it is not in it.

import { quoted } from "../../core/language/joined-texts.ts";
import { getChestTitleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderAvatarById } from "../../core/look/avatar-pictures.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { _medalHTML } from "../../home/pages/podium.ts";
import type { Period } from "../client/ranking-operations.ts";
import "./neighbours.ts";
import { getNationalityFlag } from "./nationality-flags.ts";

/**
 * The tabs appear in this order. The labels are functions, so each text is looked up when the tabs
 * are drawn and not once when the module loads.
 */
const TABS: readonly (readonly [period: Period, icon: string, label: () => string])[] = [
  ["total", "trophy", () => runtimeUi("Total")],
  ["weekly", "calendar", () => runtimeUi("Semaine")],
  ["daily", "sun", () => runtimeUi("Aujourd’hui")],
];

/**
 * Each ranking passes its own `open`, so a change of period stays within the same kind of ranking.
 * With "badges" as `current`, none of the three periods is marked.
 */
export function rankingTabs(current: Period | "badges", open: (period: Period) => unknown): Markup {
  const tab = (isCurrent: boolean, icon: string, label: string, action: () => unknown) =>
    html`<button type="button" class="mini-action-btn" aria-pressed="${String(isCurrent)}" ${uiActionAttrs(action)}>${renderUiIcon(icon)} ${label}</button>`;
  // The tab of the badges does not use `open`. It goes through `page`, and the optional call does
  // nothing as long as no function has been registered there.
  return html`<nav class="ranking-tabs" aria-label="${runtimeUi("Classements")}">${TABS.map(([period, icon, label]) => tab(period === current, icon, label(), () => open(period)))}
${tab(current === "badges", "medal", runtimeUi("Badges"), () => page.menuClassementBadges?.())}</nav>`;
}

interface Named {
  playerName: string;
  nationality?: string | undefined;
  avatarId?: string | undefined;
  activeTitle?: string | undefined;
}

/**
 * The default for `nationality` is needed because the flag lookup takes a string. A player without
 * a title label gets no second line under the name.
 */
export function rankedPlayer({ playerName, nationality = "", avatarId, activeTitle }: Named): Markup {
  const title = getChestTitleLabel(activeTitle);
  return html`<span class="ranked-player">${renderAvatarById(avatarId)}<span>${getNationalityFlag(nationality)} ${shownName(playerName)}${
    title && html`<small>${renderUiIcon("medal")} ${quoted(title)}</small>`
  }</span></span>`;
}

interface RankedRow {
  /** "–" when the place is not known. */
  place: number | string;
  /**
   * Comes ready drawn, usually from `rankedPlayer`, so that the table needs to know nothing about
   * players.
   */
  player: Markup;
  /**
   * One value for each name given to `rankingTable`, in the same order; nothing checks that the
   * two lists agree.
   */
  values: readonly (Markup | string | number)[];
  /**
   * `withOwnRow` also reads this: one marked row in the list is enough for it to add nothing.
   */
  isMe?: boolean;
  /** An additional class for the row. */
  mark?: string;
  /** Text of a separator between this row and the next one. */
  below?: Markup | string;
}

/**
 * A numeric place goes through the medal drawing, while a string such as "–" is printed as it is.
 * The separator spans the values plus the columns for place and player, so two values give a
 * colspan of 4.
 */
export function rankingTable(valueNames: readonly string[], rows: readonly RankedRow[], medalSize = 24): Markup {
  // The class for the player's own row takes the place of `mark`; the two are not combined. A row
  // with `below` yields two table rows, which matters to code that counts them.
  const row = ({ place, player, values, isMe, mark = "", below }: RankedRow) =>
    html`<tr class="${isMe ? "is-me" : mark}"><td class="num">${typeof place === "number" ? _medalHTML(place, medalSize) : place}</td><td>${player}</td>${values.map((value) => html`<td class="is-number num">${value}</td>`)}</tr>
${below && html`<tr class="ranking-gap"><td colspan="${values.length + 2}">${below}</td></tr>`}`;
  return html`<div class="table-scroll"><table class="data-table ranking-table"><thead><tr><th scope="col">#</th><th scope="col">${runtimeUi("Joueur")}</th>${valueNames.map((name) => html`<th scope="col" class="is-number">${name}</th>`)}</tr></thead>
<tbody>${rows.map(row)}</tbody></table></div>`;
}

/** Adds the player's own row when it is too far down for the list. */
export const withOwnRow = (rows: readonly RankedRow[], own: RankedRow | null | false): RankedRow[] =>
  own && !rows.some(({ isMe }) => isMe)
    ? [...rows.slice(0, -1), { ...rows.at(-1)!, below: "···" }, { ...own, isMe: true }]
    : [...rows];

/**
 * The texts are functions, so only the one for the chosen period is built. `count` appears in the
 * overall heading alone.
 */
export const topHeading = (period: Period, count: number): string =>
  ({
    total: () => runtimeUi("Top {n} {n|joueur|joueurs}", { n: count }),
    weekly: () => runtimeUi("Top de la semaine"),
    daily: () => runtimeUi("Top du jour"),
  })[period]();

/**
 * Pass the period that the figures really belong to, which can differ from the open tab:
 * `renderOwn` falls back to "total" when the player has no standing in the period.
 */
export const ownHeading = (period: Period): string =>
  ({
    total: () => runtimeUi("Ton classement"),
    weekly: () => runtimeUi("Ton classement cette semaine"),
    daily: () => runtimeUi("Ton classement aujourd’hui"),
  })[period]();

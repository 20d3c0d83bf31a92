// The progress of one pupil, for teachers and parents: activity, success and recommendations.
import { isNiveau, LEVELS, OPERATIONS } from "../../core/catalogue/tables.ts";
import { formatDay } from "../../core/language/format-date.ts";
import {
  getLevelChoiceLabel,
  getLevelLabel,
  getOperationLabel,
  getOperationSymbol,
  getStyleLabel,
} from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import { READY } from "../../rules/readiness.ts";
import type { PupilProgress } from "../../rules/replies/class-replies.ts";
import { menuFamille } from "../family/family-screen.ts";
import { pupilProgress } from "./class-progress.ts";
import "../family/neighbours.ts";
import "./neighbours.ts";
import { menuCreerDevoirEleve } from "./personal-homework.ts";
import {
  dateOf,
  lastDays,
  operationOf,
  rightOf,
  type SyncedGame,
  schoolLevelOf,
  successOf,
  totalOf,
} from "./pupil-figures.ts";
import { readinessOf } from "./readiness.ts";
import { type Column, sortableTable } from "./sortable-table.ts";
import { successBar } from "./success-bar.ts";
import { drawTeacherScreen, openTeacherScreen } from "./teacher-request.ts";

/**
 * Builds the screen that shows one pupil's profile, activity, strengths, readiness, records and
 * recent games. menuProgressEleve gives openTeacherScreen a loader and a draw callback, and the
 * loaded PupilProgress then passes unchanged to the section functions below. Several of these
 * return false or undefined when they have nothing to show, and their section is then left out.
 * The context decides where the back button leads and whether homework can be assigned, so a
 * family sees the figures without the homework buttons.
 */
type Context = "teacher" | "family";

export function menuProgressEleve(playerId: string, classId = "", context: Context = "teacher"): Promise<void> {
  const isFamily = context === "family";
  // A family goes back to its own screen. A teacher returns to the class the pupil was opened
  // from, or to the list of classes when no classId was passed.
  const backAction = () =>
    isFamily ? menuFamille() : classId ? page.menuDetailClasse?.(classId) : page.menuMesClasses?.();
  // Shared by the frame given at opening and the one drawn with the data, so badge and back button
  // stay the same. Spreading false adds no property, so a teacher's frame has no navSection at
  // all.
  const frame = { heroBadge: runtimeUi("Élève"), backAction, ...(isFamily && { navSection: "follow" as const }) };
  return openTeacherScreen({
    frame: { ...frame, title: t("teacher_progress_title") },
    load: (request) => pupilProgress(request, playerId),
    draw(progress) {
      const name = progress.studentName || runtimeUi("Inconnu");
      // Opens this screen afresh with the same arguments, which loads the progress again instead
      // of reusing the figures drawn here.
      const again = () => menuProgressEleve(playerId, classId, context);
      // A classe that is a known level is shown by its label, and other text is shown as it
      // stands. Empty parts are filtered out before joining, so a pupil without a school gets no
      // stray bullet.
      const { school, classe } = progress;
      drawTeacherScreen(
        {
          ...frame,
          title: html`${renderUiIcon("chart")} ${name}`,
          subtitle: [school, isNiveau(classe) ? getLevelLabel(classe) : classe].filter(Boolean).join(" • "),
        },
        html`${profile(progress)}
${panel(
  runtimeUi("Activité (30 jours)"),
  html`${calendar(progress.activityDays)}<p>${runtimeUi("Série : {days} {days|jour|jours} • Meilleure : {best} {best|jour|jours}", { days: progress.streakDays, best: progress.bestStreak })}</p>`,
)}
${strengths(progress)}${readiness(progress, name)}${records(progress)}
${!isFamily && classId && personalHomework((level) => menuCreerDevoirEleve({ classId, playerId, name }, level, again), progress)}
${recentGames(progress)}`,
      );
    },
    failed: {
      subtitle: t("teacher_class_error_subtitle"),
      message: (reason) => reason || runtimeUi("Impossible de charger la progression"),
    },
  });
}

const panel = (title: string, content: Markup): Markup =>
  html`<section class="info-panel"><h2>${title}</h2>${content}</section>`;

const stat = (label: string, value: Fragment): Markup =>
  html`<div class="stat"><strong class="num">${value}</strong><span>${label}</span></div>`;

function profile(progress: PupilProgress): Markup {
  // A rank is shown only after at least one win or loss. With rank 12, a pupil with 3 wins and 1
  // loss gets "#12", while one with 0 and 0 gets a dash.
  const { level, xp, school, badges, elo, wins, losses, rank, totalScore, gamesPlayed, weeklyScore } = progress;
  return html`<div class="teacher-pair">${panel(
    runtimeUi("Profil"),
    html`<div class="stats">${stat(runtimeUi("Niveau de jeu"), level || 1)}${stat("XP", xp || 0)}<div class="stat teacher-school"><strong>${school || "—"}</strong><span>${runtimeUi("École")}</span></div>${stat(runtimeUi("Badges"), badges.length)}</div>`,
  )}
${panel(
  runtimeUi("Statistiques en ligne"),
  html`<div class="stats">${stat("ELO", elo)}${stat(runtimeUi("Victoires"), wins)}${stat(runtimeUi("Défaites"), losses)}${stat(runtimeUi("Rang"), rank && wins + losses ? `#${rank}` : "—")}
${stat(runtimeUi("Points de classement"), totalScore)}${stat(runtimeUi("Parties jouées"), gamesPlayed)}${stat(runtimeUi("Points de classement cette semaine"), weeklyScore)}</div>`,
)}</div>`;
}

function calendar(activityDays: readonly string[]): Markup {
  // A set counts a repeated day once and makes the lookup for each square cheap.
  const played = new Set(activityDays);
  // The keys are UTC dates such as 2024-03-09, oldest first and ending with today. The activity
  // days must have the same form, because they are compared as text.
  const days = lastDays(30, Date.now());
  // Only days inside the window are counted. With 8 activity days, 3 of them older than the
  // window, v0 is 5 and v1 is 30.
  const label = runtimeUi("{v0} {v0|jour|jours} de jeu sur {v1}", {
    v0: days.filter((day) => played.has(day)).length,
    v1: days.length,
  });
  const square = (day: string) => {
    // Noon local time. A date without a time means midnight UTC, which is the day before in America.
    const name = formatDay(`${day}T12:00`);
    return played.has(day) ? html`<i class="is-played" title="${name} ✓"></i>` : html`<i title="${name}"></i>`;
  };
  // With the role of an image, a screen reader reads the label once instead of going through 30
  // squares.
  return html`<div class="day-squares" role="img" aria-label="${label}">${days.map(square)}</div>`;
}

/** The operation's sign and name. Other activities have no sign. */
function operationLabel(id: string): Markup {
  // A listed operation gets sign and name, another id only its label, and a missing id a dash.
  const known = OPERATIONS.find((operation) => operation.id === id);
  return known
    ? html`${renderUiLabel(getOperationSymbol(known.id))} ${getOperationLabel(id)}`
    : html`${id ? getOperationLabel(id) : "—"}`;
}

function strengths(progress: PupilProgress): Markup | false {
  const { strongest, weakest } = progress;
  // Gives back the missing value itself when there is no such operation, so one of the two lines
  // can stand alone in the panel.
  const line = (tone: string, label: string, found: PupilProgress["strongest"]) =>
    found &&
    html`<p class="teacher-point" data-tone="${tone}">${renderUiIcon(tone === "good" ? "star" : "target")} <span>${label}</span> <strong>${operationLabel(found.opId)} (${found.pct}%)</strong></p>`;
  // Boolean turns a missing value into false, which the return type promises. Without it, null or
  // undefined could come out here.
  return (
    Boolean(strongest || weakest) &&
    panel(
      runtimeUi("Forces et faiblesses"),
      html`<div class="teacher-pair">${line("good", runtimeUi("Point fort"), strongest)}${line("weak", runtimeUi("Point faible"), weakest)}</div>`,
    )
  );
}

/**
 * Has three outcomes: nothing when readinessOf cannot judge, a notice when the pupil is ready, and
 * otherwise three bars that show how far each goal is.
 */
function readiness(progress: PupilProgress, name: string): Markup | undefined {
  const found = readinessOf(progress);
  if (!found) return;
  const { games, operations, accuracy, isReady } = found;
  const [current, next] = [getLevelLabel(found.niveau), getLevelLabel(found.next)];
  if (isReady)
    return html`<section class="notice is-done">${renderUiIcon("rocket")}<div><h2>${runtimeUi("Prêt pour le niveau {next} !", { next: getLevelChoiceLabel(found.next) })}</h2>
<p>${runtimeUi("{name} a réussi {accuracy}% sur {games} parties de niveau {current}, dans {operations} opérations différentes. Tu peux lui suggérer de choisir le niveau {next} dans ses paramètres.", { name, accuracy, games, current, operations, next })}</p></div></section>`;
  // The width is capped because one goal can be passed while another is still open. A value of 30
  // with a target of 20 reads "30 / 20", but the bar stops at 100% and does not overflow.
  const bar = (label: string, value: number, target: number, unit = "") =>
    html`<div class="teacher-goal"><span>${label}</span><span class="num">${value}${unit} / ${target}${unit}</span>
<div class="bar"><span style="inline-size:${Math.min(100, percentOf(value, target))}%"></span></div></div>`;
  // READY fills the games, operations and accuracy placeholders by name, so the sentence and the
  // bars below state the same targets. Renaming a field there would break the text.
  return panel(
    runtimeUi("Progression vers {next}", { next: getLevelChoiceLabel(found.next) }),
    html`<p class="panel-desc">${runtimeUi("Pour valider le niveau {current}, viser {games} parties, {operations} opérations différentes et {accuracy}% de réussite.", { current, ...READY })}</p>
${bar(runtimeUi("Parties"), games, READY.games)}${bar(runtimeUi("Opérations"), operations, READY.operations)}${bar(runtimeUi("Réussite"), accuracy, READY.accuracy, " %")}`,
  );
}

/** Records with fewer questions are not shown. */
const MIN_QUESTIONS = 3;

/**
 * One table row, with its figures worked out once so that filter, sorting and cells agree.
 */
interface PupilRecord {
  entry: SyncedGame;
  total: number;
  right: number;
  pct: number;
}

/**
 * Turns the records into rows, drops those with too few questions and puts the best success first.
 * This order holds until a column head is pressed. Returns false when no row is left.
 */
function records({ recordsByOp }: PupilProgress): Markup | false {
  const rows = Object.values(recordsByOp ?? {})
    .map((entry): PupilRecord => {
      // The number of questions comes from "total", or from "played" when that is missing or 0. A
      // record with 9 right answers and only a "played" of 12 becomes 9/12. Unreadable values
      // count as 0 and are then filtered out.
      const [right, total] = [rightOf(entry), Number(entry["total"] || entry["played"]) || 0];
      return { entry, total, right, pct: percentOf(right, total) };
    })
    .filter(({ total }) => total >= MIN_QUESTIONS)
    .sort((a, b) => b.pct - a.pct);
  // Used for both sorting and display, so the column is ordered by the number it shows.
  const best = ({ entry }: PupilRecord) => Number(entry["score"] || entry["best"]) || 0;
  const columns: Column<PupilRecord>[] = [
    {
      title: runtimeUi("Opération"),
      kind: "is-name",
      // Sorts by the translated label, not the id, so the order is alphabetical for the reader.
      order: ({ entry }) => getOperationLabel(operationOf(entry)),
      cell: ({ entry }) =>
        html`${operationLabel(operationOf(entry))} <small>${getLevelLabel(String(entry["niveau"] ?? ""))} • ${renderUiLabel(getStyleLabel(String(entry["style"] ?? "")))}</small>`,
    },
    { title: runtimeUi("Réussite"), order: ({ pct }) => pct, cell: ({ pct }) => successBar(pct) },
    {
      title: runtimeUi("Bonnes réponses"),
      // Sorts by the count of right answers alone, so 9/12 and 9/20 rank as equal.
      order: ({ right }) => right,
      cell: ({ right, total }) => html`<span class="num">${right}/${total}</span>`,
    },
    { title: runtimeUi("Meilleur score"), order: best, cell: (row) => html`<span class="num">${best(row)}</span>` },
  ];
  const title = runtimeUi("Records par opération");
  return (
    rows.length > 0 &&
    html`<section class="info-panel teacher-pupils"><h2>${title}</h2>${sortableTable(title, columns, rows)}</section>`
  );
}

function recentGames({ recentHistorique, lastSyncedAt }: PupilProgress): Markup {
  // Without a usable score, the right answers stand in: a game with 7 right and no score shows 7.
  const score = (game: SyncedGame) => Number(game["score"]) || rightOf(game);
  const columns: Column<SyncedGame>[] = [
    {
      title: runtimeUi("Date"),
      order: (game) => String(dateOf(game) ?? ""),
      // When formatDay gives no text, the first ten characters of the stored value are shown,
      // which is the day of an ISO date. A game without a date gets a dash.
      cell: (game) =>
        formatDay(dateOf(game), { day: "2-digit", month: "2-digit", year: "numeric" }) ||
        String(dateOf(game) || "—").slice(0, 10),
    },
    { title: runtimeUi("Niveau"), cell: (game) => getLevelLabel(String(game["niveau"] || "—")) },
    {
      title: runtimeUi("Opération"),
      kind: "is-name",
      order: (game) => getOperationLabel(operationOf(game)),
      cell: (game) => operationLabel(operationOf(game)),
    },
    {
      title: runtimeUi("Style"),
      cell: (game) => (game["style"] ? renderUiLabel(getStyleLabel(String(game["style"]))) : "—"),
    },
    { title: runtimeUi("Score"), order: score, cell: (game) => html`<span class="num">${score(game)}</span>` },
    {
      title: runtimeUi("Réussite"),
      order: successOf,
      // Without a number of questions a dash is shown, since a bar at 0% would look like a failed
      // game.
      cell: (game) => (totalOf(game) > 0 ? successBar(successOf(game)) : "—"),
    },
  ];
  // The number is only part of the title. The rows are shown as received, and nothing here cuts
  // the list.
  const title = runtimeUi("10 dernières parties");
  // Without a usable date this is empty, and the line about the last synchronisation is left out.
  const synced = formatDay(lastSyncedAt, { day: "2-digit", month: "2-digit", year: "numeric" });
  return html`<section class="info-panel teacher-pupils"><h2>${title}</h2>${
    recentHistorique.length > 0
      ? sortableTable(title, columns, recentHistorique)
      : html`<p>${runtimeUi("Aucune partie synchronisée depuis le dernier rafraîchissement.")}</p>`
  }${synced && html`<small>${runtimeUi("Dernière synchro : {date}", { date: synced })}</small>`}</section>`;
}

/** The button for the pupil's current level is highlighted. */
const personalHomework = (open: (level: string) => void, progress: PupilProgress): Markup =>
  html`<section class="info-panel teacher-acts"><h2>${runtimeUi("Devoir personnalisé")}</h2>
<p class="panel-desc">${runtimeUi("Assigner un devoir spécifique à cet élève, adapté à son niveau réel (même s'il diffère du niveau de la classe).")}</p>
<div class="network-actions">${LEVELS.map(
    (level) =>
      html`<button type="button" class="mini-action-btn ${level === schoolLevelOf(progress) && "is-on"}" ${uiActionAttrs(() => open(level))}>${getLevelChoiceLabel(level)}</button>`,
  )}</div></section>`;

// Runs when the module is loaded, so the screen is offered only once something has imported this
// file.
offerScreens({ menuProgressEleve });

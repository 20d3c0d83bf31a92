// Battles of two classes over a week: the current points, the form for a new battle, and the theme of each day.

import { formatWeek } from "../../../core/language/format-date.ts";
import { t } from "../../../core/language/legacy-text.ts";
import { getUiLocale } from "../../../core/language/localisation.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../../core/look/icons.ts";
import { offerScreens } from "../../../core/page.ts";
import { currentOwner } from "../../../core/record/owner.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { showMessage } from "../../../core/screen/modal.ts";
import type { Choice } from "../../../core/screen/select-field.ts";
import { ONLINE_SERVER_URL } from "../../../core/sharing/addresses.ts";
import { menuHubTeacherCompetitions } from "../../../home/pages/teacher-pages.ts";
import type { TeacherClassView } from "../../../rules/replies/class-replies.ts";
import type { ClassBattleReport, DayTheme } from "../../../rules/replies/competition-replies.ts";
import { isStaleRequest } from "../../client/reauth.ts";
import { RoomClient } from "../../client/room-client.ts";
import { menuMesClasses } from "../classes-screen.ts";
import { fieldValue, selectField } from "../form-fields.ts";
import {
  confirmTeacher,
  drawTeacherScreen,
  openTeacherScreen,
  teacherRequest,
  tellFailure,
} from "../teacher-request.ts";
import { archiveReport } from "./battle-archive-sync.ts";
import { menuHistoriqueBatailles } from "./battle-history.ts";
import { renderBattleReportScreen } from "./battle-report.ts";
import { themeLabel } from "./day-themes.ts";

/**
 * The header shared by the login notice, the loading state and the finished screen. The default
 * badge is a parameter default, so its text is looked up at each call and follows the current
 * language.
 */
const frame = (subtitle: string, heroBadge = runtimeUi("Enseignant")) => ({
  title: html`${renderUiIcon("battle")} ${runtimeUi("Bataille de Classes")}`,
  subtitle,
  heroBadge,
  backAction: menuHubTeacherCompetitions,
});

/**
 * Shows the battles of the week with the form for a new one. Creating or deleting a battle ends by
 * calling this again, so the list comes from the server each time and is not patched locally.
 * Without an account it draws a login notice and sends nothing.
 */
export async function menuBatailleDeClasses(): Promise<void> {
  const { playerId, accountToken } = currentOwner();
  if (!playerId || !accountToken)
    return drawTeacherScreen(
      frame(t("teacher_battle_login_required"), t("teacher_battle_error_badge")),
      html`<div class="empty">${renderUiIcon("key")}<p>${t("teacher_battle_login_desc")}</p></div>`,
    );
  await openTeacherScreen({
    frame: frame(t("teacher_battle_loading"), t("teacher_battle_badge")),
    meanwhile: history,
    // Both replies are fetched together, since the form needs the classes and the panels need the
    // battles. If one request fails, `Promise.all` rejects, and the screen is not drawn from half
    // of the data.
    load: ({ ask }) =>
      ask((id, token) =>
        Promise.all([
          RoomClient.fetchClassBattles(ONLINE_SERVER_URL, id, token),
          RoomClient.fetchTeacherClasses(ONLINE_SERVER_URL, id, token),
        ]),
      ),
    // The order matches the `Promise.all` above: battles first, then classes.
    draw([{ battles, week, themes, today }, { classes }]) {
      drawTeacherScreen(
        frame(`${formatWeek(week)} • ${runtimeUi("Vos classes s'affrontent !")}`),
        html`<section class="info-panel"><p class="panel-kicker">${renderUiLabel(today?.icon || "🎲")} ${runtimeUi("Épreuve du jour — {day}", { day: dayName(new Date().getDay()) })}</p>
<h2>${themeLabel(today)}</h2><p class="panel-desc">${runtimeUi("Les élèves des deux classes jouent l'épreuve du jour • 3 tentatives max • Le meilleur score compte")}</p></section>
${battles.length > 0 ? battles.map(battlePanel) : html`<p>${runtimeUi("Aucune bataille active.")}</p>`}
${newBattle(classes)}${programme(themes)}${history()}`,
      );
    },
    failed: {
      subtitle: t("teacher_class_error_subtitle"),
      // An empty reason falls back to the general text.
      message: (reason) => reason || runtimeUi("Impossible de charger"),
    },
  });
}

/** Needs no server: the history is stored on this device. */
const history = (): Markup =>
  html`<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(menuHistoriqueBatailles)}>${renderUiIcon("clock")} ${runtimeUi("Historique des batailles")}</button></div>`;

/** `day`: 0 for Sunday. 4 January 1970 was a Sunday. */
const dayName = (day: number, weekday: "long" | "short" = "long"): string =>
  new Date(Date.UTC(1970, 0, 4 + day)).toLocaleDateString(getUiLocale(), { weekday, timeZone: "UTC" });

/**
 * One battle with its two sides. Example: totals of 120 and 90 with a gap of 30 mark the first
 * side as ahead and read "mène de 30 pts".
 */
function battlePanel({ battleId, week, classes, gap }: ClassBattleReport): Markup {
  // Either class may be missing from the list, hence the `?.` and the fallback names and zeros
  // below.
  const [first, second] = classes;
  // Compares the weekly totals and does not use `gap`. Two missing or empty totals are equal too,
  // so 0 to 0 counts as a tie here.
  const isTie = (first?.weeklyTotal ?? 0) === (second?.weeklyTotal ?? 0);
  // `fallback` replaces a missing or empty class name.
  const side = (entry: typeof first, leads: boolean, fallback: string) =>
    html`<p class="battle-side ${leads && "is-ahead"}"><strong class="num">${entry?.weeklyTotal ?? 0}</strong><span>${entry?.className || fallback}</span>
<small>${runtimeUi("{n} {n|joueur|joueurs} • moy. {average}", { n: entry?.playerCount ?? 0, average: entry?.avgScore ?? 0 })}</small></p>`;
  // The second side is passed `false` for the lead, so the class with the higher total has to come
  // first. In the result line the test for two zero totals must stay before `isTie`: 0 to 0 is
  // also a tie and would otherwise be announced as a perfect draw.
  return html`<section class="info-panel battle ${isTie && "is-tie"}"><p class="panel-kicker">${renderUiIcon("battle")} ${t("teacher_battle_badge")} · ${formatWeek(week)}</p>
<h2>${first?.className || "?"} vs ${second?.className || "?"}</h2>
<div class="battle-sides">${side(first, !isTie, runtimeUi("Classe 1"))}${side(second, false, runtimeUi("Classe 2"))}</div>
<p><strong>${!first?.weeklyTotal && !second?.weeklyTotal ? runtimeUi("Personne n’a encore joué") : isTie ? renderUiLabel(runtimeUi("🤝 Égalité parfaite !")) : html`${renderUiIcon("trophy")} ${runtimeUi("{v1} mène de {v2} pts", { v1: first?.className, v2: gap })}`}</strong></p>
<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(() => voirRapportBataille(battleId))}>${renderUiIcon("chart")} ${runtimeUi("Rapport détaillé")}</button>
<button type="button" class="mini-action-btn is-danger" ${uiActionAttrs(() => askBeforeDeletion(battleId), { asks: true })}>${renderUiIcon("trash")} ${runtimeUi("Supprimer")}</button></div></section>`;
}

/**
 * The ids of the two fields, "battleClass1" and "battleClass2", are the ones that
 * `creerBatailleDeClasses` reads; change them together.
 */
function newBattle(classes: readonly TeacherClassView[]): Markup {
  // A battle needs two different classes, so with fewer the form gives way to a link to the class
  // screen. This check also guarantees that `classes[1]` exists below.
  if (classes.length < 2)
    return html`<section class="notice"><p>${runtimeUi("Vous devez avoir au moins 2 classes pour lancer une Bataille de Classes.")}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuMesClasses())}>${runtimeUi("Gérer mes classes")}</button></section>`;
  // Each choice is a pair: the id that is submitted and the label that is shown, with the number
  // of pupils to tell similar classes apart.
  const choices = classes.map(
    ({ id, className, studentCount }): Choice => [
      id,
      `${className} (${runtimeUi("{v0} {v0|élève|élèves}", { v0: studentCount })})`,
    ],
  );
  // The second field starts on the second class, so that the form does not propose the same class
  // twice.
  return html`<form class="info-panel teacher-form"><h2>${runtimeUi("Créer une bataille")}</h2>
<div class="teacher-pair">${selectField("battleClass1", runtimeUi("Classe 1"), choices)}${selectField("battleClass2", runtimeUi("Classe 2"), choices, { chosen: classes[1]!.id })}</div>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(creerBatailleDeClasses, { asks: true })}>${runtimeUi("Lancer la bataille")}</button></div></form>`;
}

/**
 * Day numbers as `getDay()` gives them, with Sunday (0) moved to the end of the week. They are
 * also the keys of `themes`.
 */
const MONDAY_FIRST = [1, 2, 3, 4, 5, 6, 0];

/**
 * The table of themes may be absent as a whole or lack a day. The row is still drawn, with "?" for
 * the label.
 */
const programme = (themes: Readonly<Record<number, DayTheme>> | undefined): Markup => {
  // Today by the clock and time zone of this device, read once so that the rows are compared with
  // the same day.
  const now = new Date().getDay();
  return html`<section class="info-panel"><h2>${runtimeUi("Programme de la semaine")}</h2><ol class="battle-days">${MONDAY_FIRST.map(
    (day) => {
      const theme = themes?.[day];
      return html`<li class="${day === now && "is-today"}" ${day === now && html`aria-current="date"`}><b>${dayName(day, "short")}</b><span aria-hidden="true">${renderUiLabel(theme?.icon ?? "")}</span><small>${themeLabel(theme) || "?"}</small></li>`;
    },
  )}</ol></section>`;
};

/**
 * The comparison of the two ids happens before any request is made, so a wrong choice costs no
 * call to the server.
 */
async function creerBatailleDeClasses(): Promise<void> {
  const [class1Id, class2Id] = [fieldValue("battleClass1"), fieldValue("battleClass2")];
  // An unfilled field ends the action without a message.
  if (!class1Id || !class2Id) return;
  if (class1Id === class2Id) return showMessage(`⚠️ ${t("teacher_class_battle_select_two")}`);
  const { ask, isCurrent } = teacherRequest();
  try {
    await ask((teacherId, accountToken) =>
      RoomClient.createClassBattle(ONLINE_SERVER_URL, { teacherId, accountToken, class1Id, class2Id }),
    );
    // Inside the `try` and awaited, so an error thrown while the screen reloads is also told to
    // the teacher.
    if (isCurrent()) await menuBatailleDeClasses();
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur"));
  }
}

/** Asks first, since the scores of both classes are deleted with the battle. */
async function askBeforeDeletion(battleId: string): Promise<void> {
  const isSure = await confirmTeacher(
    runtimeUi("Supprimer cette bataille ?"),
    runtimeUi("Les scores des deux classes seront perdus. Les rapports déjà consultés restent dans l'historique."),
    runtimeUi("Supprimer"),
  );
  // A refusal leaves the battle and the screen as they were.
  if (isSure) await supprimerBataille(battleId);
}

/** Reports that the teacher has opened stay in the history. */
async function supprimerBataille(battleId: string): Promise<void> {
  const { ask, isCurrent } = teacherRequest();
  try {
    await ask((teacherId, accountToken) =>
      RoomClient.deleteClassBattle(ONLINE_SERVER_URL, { teacherId, accountToken, battleId }),
    );
  } catch (error) {
    // A stale request must not redraw anything. Other errors are dropped and the list is loaded
    // again, where the battle reappears if the server still has it.
    if (isStaleRequest(error)) return;
  }
  if (isCurrent()) await menuBatailleDeClasses();
}

/**
 * Opens the detailed report and, as a side effect, stores it in the history. Battles whose report
 * is not opened do not get there by this path.
 */
export const voirRapportBataille = (battleId: string): Promise<void> =>
  openTeacherScreen({
    frame: {
      title: renderUiLabel(runtimeUi("📊 Rapport de Bataille")),
      subtitle: t("teacher_battle_loading"),
      heroBadge: runtimeUi("Rapport"),
      backAction: menuBatailleDeClasses,
    },
    load: ({ ask }) => ask((id, token) => RoomClient.fetchClassBattleReport(ONLINE_SERVER_URL, id, token, battleId)),
    draw({ report }, request) {
      // Not awaited, so the report appears without waiting for the archive.
      void archiveReport(request, report);
      // Falls back to the id that was asked for, because the export buttons need one even if the
      // reply leaves it out.
      renderBattleReportScreen(report, { battleId: report.battleId || battleId, backAction: menuBatailleDeClasses });
    },
    failed: { subtitle: t("teacher_class_error_subtitle"), message: (reason) => reason || runtimeUi("Erreur") },
  });

// Registers the screen on `page`, where the back button of the history looks it up by this name.
offerScreens({ menuBatailleDeClasses });

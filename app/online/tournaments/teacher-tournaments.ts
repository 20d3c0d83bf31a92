// The teacher's tournaments: their progress, a form for a new one, and a button to delete one.

import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { Choice } from "../../core/screen/select-field.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { getHubProfile } from "../../home/pages/hub-kit.ts";
import { menuHubTeacherCompetitions } from "../../home/pages/teacher-pages.ts";
import type { TournamentView } from "../../rules/replies/competition-replies.ts";
import { isStaleRequest } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { showOnlineToast } from "../online-toast.ts";
import { fieldValue, selectField } from "../teacher/form-fields.ts";
import {
  confirmTeacher,
  drawTeacherScreen,
  openTeacherScreen,
  teacherErrorMessage,
  teacherRequest,
} from "../teacher/teacher-request.ts";
import { afficherBracketTournoi } from "./bracket.ts";
import { currentRoundLabel, tournamentText, winnerName } from "./tournament-texts.ts";

/**
 * Used by the list and by the form. It names no `subtitle`, so after an error the frame keeps its
 * own.
 */
const failed = { message: (msg: string) => tournamentText("error", { msg }) };
const tell = (message: string) => showOnlineToast(message);

/**
 * A function rather than a constant, so the texts are looked up at each drawing and not once when
 * the module loads.
 */
const listFrame = () => ({
  title: html`${renderUiIcon("trophy")} ${tournamentText("teacher_title")}`,
  subtitle: tournamentText("teacher_subtitle"),
  heroBadge: tournamentText("teacher_badge"),
  backAction: menuHubTeacherCompetitions,
});

/**
 * The list is the centre of these screens: the form returns here, and so does `change` after a
 * tournament has been created or deleted.
 */
export async function menuTournoisProf(): Promise<void> {
  // Other profiles are sent to the online home with a message, and no request is made.
  if (getHubProfile() !== "teacher") {
    menuAccueilEnLigne();
    return tell(tournamentText("teacher_only"));
  }
  await openTeacherScreen({
    frame: listFrame(),
    waiting: tournamentText("loading"),
    // `ask` passes in the id and token at each attempt, so they must not be stored outside this
    // function.
    load: ({ ask }) => ask((id, token) => RoomClient.listTournamentsTeacher(ONLINE_SERVER_URL, id, token)),
    draw({ tournaments }) {
      drawTeacherScreen(
        listFrame(),
        html`<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(menuCreerTournoi)}>${renderUiIcon("plus")} ${tournamentText("btn_new")}</button></div>
<div class="teacher-desk">${renderList(tournaments)}</div>`,
      );
    },
    failed,
  });
}

/**
 * An empty list gets a text of its own, so the screen is not blank below the button.
 */
const renderList = (tournaments: readonly TournamentView[]) =>
  tournaments.length > 0
    ? tournaments.map(card)
    : html`<div class="empty">${renderUiIcon("trophy")}<p>${tournamentText("teacher_empty")}</p></div>`;

/**
 * A running tournament shows the progress of its current round, a finished one its champion. Both
 * can be opened as a bracket or deleted.
 */
function card(tournament: TournamentView): Markup {
  const { id, className, status, players, shownLevel, operation, rounds, currentRound } = tournament;
  const isOver = status === "finished";
  // A bye is a match with only one player, so it is not played.
  const matches = (rounds[currentRound]?.matches ?? []).filter(({ playerB }) => playerB !== null);
  // Byes are already gone here, so they count neither as done nor in the total.
  const done = matches.filter((match) => match.status === "finished").length;
  // In a round of four matches with one bye and one finished match, this is 1 of 3, so 33. If
  // there is no match to play or the round is missing, `|| 1` avoids dividing 0 by 0, and the
  // result is 0.
  const pct = Math.round((100 * done) / (matches.length || 1));
  const meta = { n: players.length, niveau: getLevelLabel(shownLevel), operation: getOperationLabel(operation) };
  return html`<section class="info-panel"><p class="panel-kicker">${tournamentText(isOver ? "status_finished" : "status_active")} – ${className}</p>
<h2>${
    isOver
      ? html`${renderUiIcon("trophy")} ${tournamentText("champion_label", { name: winnerName(tournament) })}`
      : tournamentText("progress", { label: currentRoundLabel(tournament), done, total: matches.length, pct })
  }</h2>
${!isOver && html`<div class="bar" aria-hidden="true"><span style="inline-size:${pct}%"></span></div>`}
<p class="panel-desc">${tournamentText("meta", meta)}</p>
<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(() => afficherBracketTournoi(id), { asks: true })}>${renderUiIcon("trophy")} ${tournamentText("btn_view_bracket")}</button>
<button type="button" class="mini-action-btn is-danger" ${uiActionAttrs(() => supprimerTournoiProf(id), { asks: true })}>${renderUiIcon("trash")} ${tournamentText("btn_delete")}</button></div></section>`;
}

/**
 * A class with fewer pupils is not offered in the form.
 */
const MIN_PUPILS = 2;
/**
 * The order here is the order in the form. "melange" is also what `creerTournoiConfirmer` falls
 * back on.
 */
const OPERATIONS = ["melange", "addition", "soustraction", "multiplication", "division"] as const;

/**
 * Loads the teacher's classes first, because the form needs them as choices, then draws either the
 * form or a note that no class is large enough.
 */
function menuCreerTournoi(): Promise<void> {
  const frame = {
    title: tournamentText("create_title"),
    subtitle: tournamentText("create_loading"),
    heroBadge: tournamentText("teacher_badge"),
    backAction: menuTournoisProf,
  };
  return openTeacherScreen({
    frame,
    waiting: tournamentText("loading"),
    load: ({ ask }) => ask((id, token) => RoomClient.fetchTeacherClasses(ONLINE_SERVER_URL, id, token)),
    draw({ classes }) {
      // With the minimum of 2, a class of one pupil is dropped and a class of two stays.
      const large = classes.filter(({ studentCount }) => studentCount >= MIN_PUPILS);
      if (large.length === 0)
        return drawTeacherScreen(
          frame,
          html`<section class="notice"><p>${tournamentText("create_no_class")}</p></section>`,
        );
      // Each choice is a pair: the class id, which the form sends, and the text the teacher sees.
      // A class without a level shows "?" in that text.
      const choices = large.map(({ id, className, studentCount: n, niveau }): Choice => {
        const about = { className, n, niveau: niveau ? getLevelLabel(niveau) : "?" };
        return [id, tournamentText("class_option", about)];
      });
      // The first part of each pair is the value sent as `style`; only the second part is
      // translated.
      const styles: Choice[] = [
        ["normal", tournamentText("form_style_normal")],
        ["contre_montre", tournamentText("form_style_chrono")],
      ];
      const operations = OPERATIONS.map((id): Choice => [id, getOperationLabel(id)]);
      drawTeacherScreen(
        frame,
        html`<form class="info-panel teacher-form">${selectField("tournamentClass", tournamentText("form_class"), choices)}
<div class="teacher-pair">${selectField("tournamentOperation", tournamentText("form_op"), operations)}${selectField("tournamentStyle", tournamentText("form_style"), styles)}</div>
<p class="panel-desc">${tournamentText("form_help")}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(creerTournoiConfirmer, { asks: true })}>${tournamentText("btn_launch")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(menuTournoisProf)}>${tournamentText("btn_cancel")}</button></div></form>`,
      );
    },
    failed,
  });
}

/**
 * Reads the form by the field names given to `selectField` in `menuCreerTournoi`, so a name must
 * be changed in both places.
 */
async function creerTournoiConfirmer(): Promise<void> {
  const classId = fieldValue("tournamentClass");
  const operation = fieldValue("tournamentOperation") || "melange";
  const style = fieldValue("tournamentStyle") || "normal";
  // A tournament cannot be created without a class, so an empty choice ends here and the form
  // stays open. Operation and style have defaults instead.
  if (!classId) return tell(tournamentText("pick_class"));
  await change("launched", (teacherId, accountToken) =>
    RoomClient.createTournament(ONLINE_SERVER_URL, { teacherId, accountToken, classId, operation, style }),
  );
}

/**
 * Nothing is sent unless the teacher confirms. The label serves both as the title of the question
 * and as the text of its button.
 */
async function supprimerTournoiProf(tournamentId: string): Promise<void> {
  const label = tournamentText("btn_delete");
  if (!(await confirmTeacher(label, tournamentText("delete_confirm"), label))) return;
  await change("deleted", (teacherId, accountToken) =>
    RoomClient.deleteTournament(ONLINE_SERVER_URL, { teacherId, accountToken, tournamentId }),
  );
}

/** Sends the change, reports the outcome and opens the list again, unless the teacher has opened another screen. */
async function change(
  done: "launched" | "deleted",
  request: (id: string, token: string) => Promise<unknown>,
): Promise<void> {
  // Taken before the request, so `isCurrent` refers to the screen on which the teacher pressed the
  // button.
  const { ask, isCurrent } = teacherRequest();
  try {
    await ask(request);
    // The outcome is told even on another screen, since the change has been made; only the return
    // to the list depends on `isCurrent`.
    tell(tournamentText(done));
    if (isCurrent()) await menuTournoisProf();
  } catch (error) {
    // The reply belongs to a user who is no longer the current one, so nothing is said.
    if (isStaleRequest(error)) return;
    // An empty error text would leave the message without a reason, hence the general one.
    tell(tournamentText("error", { msg: teacherErrorMessage(error) || tournamentText("unknown_error") }));
  }
}

// The bracket's back button reaches the list through `page`, which spares it an import of this
// module, which itself imports the bracket.
offerScreens({ menuTournoisProf });

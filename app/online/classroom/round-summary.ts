// The result of a round in a few words, for the whole class to read.

import { formatIsoDate } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { renderTournament } from "./room-tables.ts";

/**
 * Works without a summary too: the title falls back to a general one and the number of
 * participants to 0. The champion line appears only in a room with several teams, and says so when
 * there is no winner. The standings below it add up the whole tournament, not just this round.
 */
export function afficherResumeDerniereManche({ latestRoundSummary: round, tournament, teams }: RoomView): void {
  // Shared by the screen's back action and the button at the bottom, so both lead to the same
  // place. The menu is looked up when pressed, and nothing happens if it is not registered.
  const back = () => page.menuClassementPartage?.();
  // The empty object is needed because taking `winner` out of a missing summary would throw.
  const { winner } = round ?? {};
  // A teacher who hosts sees this screen under "sessions", everybody else under "classroom".
  renderScreen({
    title: renderUiLabel(t("teacher_round_end_title")),
    subtitle: t("teacher_round_end_subtitle"),
    heroBadge: runtimeUi("Résultat de classe"),
    accent: "hero-success",
    navSection: loadData().profile.isTeacherHost ? "sessions" : "classroom",
    backAction: back,
    content: html`<div class="class-page class-sum"><section class="class-board"><h2>${round?.title || runtimeUi("Manche synchronisée")}</h2>
${
  teams.length > 1 &&
  html`<p class="class-champion">${renderUiIcon("trophy")} ${
    winner
      ? runtimeUi("Équipe gagnante : {v0} • {v1} pts", { v0: shownName(winner.teamName), v1: winner.score })
      : runtimeUi("Pas de vainqueur disponible.")
  }</p>`
}
<p>${labelled(runtimeUi("Participants"), round?.participantCount ?? 0)} • ${labelled(runtimeUi("Fin"), formatIsoDate(round?.finishedAt))}</p></section>
<section class="info-panel"><h2>${runtimeUi("Classement équipes")}</h2>${renderTournament(tournament.cumulativeTeams, runtimeUi("Aucune donnée tournoi."))}</section>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(back)}>${runtimeUi("Retour au tableau de salle")}</button></div></div>`,
  });
}

// The first part of the room's table: the class challenge, the running round, and the next one.

import { formatIsoDate } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { textField } from "../profile/profile-fields.ts";
import { describeChallenge } from "./challenge-game.ts";
import { isUsual } from "./class-challenge.ts";
import { keepGameChoice, renderGameChoice } from "./game-choice.ts";
import { rejoindreMancheSync } from "./join-running-round.ts";
import { afficherBilanEnseignant } from "./report-screen.ts";
import {
  enregistrerEquipesSalle,
  lancerSeanceExpress,
  reinitialiserClassementPartage,
  terminerMancheSynchronisee,
} from "./room-commands.ts";
import { exporterClassementPartage } from "./room-export.ts";
import { quitterSallePartagee } from "./room-reports.ts";
import { panel } from "./room-tables.ts";
import { describeRound } from "./round.ts";
import { latestRound, roundToPlay } from "./round-state.ts";
import { draft, sessionChoice } from "./session-choice.ts";

/**
 * The action is wrapped so that it is called without arguments. rejoindreMancheSync is given a
 * round id elsewhere, and nothing that the click handling might pass along can be mistaken for
 * one.
 */
const button = (label: string, action: () => unknown, kind = "mini-action-btn"): Markup =>
  html`<button type="button" class="${kind}" ${uiActionAttrs(() => action(), { asks: true })}>${runtimeUi(label)}</button>`;

/**
 * The notice at the top has three cases. A running round is shown to everyone, and the host can
 * close it there. Without a round, the host gets the summary of the last one, if there is one, and
 * a pupil reads that the next round is awaited. The launch panel is for the host alone, and pupils
 * see the challenge panel only while the challenge is active.
 */
export function renderSteering(room: RoomView, isHost: boolean): Markup {
  const { teacherChallenge: challenge, currentRound: round } = room;
  // A current round is not enough for the join button: roundToPlay must also find a round for this
  // player. A profile without an id is passed as an empty string.
  const isToPlay = roundToPlay(room, viewData().profile.playerId || "") !== undefined;
  return html`${
    round
      ? html`<section class="notice">${renderUiIcon("timer")}<div><h2>${round.title}</h2><p>${describeRound(round)} • ${labelled(runtimeUi("Départ"), formatIsoDate(round.startsAt))}</p></div>
${isHost ? button("Clore la manche", () => terminerMancheSynchronisee(room)) : isToPlay && button("Rejoindre la manche", rejoindreMancheSync, "validate-btn")}</section>`
      : isHost
        ? renderLastRound(room)
        : html`<p class="notice">${runtimeUi("En attente de la prochaine manche…")}</p>`
  }
${isHost && renderLaunch(room)}
${
  (isHost || challenge.active) &&
  panel(
    "Défi de classe",
    html`<p><strong>${challenge.title}</strong></p><p class="panel-desc">${
      challenge.active ? describeChallenge(challenge) : runtimeUi("Le défi est actuellement désactivé.")
    }</p>
<div class="network-actions">${isHost && challengeButton(room)}</div>`,
  )
}
<div class="network-actions">${(["csv", "pdf", "json"] as const).map((format) => button(format.toUpperCase(), () => exporterClassementPartage(format, room)))}
${!isHost && button("Quitter la salle", quitterSallePartagee, "text-btn")}
${
  isHost &&
  html`${button("Profil enseignant", () => page.menuProfilEnseignant?.(), "text-btn")}${button("Réinitialiser", reinitialiserClassementPartage, "text-btn")}`
}</div>`;
}

/** Shown in the place of the running round once it has ended, because the teacher waits for its end. */
const renderLastRound = (room: RoomView): Fragment =>
  room.latestRoundSummary &&
  html`<section class="notice is-done">${renderUiIcon("check")}<div role="status"><h2>${room.latestRoundSummary.title}</h2><p>${runtimeUi("Manche terminée")} • ${runtimeUi("{n} {n|participant|participants}", { n: room.latestRoundSummary.participantCount })}</p></div>
${button("Voir le bilan", () => afficherBilanEnseignant(room, () => page.menuClassementPartage?.()))}</section>`;

/** Pupils see only a challenge that their teacher has written. */
const challengeButton = ({ teacherChallenge, className }: RoomView): Markup =>
  isUsual(teacherChallenge, className)
    ? button("Écrire un défi", writeChallenge)
    : button("Republier le défi", () => page.publierDefiEnseignant?.());

/** The field of the challenge is far down on the profile page, so it gets the focus. */
function writeChallenge(): void {
  // The profile page has to be drawn before its field can be looked up. If the screen or the field
  // is absent, the optional calls do nothing.
  page.menuProfilEnseignant?.();
  const title = document.querySelector<HTMLInputElement>("#teacherChallengeTitle");
  title?.focus();
  // With the old title selected, the teacher's typing replaces it.
  title?.select();
}

/** The name that the teacher gave the session. Without one, each round has a title made from its level and operation. */
function nameOf(room: RoomView): string {
  // Empty when there is no round, no session, or when both have the same title; the field then
  // shows its placeholder. For example, a session "Révisions" with a round "CM1 • Addition" gives
  // "Révisions", while two equal titles give nothing.
  const round = latestRound(room);
  return round && room.session && round.title !== room.session.title ? room.session.title : "";
}

/**
 * Each field takes the teacher's stored draft first and falls back on the room's own value. The
 * drafts are read with ??, so a field that was emptied on purpose stays empty: an empty draft for
 * the teams is not filled again from room.teams.
 */
function renderLaunch(room: RoomView): Markup {
  const { level, operation } = sessionChoice();
  // A single team counts as the whole class: ["CM1 A"] preselects "classroom" and leaves the teams
  // field empty, while ["A", "B"] preselects "teams" and fills in "A, B".
  const hasTeams = room.teams.length > 1;
  return panel(
    "Lancer une séance",
    html`<div class="session-fields class-express">
${textField({ id: "expressSessionTitle", label: runtimeUi("Nom de séance"), value: draft.get("expressSessionTitle") ?? nameOf(room), placeholder: [getLevelLabel(level), getOperationLabel(operation)].join(" • "), maxLength: 60 })}
${renderGameChoice()}
${selectField({
  id: "expressMode",
  label: runtimeUi("Format"),
  value: draft.get("expressMode") ?? (hasTeams ? "teams" : "classroom"),
  options: [
    ["classroom", runtimeUi("Classe entière")],
    ["teams", runtimeUi("Par équipes")],
  ],
})}
<div class="class-teams">${textField({ id: "expressTeams", label: runtimeUi("Équipes (facultatif)"), value: draft.get("expressTeams") ?? (hasTeams ? room.teams.join(", ") : ""), placeholder: runtimeUi("Équipe A, Équipe B"), maxLength: 80 })}
${button("Annoncer les équipes", enregistrerEquipesSalle)}</div></div>
<div class="network-actions">${button("Lancer la séance", lancerSeanceExpress, "validate-btn")}</div>`,
  );
}

/** The table is drawn again whenever something happens in the room, so every change of a field is stored at once. */
export const keepChoices = (table: Element): void =>
  table.addEventListener("change", ({ target }) => {
    // The listener sits on the container, so it also serves fields that are drawn later. A text
    // field sends "change" when it is left, not at each key.
    const field = target as HTMLSelectElement;
    // A changed game choice draws the table again, which also renews the placeholder made from
    // level and operation. Called without room data, the table asks the server first. The other
    // fields are stored under their own ids, which are the keys that renderLaunch reads, so both
    // sides must change together.
    if (keepGameChoice(field)) page.menuClassementPartage?.();
    else if (field.id.startsWith("express")) draft.set(field.id, field.value);
  });

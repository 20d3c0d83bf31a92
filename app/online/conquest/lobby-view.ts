// The lobby: the code for the friends, and the seats.
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { copyToClipboard } from "../../core/sharing/sharing.ts";
import type { ConquestTeam } from "../../rules/conquest/board.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { RoomClient } from "../client/room-client.ts";
import { campName, renderConquestMascot } from "./camps.ts";
import { conquestCommand } from "./conquest-moves.ts";
import { tellInConquest } from "./conquest-requests.ts";
import type { ConquestSession } from "./conquest-session.ts";
import { renderPreviousMatch } from "./result-view.ts";
import { renderOwnCamp } from "./scoreboard-view.ts";

async function copierConqueteCode(session: ConquestSession): Promise<void> {
  // Read before the wait, because `session.room` can be replaced by a newer view in the meantime.
  // If copying fails, the message shows the code itself so that the player can still pass it on.
  const { code } = session.room;
  const isCopied = await copyToClipboard(code);
  tellInConquest(
    session,
    isCopied
      ? runtimeUi("Code copié. Partagez-le avec les autres joueurs.")
      : runtimeUi("Code du salon : {code}", { code }),
  );
}

function seatView({ players, teamOffset, hostId, me }: ConquestRoomView, seat: number): Markup {
  // Players who have left can still be in the list. Their seat is drawn as free.
  const player = players.find((one) => one.seat === seat && !one.left);
  // A free seat gets its camp from its number. With offset 0, seats 0 and 2 are red and 1 and 3
  // blue; with offset 1 the colours swap, so seat 2 gives 3 % 2 = 1, blue. A seated player's own
  // team comes first.
  const team: ConquestTeam = player?.team ?? ((seat + teamOffset) % 2 ? "blue" : "red");
  if (!player)
    return html`<li class="seat is-free" data-team="${team}"><span class="camp-mascot" aria-hidden="true">${renderUiIcon("group")}</span><div><small>${campName(team)}</small><strong>${runtimeUi("Place disponible")}</strong></div></li>`;
  // Conditions that do not hold leave `false` in the list, which is filtered out before joining.
  const notes = [
    player.ready ? runtimeUi("Prêt") : runtimeUi("À confirmer"),
    !player.present && runtimeUi("Déconnecté"),
    player.id === hostId && runtimeUi("Hôte"),
  ];
  // `data-ready` also requires the player to be present. Someone who was ready and lost the
  // connection keeps the note but not the mark.
  return html`<li class="seat" data-team="${team}" ${player.id === me.playerId && html`aria-current="true"`} ${player.ready && player.present && "data-ready"}>${renderConquestMascot(player.mascotId, team)}<div><small>${campName(team)}</small><strong>${shownName(player.name)}</strong><span>${notes.filter(Boolean).join(" · ")}</span></div></li>`;
}

export function renderConquestLobby(session: ConquestSession): Markup {
  const { room } = session;
  const { code, capacity, players, me, hostId, level, previousMatch } = room;
  const seated = players.filter(({ left }) => !left);
  // Counts the players who are present, while `isReady` looks at everyone seated. With four seats
  // taken and one player disconnected, 3 is not 4, and the start button stays disabled.
  const isFull = players.filter(({ present }) => present).length === capacity;
  // True for an empty list as well, and for two ready players out of four. It therefore allows a
  // start only together with `isFull`.
  const isReady = seated.every(({ ready }) => ready);
  // Undefined if the player is not in the list. The ready button is then shown, as for a player
  // who has not confirmed.
  const own = players.find(({ id }) => id === me.playerId);
  const seats = Array.from({ length: capacity }, (_, seat) => seat);
  const share =
    capacity === 2
      ? runtimeUi("Partagez ce code avec votre adversaire. Niveau commun : {level}.", { level: getLevelLabel(level) })
      : runtimeUi("Partagez ce code avec les trois autres joueurs. Niveau commun : {level}.", {
          level: getLevelLabel(level),
        });
  // Sends only `true`, and the button disappears once the player is ready, so readiness cannot be
  // withdrawn from here. `conquestCommand` supplies the address and the scope.
  const ready = () =>
    conquestCommand(session, (url, scope) => RoomClient.readyConquest(url, { ...scope, ready: true }));
  const start = () => conquestCommand(session, RoomClient.startConquest);
  // The seats are listed by parity, 0 and 2 before 1 and 3, so that partners stand next to each
  // other. The host's start button becomes the main one only after the host has confirmed, and it
  // is disabled until the room is full and ready. The previous match appears only if this player
  // had a camp in it.
  return html`<section class="lobby"><div class="lobby-code"><h2>${runtimeUi("Code du salon")}</h2>
<p class="lobby-letters num">${[...code].map((sign) => html`<span>${sign}</span> `)}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => copierConqueteCode(session))}>${renderUiIcon("copy")}${runtimeUi("Copier le code")}</button>
<p>${share}</p></div>
${renderOwnCamp(room)}
<ul class="seats" data-capacity="${capacity}">${[0, 1].map((side) => html`${seats.filter((seat) => seat % 2 === side).map((seat) => seatView(room, seat))}`)}</ul>
<div class="network-actions">${!own?.ready && html`<button type="button" class="validate-btn" ${uiActionAttrs(ready)}>${renderUiIcon("check")}${runtimeUi("Je suis prêt")}</button>`}${
    hostId === me.playerId
      ? html`<button type="button" class="${own?.ready ? "validate-btn" : "mini-action-btn"}" ${!(isFull && isReady) && "disabled"} ${uiActionAttrs(start)}>${renderUiIcon("play")}${runtimeUi("Démarrer la partie")}</button>`
      : html`<p>${runtimeUi("L’hôte lancera la partie quand les deux camps seront prêts.")}</p>`
  }</div>
<p class="panel-desc">${runtimeUi("Les sièges alternent Rouge et Bleu. Le créateur démarre quand tous les joueurs sont prêts.")}</p></section>
${previousMatch?.teams[me.playerId] && renderPreviousMatch(session, previousMatch)}`;
}

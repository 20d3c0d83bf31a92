// The lobby of a private room, also shown between two rounds: the code, the players, the last result and the next game.

import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel, renderUiStatus } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { genererQRCodeHTML } from "../../core/sharing/qr-make.ts";
import type { RoomPresence, RoomView } from "../../rules/replies/room-replies.ts";
import { renderPupils } from "../classroom/waiting-room.ts";
import { isTimeUp } from "../family/play-limit.ts";
import { tellWhoCame } from "../who-came.ts";
import { followPrivateRoomSettings, renderPrivateRoomSettings } from "./private-room-settings.ts";
import { renderRanking } from "./private-round-result.ts";

export interface PrivateRoomActions {
  start: () => unknown;
  refresh: () => unknown;
  leave: () => unknown;
}

/**
 * What the lobby currently shows. `update` overwrites `room` and `failures` in this same object,
 * and the drawing functions read it again each time. The other fields are read once, at the start,
 * or stay as they were passed.
 */
interface PrivateRoomShown {
  code: string;
  isHost: boolean;
  /** Null until the server has answered. */
  room: RoomView | null;
  /** Failed requests in a row. */
  failures: number;
  /**
   * Drawn once with the screen. Updates neither change nor remove it.
   */
  notice: string;
}

/**
 * One failed request shows no warning; the second in a row does.
 */
const WARNED_AT = 2;

/**
 * An idle player counts as absent, just like one who has left. Every other status counts as
 * present.
 */
const isThere = ({ status }: RoomPresence): boolean => status !== "left" && status !== "idle";

interface PrivateRoomLobby {
  element: Element;
  update: (room: RoomView | null, failures: number) => void;
}

/** `update` redraws only the parts that have changed, and never the host's settings. */
export function showPrivateRoom(salon: PrivateRoomShown, actions: PrivateRoomActions): PrivateRoomLobby {
  const { code, isHost, notice } = salon;
  // Each key is the id of an element in the content below. `draw` expects to find them all.
  const parts: Readonly<Record<string, () => Markup>> = {
    salonNews: () => renderNews(salon),
    salonPlayers: () => renderPlayers(salon, actions),
    salonNext: () => renderNext(salon, actions),
  };
  renderScreen({
    title: renderUiLabel(`🎮 ${runtimeUi("Salon {v0}", { v0: code })}`),
    subtitle: shownName(salon.room?.roomName || "Salon privé"),
    heroBadge: runtimeUi("Salon privé"),
    navSection: "home",
    backAction: actions.leave,
    content: html`${notice && html`<p class="notice is-warning" role="alert"><span>${renderUiStatus(notice)}</span></p>`}
<div class="salon-news" id="salonNews" aria-live="polite"></div>
<div class="salon-lobby" id="salonLobby">${renderCode(code)}<div class="salon-game"><section class="info-panel" id="salonPlayers"></section>${isHost && renderPrivateRoomSettings()}<div id="salonNext"></div></div></div>`,
  });
  followPrivateRoomSettings();
  const element = document.getElementById("salonLobby")!;
  const draw = () => {
    for (const [id, render] of Object.entries(parts)) redrawInPlace(document.getElementById(id)!, render());
    // Once a friend is there, the code is no longer needed, so on a phone the settings move up.
    element.classList.toggle("is-complete", friendsIn(salon.room).length > 0);
  };
  draw();
  return {
    element,
    update(room, failures) {
      // Has to compare before the next line replaces the old room. The first answer is skipped, as
      // `salon.room` is still null: friends who were already there aren't announced as new.
      if (salon.room) tellWhoCame(namesOf(salon.room), namesOf(room));
      // Changes the object the caller passed in. The functions in `parts` hold that object, so a
      // new copy would leave them drawing old data.
      Object.assign(salon, { room, failures });
      const subtitle = document.querySelector("#app .subtitle");
      // The name may differ from the one at the start, or arrive only now. Without a room the last
      // subtitle stays.
      if (subtitle && room) subtitle.textContent = shownName(room.roomName);
      draw();
    },
  };
}

/**
 * The label puts spaces between the characters, so a screen reader gets "A B 1 2" for "AB12"
 * instead of a word.
 */
const renderCode = (code: string): Markup =>
  html`<section class="info-panel salon-code"><p class="panel-kicker">${runtimeUi("Code du salon")}</p>
<strong class="num" translate="no" aria-label="${[...code].join(" ")}">${code}</strong>${genererQRCodeHTML(code, 160)}
<p>${runtimeUi("Partage ce code ou montre le QR code à tes amis.")}</p></section>`;

/**
 * The outer three `div` elements are drawn even when empty, so each message keeps its position
 * from one redraw to the next.
 */
function renderNews({ room, failures, isHost }: PrivateRoomShown): Markup {
  const warning = (text: string) =>
    html`<p class="notice is-warning">${renderUiIcon("warning")}<span>${text}</span></p>`;
  const ranking = room && renderRanking(room);
  return html`<div>${failures >= WARNED_AT && warning(runtimeUi("La connexion est instable. On réessaie…"))}</div>
<div>${
    !isHost &&
    hostHasLeft(room) &&
    warning(
      runtimeUi("{v0} a quitté le salon. Attends son retour, ou crée ton propre salon.", { v0: room!.teacherName }),
    )
  }</div>
<div>${ranking && html`<section class="info-panel">${ranking}</section>`}</div>`;
}

/**
 * Leaves out the player's own entry, which `renderPlayers` adds itself. Before the server has
 * answered, the list is empty.
 */
const friendsIn = (room: RoomView | null): RoomPresence[] => {
  const { playerId } = viewData().profile;
  return (room?.presence ?? []).filter((entry) => entry.playerId !== playerId && isThere(entry));
};

/**
 * Keyed by player id, so two friends with the same name remain two entries.
 */
const namesOf = (room: RoomView | null): Map<string, string> =>
  new Map(friendsIn(room).map(({ playerId, studentName }) => [playerId, studentName]));

/** No member with the host's name is present. */
function hostHasLeft(room: RoomView | null): boolean {
  // The host is recognized by name. If that name is listed twice, once as left and once as
  // present, the host counts as there. With no such entry, or no room yet, the answer is false, so
  // no warning appears too early.
  const named = room?.presence.filter(({ studentName }) => studentName === room.teacherName) ?? [];
  return named.length > 0 && !named.some(isThere);
}

function renderPlayers({ room }: PrivateRoomShown, { refresh }: PrivateRoomActions): Markup {
  const { playerId = "", onlinePseudo } = viewData().profile;
  const friends = friendsIn(room);
  // The player comes first in the list and is counted even before the server answers: with no
  // friends the heading says 1, with two it says 3.
  const me = { playerId, studentName: runtimeUi("{v0} (toi)", { v0: onlinePseudo }) };
  return html`<h2>${renderUiIcon("group")} ${runtimeUi("Joueurs connectés ({v1})", { v1: friends.length + 1 })}</h2>
${renderPupils([me, ...friends])}${!friends.length && html`<p class="panel-desc">${runtimeUi("En attente de joueurs…")}</p>`}
<button type="button" class="text-btn" ${uiActionAttrs(refresh)}>${renderUiIcon("refresh")} ${runtimeUi("Rafraîchir")}</button>`;
}

/**
 * The host gets the start button, which needs at least one friend: one friend gives n = 2. Guests
 * get a notice, and a used-up play limit takes precedence over news about the host.
 */
function renderNext({ room, isHost }: PrivateRoomShown, { start }: PrivateRoomActions): Markup {
  const friends = friendsIn(room).length;
  if (isHost)
    return html`<button type="button" class="validate-btn" ${!friends && "disabled"} ${uiActionAttrs(start)}>${renderUiIcon("rocket")} ${runtimeUi("Lancer la partie ({n} {n|joueur|joueurs})", { n: friends + 1 })}</button>`;
  // Such a player takes part in no round.
  if (isTimeUp())
    return html`<p class="notice" role="status">${renderUiIcon("timer")}<span>${t("solomenu_limit_subtitle")}</span></p>`;
  // The fallback covers the time before the first answer, when the host's name isn't known.
  const host = room?.teacherName || runtimeUi("Ton ami");
  // Nothing here if the host has left, because `renderNews` already shows a warning and the
  // promise that the game starts by itself would contradict it.
  return hostHasLeft(room)
    ? NOTHING
    : html`<p class="notice" role="status">${renderUiIcon("timer")}<span>${runtimeUi("{v0} choisit la partie. Elle commencera toute seule.", { v0: host })}</span></p>`;
}

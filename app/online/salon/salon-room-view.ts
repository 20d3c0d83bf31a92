// The salon between two rounds: its code, who is there, what the last round brought, and what comes next.
import { quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, renderUiStatus } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { genererQRCodeHTML } from "../../core/sharing/qr-make.ts";
import { renderPupils } from "../classroom/waiting-room.ts";
import type { RoomPresence, RoomView } from "../client/room-replies.ts";
import { renderRanking } from "./salon-round-result.ts";
import { keepSalonSettings, renderSalonSettings } from "./salon-settings.ts";

/**
 * `leave` is the back action for everyone, while `start` is attached to a button that only the
 * host gets.
 */
export interface SalonActions {
  start: () => unknown;
  leave: () => unknown;
}

/**
 * The state behind the screen. `update` writes the new room and failure count into the object that
 * the caller passed to showSalon, so the two must not treat it as separate copies.
 */
interface SalonShown {
  code: string;
  isHost: boolean;
  /** Null: not known yet. */
  room: RoomView | null;
  /** How often it has not answered since it last did. */
  failures: number;
  /**
   * Drawn once with the screen and untouched by `update`. An empty text shows no notice.
   */
  notice: string;
}

/**
 * A single missed answer stays unmentioned: 1 failure shows nothing, 2 show the warning, and an
 * update with 0 removes it.
 */
const WARNED_AT = 2;

const isThere = ({ status }: RoomPresence): boolean => status !== "left" && status !== "idle";

interface SalonLobby {
  element: Element;
  update: (room: RoomView | null, failures: number) => void;
}

/** `update` changes what is new: whatever the host is choosing stays under his finger. */
export function showSalon(salon: SalonShown, actions: SalonActions): SalonLobby {
  const { code, isHost, notice } = salon;
  // These are functions because `update` calls them again after changing `salon`. Markup built
  // once here would keep showing the first state.
  const news = () => renderNews(salon);
  const company = () => renderCompany(salon, actions);
  renderScreen({
    title: renderUiLabel(`🎮 ${runtimeUi("Salon {v0}", { v0: code })}`),
    subtitle: salon.room?.roomName || runtimeUi("Salon privé"),
    heroBadge: "Salon privé",
    backAction: actions.leave,
    content: html`${notice && html`<p class="notice is-warning" role="alert"><span>${renderUiStatus(notice)}</span></p>`}
<div class="salon-news" id="salonNews" aria-live="polite">${news()}</div>
<div class="salon-lobby">${renderCode(code)}<section class="info-panel salon-company" id="salonCompany">${company()}</section>${isHost && renderSalonSettings()}</div>`,
  });
  // This has to follow renderScreen, which puts the settings on the page. For a guest there are
  // none, and the call does nothing.
  keepSalonSettings();
  const element = document.getElementById("salonCompany")!;
  return {
    element,
    update(room, failures) {
      // The subtitle lies outside the two redrawn parts, so it is changed by hand. While the room
      // is null, the last name stays.
      const subtitle = document.querySelector("#app .subtitle");
      Object.assign(salon, { room, failures });
      if (subtitle && room) subtitle.textContent = room.roomName;
      redrawInPlace(document.getElementById("salonNews")!, news());
      redrawInPlace(element, company());
    },
  };
}

/**
 * The label separates the characters, "AB12" becoming "A B 1 2", so that a screen reader spells
 * the code instead of reading it as a word.
 */
const renderCode = (code: string): Markup =>
  html`<section class="info-panel salon-code"><p class="panel-kicker">${runtimeUi("Code du salon")}</p>
<strong class="num" translate="no" aria-label="${[...code].join(" ")}">${code}</strong>${genererQRCodeHTML(code, 160)}
<p>${runtimeUi("Partage ce code ou montre le QR code à tes amis.")}</p></section>`;

/**
 * Each of the three parts has its own element, which remains even when it is empty, so a warning
 * that comes or goes does not shift the others to another position.
 */
function renderNews({ room, failures, isHost }: SalonShown): Markup {
  const warning = (text: string) =>
    html`<p class="notice is-warning">${renderUiIcon("warning")}<span>${text}</span></p>`;
  // The host is recognised by name, and he never sees this warning about himself.
  const hostIsGone = room && !isHost && hasLeft(room, room.teacherName);
  return html`<div>${failures >= WARNED_AT && warning(runtimeUi("La connexion est instable. On réessaie…"))}</div>
<div>${
    hostIsGone &&
    warning(
      runtimeUi("{v0} a quitté le salon. Attends son retour, ou crée ton propre salon.", {
        v0: quoted(room.teacherName),
      }),
    )
  }</div>
<div>${room && renderRanking(room)}</div>`;
}

/** Nobody of this name is there any more. */
const hasLeft = ({ presence }: RoomView, name: string): boolean => {
  const named = presence.filter(({ studentName }) => studentName === name);
  // A name missing from the list does not count as gone: no entry gives false, one entry that has
  // left gives true. If the same name also has an active entry, for example after a return, the
  // result is false.
  return named.length > 0 && !named.some(isThere);
};

function renderCompany({ room, isHost }: SalonShown, { start }: SalonActions): Markup {
  const { playerId, onlinePseudo } = viewData().profile;
  // The player's own entry is taken out and put back first as `me`, so he is shown and counted
  // even before the server lists him.
  const others = (room?.presence ?? []).filter((entry) => entry.playerId !== playerId && isThere(entry));
  const me = { playerId: playerId ?? "", studentName: runtimeUi("{v0} (toi)", { v0: onlinePseudo }) };
  // With the player himself, one active friend and one who has left, `others` has 1 entry and n is
  // 2. Alone, n is 1 and the host's start button is disabled.
  const n = others.length + 1;
  return html`<h2>${renderUiIcon("group")} ${runtimeUi("Joueurs connectés ({v1})", { v1: n })}</h2>
${renderPupils([me, ...others])}
<p class="panel-desc">${others.length ? "" : runtimeUi("En attente de joueurs…")}</p>
${
  isHost
    ? html`<button type="button" class="validate-btn" id="salonStart" ${!others.length && "disabled"} ${uiActionAttrs(start)}>${renderUiIcon("rocket")} ${runtimeUi("Lancer la partie ({n} {n|joueur|joueurs})", { n })}</button>`
    : html`<p class="salon-wait" role="status">${renderUiIcon("timer")} ${runtimeUi("{v0} choisit la partie. Elle commencera toute seule.", { v0: room?.teacherName || runtimeUi("Ton ami") })}</p>`
}`;
}

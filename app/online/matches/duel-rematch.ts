// The offer of a friendly rematch under the result of a duel. It starts when both players accept.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import type { Owner } from "../../core/record/owner.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { focusNewPart } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import type { RematchNews } from "../../rules/replies/live-replies.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { showOnlineToast } from "../online-toast.ts";

/**
 * The state of one offer, changed in place by polls and choices. Its identity matters as well: a
 * late reply is recognised because its offer is no longer the one in `_friendlyDuelRematch`.
 */
interface FriendlyRematchContext {
  code: string;
  owner: Owner;
  panel: HTMLElement;
  status: RematchNews["status"];
  accepted: boolean;
  otherAccepted: boolean;
  /** A choice is being sent. */
  busy: boolean;
  /** Counts choices, to ignore the reply to a poll that was sent before the last choice. */
  choices: number;
  /**
   * The text of a failed choice. It hides the other texts until the next choice clears it.
   */
  notice: string;
  createdAt: number;
  timer: ReturnType<typeof setInterval>;
}

const ASK_MS = 2000;
/**
 * Looked at only when a poll is due: with a poll every 2 seconds, the offer expires at about 96
 * seconds, the first tick past 95.
 */
const LONGEST_MS = 95_000;

let _friendlyDuelRematch: FriendlyRematchContext | null = null;

/**
 * Compares the panel element itself, not just its id, because a newly drawn result screen has
 * another panel with the same id.
 */
const friendlyRematchCurrent = (offer: FriendlyRematchContext): boolean =>
  offer === _friendlyDuelRematch &&
  isCurrentAccount(offer.owner) &&
  canUsePublicInternet() &&
  document.getElementById("duelRematchPanel") === offer.panel;

export function startFriendlyRematch(code: string, owner: Owner): void {
  // The former offer goes first, even when no new one can be shown. If the player had accepted it,
  // the server is told.
  stopFriendlyDuelRematch(true);
  const panel = document.getElementById("duelRematchPanel");
  if (!code || !panel) return;
  const offer: FriendlyRematchContext = {
    code,
    owner,
    panel,
    status: "waiting",
    accepted: false,
    otherAccepted: false,
    busy: false,
    choices: 0,
    notice: "",
    createdAt: Date.now(),
    timer: setInterval(() => ask(offer), ASK_MS),
  };
  _friendlyDuelRematch = offer;
  renderFriendlyRematch(offer);
  // The first poll does not wait for the interval, so an opponent who has already accepted is
  // shown early.
  void ask(offer);
}

async function ask(offer: FriendlyRematchContext): Promise<void> {
  if (!friendlyRematchCurrent(offer)) {
    // Here the timer of an offer whose screen has gone is ended. An offer that is already replaced
    // must not reach the stop, which would end its successor.
    if (offer === _friendlyDuelRematch) stopFriendlyDuelRematch(true);
    return;
  }
  if (offer.busy) return;
  if (Date.now() - offer.createdAt > LONGEST_MS)
    return receiveFriendlyRematch(offer, { status: "expired", accepted: [] });
  const { choices } = offer;
  const { playerId, accountToken } = offer.owner;
  const news = await RoomClient.fetchDuelRematch(ONLINE_SERVER_URL, offer.code, playerId, accountToken).catch(
    () => null,
  );
  // A poll sent with `choices` at 0 is dropped if the player accepts meanwhile and raises it to 1;
  // otherwise its older answer would undo the accepted state. A failed poll gives null and leaves
  // the panel as it is.
  if (news && choices === offer.choices) receiveFriendlyRematch(offer, news);
}

function receiveFriendlyRematch(offer: FriendlyRematchContext, { status, accepted, match }: RematchNews): void {
  if (!friendlyRematchCurrent(offer)) return;
  if (status === "matched" && match) {
    // Stops without declining, as a decline would take back the acceptance that led to this match.
    stopFriendlyDuelRematch();
    page.demarrerDuel?.(match);
    return;
  }
  const { playerId } = offer.owner;
  offer.status = status;
  offer.accepted = accepted.includes(playerId);
  // `accepted` lists player ids: with only the opponent's id in it, `offer.accepted` is false and
  // `isAsked` is true, which shows the toast.
  const isAsked = accepted.some((id) => id !== playerId);
  // The panel may be below the visible part of the page.
  if (isAsked && !offer.otherAccepted && !offer.accepted)
    showOnlineToast(
      runtimeUi("Ton adversaire propose une revanche amicale."),
      () => choisirRevancheDuel(offer, "accept"),
      { isPassing: true },
    );
  // Stored after the toast check, so that the toast appears when the wish is new and not again at
  // each poll.
  offer.otherAccepted = isAsked;
  renderFriendlyRematch(offer);
  // Ends the polling but leaves the panel with its expiry text on the screen.
  if (status === "expired") stopFriendlyDuelRematch();
}

async function choisirRevancheDuel(offer: FriendlyRematchContext, action: "accept" | "decline"): Promise<void> {
  // The toast can call this too, while the panel's buttons are disabled or after the offer has
  // ended.
  if (!friendlyRematchCurrent(offer) || offer.busy) return;
  // Checked before accepting, so that the opponent does not start a duel alone.
  if (action === "accept" && !verifierAccesJeuParental()) return;
  Object.assign(offer, { busy: true, notice: "", choices: offer.choices + 1 });
  renderFriendlyRematch(offer);
  try {
    const news = await RoomClient.requestDuelRematch(ONLINE_SERVER_URL, offer.code, { ...offer.owner, action });
    // Cleared before the reply is handled, because the redraw takes the disabled state of the
    // buttons from it.
    offer.busy = false;
    receiveFriendlyRematch(offer, news);
    focusNewPart(offer.panel);
  } catch {
    offer.busy = false;
    offer.notice = runtimeUi("La revanche n’a pas été confirmée. Réessaie.");
    if (friendlyRematchCurrent(offer)) renderFriendlyRematch(offer);
  }
}

function sayWhereItStands({ notice, status, accepted, otherAccepted }: FriendlyRematchContext): string {
  // The order decides: an error comes before expiry, and the player's own acceptance before the
  // opponent's.
  if (notice) return notice;
  if (status === "expired") return runtimeUi("La proposition de revanche a expiré.");
  if (accepted) return runtimeUi("En attente de l’accord de ton adversaire…");
  if (otherAccepted) return runtimeUi("Ton adversaire propose une revanche amicale.");
  return runtimeUi("Même adversaire, une nouvelle partie. Aucun changement d’ELO ni carte de victoire.");
}

function renderFriendlyRematch(offer: FriendlyRematchContext): void {
  const { panel, status, accepted, otherAccepted, busy } = offer;
  // The opponent's wish is announced by the toast, and the invitation itself is not read aloud.
  const isNews = offer.notice || accepted || status === "expired";
  const choose = (action: "accept" | "decline") => uiActionAttrs(() => choisirRevancheDuel(offer, action));
  panel.classList.toggle("is-asked", otherAccepted && status !== "expired");
  redrawInPlace(
    panel,
    html`<h2>${runtimeUi("Revanche amicale")}</h2>
<p ${isNews && html`role="status" data-key="news"`}>${sayWhereItStands(offer)}</p>
<div class="network-actions"><button type="button" class="mini-action-btn" ${(status === "expired" || accepted || busy) && "disabled"} ${choose("accept")}>${runtimeUi("Jouer la revanche")}</button>${
      accepted &&
      status !== "expired" &&
      html`<button type="button" class="text-btn" ${busy && "disabled"} ${choose("decline")}>${runtimeUi("Annuler la revanche")}</button>`
    }</div>`,
  );
}

/** `decline` tells the server, so that the opponent does not wait. */
export function stopFriendlyDuelRematch(decline = false): void {
  const offer = _friendlyDuelRematch;
  if (!offer) return;
  // Cleared before the request, so that replies still under way find their offer no longer
  // current.
  _friendlyDuelRematch = null;
  clearInterval(offer.timer);
  // A decline is sent only when a reply has listed this player as accepted, and only while the
  // same account is in use.
  if (decline && offer.accepted && isCurrentAccount(offer.owner))
    RoomClient.requestDuelRematch(ONLINE_SERVER_URL, offer.code, { ...offer.owner, action: "decline" }).catch(() => {});
}

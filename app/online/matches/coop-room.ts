// The room of a co-operative fight: the lobby, the updates from the server, and leaving.
import { type Activity, endActivity, startActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { currentOwner, type Owner } from "../../core/record/owner.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { genererQRCodeHTML } from "../../core/sharing/qr-make.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { followRoom } from "../client/follow-room.ts";
import { accountTokenFor } from "../client/identity.ts";
import { withReauthRetry } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { tellWhoCame } from "../who-came.ts";
import { noteClosedGame, noteOpenGame } from "./closed-page.ts";
import { bossOf, coopBossVisual } from "./coop-bosses.ts";
import { lancerPartieCoopClient, updateCoopOverlay } from "./coop-fight.ts";
import { afficherResultatCoop } from "./coop-result.ts";
import { acceptCoopSnapshot, type CoopState, coopSession, dropCoop, isOlder, withShownNames } from "./coop-session.ts";

/**
 * A message carries either a whole room or just the values that changed. The statistics are called
 * stats here but playerStats in the room, so hear has to rename them.
 */
type CoopNews = { type: `coop_${string}`; room?: CoopRoomView; protected?: boolean } & Partial<
  Pick<CoopRoomView, "bossHp" | "sharedLives" | "revision" | "teamwork">
> & { stats?: CoopRoomView["playerStats"] };

/** Lasts from the lobby to the result. */
const coopActivity: Activity = {
  name: "coop",
  lasting: true,
  leave: quitterCoop,
  // Stopping leaves the room without a question or a new screen, unlike leave, which may ask first
  // and can be refused.
  stop: () => leaveBehind(),
};

/** Leaves the room when the page is closed, so that the partner does not wait. */
window.addEventListener("pagehide", ({ persisted }) => {
  // A persisted page goes into the browser's back-forward cache and may return with its session,
  // so the room is kept in that case.
  if (persisted || !coopSession.now) return;
  noteClosedGame();
  leaveBehind();
});

/** The player with his current account token. */
export const asMe = ({ playerId }: Owner) => ({ playerId, accountToken: accountTokenFor(playerId) });

/**
 * Makes a room the current one and follows it until it ends. Both creating and joining lead here.
 * The first drawing uses the room from the reply. After that, news from the stream or a query
 * passes through hear and react.
 */
export function enterCoopRoom(room: CoopRoomView, iAmHost: boolean, me = currentOwner()): void {
  // There is one current session, so an earlier room is left before its place is taken.
  leaveBehind();
  const session: CoopState = {
    room: withShownNames(room),
    iAmHost,
    me,
    code: room.code,
    isFighting: false,
    powerBusy: false,
    powerNotice: { text: "", stage: "" },
    answers: Promise.resolve(),
    // Bound to this session, so a late call after a change of room is stopped by the check in
    // react.
    react: () => react(session),
  };
  // Must be set before react is called, which ignores a session that is not the current one.
  coopSession.now = session;
  noteOpenGame("coop", room.code);
  startActivity(coopActivity);
  react(session);
  // open supplies the event stream and ask fetches the room by request; both deliver the same kind
  // of message to hear. The stop function is kept in the session so that following can end with
  // it.
  session.unfollow = followRoom<CoopNews>({
    open: () => RoomClient.connectCoopEvents(ONLINE_SERVER_URL, room.code, me.playerId),
    ask: () => ask(session),
    hear: (news) => hear(session, news),
  }).stop;
}

/** A missing room (404) counts as closed. */
async function ask({ code, me }: CoopState): Promise<CoopNews> {
  // Turns the fetched room into a message like those of the stream. Only a 404 becomes the closed
  // message. Other errors, such as a lost connection, are thrown on to followRoom and do not end
  // the game here.
  try {
    const { room } = await RoomClient.fetchCoopRoom(ONLINE_SERVER_URL, code, me.playerId);
    return { type: "coop_snapshot", room };
  } catch (error) {
    if ((error as RoomRequestError).status === 404) return { type: "coop_room_closed" };
    throw error;
  }
}

/**
 * Takes one message into the session and redraws. Messages for a session that is no longer current
 * are dropped, since a stream or a request can still deliver after the player has left.
 */
function hear(session: CoopState, news: CoopNews): void {
  if (coopSession.now !== session) return;
  const { type, room, revision, teamwork, bossHp, sharedLives, stats } = news;
  // Handled before the revision is compared, because closing applies whatever state is known.
  if (type === "coop_room_closed") {
    closed(session);
    return;
  }
  // A message may carry a room, a revision or both. A refused room or an older revision stops
  // here, so a late message cannot put back points or lives that are already gone.
  if ((room && !acceptCoopSnapshot(session, room)) || isOlder(revision, session)) return;
  const told = { revision, teamwork, bossHp, sharedLives, playerStats: stats };
  // Undefined values are filtered out because spreading them would erase what is known. A message
  // with only bossHp 0 sets the points to 0 and leaves the lives as they were; a test for truth
  // would lose that 0.
  session.room = {
    ...session.room,
    ...Object.fromEntries(Object.entries(told).filter(([, value]) => value !== undefined)),
  };
  if (type === "coop_life_lost" && news.protected) announce(runtimeUi("Le bouclier a protégé votre équipe."));
  react(session);
}

/**
 * Chooses the screen from the status alone, so it can be called after any message. "finished"
 * comes first and applies even during a fight. Any other status than "waiting" starts the fight
 * once, and isFighting then turns later calls into updates.
 */
function react(session: CoopState): void {
  if (coopSession.now !== session) return;
  const { status } = session.room;
  if (status === "finished") afficherResultatCoop();
  else if (status === "waiting") menuCoopAttente();
  else if (session.isFighting) updateCoopOverlay();
  else lancerPartieCoopClient(coopActivity);
}

/**
 * Ends the game when the server reports that the room is gone. No leave request is sent, unlike in
 * leaveBehind. The notice on the online home tells host and guest different reasons.
 */
function closed({ iAmHost }: CoopState): void {
  dropCoop();
  cleanupSpecialModes(coopActivity);
  state.activity = null;
  endActivity(coopActivity);
  menuAccueilEnLigne({
    notice: iAmHost
      ? runtimeUi("Ta salle coopérative est fermée. Sans son hôte, elle ne reste ouverte que quelques minutes.")
      : runtimeUi("L’hôte a fermé la salle coopérative."),
  });
}

/** Tells the server that the player has left, so that the partner does not wait. */
function leaveBehind(): void {
  // The code and the player are taken from the local variable, because the session is dropped
  // before the request is sent. The request is not awaited and its failure is ignored, so leaving
  // also works without a connection. With no session the call does nothing, so it may be repeated.
  const session = coopSession.now;
  if (!session) return;
  dropCoop();
  const { code, me } = session;
  RoomClient.leaveCoopRoom(ONLINE_SERVER_URL, { ...asMe(me), code }).catch(() => {});
}

/** Returns false when the player stays. */
async function quitterCoop(): Promise<boolean> {
  const session = coopSession.now;
  // Only a running fight asks for confirmation; the lobby is left at once. The same session must
  // still be current after the answer, otherwise a result screen already shown would be replaced
  // by the online home.
  if (session?.isFighting) {
    const leave = await showQuitConfirmModal({
      title: runtimeUi("Quitter la partie coopérative ?"),
      message: runtimeUi("Ton partenaire sera informé de ton départ."),
    });
    // The fight may have ended while the question was open.
    if (!leave || coopSession.now !== session) return false;
  }
  // From here on nothing waits, so no message can come between the clean-up and the new screen.
  cleanupSpecialModes(coopActivity);
  leaveBehind();
  state.activity = null;
  endActivity(coopActivity);
  menuAccueilEnLigne();
  return true;
}

/**
 * Draws the lobby for host and guest. react calls it for each message while the room is waiting,
 * so it has to recognise when nothing visible has changed.
 */
function menuCoopAttente(): void {
  const session = coopSession.now;
  if (!session) return;
  const { room, iAmHost, code } = session;
  // Redrawn only when the guest changes, so that no button moves while somebody presses it.
  const drawn = document.getElementById("coopLobby")?.dataset["guest"];
  // An empty seat becomes "", so the mark on the page is "ABC123:" at first and gains the guest's
  // id when someone joins. The code is part of it, so the lobby of another room is never taken for
  // this one.
  const guest = room.guestId ?? "";
  if (drawn === `${code}:${guest}`) return;
  const boss = bossOf(room);
  // The home button is hidden and both ways out use quitterCoop, so that leaving also tells the
  // server.
  renderScreen({
    title: html`${renderUiLabel(boss.icon)} ${runtimeUi(boss.name)}`,
    subtitle: iAmHost ? runtimeUi("Partage ce code avec ton ami") : runtimeUi("Tu rejoins {v0}", { v0: room.hostName }),
    heroBadge: runtimeUi("Salle d'attente"),
    navSection: "home",
    backAction: quitterCoop,
    showHome: false,
    content: html`<div class="coop-lobby ${guest && "is-complete"}" id="coopLobby" data-guest="${code}:${guest}">
<section class="info-panel coop-boss-panel">${coopBossVisual(boss)}<h2>${runtimeUi(boss.name)}</h2>
<p class="num">${renderUiIcon("heart")} ${runtimeUi("{v1} HP • {v3} vies partagées", { v1: room.bossMaxHp, v3: room.sharedLivesMax })}</p></section>
${iAmHost && renderCode(code)}
<section class="info-panel"><p class="panel-kicker">${renderUiIcon("group")} ${runtimeUi("Équipe")}</p>${renderSeats(session)}</section></div>
<div class="network-actions">${iAmHost ? renderStart(guest !== "") : html`<p role="status">${renderUiIcon("timer")} ${runtimeUi("En attente que l'hôte")} <strong>${room.hostName}</strong>${runtimeUi(" lance la partie…")}</p>`}
<button type="button" class="text-btn" ${uiActionAttrs(quitterCoop)}>${renderUiIcon("close")} ${runtimeUi("Annuler")}</button></div>`,
  });
  // drawn still holds the mark from before the redraw. Undefined means that the lobby has just
  // been opened, and a guest who was already there is not reported as an arrival.
  if (iAmHost && drawn !== undefined && guest) tellWhoCame(new Map(), new Map([[guest, room.guestName ?? ""]]));
}

/**
 * Without a guest the button is disabled and has no action, so the host cannot start alone from
 * here.
 */
const renderStart = (isComplete: boolean): Markup =>
  isComplete
    ? html`<button type="button" class="validate-btn" ${uiActionAttrs(lancerPartieCoop, { asks: true })}>${renderUiIcon("sword")} ${runtimeUi("Lancer la bataille !")}</button>`
    : html`<button type="button" class="validate-btn" disabled>${renderUiLabel(runtimeUi("⏳ En attente d'un 2e joueur…"))}</button>`;

/**
 * Spaces between the characters make a screen reader spell the code: "ABC123" is labelled "A B C 1
 * 2 3".
 */
const renderCode = (code: string): Markup =>
  html`<section class="info-panel coop-code"><p class="panel-kicker">${runtimeUi("Code de la salle")}</p>
<strong class="num" aria-label="${[...code].join(" ")}">${code}</strong>${genererQRCodeHTML(code, 160)}
<p>${runtimeUi("Partage ce code ou montre le QR code à ton ami.")}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(copierCoopCode)}>${renderUiIcon("copy")} ${runtimeUi("Copier")}</button></section>`;

/**
 * A missing guest name means something different on each side. The host sees that the seat is
 * waiting, while the guest is sitting there himself and sees a general word for "you".
 */
function renderSeats({ room, iAmHost }: CoopState): Markup {
  const me = (name: string) => runtimeUi("{v0} (toi)", { v0: name });
  const guest = iAmHost
    ? room.guestName || html`${renderUiIcon("help")} ${runtimeUi("En attente…")}`
    : me(room.guestName || runtimeUi("Toi"));
  return html`<div class="coop-seats"><div class="duel-side"><strong>${iAmHost ? me(room.hostName) : room.hostName}</strong><small>${runtimeUi("HÔTE")}</small></div><span>+</span>
<div class="duel-side ${!room.guestId && "is-empty"}"><strong>${guest}</strong><small>${runtimeUi("INVITÉ")}</small></div></div>`;
}

async function copierCoopCode(): Promise<void> {
  const code = coopSession.now?.code;
  if (!code) return;
  // The browser may refuse the clipboard or not provide it at all. Both cases end in the catch,
  // where the code is shown to be copied by hand.
  try {
    await navigator.clipboard.writeText(code);
    showMessage(runtimeUi("✅ Code copié : ") + code);
  } catch {
    showMessage(runtimeUi("Copie ce code manuellement :"), code);
  }
}

/** The answer is not used: both games start when the stream or a poll reports it. */
async function lancerPartieCoop(): Promise<void> {
  const session = coopSession.now;
  // Only the host may start, and the check also covers a session that has ended since the button
  // was drawn.
  if (!session?.iAmHost) return;
  const { code, me } = session;
  try {
    await withReauthRetry(() => RoomClient.startCoopRoom(ONLINE_SERVER_URL, { ...asMe(me), code }), me);
  } catch (error) {
    // The request can fail on its way back although the server has started the fight. If the
    // stream has already reported that, or the player has left, an error message would be wrong,
    // so it appears only in a lobby that is still waiting.
    if (coopSession.now === session && session.room.status === "waiting")
      showMessage(`⚠️ ${appErrorUi(error) || runtimeUi("Impossible de lancer")}`);
  }
}

// A private room: a room of the online server whose code the host shares with friends. The host chooses the games and plays
// them too.

import { type Activity, endActivity, startActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { page } from "../../core/page.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { html } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { watchScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { leaveClassChallenge } from "../classroom/class-challenge.ts";
import { type KnownRoom, knownRoom, rememberRoom } from "../classroom/room-memory.ts";
import { joinRound, ROUND_RULES } from "../classroom/round.ts";
import { leaveProgress } from "../classroom/round-progress.ts";
import { serverNow } from "../classroom/server-time.ts";
import { type JoinRound, waitForRound } from "../classroom/wait-for-round.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { openOnlineHome } from "../contests/loaded-screen.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { type PrivateRoomActions, showPrivateRoom } from "./private-room-lobby.ts";
import { chosen } from "./private-room-settings.ts";
import { renderFormerResult, renderRoundResult } from "./private-round-result.ts";

declare module "../../core/page.ts" {
  interface Page {
    // online
    menuSalleLibreEnLigne: (options?: { notice?: string }) => unknown;
  }
}

const COUNTDOWN_S = 5;
/** The number of failed requests in a row after which the room counts as lost. They are three seconds apart. */
const LOST_AT = 5;
const RESULT = "salonResult";

const privateRoomActivity: Activity = {
  name: "private-salon",
  lasting: true,
  leave: quitterSalonPrive,
  quitQuestion: () => ({
    title: runtimeUi("Quitter le salon ?"),
    message: runtimeUi("Tes amis continuent sans toi."),
    warning: "",
  }),
  stop: leaveBehind,
  game: {
    ...ROUND_RULES,
    competes: true,
    facts: () => ({ studentName: viewData().profile.onlinePseudo }),
    outcome: renderOutcome,
    replay: () => menuLobbySalonPrive(),
  },
};

const actions: PrivateRoomActions = {
  start: lancerPartieSalonPrive,
  refresh: () => menuLobbySalonPrive(),
  leave: quitterSalonPrive,
};

/** The last state of the room that was received. */
const heard: { room: RoomView | null } = { room: null };

const currentPrivateRoom = (): KnownRoom | undefined => {
  const room = knownRoom();
  return room?.salon === "inside" ? room : undefined;
};

/** `adminKey` makes the player the host. */
export function enterPrivateRoom(roomCode: string, adminKey = "", room: RoomView | null = null): void {
  const isHost = adminKey !== "";
  const hostUrl = ONLINE_SERVER_URL;
  leaveClassChallenge();
  saveProfile({ roomCode, hostUrl, classChallengeOptIn: true, isTeacherHost: isHost, ...(isHost && { adminKey }) });
  saveSettings({ activeMode: "online", activeRole: "student", preferredMode: "online" });
  rememberRoom({ roomCode, hostUrl, adminKey, salon: "inside" });
  heard.room = room;
  menuLobbySalonPrive();
}

export function menuLobbySalonPrive({ notice = "" }: { notice?: string } = {}): void {
  // The online home shows why online play is not available.
  if (!canUsePublicInternet()) return void openOnlineHome();
  const salon = currentPrivateRoom();
  if (!salon) return void page.menuSalleLibreEnLigne?.({ notice: `⚠️ ${runtimeUi("Aucun salon actif.")}` });
  startActivity(privateRoomActivity);
  const isHost = Boolean(salon.adminKey);
  const lobby = showPrivateRoom({ code: salon.roomCode, isHost, room: heard.room, failures: 0, notice }, actions);
  follow(lobby.element, (failures) => lobby.update(heard.room, failures));
}

/** The countdown shows the room's name in the player's language instead of the title that the host has sent. */
const play: JoinRound = (room, round) =>
  joinRound(room, { ...round, title: shownName(room.roomName) }, privateRoomActivity);

/** Starts the game on this page when the host begins a round. */
function follow(element: Element, show: (failures: number) => void, join: JoinRound = play): void {
  waitForRound(element, join, (room, failures, error) => {
    heard.room = room ?? heard.room;
    // Without a network the player stays in the room, because the friends are still there when it returns.
    if (failures < LOST_AT || !(error as RoomRequestError).status) return show(failures);
    leaveBehind();
    endActivity(privateRoomActivity);
    const lost = runtimeUi("Le salon ne répond plus. Vérifie ta connexion, puis rejoins-le avec son code.");
    page.menuSalleLibreEnLigne?.({ notice: `⚠️ ${lost}` });
  });
}

const launch = { isRunning: false };

async function lancerPartieSalonPrive(): Promise<void> {
  const salon = currentPrivateRoom();
  if (!salon || launch.isRunning || !verifierAccesJeuParental()) return;
  const stands = watchScreen();
  const { roomCode, adminKey = "", playerId } = salon;
  const host = { ...loadData().profile, hostUrl: ONLINE_SERVER_URL, roomCode, adminKey, isTeacherHost: true };
  const { level, operation, style } = chosen();
  const title = heard.room?.roomName || "Salon privé";
  const isWanted = () => stands() && loadData().profile.playerId === playerId;
  launch.isRunning = true;
  try {
    await RoomClient.updateSharedSession(host, { title });
    const room = await RoomClient.updateSharedRound(host, "start", {
      title,
      level,
      operation,
      style,
      startsInSeconds: COUNTDOWN_S,
      teams: [runtimeUi("Salon")],
    });
    if (!isWanted() || !room.currentRound) return;
    heard.room = room;
    play(room, room.currentRound);
  } catch (error) {
    const reason = appErrorUi(error) || runtimeUi("Vérifie ta connexion puis réessaie.");
    if (isWanted()) menuLobbySalonPrive({ notice: `⚠️ ${runtimeUi("Impossible de lancer la partie : ")}${reason}` });
  } finally {
    launch.isRunning = false;
  }
}

/** Shown on the results page of the player's own game until the others have finished too. */
function renderOutcome() {
  const endedAt = serverNow();
  const back = () => menuLobbySalonPrive();
  const render = () => renderRoundResult(heard.room, back);
  // Runs after the panel has been added to the page.
  setTimeout(() => {
    const panel = document.getElementById(RESULT);
    if (!panel || !currentPrivateRoom()) return;
    startActivity(privateRoomActivity);
    // A player who was slower than the host sees the result of the finished round first, and joins the next one by a button.
    const join: JoinRound = (room, round) => {
      heard.room = room;
      if (Date.parse(round.startsAt) > endedAt) play(room, round);
      else redrawInPlace(panel, renderFormerResult(room, { join: () => play(room, round), back }));
    };
    follow(panel, () => redrawInPlace(panel, render()), join);
  });
  return html`<section class="info-panel" id="${RESULT}" aria-live="polite">${render()}</section>`;
}

/**
 * Leaves the room without a message or a new screen. The other players are told at once, and later games are not reported to
 * the room.
 */
function leaveBehind(): void {
  const salon = currentPrivateRoom();
  if (!salon) return;
  const { roomCode, playerId } = salon;
  rememberRoom({ ...salon, salon: "left" });
  leaveProgress();
  saveProfile({ hostUrl: "", adminKey: "", isTeacherHost: false });
  RoomClient.leaveRoom(ONLINE_SERVER_URL, roomCode, playerId).catch(() => {});
}

function quitterSalonPrive(): boolean {
  cleanupSpecialModes(privateRoomActivity);
  leaveBehind();
  if (state.activity === privateRoomActivity) {
    state.activity = null;
    state.sharedRoundId = null;
  }
  endActivity(privateRoomActivity);
  page.menuSalleLibreEnLigne?.();
  return true;
}

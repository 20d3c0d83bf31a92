// The state of the conquest on this page, from the opening of its home screen until another activity starts.

import { type Activity, startActivity, stopActivity } from "../../core/activity.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { finishSpecialModeSession, type SpecialModeSession } from "../../modes/session/session.ts";
import type { ConquestOperation } from "../../rules/conquest/conquest-levels.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import type { RoomFollower } from "../client/follow-room.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { forgetOpenGame } from "../matches/closed-page.ts";

/** One room with its player on this page. The server decides everything; this record holds its last reply. */
export interface ConquestSession {
  readonly owner: string;
  readonly ownerToken: string;
  /** Draws the room as it is now. */
  readonly draw: (session: ConquestSession) => void;
  room: ConquestRoomView;
  /** A command is being sent. Only one runs at a time. */
  busy: boolean;
  /** The numbers selected for the next step: at most two, in the order of the calculation. */
  tokenSelection: number[];
  operation: ConquestOperation;
  /** `viewKey` identifies the last drawn view, `calculationKey` the calculation for which the numbers were selected. */
  viewKey: string;
  calculationKey: string;
  /** A message that stays until the player acts or the match goes on. */
  message: string;
  /** The reason why polling fails. The next successful poll clears it. */
  trouble: string;
  /** True when the server did not confirm that the player has left. */
  leaveFailed: boolean;
  follower?: RoomFollower;
  clockTimer?: ReturnType<typeof setInterval> | undefined;
  /** Server time minus local time, in milliseconds. */
  serverOffset: number;
  /** The play time that is being counted. */
  playTime?: SpecialModeSession | undefined;
  /** The saved results, by match id. */
  readonly results: Map<string, SpecialModeSession>;
}

export interface ConquestVisit {
  /** A room has been requested from the server. */
  isEntering: boolean;
  session?: ConquestSession;
  /** Removes its event listeners. */
  readonly closing: AbortController;
}

const now: { visit?: ConquestVisit | undefined } = {};

export const currentVisit = (): ConquestVisit | undefined => now.visit;

/** Stops the running activity. The visit ends with the first screen of another activity; later replies are then ignored. */
export function openVisit(leave: Activity["leave"]): ConquestVisit {
  cleanupSpecialModes();
  const visit: ConquestVisit = { isEntering: false, closing: new AbortController() };
  startActivity({
    name: "conquete",
    lasting: true,
    ownScreensOnly: true,
    leave,
    stop: cleanupConquete,
  });
  now.visit = visit;
  return visit;
}

/** Ends the visit on this page. The player keeps the seat on the server and the code to return. */
function cleanupConquete(): void {
  const { session, closing } = now.visit ?? {};
  now.visit = undefined;
  closing?.abort();
  if (!session) return;
  forgetOpenGame();
  session.follower?.stop();
  stopConquestClock(session);
  conquestSessionTime(session);
}

export function stopConquestClock(session: ConquestSession): void {
  clearInterval(session.clockTimer);
  session.clockTimer = undefined;
}

/** Books the time played until now. */
export function conquestSessionTime(session: ConquestSession): void {
  finishSpecialModeSession(session.playTime);
  session.playTime = undefined;
}

/** The identity sent with a request. Read each time, because a refused token may have been replaced. */
export function conquestIdentity() {
  const { playerId, accountToken, onlinePseudo, studentName } = viewData().profile;
  return { playerId, accountToken, playerName: onlinePseudo || studentName || "Joueur" };
}

/** Whether the room is still open on this page for the same player. To be checked after every wait. */
export const conquestIsCurrent = (session: ConquestSession): boolean =>
  now.visit?.session === session && isCurrentOwner({ playerId: session.owner, accountToken: session.ownerToken });

/** Whether the conquest may run now. If not, another screen has been drawn. */
export function conquestAccess({ quota = true } = {}): boolean {
  if (canUsePublicInternet()) return !quota || verifierAccesJeuParental();
  stopActivity();
  menuAccueilEnLigne();
  return false;
}

const CODE = /^[A-Z0-9]{6}$/;

/** Stores the code of the room for a return; without a code, deletes the stored one. */
export function conquestSaveResume(code?: string): void {
  const data = loadData();
  if (code) data.settings.conquestResume = { code, playerId: data.profile.playerId || "" };
  else delete data.settings.conquestResume;
  saveData(data);
}

/** The stored code, or "" when there is none or when it belongs to another player. */
export function conquestResumeCode(): string {
  const { settings, profile } = viewData();
  const { code, playerId } = settings.conquestResume ?? {};
  return typeof code === "string" && CODE.test(code) && playerId === profile.playerId ? code : "";
}

export const isRoomCode = (code: string): boolean => CODE.test(code);

// The conquest on this page, from the opening of its home until something else begins.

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

/** One room and who plays in it here. The server decides everything; this holds what it said last. */
export interface ConquestSession {
  readonly owner: string;
  readonly ownerToken: string;
  /** Draws the room as it is now. */
  readonly draw: (session: ConquestSession) => void;
  room: ConquestRoomView;
  /** A command is on its way; one at a time. */
  busy: boolean;
  /** The numbers picked for the next step, at most two, in the order of the calculation. */
  tokenSelection: number[];
  operation: ConquestOperation;
  /** What was drawn last, and for which calculation the numbers were picked. */
  viewKey: string;
  calculationKey: string;
  /** Stays until its player does something else, or the match goes on. */
  message: string;
  /** Why polling fails. The next successful poll clears it. */
  trouble: string;
  /** The server did not confirm that the player left. */
  leaveFailed: boolean;
  follower?: RoomFollower;
  clockTimer?: ReturnType<typeof setInterval> | undefined;
  /** Server time minus local time, in milliseconds. */
  serverOffset: number;
  /** The play time that is being counted. */
  playTime?: SpecialModeSession | undefined;
  /** By match: what it brought the player. */
  readonly results: Map<string, SpecialModeSession>;
}

export interface ConquestVisit {
  /** The server has been asked for a room. */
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

/** The seat on the server stays, and the code with which the player comes back. */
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

/** Keeps the room to come back to; without a code, forgets it. */
export function conquestSaveResume(code?: string): void {
  const data = loadData();
  if (code) data.settings.conquestResume = { code, playerId: data.profile.playerId || "" };
  else delete data.settings.conquestResume;
  saveData(data);
}

/** "" when there is none, or it is another player's. */
export function conquestResumeCode(): string {
  const { settings, profile } = viewData();
  const { code, playerId } = settings.conquestResume ?? {};
  return typeof code === "string" && CODE.test(code) && playerId === profile.playerId ? code : "";
}

export const isRoomCode = (code: string): boolean => CODE.test(code);

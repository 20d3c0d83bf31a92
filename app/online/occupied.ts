// Tells whether the player is in a game or a room with others, and must not be interrupted by an invitation.
import { runningActivity } from "../core/activity.ts";
import { appShellActiveGame } from "../core/screen/activity-exit.ts";
import { duelSession } from "./matches/duel-session.ts";

const WITH_OTHERS = new Set(["arena", "coop", "salon", "private-salon", "conquete", "ascension"]);

/** While a class waits for its teacher, no activity is running. */
const isInClass = () => document.querySelector("#app .class-page") !== null;

/** Searching for an opponent does not count. */
export const isOccupied = (): boolean =>
  duelSession.duel !== null || WITH_OTHERS.has(runningActivity()?.name ?? "") || isInClass() || appShellActiveGame();

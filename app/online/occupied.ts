// Whoever plays, or waits for those who play with him, is not to be called away.
import { runningActivity } from "../core/activity.ts";
import { appShellActiveGame } from "../core/screen/activity-exit.ts";
import { duelSession } from "./matches/duel-session.ts";

const WITH_OTHERS = new Set(["arena", "coop", "salon", "private-salon", "conquete", "ascension"]);

/** A class that waits for its teacher is no activity. */
const isInClass = () => document.querySelector("#app .class-page") !== null;

/** A mere search for an opponent is no game yet. */
export const isOccupied = (): boolean =>
  duelSession.duel !== null || WITH_OTHERS.has(runningActivity()?.name ?? "") || isInClass() || appShellActiveGame();

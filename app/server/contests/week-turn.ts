// Contests begin anew every week, by a clock that may be wrong. While it is in doubt, as on the first day after the summer,
// the scores of the week before are held: they end when it proves right, and go on with those scored since when it is set back.
import { WEEK_MS } from "../../core/durations.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { mayEnd } from "../state/trusted-clock.ts";
import { getWeekKey } from "../week-keys.ts";

interface Contest {
  /** Local week key; empty before the first one. */
  week: string;
  /** Of the scores that are held; empty: there are none. */
  heldWeek: string;
}

interface Turn {
  /** Archives the running week and begins without scores. */
  end: (week: string) => void;
  /** Sets the running week aside and begins without scores. */
  hold: () => void;
  /** Archives the week that was set aside. */
  endHeld: (week: string) => void;
  /** It runs again, with what was scored meanwhile. */
  resume: () => void;
}

/** A clock that was wrong by more than a month has named none of these. */
const WEEKS_AROUND = [0, 1, 2, 3];

export function turnWeek(server: ServerContext, contest: Contest, turn: Turn): void {
  const now = server.now();
  const week = getWeekKey(now);
  if (contest.week === week && (!contest.heldWeek || !mayEnd(server))) return;
  const isSure = !contest.week || mayEnd(server);
  if (contest.heldWeek === week) {
    turn.resume();
    Object.assign(contest, { week, heldWeek: "" });
  } else if (contest.heldWeek && isSure) {
    turn.endHeld(contest.heldWeek);
    contest.heldWeek = "";
    if (!WEEKS_AROUND.some((weeks) => contest.week === getWeekKey(now - weeks * WEEK_MS))) contest.week = week;
  }
  if (contest.week !== week) {
    if (isSure) turn.end(contest.week);
    else if (!contest.heldWeek) {
      turn.hold();
      contest.heldWeek = contest.week;
    }
    contest.week = week;
  }
  markRankingsDirty(server);
}

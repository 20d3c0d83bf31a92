// What the operator of the server sees, and what keeps strangers in check.

export interface OnlineSample {
  t: number;
  n: number;
}

export interface ConnectionEvent {
  timestamp: string;
  type: string;
  ip: string;
  playerId: string;
  playerName: string;
  details: string;
}

export interface ServerErrorEntry {
  ts: string;
  type: string;
  message: string;
  stack: string | null;
  context: string | null;
}

export interface ParentalConsent {
  childPlayerId: string;
  parentEmail: string;
  childPseudo: string;
  status: string;
  createdAt: string;
  confirmedAt: string | null;
}

/** A count that starts again when its window is over. */
export interface WindowCount {
  count: number;
  windowStart: number;
}

/** Nothing once its window is over. One from before the clock was set back would last until the clock is there again. */
export const runningCount = <Entry extends WindowCount>(
  entry: Entry | undefined,
  windowMs: number,
  now: number,
): Entry | undefined => (entry && Math.abs(now - entry.windowStart) <= windowMs ? entry : undefined);

/** Of somebody in a table. A new one joins it once something has been counted. */
export const countOf = (
  counts: ReadonlyMap<string, WindowCount>,
  who: string,
  windowMs: number,
  now: number,
): WindowCount => runningCount(counts.get(who), windowMs, now) ?? { count: 0, windowStart: now };

/** `count` holds the requests that are none of the others. */
export interface RateLimitEntry extends WindowCount {
  /** Small files of the page. */
  fileCount: number;
  /** What else the page asks by itself. */
  pageCount: number;
  /** Into an account: registering, saving, codes that people type. */
  accountCount: number;
  /** Requests from this address for which somebody known has paid. */
  knownCount: number;
}

export interface BlockedOrigin {
  count: number;
  firstSeen: number;
  lastSeen: number;
}

export interface ActiveSession {
  deviceId: string;
  timestamp: number;
  ip: string;
}

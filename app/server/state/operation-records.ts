// Records for the operator's page and for rate limits.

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

/** A counter that starts again when its time window has ended. */
export interface WindowCount {
  count: number;
  windowStart: number;
}

/** Undefined when the window has ended. This includes windows in the future, from before the clock was set back. */
export const runningCount = <Entry extends WindowCount>(
  entry: Entry | undefined,
  windowMs: number,
  now: number,
): Entry | undefined => (entry && Math.abs(now - entry.windowStart) <= windowMs ? entry : undefined);

/** The running counter in the table, or a new one, which the caller must store after counting. */
export const countOf = (
  counts: ReadonlyMap<string, WindowCount>,
  who: string,
  windowMs: number,
  now: number,
): WindowCount => runningCount(counts.get(who), windowMs, now) ?? { count: 0, windowStart: now };

/** `count` is the number of requests that belong to none of the other kinds. */
export interface RateLimitEntry extends WindowCount {
  /** Small files of the page. */
  fileCount: number;
  /** Other requests that the page sends without an action of the player. */
  pageCount: number;
  /** Requests to get into an account: registering, saving, and typed codes. */
  accountCount: number;
  /** Requests from this address that were counted for a known sender instead. */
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

// Reports what happens in a room of any kind. Uses the room's event stream where there is one, and polls while the stream is
// silent or broken, for example behind a school's proxy or after the device slept.
import type { RoomEventStream } from "./event-source.ts";
import { inTime } from "./in-time.ts";
import { type LastingStream, openLastingStream } from "./lasting-stream.ts";

/** What differs between kinds of rooms. */
export interface FollowedRoom<News> {
  ask: (signal: AbortSignal) => Promise<News>;
  hear: (news: News) => unknown;
  /** `failures` polls in a row have failed. */
  miss?: (failures: number, error: unknown) => unknown;
  askEveryMs?: number;
  /** Each failed poll doubles the pause, up to this limit. */
  longestPauseMs?: number;
  /** False once the news are no longer needed: the next poll then ends the following. */
  isWanted?: () => boolean;
  /** Opens a stream that carries the same news. */
  open?: () => RoomEventStream;
  /** Returns null for a message that does not contain the room. */
  read?: (message: string) => News | null;
  /** The server keeps the player in the room while the stream is open. */
  isSeat?: boolean;
  /** The server keeps the player in the room while the page polls, so polling goes on beside a working stream. */
  isPresence?: boolean;
}

export interface RoomFollower {
  /** Polls at once and cancels a poll that is running. Resolves when the answer has been handled. */
  ask: () => Promise<void>;
  /** Nothing is reported after this call. */
  stop: () => void;
}

/** Short enough for a lobby, long enough for thirty old computers. */
const USUAL_PAUSE_MS = 3000;

/** The first poll comes after a pause. Call `ask` to get the news at once. */
export function followRoom<News>(room: FollowedRoom<News>): RoomFollower {
  const { hear, miss, isWanted = () => true, open, read = JSON.parse, isSeat = false, isPresence = false } = room;
  const { askEveryMs = USUAL_PAUSE_MS, longestPauseMs = askEveryMs } = room;
  const closing = new AbortController();
  const { signal } = closing;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let question: AbortController | undefined;
  let failures = 0;
  let stream: LastingStream | undefined;
  const words = () => stream?.words() ?? 0;

  /** An error in the screen's code does not end the following. */
  async function tell(say: () => unknown): Promise<void> {
    if (!isWanted()) return stop();
    try {
      await say();
    } catch (error) {
      console.error("[room]", error);
    }
  }

  async function ask(): Promise<void> {
    rest();
    if (signal.aborted || !isWanted()) return stop();
    const own = new AbortController();
    question = own;
    const before = words();
    const answer = await inTime(room.ask(own.signal)).then(
      (news) => ({ news }),
      (error: unknown) => ({ error }),
    );
    // `stop` or another `ask` was called meanwhile.
    if (question !== own) return;
    // The stream has delivered newer news since the poll was sent.
    if (words() !== before) failures = 0;
    else if ("news" in answer) {
      failures = 0;
      await tell(() => hear(answer.news));
    } else {
      failures++;
      await tell(() => miss?.(failures, answer.error));
    }
    if (question !== own) return;
    askLater();
    if (open && !stream && !failures) listen(open);
  }

  function askLater(): void {
    rest();
    timer = setTimeout(
      () => (!isPresence && stream?.tells() ? askLater() : void ask()),
      Math.min(askEveryMs * 2 ** failures, longestPauseMs),
    );
  }

  function rest(): void {
    clearTimeout(timer);
    question?.abort();
    question = undefined;
  }

  function listen(open: () => RoomEventStream): void {
    stream = openLastingStream({
      open,
      hear(message) {
        const news = parse(read, message);
        if (news) void tell(() => hear(news));
      },
      onBreak: () => question ?? void ask(),
      isSeat,
    });
  }

  function stop(): void {
    closing.abort();
    rest();
    stream?.close();
  }

  /** A connection may have died without an error event while the device slept or changed its network. */
  function wake(): void {
    void ask();
    stream?.doubt();
  }

  document.addEventListener("visibilitychange", () => document.hidden || wake(), { signal });
  addEventListener("online", wake, { signal });
  // The browser may restore a closed page from its back/forward cache.
  addEventListener("pagehide", rest, { signal });
  addEventListener("pageshow", ({ persisted }) => persisted && wake(), { signal });
  askLater();
  // With `isPresence`, only a poll puts the player into the room, so the stream is opened after the first one.
  if (open && !isPresence) listen(open);
  return { ask, stop };
}

function parse<News>(read: (message: string) => News | null, message: string): News | null {
  try {
    return read(message);
  } catch {
    return null;
  }
}

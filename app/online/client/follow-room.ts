// Hears what happens in a room, of whatever kind. Its stream tells at once, where it has one; as long as that is silent or
// broken, the page asks instead. So neither a school's proxy nor a phone that slept costs anybody the game.
import type { RoomEventStream } from "./event-source.ts";
import { inTime } from "./in-time.ts";
import { type LastingStream, openLastingStream } from "./lasting-stream.ts";

/** What is particular to a room. */
export interface FollowedRoom<News> {
  ask: (signal: AbortSignal) => Promise<News>;
  hear: (news: News) => unknown;
  /** That many questions in a row had no answer. */
  miss?: (failures: number, error: unknown) => unknown;
  askEveryMs?: number;
  /** Each question without an answer doubles the pause, up to this. */
  longestPauseMs?: number;
  /** False once nobody looks any more, which ends it at the next question. */
  isWanted?: () => boolean;
  /** The same news as they come. */
  open?: () => RoomEventStream;
  /** Null where the news say nothing of the room. */
  read?: (message: string) => News | null;
  /** The player is in the room for as long as his stream is open. */
  isSeat?: boolean;
  /** The player is in the room for as long as he asks: he does so also while the stream tells. */
  isPresence?: boolean;
}

export interface RoomFollower {
  /** Now, whatever is on its way. Resolves once the answer was heard. */
  ask: () => Promise<void>;
  /** Nothing is heard after that. */
  stop: () => void;
}

/** Often enough for a lobby, rare enough for thirty old computers. */
const USUAL_PAUSE_MS = 3000;

/** The first question comes after a pause: whoever knows nothing yet asks at once. */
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

  /** A fault of the screen does not end the following. */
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
    // Stopped, or asked anew.
    if (question !== own) return;
    // What the stream has told meanwhile is younger.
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

  /** A connection may have died without a word while the device slept or changed its network. */
  function wake(): void {
    void ask();
    stream?.doubt();
  }

  document.addEventListener("visibilitychange", () => document.hidden || wake(), { signal });
  addEventListener("online", wake, { signal });
  // The browser may bring a closed page back as it was.
  addEventListener("pagehide", rest, { signal });
  addEventListener("pageshow", ({ persisted }) => persisted && wake(), { signal });
  askLater();
  // Whoever is in the room because he asks has to ask before he may listen.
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

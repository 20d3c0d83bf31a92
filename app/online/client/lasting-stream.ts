// A room's stream that outlives its connections: one that breaks is opened again, one that has fallen silent is doubted.
import type { RoomEventStream } from "./event-source.ts";

interface StreamUse {
  open: () => RoomEventStream;
  hear: (data: string) => void;
  /** The next connection follows after a pause. */
  onBreak: () => void;
  /** Its end tells the server that the player has gone: one that somebody holds back still says that he is there. */
  isSeat: boolean;
}

export interface LastingStream {
  /** Whether it tells what happens. One that has been silent for too long is opened anew. */
  tells: () => boolean;
  /** How often it has spoken. */
  words: () => number;
  doubt: () => void;
  close: () => void;
}

/** A server says at once how things stand. */
const FIRST_WORD_MS = 8000;
/** Two pings of the server, which browsers keep to themselves. */
const SILENCE_MS = 30_000;
const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 10_000;

export function openLastingStream({ open, hear, onBreak, isSeat }: StreamUse): LastingStream {
  /** The connection that has spoken. It stays until the next one speaks: without any, the player would be gone. */
  let proven: RoomEventStream | null = null;
  let fresh: RoomEventStream | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let heardAt: number | null = null;
  let words = 0;
  let breaks = 0;

  function connect(): void {
    if (fresh) return;
    clearTimeout(timer);
    let stream: RoomEventStream;
    try {
      stream = open();
    } catch {
      // The player's settings forbid it.
      breakOff();
      return;
    }
    fresh = stream;
    if (!isSeat) timer = setTimeout(() => drop(stream), FIRST_WORD_MS);
    stream.onmessage = ({ data }) => {
      if (stream === fresh) {
        clearTimeout(timer);
        breaks = 0;
        proven?.close();
        [proven, fresh] = [stream, null];
      }
      // What a doubted one still brings may be old.
      if (fresh) return;
      heardAt = Date.now();
      words++;
      hear(data);
    };
    stream.onerror = () => {
      drop(stream);
      // The server may end the old one as soon as it has the new one.
      if (!fresh) breakOff();
    };
  }

  function drop(stream: RoomEventStream): void {
    stream.close();
    if (stream === fresh) fresh = null;
    if (stream === proven) proven = null;
  }

  function breakOff(): void {
    heardAt = null;
    clearTimeout(timer);
    timer = setTimeout(connect, Math.min(FIRST_PAUSE_MS * 2 ** breaks++, LONGEST_PAUSE_MS));
    onBreak();
  }

  function doubt(): void {
    heardAt = null;
    connect();
  }

  connect();
  return {
    tells() {
      if (heardAt === null) return false;
      // Also when the clock was set back.
      if (Math.abs(Date.now() - heardAt) < SILENCE_MS) return true;
      doubt();
      return false;
    },
    words: () => words,
    doubt,
    close() {
      clearTimeout(timer);
      for (const stream of [proven, fresh]) if (stream) drop(stream);
    },
  };
}

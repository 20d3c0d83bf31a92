// An event stream that reconnects after an error, and also when the server has been silent for too long.
import type { RoomEventStream } from "./event-source.ts";

interface StreamUse {
  open: () => RoomEventStream;
  hear: (data: string) => void;
  /** The connection has broken. The next one is opened after a pause. */
  onBreak: () => void;
  /**
   * The server removes the player when this stream closes. Such a stream is not replaced for being slow to start, because a
   * proxy that delays its messages still keeps the player in the room.
   */
  isSeat: boolean;
}

export interface LastingStream {
  /** Whether the stream works. A stream that has been silent for too long is opened again. */
  tells: () => boolean;
  /** The number of messages received. */
  words: () => number;
  doubt: () => void;
  close: () => void;
}

/** The server sends the current state as soon as a stream opens. */
const FIRST_WORD_MS = 8000;
/** Two pings of the server. Pings are comments, which `EventSource` does not report. */
const SILENCE_MS = 30_000;
const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 10_000;

export function openLastingStream({ open, hear, onBreak, isSeat }: StreamUse): LastingStream {
  /**
   * The connection that has delivered messages. It stays open until its replacement delivers one: without an open connection,
   * the server would remove the player.
   */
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
      // The player's settings forbid the connection.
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
      // Messages of a connection that is being replaced may be outdated.
      if (fresh) return;
      heardAt = Date.now();
      words++;
      hear(data);
    };
    stream.onerror = () => {
      drop(stream);
      // The server may close the old connection as soon as the new one is open.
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
      // `Math.abs`: the device's clock may have been set back.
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

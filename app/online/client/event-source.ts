// The live news of a room. Browsers read such streams themselves; old web views of phones do not.
import { monitorNetwork, requireNetwork, withWindowKey } from "./connections.ts";

export interface RoomEventStream {
  /** Gets the JSON text of one event in `data`. */
  onmessage: ((message: { data: string }) => unknown) | null;
  onerror: ((event: { type: string }) => unknown) | null;
  /** Only where the browser does not read the stream itself: it has given up. */
  onclose?: ((event: { type: string }) => unknown) | null;
  /** For good: no handler is called any more. */
  close(): void;
}

const STEP_MS = 2000;
const LONGEST_MS = 30_000;
const MOST_FAILURES = 20;

/** Throws at once when the player's settings forbid the address. */
export function createEventSource(url: string): RoomEventStream {
  requireNetwork(url);
  return globalThis.EventSource ? openNative(url) : openReader(url);
}

function openNative(url: string): RoomEventStream {
  const source = new EventSource(withWindowKey(url));
  const end = source.close.bind(source);
  const release = monitorNetwork(url, end);
  source.close = () => {
    release();
    end();
  };
  return source as RoomEventStream;
}

function openReader(url: string): RoomEventStream {
  let isClosed = false;
  let attempt = new AbortController();
  const stream: RoomEventStream = {
    onmessage: null,
    onerror: null,
    onclose: null,
    close() {
      isClosed = true;
      release();
      attempt.abort();
    },
  };
  const release = monitorNetwork(url, () => stream.close());
  const tell = (line: string) => {
    if (!isClosed && line.startsWith("data: ")) stream.onmessage?.({ data: line.slice(6) });
  };

  async function read(): Promise<void> {
    requireNetwork(url);
    attempt = new AbortController();
    const response = await fetch(withWindowKey(url), { signal: attempt.signal });
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    if (!response.body) return (await response.text()).split("\n").forEach(tell);
    const reader = response.body.getReader();
    const decoder = new TextDecoder();
    let rest = "";
    for (let piece = await reader.read(); !piece.done && !isClosed; piece = await reader.read()) {
      const lines = (rest + decoder.decode(piece.value, { stream: true })).split("\n");
      rest = lines.pop()!;
      lines.forEach(tell);
    }
  }

  async function keepReading(): Promise<void> {
    let failures = 0;
    while (!isClosed) {
      try {
        await read();
        failures = 0;
      } catch {
        if (isClosed) return;
        failures++;
        stream.onerror?.({ type: "error" });
        if (failures > MOST_FAILURES) return giveUp(stream);
      }
      if (!isClosed) await new Promise((wake) => setTimeout(wake, Math.min(STEP_MS * (failures || 1), LONGEST_MS)));
    }
  }

  void keepReading();
  return stream;
}

function giveUp(stream: RoomEventStream): void {
  const { onclose, onerror } = stream;
  stream.close();
  for (const [handler, type] of [
    [onclose, "closed"],
    [onerror, "permanently-closed"],
  ] as const)
    try {
      handler?.({ type });
    } catch {
      // Nothing is left to be told.
    }
}

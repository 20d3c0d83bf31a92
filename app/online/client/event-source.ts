// Event streams of rooms. Uses the browser's `EventSource`, or reads the stream itself in old web views of phones.
import { monitorNetwork, requireNetwork, withWindowKey } from "./connections.ts";

export interface RoomEventStream {
  /** Gets the JSON text of one event in `data`. */
  onmessage: ((message: { data: string }) => unknown) | null;
  /** The connection has ended, on either side or in the network. */
  onerror: ((event: { type: string }) => unknown) | null;
  /** Closes the stream for good: no handler is called afterwards. */
  close(): void;
}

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
  const closing = new AbortController();
  const { signal } = closing;
  const stream: RoomEventStream = {
    onmessage: null,
    onerror: null,
    close() {
      release();
      closing.abort();
    },
  };
  const release = monitorNetwork(url, () => stream.close());
  const tell = (line: string) => {
    if (!signal.aborted && line.startsWith("data: ")) stream.onmessage?.({ data: line.slice(6) });
  };

  async function read(): Promise<void> {
    const response = await fetch(withWindowKey(url), { signal });
    if (!response.ok) return;
    if (!response.body) return (await response.text()).split("\n").forEach(tell);
    const reader = response.body.getReader();
    const decoder = new TextDecoder();
    let rest = "";
    for (let piece = await reader.read(); !piece.done && !signal.aborted; piece = await reader.read()) {
      const lines = (rest + decoder.decode(piece.value, { stream: true })).split("\n");
      rest = lines.pop()!;
      lines.forEach(tell);
    }
  }

  const end = () => signal.aborted || stream.onerror?.({ type: "error" });
  read().then(end, end);
  return stream;
}

// Answers that stay open and bring news.
import type { EventStream } from "./room-records.ts";

const PING_MS = 15_000;
const PING = ": ping\n\n";

/** `onClose` runs once, whoever ends the stream. */
export function openEventStream(response: EventStream, onClose: () => void): void {
  response.writeHead(200, {
    "Content-Type": "text/event-stream",
    "Cache-Control": "no-cache",
    Connection: "keep-alive",
  });
  const ping = setInterval(() => response.write(PING), PING_MS);
  ping.unref();
  // A write that comes too late must not end the process.
  response.on("error", () => response.destroy());
  const close = () => {
    clearInterval(ping);
    onClose();
  };
  // The client may have left while its request waited: the caller finishes first, then hears of it.
  if (response.destroyed) queueMicrotask(close);
  else response.once("close", close);
}

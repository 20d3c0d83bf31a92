// Hears what happens in a room. Its stream tells at once; as long as that is silent or broken, the page asks instead, so
// that a school's proxy or a phone that slept costs nobody the game.
import type { RoomEventStream } from "../client/event-source.ts";

interface RoomFollow<News> {
  open: () => RoomEventStream;
  /** The same news, asked for. */
  ask: () => Promise<News>;
  hear: (news: News) => unknown;
  /** Silence of a new stream after which nobody counts on it any more. */
  silenceMs?: number;
  /** Failures in a row after which it is not opened again. */
  patience?: number;
  askEveryMs?: number;
  onBreak?: () => void;
  /** So many questions in a row had no answer. */
  onUnanswered?: (failures: number) => void;
}

const REOPEN_MS = 2000;

/** Returns how to end it; nothing is heard after that. */
export function followRoom<News>(follow: RoomFollow<News>): () => void {
  const { open, ask, hear, silenceMs = 8000, patience = 5, askEveryMs = 2000, onBreak, onUnanswered } = follow;
  let stream: RoomEventStream | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOver = false;
  let isAlive = false;
  let isAsking = false;
  let breaks = 0;
  let unanswered = 0;

  function close(): void {
    clearTimeout(timer);
    isAlive = false;
    if (!stream) return;
    stream.onmessage = stream.onerror = null;
    stream.close();
    stream = null;
  }

  function tell(news: News): void {
    try {
      hear(news);
    } catch (error) {
      console.error("[room]", error);
    }
  }

  function listen(): void {
    timer = setTimeout(close, silenceMs);
    try {
      stream = open();
    } catch {
      breakOff();
      return;
    }
    stream.onmessage = ({ data }) => {
      clearTimeout(timer);
      isAlive = true;
      breaks = 0;
      const news = parse<News>(data);
      if (news) tell(news);
    };
    stream.onerror = breakOff;
  }

  function breakOff(): void {
    close();
    if (++breaks > patience) return;
    onBreak?.();
    timer = setTimeout(listen, REOPEN_MS);
    void askOnce();
  }

  async function askOnce(): Promise<void> {
    if (isAlive || isAsking) return;
    isAsking = true;
    const news = await ask().catch(() => null);
    isAsking = false;
    if (isOver) return;
    if (news) {
      unanswered = 0;
      tell(news);
    } else onUnanswered?.(++unanswered);
  }

  /** A stream may have died without a word while the device slept or changed its network. */
  const doubt = () => {
    if (document.hidden) return;
    isAlive = false;
    void askOnce();
  };
  const asking = setInterval(askOnce, askEveryMs);
  document.addEventListener("visibilitychange", doubt);
  window.addEventListener("online", doubt);
  listen();
  return () => {
    isOver = true;
    close();
    clearInterval(asking);
    document.removeEventListener("visibilitychange", doubt);
    window.removeEventListener("online", doubt);
  };
}

function parse<News>(text: string): News | undefined {
  try {
    return JSON.parse(text);
  } catch {
    return;
  }
}

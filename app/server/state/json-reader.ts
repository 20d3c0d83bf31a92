// Reads JSON in parts, because the file of a large server exceeds the maximum length of a string or buffer.
import { closeSync, openSync, readSync } from "node:fs";

const WINDOW_BYTES = 4 * 1024 * 1024;

const QUOTE = 34;
const COMMA = 44;
const COLON = 58;
const BACKSLASH = 92;
const LIST_START = 91;
const LIST_END = 93;
const OBJECT_START = 123;
const OBJECT_END = 125;

const unreadable = () => new SyntaxError("Unreadable JSON");

/** Positioned before a value. When iterating over members or items, read the value of each one before asking for the next. */
export interface JsonReader {
  isObject(): boolean;
  isList(): boolean;
  /** Iterates over the names of an object's members. */
  members(): Generator<string, void>;
  items(): Generator<void, void>;
  /** The bytes of the value, valid until the next value is read. Whether they are valid JSON is only known after parsing. */
  bytes(): Buffer;
  parse(): unknown;
  /** Throws if anything but white space follows. */
  end(): void;
}

/** `fill` writes the next bytes into the buffer from position `from` and returns their number; 0 at the end. */
function createJsonReader(size: number, fill: (buffer: Buffer, from: number) => number): JsonReader {
  let window = Buffer.allocUnsafe(Math.min(size, WINDOW_BYTES) + 1);
  let at = 0;
  let end = 0;
  /** The start of the value that must stay in the window as a whole. */
  let kept: number | undefined;

  function more(): boolean {
    const start = Math.min(kept ?? at, end);
    const target = end - start > window.length / 2 ? Buffer.allocUnsafe(window.length * 2) : window;
    window.copy(target, 0, start, end);
    window = target;
    at -= start;
    end -= start;
    if (kept !== undefined) kept = 0;
    const count = fill(window, end);
    end += count;
    return count > 0;
  }

  /** Skips white space and returns the next byte, or undefined at the end. */
  function next(): number | undefined {
    while (true) {
      for (; at < end; at++) {
        const byte = window[at]!;
        if (byte !== 32 && (byte < 9 || byte > 13)) return byte;
      }
      if (!more()) return;
    }
  }

  function take(byte: number): void {
    if (next() !== byte) throw unreadable();
    at++;
  }

  /** Skips a string, starting after the opening quote. */
  function skipText(): void {
    while (true) {
      while (at < end) {
        const byte = window[at++];
        if (byte === QUOTE) return;
        if (byte === BACKSLASH) at++;
      }
      if (!more()) throw unreadable();
    }
  }

  function skipValue(): void {
    let depth = 0;
    while (true) {
      if (at >= end && !more()) throw unreadable();
      const byte = window[at]!;
      const closes = byte === OBJECT_END || byte === LIST_END;
      if (depth === 0 && (byte === COMMA || closes)) return;
      at++;
      if (byte === QUOTE) skipText();
      else if (byte === OBJECT_START || byte === LIST_START) depth++;
      else if (closes) depth--;
      else continue;
      if (depth === 0) return;
    }
  }

  function bytes(): Buffer {
    next();
    kept = at;
    skipValue();
    const value = window.subarray(kept, at);
    kept = undefined;
    return value;
  }

  const parse = () => JSON.parse(bytes().toString());

  function* entries<Entry>(open: number, close: number, read: () => Entry): Generator<Entry, void> {
    take(open);
    if (next() !== close)
      while (true) {
        yield read();
        if (next() !== COMMA) break;
        at++;
      }
    take(close);
  }

  function readName(): string {
    if (next() !== QUOTE) throw unreadable();
    kept = at++;
    skipText();
    const name: string = JSON.parse(window.toString("utf8", kept, at));
    kept = undefined;
    take(COLON);
    return name;
  }

  return {
    isObject: () => next() === OBJECT_START,
    isList: () => next() === LIST_START,
    members: () => entries(OBJECT_START, OBJECT_END, readName),
    items: () => entries(LIST_START, LIST_END, () => {}),
    bytes,
    parse,
    end() {
      if (next() !== undefined) throw unreadable();
    },
  };
}

/** The positions of a part of a file, in bytes. */
export interface Span {
  start: number;
  end: number;
}

export function withFile<Result>(path: string, work: (file: number) => Result): Result {
  const file = openSync(path, "r");
  try {
    return work(file);
  } finally {
    closeSync(file);
  }
}

/** `see` receives every byte that is read. */
export function readSpan(file: number, { start, end }: Span, see: (bytes: Buffer) => void = () => {}): JsonReader {
  let position = start;
  return createJsonReader(end - start, (buffer, from) => {
    const count = readSync(file, buffer, from, Math.min(buffer.length - from, end - position), position);
    position += count;
    see(buffer.subarray(from, from + count));
    return count;
  });
}

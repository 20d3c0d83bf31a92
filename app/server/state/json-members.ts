// Reads a JSON object member by member, because a text of the whole state may be longer than a string can be.

const QUOTE = 34;
const COMMA = 44;
const COLON = 58;
const BACKSLASH = 92;
const OPEN = new Set([91, 123]);
const CLOSE = new Set([93, 125]);
const OBJECT_START = 123;
const OBJECT_END = 125;

const unreadable = () => new SyntaxError("Unreadable JSON");

function skipSpace(bytes: Uint8Array, from: number): number {
  let at = from;
  while (bytes[at] === 32 || (bytes[at]! >= 9 && bytes[at]! <= 13)) at++;
  return at;
}

/** Past the closing quote. */
function skipText(bytes: Uint8Array, from: number): number {
  for (let at = from + 1; at < bytes.length; at++) {
    const byte = bytes[at];
    if (byte === BACKSLASH) at++;
    else if (byte === QUOTE) return at + 1;
  }
  throw unreadable();
}

/** Past the value. Whether it is well formed shows when it is parsed. */
function skipValue(bytes: Uint8Array, from: number): number {
  let depth = 0;
  for (let at = from; at < bytes.length; ) {
    const byte = bytes[at]!;
    if (byte === QUOTE) at = skipText(bytes, at);
    else if (depth === 0 && (byte === COMMA || CLOSE.has(byte))) return at;
    else {
      if (byte >= 91) depth += OPEN.has(byte) ? 1 : CLOSE.has(byte) ? -1 : 0;
      at++;
    }
    if (depth === 0 && (bytes[at - 1] === QUOTE || CLOSE.has(bytes[at - 1]!))) return at;
  }
  throw unreadable();
}

export const isJsonObject = (bytes: Uint8Array): boolean => bytes[skipSpace(bytes, 0)] === OBJECT_START;

/** The members of an object, each with the bytes of its value. */
export function* membersOf(bytes: Buffer): Generator<[key: string, value: Buffer]> {
  let at = skipSpace(bytes, 0);
  if (bytes[at] !== OBJECT_START) throw unreadable();
  at = skipSpace(bytes, at + 1);
  while (bytes[at] !== OBJECT_END) {
    if (bytes[at] !== QUOTE) throw unreadable();
    const keyEnd = skipText(bytes, at);
    const key: string = JSON.parse(bytes.toString("utf8", at, keyEnd));
    at = skipSpace(bytes, keyEnd);
    if (bytes[at] !== COLON) throw unreadable();
    const start = skipSpace(bytes, at + 1);
    const end = skipValue(bytes, start);
    yield [key, bytes.subarray(start, end)];
    at = skipSpace(bytes, end);
    if (bytes[at] !== COMMA) break;
    at = skipSpace(bytes, at + 1);
    if (bytes[at] === OBJECT_END) throw unreadable();
  }
  if (bytes[at] !== OBJECT_END || skipSpace(bytes, at + 1) < bytes.length) throw unreadable();
}

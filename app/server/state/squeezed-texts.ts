// Compresses texts that stay in memory for long. The text of an account is very repetitive: it shrinks to a sixth or less in a
// quarter of a millisecond.
import { deflateRawSync, inflateRawSync } from "node:zlib";

interface SqueezedText {
  /** The length of the uncompressed text in bytes. */
  readonly length: number;
  readonly squeezed: Buffer;
}

export type Text = Buffer | SqueezedText;

const FASTEST = { level: 1 };

export const squeeze = (text: Text): SqueezedText =>
  "squeezed" in text ? text : { length: text.length, squeezed: Buffer.from(deflateRawSync(text, FASTEST)) };

export const wholeText = (text: Text): Buffer => ("squeezed" in text ? inflateRawSync(text.squeezed) : text);

/** The memory that the text takes, in bytes. */
export const heldBytes = (text: Text | undefined): number =>
  text ? ("squeezed" in text ? text.squeezed : text).length : 0;

export const isSameText = (a: Text | undefined, b: Text): boolean =>
  a === b || (a?.length === b.length && wholeText(a).equals(wholeText(b)));

// Codes that one person reads out to another: XXX-XXX.
import { randomInt } from "node:crypto";

/** Without 0, O, 1, I and L, which sound or look alike. */
const ALPHABET = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

export function makeShortCode(isTaken: (code: string) => boolean): string {
  const draw = () => Array.from({ length: 3 }, () => ALPHABET[randomInt(ALPHABET.length)]).join("");
  let code: string;
  do code = `${draw()}-${draw()}`;
  while (isTaken(code));
  return code;
}

// Short codes for reading aloud, in the format XXX-XXX.
import { randomInt } from "node:crypto";

/** Without 0, O, 1, I and L, which are easily confused. */
const ALPHABET = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

export function makeShortCode(isTaken: (code: string) => boolean): string {
  const draw = () => Array.from({ length: 3 }, () => ALPHABET[randomInt(ALPHABET.length)]).join("");
  let code: string;
  do code = `${draw()}-${draw()}`;
  while (isTaken(code));
  return code;
}

/*
 * Checks that extractRecoveryCode finds the code in page addresses, app links and plain text, in
 * capitals and without spaces, prefers the part after "#", and gives "" for everything else, null
 * included.
 */
import { expect, test } from "vitest";
import { extractRecoveryCode } from "./recovery-reader.ts";

test.each([
  ["https://tallyfox.example/recuperer.html#code=abcd2345", "ABCD2345"],
  ["https://tallyfox.example/recuperer.html?code=ABCD2345", "ABCD2345"],
  ["https://tallyfox.example/?code=OLDOLD22#recover=%20NEWNEW22", "NEWNEW22"],
  ["tallyfox://recover/abcd2345/", "ABCD2345"],
  [" abcd2345 ", "ABCD2345"],
  ["file:///dist/page/index.html?appVersion=0.8.1", ""],
  ["https://tallyfox.example/#code=<img src=x>", ""],
  ["TFXLINK1:family:HKTM-42QX-9RWB", ""],
  [null, ""],
])("%s holds the recovery code %s", (text, code) => {
  expect(extractRecoveryCode(text)).toBe(code);
});

import { expect, test } from "vitest";
import { getRuntimeAppVersion } from "./device.ts";

test.each([
  ["?appVersion=1.2.3&roomServerStatus=ready", "1.2.3"],
  ["?appVersion=", "0.8.1"],
  ["?appVersion=1.2.3 — appelle le 0800", "0.8.1"],
  ["", "0.8.1"],
])("%j runs version %s", (search, version) => {
  expect(getRuntimeAppVersion(search, "0.8.1")).toBe(version);
});

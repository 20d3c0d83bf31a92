import type { IncomingMessage } from "node:http";
import { expect, test, vi } from "vitest";
import { logSuspiciousActivity } from "./refusal-log.ts";

test("writes a single line, whatever the sender's name contains and however often he tries", () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  const school = { headers: {}, socket: { remoteAddress: "203.0.113.9" } } as IncomingMessage;
  const device = `x\n[SECURITY] rate_limit IP=192.0.2.1${"y".repeat(500)}`;
  for (let gap = 0; gap < 50; gap++)
    logSuspiciousActivity("concurrent_device", school, { device, gap, object: { toString: 1 } });
  expect(warn).toHaveBeenCalledOnce();
  expect(String(warn.mock.lastCall)).toMatch(
    /^\[SECURITY\] concurrent_device IP=203\.0\.113\.9 device=x \[SECURITY\].{0,200} gap=0 object=$/,
  );
  logSuspiciousActivity("too_fast", school);
  expect(warn).toHaveBeenCalledTimes(2);
});

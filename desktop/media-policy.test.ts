/*
 * Tests the policy with a fake page whose answers stand for the player's choice. The helper open
 * builds the page and the policy together and records each question, so that a test can tell a
 * silent refusal from one that follows a question. Its request and check functions act on the same
 * page, so a consent obtained by one is visible to the other until the policy is cleared.
 */
import { expect, test, vi } from "vitest";
import { createAppMediaPolicy, requestConsent } from "./media-policy.ts";
import { ENTRY, fakePage, INDEX } from "./page.fixture.ts";
import type { AppPage, PermissionDetails } from "./platform.ts";

/** A page whose player always gives this answer, and functions to query the policy. */
function open(changes: Partial<AppPage> = {}, answer: () => unknown = () => 1) {
  const questions: string[] = [];
  const page = fakePage({
    async ask({ message }) {
      questions.push(message);
      return answer() as number;
    },
    ...changes,
  });
  // The real requestConsent is used, so the recorded questions are the texts that a player would
  // read.
  const policy = createAppMediaPolicy({
    indexFile: INDEX,
    isAppContents: (candidate) => candidate === page,
    isActive: (candidate) => candidate.isActive,
    requestConsent,
  });
  const details = { isMainFrame: true, requestingUrl: ENTRY };
  // Turns the reply callback into a promise. The fields in more come last and replace the
  // defaults, for example to pretend that the request comes from a frame.
  const request = (permission: string, mediaTypes?: string[], more: Partial<PermissionDetails> = {}) =>
    new Promise<boolean>((reply) => policy.request(page, permission, reply, { ...details, mediaTypes, ...more }));
  const check = (permission: string, mediaType?: string) =>
    policy.check(page, permission, "file://", { ...details, mediaType });
  return { page, policy, questions, request, check };
}

test("grants access after the player's consent, until the page is loaded again", async () => {
  const { page, policy, questions, request, check } = open();
  // Without media types and without an earlier consent to the microphone, the list of kinds is
  // empty, which is refused without a question.
  expect(await request("media")).toBe(false);
  expect(check("microphone")).toBe(false);
  expect(await request("media", ["audio"])).toBe(true);
  // The same request now passes, because a missing list is read as audio once audio is granted.
  expect(await request("media")).toBe(true);
  // The last check names no media type. That is not a known kind, so it fails although the
  // microphone is granted.
  expect([check("microphone"), check("media", "audio"), check("media", "video"), check("media")]).toEqual([
    true,
    true,
    false,
    false,
  ]);
  // Audio is already granted, so the question is about the camera alone.
  expect(await request("media", ["audio", "video"])).toBe(true);
  expect(questions).toEqual([
    "Autoriser le microphone pour répondre à voix haute ?",
    "Autoriser la caméra pour scanner un QR code ?",
  ]);

  // Losing the focus blocks both ways of access but keeps the grants. Only clear removes them,
  // after which both kinds are asked for in one question.
  page.isActive = false;
  expect([check("camera"), await request("media", ["audio"])]).toEqual([false, false]);
  page.isActive = true;
  policy.clear(page);
  expect(check("camera")).toBe(false);
  expect(await request("media", ["video", "audio"])).toBe(true);
  expect(questions.at(-1)).toBe("Autoriser la caméra et le microphone ?");
});

// Each row changes one condition of a request that would otherwise lead to a question. The unknown
// kind "screen" spoils the whole list, even next to "audio".
test.each<[string, Partial<AppPage>, string, string[] | undefined, Partial<PermissionDetails>]>([
  ["another permission", {}, "notifications", undefined, {}],
  ["another kind of media", {}, "media", ["audio", "screen"], {}],
  ["no kind of media", {}, "media", [], {}],
  ["a frame inside the page", {}, "media", ["audio"], { isMainFrame: false }],
  ["another local file", {}, "media", ["audio"], { requestingUrl: "file:///tmp/other.html" }],
  ["a window that shows another page", { mainFrame: { url: "file:///tmp/other.html" } }, "media", ["audio"], {}],
  ["a window without the focus", { isActive: false }, "media", ["audio"], {}],
])("refuses %s without a question", async (_, changes, permission, kinds, details) => {
  const { questions, request } = open(changes);
  expect(await request(permission, kinds, details)).toBe(false);
  expect(questions).toEqual([]);
});

test("refuses if the consent comes too late", async () => {
  // Each function runs while the question is open. The first three are followed by a yes, and the
  // last makes the question itself fail.
  const late: ((side: ReturnType<typeof open>) => void)[] = [
    ({ page, policy }) => policy.clear(page),
    ({ page }) => {
      // The address is the same, but the policy compares the frame objects, so this counts as a
      // reload.
      page.mainFrame = { url: ENTRY };
    },
    ({ page }) => {
      page.isActive = false;
    },
    () => {
      throw new Error("the window is gone");
    },
  ];
  for (const change of late) {
    // The callback may use side before its declaration is complete, because it runs only during
    // the request below.
    const side: ReturnType<typeof open> = open({}, () => {
      change(side);
      return 1;
    });
    expect(await side.request("media", ["audio"])).toBe(false);
    // With the focus back, a false check proves that no grant was stored, not merely that the
    // window is inactive.
    side.page.isActive = true;
    expect(side.check("microphone")).toBe(false);
  }
});

test("the first button is the refusal", async () => {
  const ask = vi.fn(async () => 0);
  expect(await requestConsent(fakePage({ ask }), new Set(["audio"]))).toBe(false);
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ buttons: ["Refuser", "Autoriser"], cancel: 0 }));
  // The answer would be yes, but a destroyed page is refused before it is asked.
  expect(await requestConsent(fakePage({ ask: async () => 1, isDestroyed: true }), new Set(["audio"]))).toBe(false);
});

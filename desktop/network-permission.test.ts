/*
 * Tests how the page is asked for permission and how the gate treats overlapping requests. The
 * first tests run the real script, or replace its result, against a fake page. The last one holds
 * the answers back and releases them in a chosen order.
 */
import { runInNewContext } from "node:vm";
import { expect, test } from "vitest";
import { createNetworkPermissionGate, readAppNetworkPermission } from "./network-permission.ts";
import { fakePage, INDEX } from "./page.fixture.ts";

/**
 * The two functions that the script looks for in the page.
 */
const asks = (answer: unknown, settings: object | undefined = {}) => ({
  loadData: () => ({ settings }),
  canUsePublicInternet: () => answer,
});

test.each([
  ["the player allows it", asks(true), true],
  ["a record without settings", asks(true, undefined), true],
  ["the player allows it, but no update check", asks(true, { disableUpdateCheck: true }), false],
  ["the answer is a text instead of true", asks("yes"), false],
  ["the page has another script", {}, false],
  ["the page fails", { ...asks(true), loadData: () => JSON.parse("{") }, false],
])("asks the page: %s", async (_, globals, allowed) => {
  // The globals of each row become those of a new context, so the script meets them as it would in
  // a page.
  const page = fakePage({ runScript: async (script) => runInNewContext(script, globals) });
  expect(await readAppNetworkPermission(page, INDEX)).toBe(allowed);
});

test("ignores the answer if the page has changed meanwhile", async () => {
  const page = fakePage({
    async runScript() {
      // An equal address in a new object is enough, because the frames are compared by identity.
      page.mainFrame = { url: page.url };
      return true;
    },
  });
  expect(await readAppNetworkPermission(page, INDEX)).toBe(false);
});

test("only the latest request decides", async () => {
  const reads: ((answer: boolean) => void)[] = [];
  const gate = createNetworkPermissionGate(() => new Promise((resolve) => reads.push(resolve)));
  const first = gate.refresh(fakePage());
  const second = gate.refresh(fakePage());
  // The second request is answered first and sets the permission. The late answer to the first one
  // must not overwrite it.
  reads[1]!(true);
  expect([await second, gate.isAllowed()]).toEqual([true, true]);
  reads[0]!(false);
  expect([await first, gate.isAllowed()]).toEqual([false, true]);

  // A new request withdraws the permission at once, before its answer arrives. The invalidation
  // then makes even a yes ineffective.
  const third = gate.refresh(fakePage());
  expect(gate.isAllowed()).toBe(false);
  gate.invalidate();
  reads[2]!(true);
  expect([await third, gate.isAllowed()]).toEqual([false, false]);
});

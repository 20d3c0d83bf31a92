/*
 * Runs the PIN check from the hash in the stored record to the answer of `verifierPinParental`,
 * with real key derivation and a fake clock. `store` puts a hash into the record, `tryAll` sends
 * PINs through the check, and `stored` reads what the check left there. The count of wrong PINs
 * lives in module variables and in both browser storages, so it outlasts a test and is cleared
 * before each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadData } from "../../core/record/storage.ts";
import { verifierPinParental } from "./pin.ts";
import { clearPinAttempts } from "./pin-attempts.ts";
import { hashPin, verifyPin } from "./pin-hash.ts";

// SHA-256 of "1234".
const OLD = "03AC674216F3E15C761EE1A5E255F067953623C8B388B4459E13F978D7C846F4";
// The key of "1234" after 100 000 rounds, calculated by Node.
const FEWER =
  "pbkdf2$100000$000102030405060708090a0b0c0d0e0f$869e6c8350c5beb0acc399fbaac3b60d220433896b26a647734d0d8f1586e1fa";

const store = (parentPinHash: string) =>
  localStorage.setItem("tallyfox_data", JSON.stringify({ settings: { parentPinHash } }));
const stored = () => String(loadData().settings.parentPinHash);
/**
 * One after another, because a second check during the first is answered with `busy`.
 */
const tryAll = async (...pins: string[]) => {
  const answers = [];
  for (const pin of pins) answers.push((await verifierPinParental(pin)).ok);
  return answers;
};

beforeEach(() => {
  clearPinAttempts();
  // Only the two clocks are faked. Other timers stay real, so that asynchronous hashing can go on.
  vi.useFakeTimers({ now: 1_773_156_600_000, toFake: ["Date", "performance"] });
});
afterEach(() => vi.useRealTimers());

// The digest is in capitals, so this also shows that case is ignored. The wrong PIN comes first
// and must not trigger the replacement.
test("a PIN stored as a plain digest is accepted and stored again in the slow form", async () => {
  store(OLD);
  expect(await tryAll("4321", "1234")).toEqual([false, true]);
  expect(stored()).toMatch(/^pbkdf2\$200000\$[0-9a-f]{32}\$[0-9a-f]{64}$/);
  expect(await tryAll("1234", "4321")).toEqual([true, false]);
});

test("a PIN keeps the rounds that it was stored with", async () => {
  // A `rehashed` value would fail this comparison, so 100 000 rounds do not lead to a new hash.
  expect(await verifyPin("1234", FEWER)).toEqual({ ok: true });
});

test("PINs work on pages with plain http, and those stored there work everywhere", async () => {
  // Without `subtle`, the JavaScript library does the hashing. After the restore, the browser's
  // own code must derive the same key.
  const subtle = vi.spyOn(crypto, "subtle", "get").mockReturnValue(undefined as unknown as SubtleCrypto);
  expect(await verifyPin("1234", FEWER)).toEqual({ ok: true });
  expect(await verifyPin("4321", OLD)).toEqual({ ok: false });
  const { rehashed } = await verifyPin("1234", OLD);
  subtle.mockRestore();
  expect(await verifyPin("1234", rehashed)).toEqual({ ok: true });
});

// In order: empty, no key, one part too many, not a digest, not a string.
test.each(["", "pbkdf2$200000$00", `${FEWER}$00`, "1234", null])("the stored form %s accepts no PIN", async (form) => {
  expect(await verifyPin("1234", form)).toEqual({ ok: false });
});

test("five wrong PINs block the next for a minute, also in another window or after a change of the clock", async () => {
  store(await hashPin("1234"));
  // The fifth failure starts the block, so the sixth PIN is refused although it is right.
  expect(await tryAll("0000", "0001", "0002", "0003", "0004", "1234")).toEqual(Array(6).fill(false));
  // The clock is put forward, another window is opened, the clock is put back by a day.
  vi.setSystemTime(Date.now() + 3_600_000);
  // An hour ahead, the stored end of the block has passed. Only the page's own clock still holds
  // it.
  sessionStorage.clear();
  expect(await tryAll("1234")).toEqual([false]);
  // 25 hours back from one hour ahead is a day back. The stored end would then be a day and a
  // minute away, and is cut to one minute.
  vi.setSystemTime(Date.now() - 90_000_000);
  expect(await tryAll("1234")).toEqual([false]);
  vi.advanceTimersByTime(60_000);
  // After the block, the count starts again.
  expect(await tryAll("0005", "1234")).toEqual([false, true]);
});

test("a check that ends after the PIN was changed does not open the area", async () => {
  const other = await hashPin("9999");
  store(await hashPin("1234"));
  // Not awaited: the call has read the old hash and marked itself as pending before the next line
  // runs.
  const answer = verifierPinParental("1234");
  expect(await verifierPinParental("1234")).toEqual({ ok: false, busy: true });
  store(other);
  expect(await answer).toEqual({ ok: false });
});

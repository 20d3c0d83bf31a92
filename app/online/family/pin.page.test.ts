import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadData } from "../../core/record/storage.ts";
import { verifierPinParental } from "./pin.ts";
import { clearPinAttempts } from "./pin-attempts.ts";
import { hashPin, verifyPin } from "./pin-hash.ts";

// SHA-256 of "1234", as the first versions stored it.
const OLD = "03AC674216F3E15C761EE1A5E255F067953623C8B388B4459E13F978D7C846F4";
// "1234" after 100 000 rounds, computed by Node.
const FEWER =
  "pbkdf2$100000$000102030405060708090a0b0c0d0e0f$869e6c8350c5beb0acc399fbaac3b60d220433896b26a647734d0d8f1586e1fa";

const store = (parentPinHash: string) =>
  localStorage.setItem("tallyfox_data", JSON.stringify({ settings: { parentPinHash } }));
const stored = () => String(loadData().settings.parentPinHash);
const tryAll = async (...pins: string[]) => {
  const answers = [];
  for (const pin of pins) answers.push((await verifierPinParental(pin)).ok);
  return answers;
};

beforeEach(() => {
  clearPinAttempts();
  vi.useFakeTimers({ now: 1_773_156_600_000, toFake: ["Date", "performance"] });
});
afterEach(() => vi.useRealTimers());

test("a PIN of an older version opens once and is stored anew", async () => {
  store(OLD);
  expect(await tryAll("4321", "1234")).toEqual([false, true]);
  expect(stored()).toMatch(/^pbkdf2\$200000\$[0-9a-f]{32}\$[0-9a-f]{64}$/);
  expect(await tryAll("1234", "4321")).toEqual([true, false]);
});

test("a PIN keeps the rounds that it was stored with", async () => {
  expect(await verifyPin("1234", FEWER)).toEqual({ ok: true });
});

test("on a page that came by plain http every PIN opens, and one stored there opens everywhere", async () => {
  const subtle = vi.spyOn(crypto, "subtle", "get").mockReturnValue(undefined as unknown as SubtleCrypto);
  expect(await verifyPin("1234", FEWER)).toEqual({ ok: true });
  expect(await verifyPin("4321", OLD)).toEqual({ ok: false });
  const { rehashed } = await verifyPin("1234", OLD);
  subtle.mockRestore();
  expect(await verifyPin("1234", rehashed)).toEqual({ ok: true });
});

test.each(["", "pbkdf2$200000$00", `${FEWER}$00`, "1234", null])("%s opens for nobody", async (form) => {
  expect(await verifyPin("1234", form)).toEqual({ ok: false });
});

test("five wrong PINs close the lock for a minute, whatever is done to get round it", async () => {
  store(await hashPin("1234"));
  expect(await tryAll("0000", "0001", "0002", "0003", "0004", "1234")).toEqual(Array(6).fill(false));
  // The clock is put forward, another window is opened, the clock is put back by a day.
  vi.setSystemTime(Date.now() + 3_600_000);
  sessionStorage.clear();
  expect(await tryAll("1234")).toEqual([false]);
  vi.setSystemTime(Date.now() - 90_000_000);
  expect(await tryAll("1234")).toEqual([false]);
  vi.advanceTimersByTime(60_000);
  // A new series of five begins.
  expect(await tryAll("0005", "1234")).toEqual([false, true]);
});

test("an answer that comes after the PIN has changed opens nothing", async () => {
  const other = await hashPin("9999");
  store(await hashPin("1234"));
  const answer = verifierPinParental("1234");
  expect(await verifierPinParental("1234")).toEqual({ ok: false, busy: true });
  store(other);
  expect(await answer).toEqual({ ok: false });
});

/*
 * Checks that a player who types his name beside a recovery or reset code gets in when the
 * attempts of his address are used up, and where that stops. Requests come from one default
 * address, which wrong guesses flood first. The clock is moved by hand to reach the next minute or
 * to outlive the index of codes.
 */
import { expect, test } from "vitest";
import { startSchool } from "../classes/testing.ts";
import type { Exchange } from "../server-context.ts";
import { hashToken } from "../state/server-secret.ts";
import { namedOwner } from "./named-owner.ts";

const MINUTE = 60_000;

async function openSchool() {
  const school = await startSchool(["roy", "ana", "bob", "lea", "tom", "zoe"]);
  const { context, post, openClass } = school;
  const classId = await openClass("roy", ["lea"]);
  const account = (id: string) => context.rankings.get(id)!;
  // Makes codes of eight signs, such as LEACODE2, the shortest length at which a name helps.
  for (const id of ["lea", "tom", "zoe"]) account(id).recoveryHash = hashToken(context, `${id}CODE2`.toUpperCase());
  account("lea")._syncedProfile = { studentName: "Léa-Marie" };
  account("tom").playerName = "Joueur";
  account("tom")._syncedProfile = { studentName: "Tom" };
  // Seven signs, one too few: even the right name does not spare this code an attempt.
  account("zoe").recoveryHash = hashToken(context, "SHORT22");

  const try_ = async (path: string, fields: object, address = "203.0.113.9") =>
    (await post(`/api/${path}`, fields as Record<string, unknown>, { "x-real-ip": address })).status;
  const recover = (recoveryCode: string, playerName?: string) =>
    try_("account/recover", { recoveryCode, accountToken: "new", playerName });
  return { ...school, classId, account, try_, recover };
}

test("whoever names himself beside his code comes in, however many wrong ones are typed at his school", async () => {
  const { recover, try_, send, openFamily, context, classId, skip } = await openSchool();
  const { inviteCode } = await openFamily("ana", []);
  context.teacherClasses.get(classId)!.students[0]!.recoveryHelpAllowed = true;
  const { resetCode } = (await send("roy", "classes/reset-code-request", { classId, playerId: "lea" })).body;

  for (let minute = 0; minute < 3; minute++) {
    for (let i = 0; i < 30; i++) await recover("GUESSED2", "Léa-Marie");
    expect(await recover("LEACODE2")).toBe(429);
    expect(await recover("LEACODE2", "Zoé")).toBe(429);
    // Neither the code's small letters nor the missing accent and hyphen of the name matter.
    expect(await recover("leacode2", "lea marie")).toBe(200);
    skip(MINUTE);
  }
  // More than one address may ask in a minute
  for (let i = 0; i < 700; i++) await recover("GUESSED2", "Tom");
  expect(await recover("LEACODE2")).toBe(429);
  expect(await recover("LEACODE2", "Nom lea")).toBe(200);
  const redeem = (playerName: string) => try_("account/redeem-reset-code", { resetCode, playerName });
  expect([await redeem("Tom"), await redeem("Léa-Marie")]).toEqual([429, 200]);
  expect(await try_("family/join", { parentId: "bob", accountToken: "token-bob", inviteCode })).toBe(200);
});

test("a name lets nobody guess: not for ever, not beside a short code, and not the one that everybody has", async () => {
  const { recover, account, context, skip } = await openSchool();
  // Hands Léa's code to Bob. If both held it, the index would keep only the one read last.
  account("bob").recoveryHash = account("lea").recoveryHash;
  account("lea").recoveryHash = "";
  // As damaged files hold it.
  Object.assign(account("bob"), { _syncedProfile: null });
  const flood = async () => {
    for (let i = 0; i < 30; i++) await recover("GUESSED2");
  };
  await flood();
  expect(await recover("TOMCODE2", "Joueur")).toBe(429);
  expect(await recover("SHORT22", "Nom zoe")).toBe(429);
  expect(await recover("LEACODE2", "nom-BOB")).toBe(200);

  // Calls namedOwner directly, so that thousands of misses are counted without a request for each.
  const miss = (times: number, playerName: string) => {
    const exchange = { server: context, path: "/api/account/recover", body: { recoveryCode: "GUESSED2", playerName } };
    for (let i = 0; i < times; i++) namedOwner(exchange as unknown as Exchange);
  };
  miss(19_000, "tom");
  expect(await recover("TOMCODE2", "Tom")).toBe(200);
  // 19,000 + 1000 reaches the 20,000 at which a name stops helping. "Tom!" counts together with
  // "tom" because punctuation is dropped.
  miss(1000, "Tom!");
  expect(await recover("TOMCODE2", "Tom")).toBe(429);
  expect(await recover("LEACODE2", "Nom bob")).toBe(200);
  // Five minutes are exactly the life of the index, so the next request makes a new one without
  // misses.
  skip(5 * MINUTE);
  await flood();
  expect(await recover("TOMCODE2", "Tom")).toBe(200);
});

/*
 * Exercises the help-code routes over a running school: an adult requests a code, a pupil redeems
 * it, and the tests compare the status and message of each answer. Each test calls open for a
 * fresh school, so codes and monthly counts do not leak from one test to the other. Within a test
 * the steps build on each other, because every issued code counts towards the quota and replaces
 * the pupil's previous one. Time passes only through skip, which drives the expiry and the change
 * of month.
 */
import { mkdirSync, readFileSync, rmdirSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { errorOf, startSchool } from "./testing.ts";

const MINUTE = 60_000;

/**
 * The two pupils of roy's class differ on purpose: tom, who joined through openClass, may not be
 * helped, while lea's record has no recoveryHelpAllowed and so she may.
 */
async function open() {
  const school = await startSchool(["roy", "ana", "bob", "lea", "tom"]);
  const { send, context } = school;
  const classId = await school.openClass("roy", ["tom"]);
  // A pupil added without a pairing code.
  context.teacherClasses.get(classId)!.students.push({ playerId: "lea", playerName: "Léa", addedAt: "" });
  const issue = (playerId = "lea", adult = "roy", from = classId) =>
    send(adult, "classes/reset-code-request", { classId: from, playerId });
  // The request names no player, because a pupil without his recovery code cannot prove who he is.
  // The help code alone leads to the account.
  const redeem = (resetCode: unknown, accountToken = "") =>
    school.post("/api/account/redeem-reset-code", { resetCode, accountToken });
  return { ...school, classId, issue, redeem };
}

test("a help code works once, gives the pupil a new recovery code and authorises his device", async () => {
  const { issue, redeem, read, post, dataDir } = await open();
  expect(errorOf(await issue("tom"))).toBe(
    "403 Ce rattachement autorise le suivi et les devoirs, pas la récupération du compte.",
  );
  expect(errorOf(await issue("bob"))).toBe("403 Cet eleve n'est pas dans ta classe");
  expect(errorOf(await issue("lea", "tom"))).toBe("404 Classe introuvable");
  // The second request replaces the first code, and both count: 20 - 2 leaves 18. The three
  // refusals above cost nothing.
  const old = (await issue()).body;
  const { body: help } = await issue();
  expect(help).toMatchObject({ playerName: "Nom lea", remaining: 18 });
  expect(errorOf(await redeem(old["resetCode"]))).toBe("404 Code inconnu ou deja utilise");
  const typed = String(help["resetCode"]).toLowerCase().replace("-", " ");

  // A directory with the name of the temporary file makes the save fail. Once it is removed, the
  // same help code must work.
  const obstacle = join(dataDir, "rankings.json.tmp");
  mkdirSync(obstacle);
  expect(errorOf(await redeem(typed))).toBe(
    "503 Stockage temporairement indisponible. Réessaie avec le même code d'aide.",
  );
  rmdirSync(obstacle);

  // The requests run together, so the second meets a code that is marked as used but not yet
  // deleted. That is why it gets 410 and not 404.
  const replies = await Promise.all([redeem(typed, "new-tablet"), redeem(typed, "new-tablet")]);
  const { body } = replies.find(({ status }) => status === 200)!;
  expect(body).toMatchObject({ playerId: "lea", elo: 1000, rank: { label: "Bronze" }, profile: null });
  expect(replies.map(({ status }) => status).sort()).toEqual([200, 410]);
  expect(readFileSync(join(dataDir, "rankings.json"), "utf8")).not.toContain(body["newRecoveryCode"]);
  expect((await post("/api/account/recover", { recoveryCode: body["newRecoveryCode"] })).status).toBe(200);
  // The previous device keeps its access.
  for (const accountToken of ["new-tablet", "token-lea"])
    expect((await read("lea", "family/where-am-i", {}, accountToken)).status).toBe(200);
});

test("a help code expires after an hour, or when the pupil leaves the class", async () => {
  const { issue, redeem, send, classId, openFamily, context, skip } = await open();
  const late = (await issue()).body["resetCode"];
  // The extra millisecond is needed because a code is still valid at the exact moment of its
  // expiry.
  skip(60 * MINUTE + 1);
  expect(errorOf(await redeem(late))).toBe("410 Code expire. Demande a ton enseignant d'en generer un nouveau.");
  // The first refusal deleted the expired code, so now it is unknown.
  expect(errorOf(await redeem(late))).toBe("404 Code inconnu ou deja utilise");

  const lost = (await issue()).body["resetCode"];
  await send("roy", "classes/remove-student", { classId, playerId: "lea" });
  // The accents in "déjà" matter: this message comes from the check that the adult is still
  // responsible, whereas an unknown code is answered with "deja".
  expect(errorOf(await redeem(lost))).toBe("404 Code inconnu ou déjà utilisé");
  expect(context.teacherResetCodes.size).toBe(0);

  // Here lea stays in the family and it is the adult who leaves, which must cancel his code just
  // the same.
  const { familyId, inviteCode } = await openFamily("ana", []);
  await send("bob", "family/join", { inviteCode });
  context.teacherClasses.get(familyId)!.students.push({ playerId: "lea", playerName: "Léa", addedAt: "" });
  const parting = (await issue("lea", "bob", familyId)).body["resetCode"];
  await send("bob", "family/leave");
  expect(errorOf(await redeem(parting))).toBe("404 Code inconnu ou déjà utilisé");

  skip(MINUTE);
  const { remaining } = (await issue("lea", "ana", familyId)).body;
  expect(remaining).toBe(19);
  // One code was issued above and the loop adds 19, which makes 20. The next request is the first
  // over the quota. The code issued by bob does not count, because the quota belongs to each
  // adult.
  for (let i = 1; i < 20; i++) await issue("lea", "ana", familyId);
  expect((await issue("lea", "ana", familyId)).status).toBe(429);
  // A step of 31 days reaches another month from any starting date.
  skip(31 * 24 * 60 * MINUTE);
  expect((await issue("lea", "ana", familyId)).body["remaining"]).toBe(19);
});

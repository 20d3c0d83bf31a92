/*
 * Plays a whole contribution on the page, from the school tab to the result, against a simulated
 * service. `contribute` replaces `fetch`, opens the challenge and returns the list of sent
 * answers, which goes on filling while the test runs; `answer` types and submits. The service
 * keeps the count of solved exercises, so the page learns its position from the replies. The tests
 * cover a lost connection and the three ways in which a contribution can end.
 */
import { afterEach, expect, test, vi } from "vitest";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import type { ChallengeView, SchoolReply } from "../../../rules/academy/school/school-view.ts";
import { enter, press, shown, stored } from "../../session/academy.fixture.ts";
import { sampleReply } from "../school.fixture.ts";

// The replaced `fetch`, the open academy and the stored record all outlive a test and would
// otherwise affect the next one.
afterEach(() => {
  vi.restoreAllMocks();
  cleanupSpecialModes();
  localStorage.clear();
});

/**
 * `index` is the number of solved exercises, so the challenge is complete at 5. The prompts count
 * up from 2: the first is "2 × 7 = ?", the second "3 × 7 = ?". It expires in one hour, long after
 * the test has ended.
 */
const challenge = (index: number): ChallengeView => ({
  ...{ id: "work-1", schoolId: "school-1", kind: "raid", raidId: "bramble", raidRound: 3, level: "cm1" },
  ...{ index, completed: index === 5, expiresAt: Date.now() + 3_600_000 },
  questions: Array.from({ length: 5 }, (_, i) => ({
    ...{ id: `q${i}`, prompt: `${i + 2} × 7 = ?`, operation: "multiplication", isStory: false, clue: "", choices: [] },
  })),
});

type Sent = Record<string, unknown>;

/** Simulates the service. Without a result from `marks` the request fails. */
async function contribute(marks: (sent: Sent, reply: SchoolReply) => Partial<SchoolReply> | undefined) {
  const sent: Sent[] = [];
  let solved = 0;
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address, init) => {
    // Requests to other addresses get a plain success and are not recorded, so `sent` holds
    // nothing but academy requests.
    if (!String(address).includes("/api/academy/")) return Response.json({ ok: true });
    // Built from the stored room, so that the reply fits the owner of the record on this device.
    const reply = { ...sampleReply(stored().academyRoom), challenge: challenge(solved) };
    // A request without a body only reads the current state and does not count as an answer.
    if (!init?.body) return Response.json(reply);
    const body: Sent = JSON.parse(String(init.body));
    // Recorded before the result is known, so that an answer whose reply is lost is in the list as
    // well.
    sent.push(body);
    const mark = marks(body, reply);
    // `fetch` reports a broken connection with a TypeError, so the page takes the same path as
    // without a network.
    if (!mark) throw new TypeError("Failed to fetch");
    // Counted before the reply is built: after the first right answer it already carries index 1.
    // `mark` is spread last and can replace any part of the reply.
    if (mark.correct) solved++;
    return Response.json({ ...reply, challenge: challenge(solved), completed: solved === 5, ...mark });
  });
  enter();
  await press("École");
  // The button appears only after the school has loaded, so pressing is repeated until it
  // succeeds.
  await vi.waitFor(() => press("Reprendre ma contribution"));
  return sent;
}

async function answer(text: string): Promise<void> {
  document.querySelector<HTMLInputElement>("#academyAnswer")!.value = text;
  await press("Valider");
  // A disabled button means that a request is still running. The wait also ends when the button is
  // no longer there.
  await vi.waitFor(() => expect(document.querySelector("#app .validate-btn:disabled")).toBeNull());
}

test("an unconfirmed answer is repeated unchanged, and only numbers are sent", async () => {
  let isOnline = true;
  const sent = await contribute(({ answer }) =>
    isOnline ? { correct: answer === "14", explanation: "2 × 7 = 14." } : undefined,
  );
  // The last text looks like a fraction but has no value. All three are stopped on the page, as
  // the empty list below confirms.
  for (const text of ["", "abc", "1/0"]) {
    await answer(text);
    expect(shown()).toContain("Entre un nombre, par exemple 12, 2,5 ou 1/2.");
  }
  expect(sent).toEqual([]);
  // A wrong answer is still a confirmed one. It leaves nothing pending, so the next answer may
  // differ.
  await answer("13");
  expect(shown()).toContain("2 × 7 = 14. Réessaie pour valider l’étape.");
  isOnline = false;
  await answer("14");
  expect(shown()).toContain("L’envoi précédent attend une confirmation.");
  isOnline = true;
  // The player types 15, but the unconfirmed 14 goes out again and is marked as right.
  await answer("15");
  expect(shown()).toContain("Bien joué !");
  expect(sent.map(({ answer }) => answer)).toEqual(["13", "14", "14"]);
  // The whole body must be equal, not just the answer, so that the service can recognise the
  // repetition.
  expect(sent[2]).toEqual(sent[1]);
  await press("Exercice suivant");
  expect(shown()).toContain("3 × 7 = ?");
  // Leaving and returning must lead to the second exercise again, because the first is already
  // counted.
  await press("Revenir à mon école");
  await press("Reprendre ma contribution");
  expect(shown()).toContain("3 × 7 = ?");
});

test.each<[end: string, reply: (school: SchoolReply) => Partial<SchoolReply>, summary: string]>([
  ["in time", () => ({}), "Le gardien de la grande forêt : contribution enregistrée !"],
  ["too late", () => ({ alreadyDefeated: true }), "Le gardien de la grande forêt : votre épreuve est validée."],
  [
    "with the victory",
    ({ school }) => {
      // A victory is recognised by the higher number in the school; the reply has no separate sign
      // for it.
      school!.raids.bramble.victories++;
      return { school };
    },
    "Le gardien de la grande forêt : une victoire pour votre école !",
  ],
])("five exercises, finished %s", async (_, reply, summary) => {
  let answers = 0;
  // The special ending is added to the fifth reply only. Before that the expression is false, and
  // spreading false adds nothing.
  await contribute((_, school) => ({ correct: true, ...(++answers === 5 && reply(school)) }));
  for (let i = 0; i < 5; i++) {
    // There is no next exercise before the first answer, and after the fifth the result appears
    // without this button.
    if (i) await press("Exercice suivant");
    // The text does not matter here, since the simulated service marks every answer as right. It
    // only has to be a number to be sent.
    await answer("1");
  }
  expect(shown()).toContain(summary);
  await press("Retour à l’école");
  expect(document.querySelector("[data-academy-dock=school][aria-pressed=true]")).not.toBeNull();
});

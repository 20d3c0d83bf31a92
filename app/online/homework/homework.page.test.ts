/*
 * Plays homework from its card to its submitted result against a simulated server. Launching a
 * game puts a context in the shared game state, submitting consumes it, and polling refreshes the
 * list that the cards read. Tests steer the answers through `server` and inspect the submitted
 * bodies in `sent`. Storage, page and server are set afresh before each test, but the modules and
 * their memory live on, so the clean-up afterwards matters.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../core/screen/page-listeners.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { answers } from "../../game/results/finished-game.fixture.ts";
import { lancerRetryErreurs } from "../../game/setup/revision.ts";
import { renderApplicationHome } from "../../home/pages/homes.ts";
import type { StudentHomework } from "../../rules/replies/class-replies.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import "../../modes/exercises/long-division.ts";
import "../../modes/exercises/number-games.ts";
import "./asking.ts";
import { describeHomework, renderHomeworkCards } from "./cards.ts";
import { _pendingHomeworks } from "./pending.ts";
import { lancerDevoir, rejouerDevoirEnCours, soumettreResultatDevoir } from "./playing.ts";
import { checkPendingHomeworks } from "./polling.ts";
import { sendKeptHomework } from "./sending.ts";

/**
 * One of three games is played, so a single unsent result must show as 2/3. The deadline lies far
 * ahead because `homeworkCount` returns "" once it has passed. Tests spread their changes over
 * this object.
 */
const homework: StudentHomework = {
  ...{ id: "hw1", className: "CM1 B", title: "Devoir", operation: "multiplication", niveau: "cm1", style: "normal" },
  ...{ minParties: 3, deadline: "2126-03-14T18:00:00", createdAt: "2026-03-07T18:00:00", sourceType: "school" },
  ...{ sourceLabel: "", completed: false, partiesCount: 1, bestScore: 0 },
};

/**
 * Switches the device to another player. Only storage is replaced: the homework list and the game
 * context stay in memory, which lets tests check that these are refused to the wrong player.
 */
function become(playerId: string): void {
  localStorage.clear();
  const data = loadData();
  Object.assign(data.profile, { playerId, accountToken: playerId.repeat(3), teacherClassLevel: "cm1" });
  Object.assign(data.settings, { rgpdConsent: true, onlineAgeConfirmed: true, userType: "eleve" });
  saveData(data);
}

/** The simulated server's answers by path. `gate` delays all of them, or makes them fail. */
const server = { replies: {} as Record<string, object>, gate: Promise.resolve() };
/**
 * Bodies of submissions only, including those that the server then refuses or that fail on the
 * way.
 */
let sent: Record<string, unknown>[] = [];

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  become("player_aaaaaaaaaaaa");
  sent = [];
  server.gate = Promise.resolve();
  server.replies = { "/api/homework/student": { homeworks: [homework] } };
  // The body is recorded before the gate is awaited, so failed attempts count too. A rejected gate
  // makes the call throw like a lost connection, while a path without a reply gives status 500.
  // Account sync is the exception and gets 200, so it needs no entry in `replies`.
  vi.spyOn(window, "fetch").mockImplementation(async (address, { body } = {}) => {
    const { pathname } = new URL(String(address));
    if (pathname === "/api/homework/submit") sent.push(JSON.parse(String(body)));
    await server.gate;
    const reply = server.replies[pathname];
    return new Response(JSON.stringify(reply ? { ok: true, ...reply } : { error: "Absent" }), {
      status: reply || pathname === "/api/account/sync" ? 200 : 500,
    });
  });
});
afterEach(() => {
  // Clears the homework context and the replay context, which would otherwise reach the next test
  // through the shared state.
  cleanupSpecialModes();
  vi.restoreAllMocks();
});

// Generic titles in several languages give way to the name of the game, while a title with content
// of its own stays. The style "calme" has no label, so those rows show the number of games, in
// plural and singular.
test.each([
  ["Devoir de calcul", {}, "Multiplication • CM1", "20 questions à faire"],
  ["Calculation homework", {}, "Multiplication • CM1", "20 questions à faire"],
  ["计算作业", {}, "Multiplication • CM1", "20 questions à faire"],
  ["Calculs", {}, "Calculs", "Multiplication • CM1 • 20 questions"],
  ["", { style: "calme" }, "Multiplication • CM1", "3 parties à faire"],
  ["", { style: "calme", minParties: 1 }, "Multiplication • CM1", "1 partie à faire"],
  ["Devoirs de mars", {}, "Devoirs de mars", "Multiplication • CM1 • 20 questions"],
  ["Tables", { operation: "division_posee", style: "vies" }, "Tables", "Division posée • CM1 • 3 vies"],
])("the card of “%s” %j says what to do", (title, change, shown, task) => {
  expect(describeHomework({ ...homework, title, ...change })).toMatchObject({ title: shown, task });
});

// "survival" is not among the activity styles, so that row needs the styles of ordinary games.
// "constructor" exists on every plain object and would pass for an activity if the lookup did not
// ask for own properties.
test.each([
  ["multiplication", "cm1", "normal", true],
  // Levels above the pupil's class are allowed.
  ["derivee", "1ere", "survival", true],
  ["suite_logique", "terminale", "vies", true],
  ["equations", "6eme", "expert", true],
  ["calcul_enchaine", "6eme", "examen", true],
  ["division_posee", "3eme", "normal", true],
  ["division_posee", "ce1", "normal", false],
  ["division_posee", "cm1", "examen", false],
  ["derivee", "cm1", "normal", false],
  ["constructor", "cm1", "normal", false],
])("%s in %s, %s: playable %s, and it counts once", async (operation, niveau, style, isPlayable) => {
  server.replies["/api/homework/submit"] = { completed: false, partiesCount: 1, minParties: 3 };
  lancerDevoir("hw1", operation, niveau, style);
  expect(document.querySelector(".answer-input") !== null).toBe(isPlayable);
  expect(document.body.innerText.includes("une configuration indisponible")).toBe(!isPlayable);
  // The first call removes the context before it sends, so the second finds none and sends
  // nothing. Unplayable homework never sets a context, hence the empty list.
  await soumettreResultatDevoir(operation, niveau, style, 70, 12, 20);
  await soumettreResultatDevoir(operation, niveau, style, 70, 12, 20);
  expect(sent.map(({ homeworkId, correctes }) => [homeworkId, correctes])).toEqual(isPlayable ? [["hw1", 12]] : []);
});

// Each row fails a different check: the game differs from the context, a total of 0 is no result,
// the player has changed, or the clean-up has removed the context.
test.each([
  ["another game was played", () => soumettreResultatDevoir("addition", "cm1", "normal", 10, 1, 2)],
  ["no question was answered", () => soumettreResultatDevoir("multiplication", "cm1", "normal", 0, 0, 0)],
  [
    "another child uses the device",
    () => {
      become("player_bbbbbbbbbbbb");
      return soumettreResultatDevoir("multiplication", "cm1", "normal", 10, 1, 2);
    },
  ],
  [
    "the pupil has left the game",
    () => {
      cleanupSpecialModes();
      return soumettreResultatDevoir("multiplication", "cm1", "normal", 10, 1, 2);
    },
  ],
])("nothing is sent when %s", async (_, finish) => {
  lancerDevoir("hw1", "multiplication", "cm1", "normal");
  await finish();
  expect(sent).toEqual([]);
  // The replay context is set only after all checks have passed, so a refused result cannot be
  // replayed as homework either.
  expect(rejouerDevoirEnCours()).toBe(false);
});

// Repeating errors must keep the replay context through several rounds. Starting another game
// drops it, and repeating that game's errors must not bring it back.
test.each([
  ["the errors of this game", true, () => {}],
  ["another game", false, () => choisirStyle("normal")],
  ["the errors of another game", false, () => choisirStyle("normal") && lancerRetryErreurs()],
  ["another child", false, () => become("player_bbbbbbbbbbbb")],
])("homework goes on after its errors and %s: %s", async (_, goesOn, meanwhile) => {
  server.replies["/api/homework/submit"] = { completed: false, partiesCount: 1, minParties: 3 };
  lancerDevoir("hw1", "multiplication", "cm1", "normal");
  // Two wrong answers out of 20 give a repeat game of 2 questions. One of those is wrong again,
  // which leaves an error for the second round.
  state.resultats = answers(20, [3, 7]);
  await soumettreResultatDevoir("multiplication", "cm1", "normal", 70, 18, 20);
  // Repeats all errors, then the remaining ones of one operation.
  expect([lancerRetryErreurs(), state.totalQuestions]).toEqual([true, 2]);
  state.resultats = answers(2, [1]);
  expect(lancerRetryErreurs("multiplication")).toBe(true);
  meanwhile();
  expect(rejouerDevoirEnCours()).toBe(goesOn);
});

test("an unsent result is sent as soon as the server answers, and finished homework earns one chest and ends", async () => {
  const play = () => soumettreResultatDevoir("multiplication", "cm1", "normal", 70, 12, 20);
  // Loads the list first, since the card and the counter can only add unsent games to homework
  // they know.
  await checkPendingHomeworks();
  lancerDevoir("hw1", "multiplication", "cm1", "normal");
  // No reply is set for submissions yet, so this gets status 500 and the result stays on the
  // device.
  await play();
  expect(document.querySelector("#onlineToast")?.textContent).toContain("gardé sur cet appareil");
  // Games that were not sent yet count on the card too.
  const shown = () => [_pendingHomeworks()[0]!.partiesCount, page.homeworkCount!()];
  expect(shown()).toEqual([2, "📚 Devoir : 2/3 parties jouées"]);
  // A server error does not count as unreachable: the player cannot solve it by waiting for his network.
  expect(await sendKeptHomework("player_aaaaaaaaaaaa")).toBe(true);
  server.gate = Promise.reject(new TypeError("Failed to fetch"));
  expect(await sendKeptHomework("player_aaaaaaaaaaaa")).toBe(false);
  server.gate = Promise.resolve();
  // Failed attempts must not store the result again: one game from the server and one waiting
  // still make 2.
  expect(shown()[0]).toBe(2);
  expect(rejouerDevoirEnCours()).toBe(true);

  server.replies["/api/homework/submit"] = { completed: true, partiesCount: 3, minParties: 3 };
  // Before the tablet is handed on, a request that is already running is waited for, not repeated.
  const leaving = [checkPendingHomeworks(), sendKeptHomework("player_aaaaaaaaaaaa")];
  expect((await Promise.all(leaving))[1]).toBe(true);
  await checkPendingHomeworks();
  // The server recognises the repeated result by its game id.
  expect(new Set(sent.map(({ gameId, score }) => `${gameId} ${score}`)).size).toBe(1);
  // One submission came from the game, two from the failed attempts to send it again, and one from
  // the two calls that ran together. The later poll adds none.
  expect(sent).toHaveLength(4);
  expect(loadData().settings.bonusChestsEarnedToday).toBe(1);
  await play();
  // The server has reported the homework as completed, so there is nothing left to replay.
  expect(rejouerDevoirEnCours()).toBe(false);
  expect(state._homeworkContext).toBe(null);

  // For unfinished homework, the number of remaining games is on the results page only, without a toast.
  document.querySelector("#onlineToast")!.remove();
  server.replies["/api/homework/submit"] = { completed: false, partiesCount: 1, minParties: 3 };
  lancerDevoir("hw2", "multiplication", "cm1", "normal");
  await play();
  expect(document.querySelector("#onlineToast")).toBe(null);
});

test("a pupil without a teacher or parent is told so only if the server has confirmed it", async () => {
  const app = document.getElementById("app")!;
  const press = (selector: string) => app.querySelector<HTMLElement>(selector)!.click();
  app.innerHTML = page.renderDemandeExerciceCard!().markup;
  // Fails just the next request. The retry below reaches the simulated server again.
  vi.mocked(fetch).mockRejectedValueOnce(new TypeError("Failed to fetch"));
  press(".card");
  await expect.poll(() => app.innerText).toMatch(/Erreur réseau\s+Réessayer/);
  // Empty lists are a confirmed answer, unlike the failed request before, so only now may the
  // pupil be told that there is nobody to ask.
  server.replies["/api/family/where-am-i"] = { families: [], classes: [] };
  press(".validate-btn");
  await expect.poll(() => app.innerText).toContain("encore personne à qui demander");
});

test("new homework is announced to a screen reader and leaves the focus where it is", async () => {
  // Added before the home is rendered, because `+=` rebuilds the whole body and would discard
  // elements already in use.
  document.body.innerHTML += '<div id="sr-announcer" role="status"></div>';
  renderApplicationHome();
  const button = [...document.querySelectorAll("button")].find(({ innerText }) => innerText === "Tous les défis")!;
  button.focus();
  server.replies["/api/homework/student"] = { homeworks: [{ ...homework, id: "hw3", operation: "addition" }] };
  await checkPendingHomeworks();
  expect(document.querySelector("#app .spotlight")!.textContent).toContain("Addition • CM1");
  expect((document.activeElement as HTMLElement).innerText).toBe("Tous les défis");
  const heard = () => document.getElementById("sr-announcer")!.textContent;
  await expect.poll(heard).toBe("Devoir à faire : Addition • CM1");
});

test("the next child on the device sees none of the homework, even after a late answer", async () => {
  server.replies["/api/homework/student"] = { homeworks: [{ ...homework, id: "hw2" }] };
  expect(await checkPendingHomeworks()).toBe(true);
  expect(renderHomeworkCards().markup).toContain("Multiplication • CM1");
  let open = () => {};
  // Holds the answer back until `open` is called, so the player can change while the request is
  // running.
  server.gate = new Promise((resolve) => {
    open = resolve;
  });
  const late = checkPendingHomeworks();
  become("player_bbbbbbbbbbbb");
  // Empty at once, before the late answer: the list still belongs to the first player, and its
  // owner is compared with the current one.
  expect(_pendingHomeworks()).toEqual([]);
  open();
  // The late answer belongs to the first player, so it must neither count as a success nor fill
  // the second player's cards.
  expect(await late).toBe(false);
  expect(renderHomeworkCards().markup).toBe("");
});

/*
 * Runs the end of a classic game in a test page, from the last answer to saving, results, chest
 * and sending. The imported modules register their functions on `page`, and the tests call them
 * through it. A test either plays through the answer field or lets `finish` prepare a played game
 * before `end`. It then looks at the stored data, the document and the `send` mocks, which stand
 * in for the network.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AttemptReply, GameRules } from "../../core/activity.ts";
import { chooseGame, type GameState, live, state } from "../../core/game-state.ts";
import { createAccountToken } from "../../core/record/ids-dates.ts";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { startVoiceAnswerCapture } from "../../core/screen/voice.ts";
import "../area.ts";
import { _supprimerGardesPartie } from "../play/guards.ts";
import { resetGame } from "../play/start.ts";
import { answers } from "./finished-game.fixture.ts";
import { retryOfUnsavedGame } from "./unsaved-games.ts";

/**
 * Taken after the imports have filled `page`, so the cleanup can tell the registered functions
 * from those a test has added, such as `menuPrincipal`.
 */
const steps = { ...page };
const before = { ...state };
const send = { shared: vi.fn(), presence: vi.fn(async () => {}), solo: vi.fn(), homework: vi.fn(), sync: vi.fn() };

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  // Stores a profile at once, so that later loads in the same test find the same player.
  saveData(loadData());
  Object.assign(page, {
    submitSharedScore: send.shared,
    sendRoomPresence: send.presence,
    submitSoloScore: send.solo,
    soumettreResultatDevoir: send.homework,
    syncAccountInBackground: send.sync,
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  for (const mock of Object.values(send)) mock.mockClear();
  // Assigning the old values back cannot remove new keys, so keys added during a test are deleted
  // first, here and in `state`.
  for (const name of Object.keys(page) as (keyof typeof page)[]) if (!(name in steps)) delete page[name];
  for (const name of Object.keys(state) as (keyof GameState)[]) if (!(name in before)) delete state[name];
  Object.assign(state, before);
  localStorage.clear();
});

const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector)!;
const end = () => page.afficherResultats!();

/** A game whose last question has just been answered. */
function finish(changes: Partial<GameState> = {}): void {
  // The reset comes first, so that the values assigned afterwards survive it.
  resetGame("normal", 20);
  Object.assign(state, { niveau: "cm1", operation: "multiplication", score: 100, resultats: answers(20) }, changes);
  const { playerId, accountToken } = loadData().profile;
  // Set after `changes`, so an owner passed in there is overwritten. A test that needs another
  // owner must set it after this call.
  state._classicOwner = { playerId, accountToken };
}

const press = (key: string) =>
  (document.activeElement ?? document.body).dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true }));
/**
 * The key press and the click together take the game past one question, so `state.questionTexte`
 * then holds the next one. -1 can never be the result of these multiplications.
 */
function answer(right: boolean): void {
  one<HTMLInputElement>("#answerInput").value = right ? String(state.reponseCorrecte) : "-1";
  press("Enter");
  one(".validate-btn").click();
}

test("the three errors of a game are asked again, and nothing is earned twice", () => {
  chooseGame("cm1", "multiplication");
  page.choisirStyle!("normal");
  const missed: string[] = [];
  for (let n = 1; n <= 20; n++) {
    // The last question is among the errors, so an error made just before the game ends must be
    // kept as well. Three errors leave the 17 right answers expected below.
    const wrong = [4, 11, 20].includes(n);
    if (wrong) missed.push(state.questionTexte);
    answer(!wrong);
  }
  const saved = loadData();
  expect([saved.historique.length, saved.historique[0]!.correctes, saved.stats.xp > 0]).toEqual([1, 17, true]);

  one(".reward").remove();
  one(".results > .network-actions button").click();
  const asked: string[] = [];
  for (let n = 1; n <= 3; n++) {
    asked.push(state.questionTexte);
    answer(true);
  }
  expect(asked).toEqual(missed);
  expect(one(".results .results-right").textContent).toBe("3/3");
  expect(one(".results .earned-line")).toBeNull();
  // Ending the repeated questions once more must not change anything either: history, experience
  // and the rest stay equal to the snapshot from the first game.
  end();
  expect(loadData()).toEqual(saved);
  expect(send.solo).toHaveBeenCalledOnce();
});

test("after the storage was full, repeating the save stores the game once", () => {
  finish();
  const storage = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  end();
  expect(one("h1").textContent).toBe("Enregistrement à réessayer");
  // Storage still refuses, so this second try fails too. Nothing may be sent before the game is
  // stored, which is why the solo score has no calls yet.
  one(".validate-btn").click();
  expect([loadData().historique.length, send.solo.mock.calls.length]).toEqual([0, 0]);

  storage.mockRestore();
  const retry = one(".validate-btn");
  retry.click();
  const { historique, stats } = loadData();
  expect([historique.length, stats.xp > 0, one(".results") !== null]).toEqual([1, true, true]);
  // Puts the used button back to imitate a late second click. Neither this click nor another `end`
  // may store or send the game again.
  document.body.append(retry);
  retry.click();
  end();
  expect(loadData()).toMatchObject({ historique, stats });
  expect(send.solo).toHaveBeenCalledOnce();
});

test("leaving an unsaved game asks first, and the game can still be saved after the next one has begun", async () => {
  const home = vi.fn();
  page.menuPrincipal = home;
  finish({ operation: "multiplication" });
  const storage = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  end();
  // Each row has the button to press in the dialog and how often the menu has been opened by then:
  // cancelling keeps the player here, confirming leaves.
  for (const [answer, left] of [
    [".quit-modal-cancel", 0],
    [".quit-modal-confirm", 1],
  ] as const) {
    one(".hero-home-btn").click();
    one(answer).click();
    // Lets the pending promises of the dialog finish before the calls are counted.
    await new Promise((resolve) => setTimeout(resolve));
    expect(home).toHaveBeenCalledTimes(left);
  }

  storage.mockRestore();
  page.choisirStyle!("normal");
  // Removes the guards of the newly started game, so that only the unsaved one can still object to
  // closing the page.
  _supprimerGardesPartie();
  // `dispatchEvent` returns false once a listener has called `preventDefault`, so false means that
  // the browser would ask before closing.
  const mayClose = () => window.dispatchEvent(new Event("beforeunload", { cancelable: true }));
  expect(mayClose()).toBe(false);
  const data = loadData();
  const somebodyElse = { ...data, profile: { ...data.profile, playerId: "player_next" } };
  // The unsaved game is offered only to the player it belongs to, and asking for somebody else
  // must not discard it.
  expect(retryOfUnsavedGame(somebodyElse)).toBeUndefined();
  retryOfUnsavedGame(data)!();
  expect(loadData().historique).toMatchObject([{ operation: "multiplication", total: 20 }]);
  expect([retryOfUnsavedGame(data), mayClose()]).toEqual([undefined, true]);
});

const playedFor = (game: GameRules) => ({ activity: { name: "match", leave: () => true, game } });

// An activity with its own `end` takes over completely: it is told once despite two calls, and no
// classic results are stored or shown.
test("a late key press does not save a game that its activity has already ended", () => {
  const own = vi.fn();
  finish(playedFor({ end: own }));
  end();
  end();
  expect(own).toHaveBeenCalledOnce();
  expect([loadData().historique.length, one(".results")]).toEqual([0, null]);
});

// The ranked points depend on the level: 180 becomes 18, 150 becomes 180, and 25 becomes 13, which
// is half of it rounded up. The second row also shows that a friend challenge still sends a solo
// score, unlike the classroom round in the next test.
test.each([
  ["ce1", 180, null, 18],
  ["concours", 150, "friend-challenge", 180],
  ["inconnu", 25, null, 13],
])("a %s game of %i points in round %s ranks with %i", (niveau, score, sharedRoundId, points) => {
  finish({ niveau, score, sharedRoundId });
  end();
  expect(send.solo).toHaveBeenCalledExactlyOnceWith(expect.anything(), points, niveau);
});

test("what is sent after a classroom round and a daily practice", () => {
  finish({ sharedRoundId: "round-7", score: 60 });
  end();
  expect(send.solo).not.toHaveBeenCalled();
  expect(send.presence).toHaveBeenCalledExactlyOnceWith(expect.anything(), "finished_round", { lastScore: 60 });
  // The mark contains the player as well as the round, so another player on the same device is not
  // taken for someone who has already submitted.
  expect(live._classroomSubmittedRoundId).toBe(`${loadData().profile.playerId}::round-7`);

  for (const mock of Object.values(send)) mock.mockClear();
  // Changes the data it is given. The last check finds the value in storage, so the hook has to
  // run before the write.
  const beforeSave = vi.fn((data: SavedData) => {
    data.profile.dailyPractice = "a";
  });
  finish(playedFor({ isPrivate: true, beforeSave, facts: () => ({ allowChallengeProgress: false }) }));
  end();
  // A private game sends no score, presence or homework, but its data is still synchronised with
  // the account.
  expect([send.shared, send.presence, send.solo, send.homework].flatMap((mock) => mock.mock.calls)).toEqual([]);
  expect(send.sync).toHaveBeenCalledOnce();
  expect(loadData().historique.at(-1)).toMatchObject({ allowChallengeProgress: false });
  expect(loadData().profile.dailyPractice).toBe("a");
});

test("an attempt in a competition is sent once, and the reply is added to the page", async () => {
  const replies: ((value: AttemptReply) => void)[] = [];
  // Each reply stays open until the test resolves it, so the page can be examined before and after
  // it arrives.
  const send = () => new Promise<AttemptReply>((resolve) => replies.push(resolve));
  const back = vi.fn();
  const shown = () => one("#attemptAnswer").textContent;
  for (const attemptsLeft of [2, 1]) {
    finish(playedFor({ attempt: { competition: "schools", send, back } }));
    end();
    end();
    // With 2 and then 1 attempts left, 3 − `attemptsLeft` gives 1 and then 2 sends, one for each
    // game although `end` ran twice.
    expect([replies.length, shown()]).toEqual([3 - attemptsLeft, ""]);
    replies.at(-1)!({ ok: true, bestScore: 100, attemptsLeft });
    await vi.waitFor(() => expect(shown()).toContain(`Essais restants : ${attemptsLeft}`));
    one("#attemptButton button").click();
  }
  expect(back).toHaveBeenCalledTimes(2);
  finish();
  end();
  // The reply to the previous attempt must not reappear on the next results page.
  expect(shown()).toBe("");
});

test("the chest opens once above the results, and only the player who earned it gets the cards", async () => {
  const overlays = () => document.querySelectorAll(".reward").length;
  finish();
  end();
  end();
  // Ending twice gives one chest, and the daily quota counts its three cards only once.
  expect([overlays(), loadData().profile.cards]).toEqual([
    1,
    expect.objectContaining({ dailyQuota: { date: expect.anything(), count: 3 } }),
  ]);
  one("#chestCollectBtn").click();
  await vi.waitFor(() => expect(one("#cardDropTitle")).not.toBeNull());
  one(".reward .validate-btn").click();
  await vi.waitFor(() => expect(overlays()).toBe(0));

  finish({ operation: "addition" });
  end();
  const data = loadData();
  // The token changes between earning and opening the chest. The player id stays the same, yet
  // this already counts as another account: the chest closes without handing out cards.
  data.profile.accountToken = createAccountToken();
  saveData(data);
  one("#chestCollectBtn").click();
  await vi.waitFor(() => expect(overlays()).toBe(0));
  // Gives late work the chance to write something before the data is compared.
  await new Promise((resolve) => setTimeout(resolve));
  expect([overlays(), loadData()]).toEqual([0, data]);
});

test("the game of a previous player is not saved for the current one", () => {
  page.menuPrincipal = vi.fn();
  finish({ _classicOwner: null });
  // Must follow `finish`, which sets the current profile as the owner.
  state._classicOwner = { playerId: "player_before", accountToken: "" };
  end();
  expect(page.menuPrincipal).toHaveBeenCalledExactlyOnceWith({ notice: expect.stringContaining("Le profil a changé") });
  expect(loadData().historique).toEqual([]);
});

test.each([
  ["the clock ends the game", () => end()],
  [
    "the player leaves it",
    async () => {
      // The promise only settles after the dialog is answered, so it is kept here and awaited
      // after the click. Awaiting it at once would block the test.
      const left = page.quitterPartieSolo!();
      one(".quit-modal-confirm").click();
      await left;
    },
  ],
])("speech after %s does not count as an answer", async (_, over) => {
  const platform = globalThis as unknown as { webkitSpeechRecognition: { prototype: SpeechEar } };
  let ear: SpeechEar | undefined;
  vi.spyOn(platform.webkitSpeechRecognition.prototype, "start").mockImplementation(function (this: SpeechEar) {
    // Keeps the recogniser that the game has created, so that the test can deliver speech to it
    // after the game is over.
    ear = this;
  });
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockResolvedValue(new MediaStream());
  const data = loadData();
  data.settings.rgpdConsent = true;
  saveData(data);
  Object.assign(state, { niveau: "cm1", operation: "multiplication" });
  page.choisirStyle!("contre_montre");
  await startVoiceAnswerCapture();
  await over();
  // Imitates the browser's event: a list of results, each a list of alternatives with an `isFinal`
  // flag. If listening had never started, `ear` would be undefined and this line would throw, so
  // the test cannot pass by accident.
  ear!.onresult?.({ resultIndex: 0, results: [Object.assign([{ transcript: "vingt" }], { isFinal: true })] });
  expect([state.resultats.length, one(".tfx-feedback")]).toEqual([0, null]);
});

interface SpeechEar {
  start(): void;
  onresult: ((event: object) => void) | null;
}

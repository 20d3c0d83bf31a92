/*
 * Plays whole climbs and practices in a real browser page, by pressing buttons and giving answers,
 * then compares the screen, the shared game state and the saved record. Each test starts from an
 * empty page and a fresh record in localStorage. The server is replaced by a fake client on
 * `page`, so a test decides when a reply arrives. Just the performance clock is frozen; setTimeout
 * stays real, which the waiting steps need.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { RECORDS } from "../../../tests/records.ts";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import { menuStyle } from "../../game/setup/solo-setup.ts";
import { answer, press, shown } from "../guidance/classic-player.fixture.ts";
import "./ascension-menu.ts";

/**
 * A function, so that each check reads the record again after the game has changed it.
 */
const games = () => loadData().historique;
/**
 * `contreMontreFin` is the moment the time runs out, in milliseconds on the performance clock. As
 * that clock is frozen, only the game's own bonuses and penalties change the result.
 */
const secondsLeft = () => Math.round((state.contreMontreFin - performance.now()) / 1000);
/** Ends the game as if the time had run out. */
const end = () => page.afficherResultats!();

beforeEach(() => {
  // The clock stands still, because typing can be slow on a slow machine.
  vi.useFakeTimers({ toFake: ["performance"] });
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  localStorage.setItem("tallyfox_data", JSON.stringify(RECORDS.fresh(new Date())));
  // `page` is shared by all tests in this file, so a fake client left by one of them would bring
  // the ranking into the next.
  delete page.RoomClient;
});

test("the climb can be chosen as a style, changes its level after five answers, and recommends practice", async () => {
  // The climb must ignore this choice: it starts at ce1 with mixed operations, as checked below.
  Object.assign(state, { niveau: "cm1", operation: "addition" });
  menuStyle();
  document.querySelector<HTMLElement>("[data-solo-style='ascension']")!.click();
  await press(/Lancer/);
  state._chestShown = true;
  expect([state.niveau, state.operation, secondsLeft()]).toEqual(["ce1", "melange", 60]);
  const start = state.contreMontreFin;
  await answer(4, 5);
  // Four right answers add 3 seconds each and the wrong one takes 5 away: 12 - 5 = 7 seconds more.
  // The level rises after five answers even though one was wrong.
  expect([state.niveau, (state.contreMontreFin - start) / 1000]).toEqual(["ce2", 4 * 3 - 5]);
  await answer(7, 7);
  end();

  // Twelve answers are two full levels of five and two answers in the third, cm1, which has index
  // 2.
  expect(games()).toMatchObject([{ style: "ascension", niveau: "cm1", total: 12, _ascensionMaxLevelIdx: 2 }]);
  const badges = loadData().badges.map(({ id }) => id);
  expect(badges).toEqual(expect.arrayContaining(["ascension_premier_pas", "ascension_cycle2"]));
  expect(badges).not.toContain("ascension_cycle3");
  await press(/S’entraîner pour repartir/);
  // The one error was among the first five answers, so ce1 is the level to practise.
  expect([state.niveau, state.style, state.totalQuestions]).toEqual(["ce1", "calme", 10]);
});

test("the last level ends the climb", async () => {
  page.lancerAscension!();
  state._chestShown = true;
  // end() is not called here: the sixtieth answer has to finish the climb by itself.
  await answer(60, 60);
  expect(shown()).toContain("Sommet atteint !");
  expect(games()).toMatchObject([{ niveau: "concours", total: 60, _ascensionConcoursDone: true }]);
  expect(loadData().badges.map(({ id }) => id)).toContain("ascension_prodige");
  expect(shown()).not.toContain("Prépare ta prochaine ascension");
});

test("a climb that could not be saved shows a message, and counts once after a later save", async () => {
  page.lancerAscension!();
  state._chestShown = true;
  await answer(2, 2);
  // Storage starts to refuse only now, after the answers, so it is the saving of the result that
  // fails. The trophies must wait until a save has worked.
  const refuse = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  end();
  expect(shown()).toContain("son enregistrement sur cet appareil a échoué");
  expect(shown()).not.toContain("trophées");
  refuse.mockRestore();
  await press(/Réessayer l’enregistrement/);
  // One entry proves that the second attempt did not add the same climb twice.
  expect(games().length).toBe(1);
  expect(shown()).toContain("Nouveaux trophées");
});

test("the rank is shown when it arrives, but never over the next game", async () => {
  const data = loadData();
  saveData({ ...data, settings: { ...data.settings, offlineMode: false } });
  const submitAscensionScore = vi.fn(async () => ({ ok: true, weeklyRank: 12, allTimeRank: 40 }));
  // Holds the function that releases each ranking request, so the reply comes exactly when the
  // test wants it.
  const answers: (() => void)[] = [];
  // The same playerId as in the saved profile makes this row the player's own, marked "(vous)".
  // The tags in the name must appear as plain text.
  const rankings = [{ playerId: data.profile.playerId, playerName: "<b>Nina</b>", score: 90, maxLevelLabel: "CE1" }];
  const fetchAscensionRankings = () => new Promise((resolve) => answers.push(() => resolve({ rankings })));
  page.RoomClient = { submitAscensionScore, fetchAscensionRankings } as never;
  page.ensureOnlinePseudo = () => "Nina7";

  const climb = async () => {
    // Emptied in place, because the fake client keeps adding to this same array. `answers[0]` is
    // then the request of the latest climb.
    answers.length = 0;
    page.lancerAscension!();
    state._chestShown = true;
    // Three right out of four is 75 % accuracy, and fewer than five answers leave the climb at
    // index 0, CE1.
    await answer(3, 4);
    end();
    await vi.waitFor(() => expect(answers).toHaveLength(1));
  };
  await climb();
  const { score } = games().at(-1)!;
  expect(submitAscensionScore).toHaveBeenCalledWith(
    expect.any(String),
    expect.objectContaining({ score, accuracy: 75, maxLevelIdx: 0, maxLevelLabel: "CE1", playerName: "Nina7" }),
  );
  answers[0]!();
  await vi.waitFor(() => expect(shown()).toContain("Cette semaine : #12"));
  expect(shown()).toContain("<b>Nina</b> (vous) CE1 90");
  // Rank 12 is outside the ten places of the table, so the player gets a line of their own below
  // it.
  expect(shown()).toContain(`#12 Nina7 • CE1 • ${score} points`);

  await climb();
  page.lancerAscension!();
  answers[0]!();
  // A text that must not appear cannot be waited for, so a short real pause gives the late reply
  // time to do harm.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(shown()).not.toContain("Cette semaine");
});

test("the practice of a level keeps the best complete result", async () => {
  // The fresh player is below cm2, so that level is refused and no game starts; ce2 is allowed.
  expect([page.lancerEntrainementAscension!("cm2"), page.lancerEntrainementAscension!("ce2")]).toEqual([false, true]);
  await userEvent.keyboard("{Escape}");
  expect(document.querySelector(".quit-modal"), "it is not lost by accident").not.toBeNull();
  // The second Escape closes the question about leaving, and the practice goes on with its ten
  // questions.
  await userEvent.keyboard("{Escape}");
  await answer(9, 10);
  expect(shown()).toContain("Objectif du palier atteint !");
  await press(/Rejouer ce palier/);
  await answer(6, 10);
  expect(shown()).toContain("Objectif : 8/10. Meilleur résultat personnel sur ce palier : 9/10.");
  // Both tries are in the record, though the second, with 6, did not lower the best of 9.
  expect(games()).toMatchObject([{ activityId: "ascension_practice", correctes: 9 }, { correctes: 6 }]);
});

// The daily practice, the story and the climb.
import { state } from "../../app/core/game-state.ts";
import { page } from "../../app/core/page.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { STEPS } from "../../app/modes/guidance/daily-plan.ts";
import { startDailyPracticeStep } from "../../app/modes/guidance/daily-practice.ts";
import { STORY_WORLDS } from "../../app/modes/story/worlds.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/** Plays the game with this number of right answers. */
function play(right: number, of = state.totalQuestions ?? 0): void {
  state._chestShown = true;
  // The first `right` answers are correct and the rest are "0", so `play(8, 10)` gives eight right
  // answers and then two wrong ones. "0" counts as wrong only while the expected answer is not 0.
  // Without a second argument, the length comes from `state.totalQuestions` at the moment of the
  // call, so the game must have been launched before.
  for (let n = 1; n <= of; n++) {
    // The expected answer is read again in every pass, because the press at the end of the pass
    // moves the game on to another question.
    document.querySelector<HTMLInputElement>("#answerInput")!.value = n <= right ? String(state.reponseCorrecte) : "0";
    page.validerReponse!();
    // The promise is not awaited: the click itself is synchronous, so the loop can go straight on.
    // If the feedback has no such button, `press` throws and the series stops here.
    press(".tfx-feedback .validate-btn");
  }
  // In a real game, these messages would disappear before the next answer.
  for (const notice of document.querySelectorAll(".time-change, .climb-notice")) notice.remove();
}

/** Plays the steps of the daily practice with these numbers of right answers. */
function practise(...right: number[]): void {
  // Earlier progress is removed and saved before the first step starts, so the result depends only
  // on the numbers passed in.
  const data = loadData();
  data.profile.dailyPractice = null;
  saveData(data);
  // The position of a number selects the step: `practise(5, 3)` plays the first step with five
  // right answers and the second with three. There must not be more numbers than entries in
  // `STEPS`.
  for (const [i, count] of right.entries()) {
    startDailyPracticeStep(STEPS[i]!.id);
    play(count);
  }
}

/** Completes this number of worlds, and these stages of the next one. */
function reach(worlds: number, stages = 0): void {
  const data = loadData();
  // The whole story progress is replaced, not merged. `reach(2, 4)` gives three entries: two
  // finished worlds and a third with its first four stages. With `stages` at 0 the next world
  // still gets an entry, with an empty list and its boss unbeaten. A slice beyond the last world
  // simply gives fewer entries.
  data.settings.storyProgress = Object.fromEntries(
    STORY_WORLDS.slice(0, worlds + 1).map(({ id, stages: all }, i) => {
      const stagesCompleted = i < worlds ? all : all.slice(0, stages);
      // The stars run through 1, 2 and 3 and start one higher in each following world: the first
      // world gets 1, 2, 3, 1 and the second 2, 3, 1, 2.
      const stars = Object.fromEntries(stagesCompleted.map((stage, n) => [stage, 1 + ((n + i) % 3)]));
      return [id, { stagesCompleted, bossBeaten: i < worlds, stars }];
    }),
  );
  saveData(data);
}

/**
 * Each entry names the player whose record the screen needs and the function that opens it. Where
 * progress matters, that function first writes it with `reach` or `practise`, and only then calls
 * the page, which would otherwise start from the owner's own progress.
 */
export const learningScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  daily: ["fresh", () => page.menuDailyPractice!()],
  "daily-first-step": ["week", () => practise(4)],
  "daily-between": [
    "week",
    () => {
      // One number means one finished step, so the menu opened next shows the practice between two
      // steps.
      practise(4);
      page.menuDailyPractice!();
    },
  ],
  "daily-done": [
    "week",
    () => {
      practise(5, 3);
      page.menuDailyPractice!();
    },
  ],

  "story-start": ["fresh", () => page.menuHistoire!()],
  "story-map": [
    "week",
    () => {
      reach(2, 4);
      page.menuHistoire!();
    },
  ],
  "story-end": [
    "full",
    () => {
      reach(6);
      page.menuHistoire!();
    },
  ],
  "story-world": [
    "week",
    () => {
      reach(1, 4);
      page.menuHistoireMonde!("volcan");
    },
  ],
  "story-fork": [
    "week",
    () => {
      reach(2, 1);
      page.lancerHistoireEtape!("ocean", "s2");
    },
  ],
  "story-question": [
    "week",
    () => {
      reach(0, 3);
      page.lancerHistoireEtape!("foret", "s4");
    },
  ],
  "story-boss": [
    "week",
    () => {
      // Eight stages of the first world are stored as completed while `bossBeaten` stays false, so
      // the fight is still ahead.
      reach(0, 8);
      page.lancerHistoireBoss!("foret");
    },
  ],
  "story-passed": [
    "week",
    () => {
      reach(0, 2);
      page.lancerHistoireEtape!("foret", "s3");
      // No length is given, so `play` takes it from the stage launched just before. The next
      // screen launches the same stage with five right answers instead of nine.
      play(9);
    },
  ],
  "story-missed": [
    "week",
    () => {
      reach(0, 2);
      page.lancerHistoireEtape!("foret", "s3");
      play(5);
    },
  ],
  "story-freed": [
    "week",
    () => {
      reach(0, 8);
      page.lancerHistoireBoss!("foret");
      play(15);
    },
  ],

  ascension: ["fresh", () => page.menuAscension!()],
  "ascension-ranked": ["week", () => withRanking(() => page.menuAscension!())],
  "ascension-question": [
    "week",
    () => {
      page.lancerAscension!();
      // The length is given by hand here: after ten answers the loop stops, and the picture shows
      // what follows them.
      play(8, 10);
    },
  ],
  "ascension-result": [
    "week",
    () =>
      withRanking(() => {
        page.lancerAscension!();
        // Fourteen right answers are followed by three wrong ones, and then the results are asked
        // for directly.
        play(14, 17);
        page.afficherResultats!();
      }),
  ],
  "ascension-summit": [
    "parent",
    () => {
      page.lancerAscension!();
      play(60, 60);
    },
  ],
  "ascension-practice": ["week", () => page.lancerEntrainementAscension!("ce2")],
  "ascension-practice-result": [
    "week",
    () => {
      page.lancerEntrainementAscension!("ce2");
      play(9);
    },
  ],
};

/** Opens a screen with a simulated server. */
async function withRanking(open: () => unknown): Promise<void> {
  const names = ["Renarde26", "Zoé", "Max la Flèche", "Ibrahim"];
  const { playerId } = loadData().profile;
  // The scores fall by 700 per place: 4120, 3420, 2720, 2020. The fourth entry carries the id of
  // this device's player, which agrees with the weekly rank 4 in the simulated reply.
  const rankings = names.map((playerName, i) => ({
    ...{ playerName, score: 4120 - 700 * i, maxLevelLabel: ["1ère", "3ème", "5ème", "CM2"][i]! },
    playerId: i === 3 ? playerId : `p${i}`,
  }));
  // The real client is kept so that it can be put back at the end. The replacement must be in
  // place before `open` runs.
  const before = page.RoomClient;
  page.RoomClient = {
    submitAscensionScore: async () => ({ ok: true, weeklyRank: 4, allTimeRank: 31 }),
    fetchAscensionRankings: async () => ({ rankings }),
  } as never;
  // These are the settings to restore later. The changes below are made on the result of a second
  // load.
  const { settings } = loadData();
  const data = loadData();
  Object.assign(data.settings, { privacyConsent: true, offlineMode: false });
  saveData(data);
  open();
  // `open` is not awaited, so this pause gives the simulated replies time to reach the screen
  // before the client and the settings change back.
  await new Promise((resolve) => setTimeout(resolve, 100));
  // The record is loaded again, so what the game stored meanwhile is kept and only the settings
  // return to their earlier values.
  saveData({ ...loadData(), settings });
  Object.assign(page, { RoomClient: before });
}

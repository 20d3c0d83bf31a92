// Plays games with the keyboard only, as users of a screen reader do: each answer is derived from what was announced.

import { afterEach, beforeEach, expect, test } from "vitest";
import { sentences } from "../app/core/language/joined-texts.ts";
import { spokenMaths } from "../app/core/language/spoken-maths.ts";
import { getWeekMondayKey } from "../app/core/record/ids-dates.ts";
import type { SavedProfile } from "../app/core/record/saved-data-types.ts";
import { worth } from "../app/modes/short-games/players.fixture.ts";
import type { AcademyQuestion } from "../app/rules/academy/exercises/academy-question.ts";
import type { StoredQuestion } from "../app/rules/forge/run.ts";
import { presentAcademy } from "../app/texts/exercises/present-academy.ts";
import { presentForge } from "../app/texts/exercises/present-exercise.ts";
import { openEar } from "./ear.ts";
import { keys } from "./hands.ts";
import { type Journey, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

/**
 * `journey` and `hand` are new for each test. `ear` is not: a test has to open it, through `open`
 * or directly, before it listens.
 */
let journey: Journey;
let hand: ReturnType<typeof keys>;
let ear: Awaited<ReturnType<typeof openEar>>;
const seven = () => {
  const record = RECORDS.fresh();
  // The week comes from the same `NOW` that sets the clock of the page. With another week the
  // mission would not count as the current one.
  const mission = { owner: record.profile.playerId, week: getWeekMondayKey(NOW), steps: 2 };
  Object.assign(record.profile, { teacherClassLevel: "ce1", weeklyGameMission: mission });
  Object.assign(record.settings, { defaultLevel: "ce1" });
  return record;
};

beforeEach(async () => {
  journey = await startJourney({ record: seven(), now: NOW });
  hand = keys(journey.page);
});
// Checked here so that each test also fails on an error in the page, even when its announcements
// were right.
afterEach(async () => {
  expect(journey.errors).toEqual([]);
  await journey.close();
});

/**
 * The ear is opened only after the game has been chosen, so a test listens from the first screen
 * of the game onwards.
 */
async function open(title: string): Promise<void> {
  await hand.press("button", "S’entraîner");
  await hand.press("button", title);
  ear = await openEar(journey.page);
}

/**
 * Decimals are typed the French way: 2.5 becomes "2,5".
 */
async function answer(text: string | number): Promise<void> {
  await journey.page.keyboard.type(String(text).replace(".", ","));
  await hand.press("*");
}

test("a series announces each question together with the result of the last answer", async () => {
  await open("Suite logique");
  await hand.press("button", "CE1");
  // The first mistake ends the game.
  await hand.press("button", "Expert");
  for (let n = 1; n <= 6; n++) {
    // From the second question on, the praise and the new question must come in one announcement.
    // Two separate ones would not match this pattern.
    const verdict = n > 1 ? "^Bonne réponse ! " : "^";
    const [, row] = await ear.hear(new RegExp(`${verdict}Question ${n} : Quel nombre complète la suite \\? (.*)\\.$`));
    // Words become NaN, which marks the gap. For 4, 6, gap, 10 the answer is 8. The sixth question
    // gets 9 instead, a mistake on purpose that ends the game.
    await answer(missingIn(row!.split(", ").map(Number)) + (n === 6 ? 1 : 0));
  }
  await ear.hear(/^La réponse attendue était \d+\. Suite logique : partie terminée\. Score : \d+\. 6 questions\.$/);
});

/** In the first school year the difference between neighbouring numbers is constant. */
function missingIn(row: readonly number[]): number {
  // Takes the middle of the two neighbours, so the gap must not be at either end of the row.
  const gap = row.findIndex(Number.isNaN);
  return (row[gap - 1]! + row[gap + 1]!) / 2;
}

test("cross numbers announce for each cell the equations that it belongs to", async () => {
  await open("Chiffres croisés");
  await hand.press("button", "Initiation");
  let said = await ear.news();
  for (let step = 0; !said.some((line) => line.startsWith("[heading] Bravo")); step++) {
    // Stops a grid that can no longer be solved from sending the test round for ever.
    expect(step, "steps from cell to cell").toBeLessThan(200);
    // The last line in brackets is the control that has the focus now. Only an empty cell matches,
    // with its equations after the dash; on a filled cell or another button the test just moves
    // on.
    const sums = /^\[button\] Case .*, vide.* — (.*)\.$/.exec(said.findLast((line) => line.startsWith("[")) ?? "");
    // A cell can belong to several equations, and one with a single gap is enough. Cells without
    // such an equation are left for a later round, when their neighbours are filled.
    const value = sums?.[1]?.split(". ").map(missingFrom).find(Number.isInteger);
    // Compared with undefined, because 0 is a possible answer.
    if (value !== undefined) await answer(value);
    await journey.page.keyboard.press("Tab");
    said = await ear.news();
  }
  await ear.hear(/Bravo ! Grille résolue avec 0 erreur\.$/);
});

/** Undefined when more than one number is missing. */
const missingFrom = (sum: string): number | undefined =>
  Array.from({ length: 100 }, (_, n) => n).find((n) => {
    // Tries 0 to 99. With "7 + combien = 12" both sides are worth 12 when n is 5. Only the first
    // gap is replaced, so an equation with two gaps finds no number.
    const [left, right] = sum.replace("combien", String(n)).split(" = ").map(worth);
    return left === right;
  });

test("the detective game announces every step of the calculation", async () => {
  await open("Détective du calcul");
  await hand.press("button", "Commencer");
  for (let n = 1; n <= 5; n++) {
    const [said] = await ear.hear(new RegExp(`^Enquête ${n} sur 5\\..*`));
    // Pairs the true worth of each step with the value announced. "3 + 4 = 7" and "7 + 5 = 13"
    // give [7, 7] and [12, 13], so step 2 is wrong and 12 repairs it.
    const steps = [...said.matchAll(/Étape \d : (.+?) = (\d+)/g)].map(([, sum, value]) => [worth(sum!), Number(value)]);
    const wrong = steps.findIndex(([right, shown]) => right !== shown);
    await hand.press("button", `Étape ${wrong + 1}`);
    await hand.press("button", "Vérifier");
    await ear.hear(/^Vous avez trouvé l’erreur\./);
    await answer(steps[wrong]![0]!);
    await ear.hear(/^\[button\] (Enquête suivante|Voir les résultats)/);
    await ear.hear(/^Étape réparée : /);
    await hand.press("button");
  }
  await ear.hear(/^\[heading\] 5 \/ 5 enquêtes résolues/);
});

// Each row holds the title, the buttons up to the first exercise, the field of the profile that
// stores the exercises, and the heading at the end. Both workshops then run through the same
// steps.
test.each<[string, string[], "forgeRun" | "academyRun", RegExp]>([
  [
    "La Forge aux nombres",
    // The buttons from the workshop's first screen to the first plan.
    ["[data-forge] .validate-btn", "[data-forge] .forge-card button:enabled"],
    "forgeRun",
    /^\[heading\] Marteau d’apprenti/,
  ],
  [
    "L’Académie des Savoirs",
    ["[data-academy-anchor=lina]", ".validate-btn"],
    "academyRun",
    /^\[heading\] Votre boussole est prête/,
  ],
])("%s", async (title, way, run, end) => {
  await open(title);
  for (const button of way) await hand.press(button);
  for (let n = 1; n <= 3; n++) {
    const [, prompt] = await ear.hear(new RegExp(`^Exercice ${n} sur 3\\. (.*)$`));
    await answer(await answerTo(prompt!, run));
    await ear.hear(/^\[button\] (Exercice suivant|Terminer)/);
    await ear.hear(/^Bien joué !/);
    await hand.press("button");
  }
  await ear.hear(end);
});

test("the invention of the weekly mission can be set with the announcements of its balance", async () => {
  await hand.press("button", "Tous les défis");
  await hand.press("button", "La machine des équilibres");
  // This game is reached through the list of challenges and not through `open`, so the ear is
  // opened here.
  ear = await openEar(journey.page);
  await hand.press("button", "Commencer");
  for (let n = 1; n <= 3; n++) {
    let said = await ear.hear(new RegExp(`Réglage ${n} sur 3\\. .*À gauche (\\d+), à droite .* = (\\d+)\\.$`));
    // Compares the announced totals of both sides as text. The number is only ever raised, so the
    // starting value must not be above the balance. Each press waits for the new totals, or the
    // loop would judge old ones.
    while (said[1] !== said[2]) {
      await hand.press("button[aria-label='Augmenter le nombre']");
      said = await ear.hear(/^À gauche (\d+), à droite .* = (\d+)\.$/);
    }
    await hand.press("button", "Vérifier");
    await ear.hear(n < 3 ? /^C’est réglé/ : /^C’est réglé.* L’invention fonctionne !$/);
    await hand.press("button", n < 3 ? "Réglage suivant" : "Terminer");
  }
  await ear.hear(/^\[heading\] La machine des équilibres/);
});

/** Finds the announced exercise among the stored ones, by its complete text. */
async function answerTo(prompt: string, run: "forgeRun" | "academyRun"): Promise<number> {
  // Read from the page's storage at each call, because the exercises are chosen by the program and
  // not by the test.
  const profile = await journey.page.evaluate(
    () => JSON.parse(localStorage.getItem("tallyfox_data")!).profile as SavedProfile,
  );
  const { questions } = profile[run] as { questions: StoredQuestion[] };
  const told = (question: StoredQuestion) =>
    run === "academyRun" ? presentAcademy(question as AcademyQuestion, "fr") : presentForge(question, "fr");
  // The stored text goes through the same steps as a spoken one, first joined into sentences, then
  // worded for speech. Any difference from the announcement leaves the exercise unfound.
  const question = questions.find((stored) => spokenMaths(sentences(told(stored).prompt)) === prompt);
  // The prompt serves as the message, so a failure shows which announcement had no match.
  expect(question, prompt).toBeDefined();
  return question!.answer;
}

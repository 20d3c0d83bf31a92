/*
 * Drives the Trachtenberg chapter through the rendered page, as a player would: buttons are found
 * by their visible text, answers are typed into the field, and results are read from the screen
 * and from the stored history. The hooks open lesson "times7" before each test and undo mocks,
 * running modes and storage after it, because the page object and localStorage outlive a single
 * test. A full device is simulated by making storage writes throw, so tests can fail one save and
 * let the next succeed.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { sectionOf } from "../../core/record/record-shapes.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import "../../texts/area.ts";
import "./trachtenberg.ts";

const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
const games = () => loadData().historique.filter(({ operation }) => operation === "trachtenberg");

/**
 * Clicks the first button whose text contains the given words, so a short text can match a longer
 * label. The zero-delay timer then lets the promise callbacks started by the click finish before
 * the test looks at the screen.
 */
async function press(text: string): Promise<void> {
  const button = [...document.querySelectorAll("button")].find(({ innerText }) => innerText.includes(text));
  if (!button) throw new Error(`${text} is not there: ${shown()}`);
  button.click();
  await new Promise((resolve) => setTimeout(resolve));
}

/**
 * Without an argument the right result is worked out from the question itself: "24 × 7 = ?" gives
 * 24 and 7, so 168 is typed.
 */
async function answer(typed?: string): Promise<void> {
  const [number, multiplier] = document.querySelector(".question-text")!.textContent!.match(/\d+/g)!.map(Number);
  document.querySelector<HTMLInputElement>("#trachtenbergAnswer")!.value = typed ?? String(number! * multiplier!);
  await press("Valider");
}

async function practise(): Promise<void> {
  await press("M’entraîner");
  await press("Commencer les 5 calculs");
}

/**
 * Returns the spy, so that a test can call mockRestore and make storage work again halfway
 * through.
 */
const fillStorage = () =>
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
  page.menuTrachtenberg!("times7");
});
afterEach(() => {
  vi.restoreAllMocks();
  cleanupSpecialModes();
  delete page.enregistrerTempsJeuParental;
  localStorage.clear();
});

// Five calculations give three first-try successes: the first counts although "12,5" was refused
// before it, the second starts with a wrong answer, the third uses the help, and the last two are
// right at once.
test("help and corrections only affect the first try, and a series counts once after a failed save", async () => {
  await practise();
  await answer("12,5");
  expect(shown()).toContain("Entrez un résultat entier");
  await answer();
  await press("Calcul suivant");
  await answer("1");
  await answer();
  await press("Calcul suivant");
  const asked = document.querySelector(".question-text")!.textContent!.replace(" = ?", "");
  await press("Comprendre pas à pas");
  expect(document.querySelector(".multiply-choice h2")!.textContent).toBe(asked);
  await press("Revenir à mon exercice");
  await answer();
  for (let i = 0; i < 2; i++) {
    await press("Calcul suivant");
    await answer();
  }
  const full = fillStorage();
  await press("Terminer la série");
  expect(shown()).toContain("son enregistrement a échoué");
  full.mockRestore();
  await press("Terminer la série");
  expect(shown()).toContain("3/5 du premier essai");
  // toMatchObject also compares the array's length, so a game recorded twice would fail here.
  expect(games()).toMatchObject([
    {
      ...{ total: 5, correctes: 3, score: 65 },
      metadata: { lessonId: "times7", multiplier: 7, digits: 2, assisted: true, firstTry: false },
    },
  ]);
});

test("choosing another rule ends a series only after a confirmation", async () => {
  await practise();
  await answer();
  // Asks for another rule from the help screen, then answers the confirmation with the given
  // button.
  const leave = async (choice: string) => {
    await press("Comprendre pas à pas");
    await press("× 4");
    await press(choice);
  };
  await leave("Continuer la partie");
  expect(document.querySelector(".multiply-choice h2")!.textContent).toBe("24 × 7");
  await leave("Quitter");
  expect(document.querySelector(".multiply-choice h2")!.textContent).toBe("23 × 4");
  await press("M’entraîner");
  expect(shown()).toContain("Cinq calculs pour essayer la règle");
});

test("play time of a failed save is contained in the next one", async () => {
  page.enregistrerTempsJeuParental = (_, data) => {
    sectionOf(data!.stats, "dailyMinutesByDate")["2024-05-01"] = 2;
  };
  const minutes = () => sectionOf(loadData().stats, "dailyMinutesByDate")["2024-05-01"];
  await press("Étape suivante");
  expect(minutes()).toBe(2);
  const full = fillStorage();
  await press("Étape suivante");
  expect(shown()).toContain("L’enregistrement sur cet appareil a échoué.");
  // The failed save leaves the player on the step he was on.
  expect(shown()).toContain("Étape 2/3");
  full.mockRestore();
  await press("Étape suivante");
  expect([minutes(), shown().includes("Étape 3/3")]).toEqual([6, true]);
});

test("the chapter closes when another player uses the device", async () => {
  await practise();
  // Puts another player's id into the stored record while the series is open. The chapter notices
  // at the next answer, removes the field and records no game.
  const data = loadData();
  data.profile.playerId = "player_else";
  saveData(data);
  await answer();
  expect(document.querySelector("#trachtenbergAnswer")).toBeNull();
  expect(games()).toEqual([]);
});

// A refused text stays in the field to be corrected, and the calculation shown before remains.
test.each(["12a", "-5", "12 345", ""])("%j is not accepted as a number to multiply", async (typed) => {
  document.querySelector<HTMLInputElement>("#trachtenbergNumber")!.value = typed;
  await press("Voir ce calcul");
  expect(shown()).toContain("sans virgule ni signe");
  expect(document.querySelector<HTMLInputElement>("#trachtenbergNumber")!.value).toBe(typed);
  expect(shown()).toContain("24 × 7");
});

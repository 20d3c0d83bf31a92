// A lesson whose teacher and pupil use a screen reader and the keyboard only.
import { afterEach, expect, test } from "vitest";
import { startServer } from "../app/server/testing.ts";
import { openEar } from "./ear.ts";
import { keys } from "./hands.ts";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

const journeys: Journey[] = [];
// `splice(0)` empties the list while handing over its contents, so no journey is closed twice.
afterEach(() => Promise.all(journeys.splice(0).map((journey) => journey.close())));

/**
 * Gives each person a browser of their own. The journey first opens the program from the disk and
 * then visits the server, whose storage is separate, so `visit` stores the record there again.
 */
async function open(url: string, role: "fresh" | "teacher", profile: object = {}) {
  const record = RECORDS[role](new Date());
  const settings = { ...record.settings, offlineMode: false };
  const journey = await startJourney({ record: { ...record, settings, profile: { ...record.profile, ...profile } } });
  journeys.push(journey);
  const { page } = journey;
  // Playwright tries the route that was added last first. This one therefore lets the test server
  // through before the journey's general block applies, and it has to be in place before `visit`.
  await page.context().route(`${url}/**`, (route) => route.continue());
  await journey.visit(url);
  await page.locator("#app h1").first().waitFor();
  const ear = await openEar(page);
  const { keyboard } = page;
  // Reads the announcements before each Tab, so a place that has already been announced needs no
  // key. A place that never comes up ends in the test's timeout.
  const walkTo = async (place: RegExp) => {
    while (!(await ear.news()).some((line) => place.test(line))) await keyboard.press("Tab");
  };
  return { page, keyboard, hand: keys(page), walkTo, ...ear };
}

test("teacher and pupil hear everything that they need in a lesson, and nothing more", async () => {
  const { url, post } = await startServer({ programDir: "dist" });
  const choice = { teacherClassLevel: "ce1", _lastQuickOp: "addition", _lastQuickStyle: "calme" };
  const teacher = await open(url, "teacher", choice);
  await teacher.hand.press("button", "Préparer une séance");
  await teacher.hand.press("button", "Créer la salle");
  // The room code is taken from what the teacher hears, as a teacher would read it out to the
  // class.
  const [, code = ""] = await teacher.hear(/^\[heading\] Salle (\w{8})$/);

  const pupil = await open(url, "fresh");
  await pupil.hand.press("button", "Ma classe");
  await pupil.hand.press("button", "Rejoindre une séance");
  await pupil.walkTo(/^\[textbox\] Ton prénom/);
  await pupil.keyboard.type("Léa");
  await pupil.walkTo(/^\[textbox\] Code de salle/);
  await pupil.keyboard.type(code);
  await pupil.keyboard.press("Enter");
  await pupil.hear(/En attente du lancement par l’enseignant…$/);

  // Other pupils come and go. Their names are not announced.
  const others = ["1", "2"].map((n) => ({
    playerId: `player_${n}`,
    ...{ roomAccessToken: n.repeat(48), studentName: `Tom ${n}` },
  }));
  // These pupils have no browser: each action is posted straight to the server, for both at once.
  const ask = (action: string) => Promise.all(others.map((other) => post(`/api/rooms/${code}/${action}`, other)));
  await ask("join");
  await ask("presence");
  // The pupil with the browser and the two posted ones make 3. After both have left, 1 remains.
  await teacher.hear(/^3 élèves dans la salle$/);
  // Once "Tom 2" is visible, the change has reached the pupil's page. Only then does an empty
  // `news` show that the names stay silent, and not merely that they are late.
  await pupil.page.getByText("Tom 2").waitFor();
  expect(await pupil.news()).toEqual([]);
  await ask("leave");
  await teacher.hear(/^1 élève dans la salle$/);
  await teacher.hand.press("button", "Lancer la séance");
  await pupil.hear(/^CM1 A — CE1 • Addition\. Départ dans \d secondes?\.$/);
  for (let n = 1; n <= 10; n++) {
    // The number of the question is fixed by `n`, and the two terms are captured from the
    // announcement. They are strings, so "7" and "5" need `Number` to give 12 and not "75".
    const [, a, b] = await pupil.hear(new RegExp(`^Question ${n} sur 10 : (\\d+) \\+ (\\d+)$`));
    await pupil.keyboard.type(String(Number(a) + Number(b)));
    await pupil.keyboard.press("Enter");
    await pupil.hear(/^Correct/);
    await pupil.hand.press(".verdict");
  }
  await pupil.hear(/^\[heading\] Résultats — 10 correctes/);

  // The button gets the focus as soon as it appears.
  await teacher.hear(/^\[button\] Voir les résultats détaillés/);
  await teacher.hear(/^Tous les élèves ont terminé !$/);
  await teacher.hand.press("button", "Voir les résultats détaillés");
  await teacher.hear(/^\[heading\] Résultats de la séance/);

  for (const reward of [/^Coffre/, /^Cartes/]) {
    await pupil.hear(reward);
    // A reward can take several presses, and it may also be gone already, so Enter is repeated
    // only while the overlay is visible. The pause gives the page time to react to each press.
    while (await pupil.page.locator(".overlay.reward.is-visible").count()) {
      await pupil.keyboard.press("Enter");
      await pupil.page.waitForTimeout(300);
    }
  }
  await pupil.hand.press("button", "Retour dans la salle");
  await pupil.hear(/Ta place : 1\. En attente de la prochaine manche…$/);

  await teacher.hand.press("button", "Nouvelle séance");
  await teacher.hear(/^\[button\] Continuer la séance/);
  // Opening this dialog puts the focus on the button for continuing, so the teacher has to walk to
  // the one that ends the session.
  await teacher.walkTo(/^\[button\] Terminer la séance/);
  await teacher.keyboard.press("Enter");
  await teacher.hear(/^Séance terminée\./);
  await pupil.hear(/^La séance est terminée\. Entre le code de la prochaine\.$/);
  await pupil.walkTo(/^\[textbox\] Code de salle/);
  // The browser's messages about requests to a closed room are no faults of the page.
  const faults = journeys.flatMap(({ errors }) => errors.filter((text) => !text.startsWith("Failed to load resource")));
  expect(faults).toEqual([]);
});

// A contribution against a school guardian, with lost replies.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import type { AcademyState } from "../app/server/academy/school-record.ts";
import { openTogether } from "./together.ts";

// Five answers make one contribution here, while the answers route loses some replies on the way
// back.
test("five exercises for the school count once, even with lost replies", async () => {
  const { server, join: enter, errors } = await openTogether();
  const { page, press, says } = await enter("Léa");
  // Read afresh on each call, because the server changes the file while the page plays.
  const stored = (): AcademyState => JSON.parse(readFileSync(join(server.dataDir, "academy-schools.json"), "utf8"));
  let answers = 0;
  await page.context().route("**/api/academy/answer", async (route) => {
    // The request reaches the server before the reply is dropped, so the page must repeat an
    // answer that already counts.
    const response = await route.fetch();
    // Every third reply is lost after the service has counted the answer.
    await (++answers % 3 === 1 ? route.abort() : route.fulfill({ response }));
  });

  await press("S’entraîner");
  await press(/^L’Académie des Savoirs/);
  await page.locator("[data-academy-dock=school]").click();
  await page.getByLabel("Votre pseudo dans l’école").fill("Comète");
  await page.getByLabel("Nom de l’école").fill("Les Chouettes");
  await page.keyboard.press("Enter");
  await page.getByRole("heading", { name: "Les Chouettes" }).waitFor();
  await page.locator("[data-academy-panel=schoolProjects] summary").first().click();
  await page.locator("[data-academy-raid=bramble] button").click();

  const field = page.getByLabel("Votre réponse");
  const waiting = page.locator(".said", { hasText: "L’envoi précédent attend une confirmation." });
  const solved = page.locator("[data-answer=right], .academy-earned");
  for (let i = 0; i < 5; i++) {
    await field.waitFor();
    // The expected answer comes from the server's own file, by the index of the exercise.
    const { answer } = stored().challenges[0]!.questions[i]!;
    await field.fill(String(answer));
    await page.keyboard.press("Enter");
    // Either notice can come first, depending on whether this reply was lost.
    await waiting.or(solved).first().waitFor();
    // The page repeats the first answer, whatever the field contains now.
    if (await waiting.isVisible()) await page.keyboard.press("Enter");
    await solved.waitFor();
    // The fifth answer ends the challenge, so there is no next exercise to open.
    if (i < 4) await press("Exercice suivant");
  }
  await says("contribution enregistrée !");
  await press("Retour à l’école");
  await page.getByRole("heading", { name: "Les Chouettes" }).waitFor();
  const [school] = stored().schools;
  // Replies 1, 4 and 7 are lost, so exercises 1, 3 and 5 need two requests each: 2 + 1 + 2 + 1 + 2
  // = 8.
  expect([school!.raids.bramble.progress, school!.members[0]!.contributions, answers]).toEqual([1, 1, 8]);
  expect(errors).toEqual([]);
});

// The other tests run in Chromium. This one checks that the page also runs in the other browsers that pupils have.
import { existsSync } from "node:fs";
import { resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { expect, test } from "vitest";
import { ENGINES, ENTER, openEngine } from "./engines.ts";

/**
 * The built page is opened straight from the disk, without a server.
 */
const PAGE = pathToFileURL(resolve("dist/page/index.html")).href;

for (const engine of ENGINES) {
  const missing = engine.files.filter((file) => !existsSync(file));
  if (missing.length) console.warn(`${engine.name} is not tested: ${missing.join(" and ")} missing.`);

  test.skipIf(missing.length)(`from the first launch to the chest in ${engine.name}`, async ({ skip }) => {
    // A browser that is installed but does not start skips the test too. `skip` throws, so the
    // steps below never run without a page.
    const page = await openEngine(engine).catch((error) => {
      console.warn(`${engine.name} is not tested, it does not start: ${error}`);
      return skip();
    });

    await page.open(PAGE);
    await page.press("Français");
    await page.press("Hors ligne total");
    await page.says("Choisis un pseudo");
    await page.type(`Nina${ENTER}`);
    await page.press("Un élève");
    await page.press("CM1");
    await page.press("Lance ma première partie");
    for (let n = 1; n <= 5; n++) {
      await page.says(`${n} / 5`);
      const question = await page.run<string>('return document.querySelector(".question-text").innerText');
      // Adds up all numbers in the question, so "7 + 5" gives 12. This only works while the first
      // game consists of additions.
      const sum = (question.match(/\d+/g) ?? []).reduce((total, number) => total + Number(number), 0);
      await page.type(`${sum}${ENTER}`);
      await page.says("Correct");
      // The first Enter submits the answer, this one leaves the feedback.
      await page.type(ENTER);
    }
    await page.says("Coffre");
    // Chests and cards close by themselves when nobody presses in time.
    const left = ["Récupérer", "Collecter", "Menu principal"];
    // Drops the pressed name and those before it. If "Collecter" is pressed first, "Récupérer" is
    // dropped with it and only "Menu principal" is left, so a chest that has closed by itself does
    // not block the loop.
    while (left.length) left.splice(0, left.indexOf(await page.press(...left)) + 1);
    await page.says("Bonjour Nina !");
    expect(await page.run('return JSON.parse(localStorage.getItem("tallyfox_data")).historique.length')).toBe(1);
  });
}

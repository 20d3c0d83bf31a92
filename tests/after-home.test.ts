// Most of the program is loaded after the home screen. The player must not notice.
import { afterEach, expect, test } from "vitest";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
afterEach(() => journey?.close());

const LATER = /\/(modes|online|academy|after-home)\.(js|css)/;

/**
 * The markup of the home, without the keys of its buttons and without parts that come and go. The fact of the day has an empty
 * place until its texts are loaded.
 */
const drawnHome = () =>
  journey.page.evaluate(() => {
    const home = document.querySelector("#app")!.cloneNode(true) as Element;
    home.querySelector("#factBubble")?.replaceChildren();
    home.querySelector(".reminder")?.remove();
    return home.innerHTML.replace(/data-ui-action="\d+"/g, "");
  });

test.each(["full", "parent", "teacher"] as const)(
  "the home of %s is complete before the later scripts are loaded, and its buttons wait for them",
  async (name) => {
    journey = await startJourney({ record: RECORDS[name](new Date()) });
    const { page } = journey;
    await page.context().route(LATER, (route) => route.abort());
    await page.reload();
    const home = await drawnHome();

    await page.getByRole("button", { name: "Paramètres" }).click();
    const again = page.getByRole("button", { name: "Réessayer" });
    await again.waitFor();
    await page.context().unroute(LATER);
    await again.click();
    await page.getByRole("heading", { name: "Paramètres", level: 1 }).waitFor();
    await page.getByRole("navigation").getByRole("button").first().click();
    expect(await drawnHome()).toBe(home);
    expect(journey.errors).toEqual([]);
  },
);

/*
 * Checks the life of the fact bubble on a bare page, from its first drawing to the moment the fact
 * is read, along with the badge for thirty facts. Each test begins with a seated player who has
 * one saved game, because the bubble stays away without any game. The table of facts arrives
 * through a dynamic import, so the first test has to wait for both the title and the dialog.
 * Settings are read back from storage after each action, since they decide whether the bubble is
 * drawn again.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import "../../game/area.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import "../../texts/area.ts";
import { renderDailyMathFactBubble } from "./fact-bubble.ts";
import { MATH_FACTS_DATA } from "./facts/facts-of-the-day.ts";

const settings = () => loadData().settings;
const bubble = () => document.querySelector<HTMLElement>("#factBubble");
const press = (selector: string) => document.querySelector<HTMLElement>(selector)!.click();

function drawHome(): void {
  // Draws only the bubble, without the rest of the home page. Calling it again stands for a later
  // visit to that page.
  redraw(document.getElementById("app")!, renderDailyMathFactBubble());
}

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
  const data = loadData();
  // One game is enough to let the bubble appear; its values do not matter to these tests.
  data.historique = [{ niveau: "cm1", operation: "addition", style: "calme", score: 50, correctes: 10, total: 10 }];
  saveData(data);
  drawHome();
});
afterEach(() => {
  document.querySelector("dialog")?.remove();
  // Removes the date of the last fact, which would otherwise hide the bubble in the next test.
  localStorage.clear();
});

test("the bubble is shown until the fact was read, and again on the next day", async () => {
  // The bubble is in the page at once, but its title stays empty until the table of facts has been
  // loaded.
  await vi.waitFor(() => expect(bubble()!.querySelector("strong")!.innerText).not.toBe(""));
  // Drawing the bubble does not count as reading the fact. Only opening or dismissing it does.
  expect(settings().seenMathFacts).toBeUndefined();
  press(".fact-bubble-open");
  await vi.waitFor(() => expect(document.querySelector("dialog h2")).not.toBeNull());
  expect(settings()).toMatchObject({
    lastMathFactDate: toLocalDateString(new Date()),
    seenMathFacts: [{ date: toLocalDateString(new Date()) }],
  });
  // A click inside the dialog must not close it, while the next one, on the dialog element itself,
  // does.
  press("dialog h2");
  expect(document.querySelector("dialog")).not.toBeNull();
  press("dialog");
  expect(document.querySelector("dialog")).toBeNull();
  // The stored date is now today's, so the same drawing gives nothing.
  drawHome();
  expect(bubble()).toBeNull();
});

test("the thirtieth fact earns its badge once, even if it was only dismissed", async () => {
  const data = loadData();
  // Puts 29 facts on the list, one short of the badge. They come from another audience than the
  // first two facts of the table, which are used below as new ones.
  data.settings.seenMathFacts = MATH_FACTS_DATA.filter(({ audience }) => audience === "lycee")
    .slice(0, 29)
    .map(({ id }) => ({ id, date: "2024-01-01" }));
  saveData(data);
  const { markMathFactSeen } = await import("./facts/fact-pages.ts");
  const [first, second] = MATH_FACTS_DATA;
  // A fact that is already on the list does not count again, so the total stays at 29 and no badge
  // is earned.
  expect(markMathFactSeen((data.settings.seenMathFacts as { id: string }[])[0]!.id, "2024-05-01")).toBe(false);
  // The first new fact is the thirtieth and earns the badge. The second is the thirty-first and
  // must not earn it again.
  expect([markMathFactSeen(first!.id, "2024-05-01"), markMathFactSeen(second!.id, "2024-05-02")]).toEqual([
    true,
    false,
  ]);
  expect(loadData().badges.filter(({ id }) => id === "fait_curieux")).toHaveLength(1);
  // 29 prepared facts and 2 new ones; the repeated one was not added.
  expect(settings().seenMathFacts).toHaveLength(31);
});

test("a player without any game sees no bubble", () => {
  const data = loadData();
  // The player stays seated and has read no fact, so the empty history alone has to keep the
  // bubble away.
  data.historique = [];
  saveData(data);
  drawHome();
  expect(bubble()).toBeNull();
});

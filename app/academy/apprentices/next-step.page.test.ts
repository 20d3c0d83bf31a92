/*
 * Plays through the academy page to check where the recommended next step leads and what a new
 * room allows. Each test opens the page with `enter`, optionally with a prepared room, then
 * presses buttons by their label or selector and looks at the page or the stored profile. The
 * tests share the document and local storage, so both the mode and the storage are reset after
 * each one.
 */
import { afterEach, expect, test } from "vitest";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { type AcademyRoom, create } from "../../rules/academy/room/room-record.ts";
import { enter, press, shown, solve, stored } from "../session/academy.fixture.ts";
import { refreshAcademy } from "../session/academy-screen.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { fillPlace } from "../session/tabs.ts";

afterEach(() => {
  cleanupSpecialModes();
  localStorage.clear();
});

/**
 * A room with desks at level 2 and no other furniture. The `missions` count decides which step is
 * recommended: with 0 a mission comes first, with 1 the first chapter can already be claimed and
 * takes precedence.
 */
const furnished = (resources: AcademyRoom["resources"], missions = 0): Partial<AcademyRoom> => ({
  resources,
  upgrades: { desks: 2, board: 0, library: 0, decor: 0 },
  totals: { missions, upgraded: 2, mathCorrect: 9, perfect: 0 },
});

// The first two rows differ only in that count, which shows that a ready chapter outranks missing
// resources. The third has all furniture at level 3 and chapter 1 claimed, so only the journal is
// left to recommend.
test.each<[what: string, Partial<AcademyRoom>, button: string, marked: string]>([
  [
    "the mission that earns the missing resource",
    furnished({ knowledge: 90, wood: 1, crystal: 9 }),
    "Choisir une mission",
    "[data-academy-mission=garden]",
  ],
  [
    "the completed chapter",
    furnished({ knowledge: 90, wood: 1, crystal: 9 }, 1),
    "Valider le chapitre",
    "[data-academy-chapter=chapter1]",
  ],
  [
    "the next chapter once all furniture is complete",
    {
      ...furnished({ knowledge: 0, wood: 0, crystal: 0 }, 9),
      upgrades: { desks: 3, board: 3, library: 3, decor: 3 },
      journey: { ...create("player").journey, chapters: ["chapter1"] },
    },
    "Voir le chapitre",
    "[data-academy-chapter=chapter2]",
  ],
])("the button in the room leads to %s and marks the card", async (_, room, button, marked) => {
  enter(room);
  await press(button);
  // Comparing the whole list proves that exactly one element is marked, not merely that the right
  // one is among them.
  expect([...document.querySelectorAll(".is-pointed-at")]).toEqual([document.querySelector(marked)]);
  // `contains` also accepts the card itself, so the focus may be on the card or on something
  // inside it.
  expect(document.querySelector(marked)!.contains(document.activeElement)).toBe(true);
});

// Starts with no mission done, so the chapter becomes ready through the series played here. The
// three solved exercises complete the mission.
test("a chapter that an exercise completes can be celebrated from the results", async () => {
  enter(furnished({ knowledge: 0, wood: 0, crystal: 0 }));
  await press("Choisir une mission");
  await press("Commencer la mission");
  await solve(3);
  await press("Terminer la mission");
  await press("Valider le chapitre");
  expect(stored().academyRoom.journey.chapters).toEqual(["chapter1"]);
  await press("Retour à mes aventures");
  expect(document.querySelector("[data-academy-chapter=chapter2]")).toMatchObject({ dataset: { state: "current" } });
});

test("an open menu stays open when the screen behind it is redrawn", async () => {
  let session: AcademySession | undefined;
  // Fills a place only to get hold of the session, which `enter` does not hand over here.
  // Returning null adds nothing to the page. The variable is set during the first drawing, so
  // `enter` must run before `refreshAcademy`.
  fillPlace("signal", (view) => {
    session = view.session;
    return null;
  });
  enter();
  document.querySelector<HTMLElement>(".academy-more summary")!.click();
  // Redrawn at once, as when the 3D view becomes ready.
  refreshAcademy(session!);
  await press("Missions");
  expect(document.querySelector<HTMLDetailsElement>(".academy-more")!.open).toBe(false);
  expect(shown()).toContain("Faire vivre votre salle");
});

test("a new room shows all apprentices and chapters, and enables only the available ones", async () => {
  enter();
  // The trailing `>` in the selector for apprentices limits the match to direct children of the
  // card. Without it, the story buttons inside the folded details would be counted as well.
  const isOff = (cards: string) =>
    [...document.querySelectorAll<HTMLButtonElement>(`${cards} [data-academy-action]`)].map(({ disabled }) => disabled);
  await press("[data-academy-dock=apprentices]");
  expect(isOff("[data-academy-apprentice] >")).toEqual([false, ...Array(7).fill(true)]);
  await press("[data-academy-dock=adventures]");
  expect(isOff("[data-academy-chapter]")).toEqual(Array(6).fill(true));
});

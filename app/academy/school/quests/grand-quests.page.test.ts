/*
 * Drives the school tab on a rendered page and checks what each role may press there, and how the
 * crest editor previews a choice. `visit` stores a sample, enters the academy and opens the
 * school. The filler for the `signal` place copies that sample into the session's school state,
 * from which the tab is drawn.
 */
import { expect, test } from "vitest";
import { enter, press, shown } from "../../session/academy.fixture.ts";
import { fillPlace } from "../../session/tabs.ts";
import { type SampleSchool, sampleReply } from "../school.fixture.ts";
import { schoolState } from "../school-state.ts";

let sample: SampleSchool = {};
fillPlace("signal", ({ session, room }) => {
  const state = schoolState(session);
  // A state that is already loaded is left alone, so a further call does not overwrite what the
  // page has changed in it.
  if (state.isLoaded) return;
  const { school, features } = sampleReply(room, sample);
  Object.assign(state, { school, features, isLoaded: true });
});

async function visit(next: SampleSchool): Promise<void> {
  // Must come before `enter`, because the filler reads `sample` when it runs, not when it is
  // registered.
  sample = next;
  enter();
  await press("[data-academy-dock=school]");
}
const quest = () => document.querySelector<HTMLElement>("[data-academy-quest=exhibition]")!;
const button = (label: string) =>
  [...quest().querySelectorAll("button")].find(({ textContent }) => textContent!.includes(label));

test("a member without the requested things cannot deposit them and is led to the recipe", async () => {
  await visit({ questPhase: 0, role: "member" });
  // The `s` flag lets `.*` cross line breaks in the markup between the stock and the count.
  expect(quest().querySelector("[data-academy-quest-need=compass]")!.textContent).toMatch(/Votre réserve : 0.*0\/2/s);
  expect(button("Apporter au projet")!.disabled).toBe(true);
  button("Voir la recette")!.click();
  expect(document.querySelector("[data-academy-tab]")!.getAttribute("data-academy-tab")).toBe("workshop");
  expect(shown()).toContain("Boussole des nombres");
});

test.each([
  ["a member cannot end the vote", "member" as const, undefined],
  ["an officer can end the vote", "officer" as const, false],
])("%s", async (_, role, isDisabled) => {
  await visit({ questPhase: 1, role });
  expect(quest().textContent).toContain("4/5 membres ont voté");
  // An absent button gives undefined through `?.`. So the member's row expects no button at all,
  // and the officer's `false` expects one that is enabled.
  expect(button("Confirmer le choix collectif")?.disabled).toBe(isDisabled);
});

test("the master sees a preview of the crest before saving it", async () => {
  await visit({ role: "master" });
  await press("Gérer la guilde");
  await press("L’identité de votre école");
  const editor = () => document.querySelector<HTMLElement>(".crest-editor")!;
  const choice = editor().querySelector<HTMLSelectElement>("[data-academy-crest=emblem]")!;
  choice.focus();
  choice.value = "moon";
  choice.dispatchEvent(new Event("change", { bubbles: true }));
  expect(editor().querySelector<HTMLElement>(".school-crest")!.dataset).toMatchObject({
    emblem: "moon",
    color: "violet",
  });
  // The focus stays in the field, so that the next key selects the next emblem.
  expect(document.activeElement).toBe(choice);
  // Outside the editor the saved crest stays.
  expect(document.querySelector<HTMLElement>(".quests-head .school-crest")!.dataset["emblem"]).toBe("compass");
});

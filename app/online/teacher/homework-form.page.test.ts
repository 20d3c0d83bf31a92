/*
 * Drives the real form in a browser page, with `fetch` replaced so that nothing leaves the test.
 * It first checks where the initial level comes from, then switches type and operation back and
 * forth and compares the visible level and style after each switch. Requests are recorded along
 * the way, to prove that the Enter key sends nothing and one click on the button sends one
 * homework.
 */
import { afterEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../core/screen/page-listeners.ts";
import "../../texts/area.ts";
import "../../modes/exercises/number-games.ts";
import { menuCreerDevoir } from "./homework-form.ts";

afterEach(() => vi.restoreAllMocks());

const one = (id: string) => document.getElementById(id) as HTMLSelectElement;
const chosen = () => [one("homeworkLevel").value, one("homeworkStyle").value];

test("the form keeps its initial level when the lists change, and is submitted by its button only", async () => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
  const data = loadData();
  const account = { playerId: "player_teacher00000", accountToken: "t".repeat(48) };
  Object.assign(data.profile, { ...account, teacherClassLevel: "6eme" });
  Object.assign(data.settings, { rgpdConsent: true, onlineAgeConfirmed: true, userType: "enseignant" });
  saveData(data);
  const asked: unknown[] = [];
  const sent: unknown[] = [];
  // One reply serves every address. `asked` keeps all addresses, `sent` only the bodies that
  // create homework.
  vi.spyOn(window, "fetch").mockImplementation(async (address, { body } = {}) => {
    asked.push(address);
    if (String(address).endsWith("/api/homework/create")) sent.push(JSON.parse(String(body)));
    return new Response(JSON.stringify({ ok: true, homeworks: [], classes: [], homework: {} }));
  });

  menuCreerDevoir("class1");
  // No level was passed, so the teacher's own "6eme" is used. Drawing the form asks the server
  // nothing.
  expect([chosen(), asked]).toEqual([["6eme", "normal"], []]);
  menuCreerDevoir("class1", { niveau: "cm2" });
  await userEvent.fill(one("homeworkTitle"), "Tables");
  await userEvent.keyboard("{Enter}");
  expect(document.activeElement).toBe(document.body);

  await userEvent.selectOptions(one("homeworkStyle"), "calme");
  await userEvent.selectOptions(one("homeworkOperation"), "trigo");
  // "trigo" lacks "cm2" and so shows "1ere", but "cm2" stays remembered and returns with
  // "fraction" below.
  expect(chosen()).toEqual(["1ere", "calme"]);
  await userEvent.selectOptions(one("homeworkType"), "equations");
  expect(chosen()).toEqual(["6eme", "normal"]);
  await userEvent.selectOptions(one("homeworkType"), "classique");
  await userEvent.selectOptions(one("homeworkOperation"), "fraction");
  expect(chosen()).toEqual(["cm2", "calme"]);
  await userEvent.selectOptions(one("homeworkLevel"), "cm1");
  await userEvent.keyboard("{Enter}");
  await userEvent.selectOptions(one("homeworkOperation"), "trigo");
  await userEvent.selectOptions(one("homeworkOperation"), "division");
  // "cm1" was picked by hand, so it replaces "cm2" as the level to return to.
  expect(chosen()).toEqual(["cm1", "calme"]);

  expect(sent).toEqual([]);
  await userEvent.click(document.querySelector(".validate-btn")!);
  await expect.poll(() => sent).toMatchObject([{ title: "Tables", operation: "division", niveau: "cm1" }]);
});

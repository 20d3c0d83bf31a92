/*
 * Runs the school search against a small page and a replaced fetch, from typing in the field to
 * choosing a result. open() stores the settings, draws the field and the result list, connects
 * them and returns helpers that type and read the list. The first test follows a search through
 * its pause, its requests and a click, and the second checks the refusal in offline mode.
 */
import { afterEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { html } from "../../core/screen/markup.ts";
import { connectSchoolSearch, renderSchoolResults } from "./school-search.ts";

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Builds one record in the shape that the school directory returns, with the values under
 * "fields".
 */
const school = (nom_etablissement: string, nom_commune: string, statut_public_prive = "Public") => ({
  fields: { nom_etablissement, nom_commune, statut_public_prive, type_etablissement: "Collège" },
});

function open(settings: object) {
  const data = loadData();
  // The caller's settings come last, so a test can override the consent given here.
  Object.assign(data.settings, { rgpdConsent: true, ...settings });
  saveData(data);
  document.body.innerHTML = html`<main id="app"><input id="schoolSearch">${renderSchoolResults()}</main>`.markup;
  connectSchoolSearch();
  const field = document.querySelector<HTMLInputElement>("#schoolSearch")!;
  return {
    field,
    type(text: string) {
      field.value = text;
      field.dispatchEvent(new Event("input"));
    },
    results: () => [...document.querySelectorAll<HTMLElement>("#schoolResults button")],
    words: () => document.querySelector("#schoolResults")!.textContent,
  };
}

test("each school is listed once, for the last text typed, and its name is escaped", async () => {
  // Only these two timers are faked, enough to step over the 400 ms pause without waiting.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const asked: string[] = [];
  vi.spyOn(window, "fetch").mockImplementation(async (address) => {
    asked.push(String(address));
    // The institutions request fails on purpose: the results of the other two must still appear.
    if (String(address).includes("organismes")) throw new TypeError("no answer");
    // The two names differ only in case and spaces, so they count as one school. The private one
    // comes first and is the one kept.
    const found = [
      school("Collège <b>Monet</b>", "Paris", "Privé sous contrat"),
      school("Collège  <b>monet</b>", "PARIS"),
    ];
    return new Response(JSON.stringify({ records: found }));
  });
  const { field, type, results } = open({});
  type("mon");
  type("monet");
  await vi.advanceTimersByTimeAsync(400);
  vi.useRealTimers();
  await vi.waitFor(() => expect(results()).toHaveLength(1));
  // Two requests go to the school directory and one to the institutions. "mon" is never sent,
  // because typing "monet" cancels its pause.
  expect(asked).toHaveLength(3);
  expect(asked.every((address) => address.includes("q=monet"))).toBe(true);
  // Seeing "<b>" in the text content shows that the name was drawn as text and not as an element.
  expect(results()[0]!.textContent).toContain("Collège <b>Monet</b> Paris · CollègePrivé");
  results()[0]!.click();
  expect([field.value, results().length]).toEqual(["Collège <b>Monet</b> - Paris", 0]);
});

test("sends no request while the player is offline", () => {
  const fetch = vi.spyOn(window, "fetch");
  const { type, words } = open({ offlineMode: true });
  type("monet");
  expect(words()).toContain("Recherche en ligne désactivée");
  expect(fetch).not.toHaveBeenCalled();
});

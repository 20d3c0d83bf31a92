/*
 * Drives the wallpaper screen through clicks, key presses and the filter, then compares the
 * wallpaper painted on the page with the one stored in the settings. The two differ during a
 * preview and agree again once it is equipped or ends. Each test starts with empty storage, a new
 * `main` element, a player with 610 points and the full list.
 */
import { beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { loadData } from "../../core/record/storage.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { filtrerFondsPersonnalisation, menuPersonnalisation } from "./personalization.ts";

/** 610 points of experience are level 8, which unlocks seven wallpapers. */
beforeEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
  seat({ stats: { xp: 610 } });
  menuPersonnalisation();
  // The filter lives in a module variable and outlasts a test. The first test leaves it at
  // "available", which would hide locked wallpapers from the next one.
  filtrerFondsPersonnalisation("all");
});

const wallpaper = (id: string) => document.querySelector<HTMLElement>(`[data-look-id="${id}"]`)!;
const button = (label: string) =>
  [...document.querySelectorAll<HTMLButtonElement>("button")].find(({ textContent }) => textContent === label);
const painted = () => document.body.dataset["tfxWallpaper"];
const stored = () => loadData().settings.backgroundId;

test("a locked wallpaper can be previewed, is never saved, and ends with the screen", () => {
  wallpaper("bg_20").click();
  expect(painted()).toBe("bg_20");
  expect(button("Fond verrouillé")!.disabled).toBe(true);
  filtrerFondsPersonnalisation("available");
  expect(painted(), "its picture left the list, the preview did not").toBe("bg_20");
  menuChoixRole();
  expect([painted(), stored()]).toEqual(["bg_01", "bg_01"]);
});

test("a wallpaper can be found, previewed and equipped by keyboard, and the focus stays in the list", () => {
  const stops = document.querySelectorAll('#wallpaperGrid [tabindex="0"]');
  expect(stops, "one stop for the whole list").toHaveLength(1);
  wallpaper("bg_01").focus();
  // From bg_01 the keys lead to bg_02, bg_03 and back to bg_02. Each event goes to the element
  // that has the focus by then, because every press moves it.
  for (const key of ["ArrowRight", "ArrowRight", "ArrowLeft"])
    document.activeElement!.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true }));
  expect([painted(), stored()]).toEqual(["bg_02", "bg_01"]);
  button("Équiper ce fond")!.click();
  expect([painted(), stored()]).toEqual(["bg_02", "bg_02"]);
  expect(document.activeElement).toBe(wallpaper("bg_02"));
  expect(wallpaper("bg_02").textContent).toContain("Équipé");
});

test("a wallpaper that cannot be saved stays a preview, and the screen says so", () => {
  wallpaper("bg_03").click();
  // The mock comes after the click on bg_03, so only the saving fails. `restoreAllMocks` removes
  // it before the next test.
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new Error("full");
  });
  button("Équiper ce fond")!.click();
  expect([painted(), stored()]).toEqual(["bg_03", "bg_01"]);
  expect(document.querySelector("[role=alert]")!.textContent).toContain("a échoué");
  expect(button("Équiper ce fond")!.disabled).toBe(false);
});

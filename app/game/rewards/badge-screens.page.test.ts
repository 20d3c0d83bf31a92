/*
 * Renders the badge screen and the badge popup into a real document and checks what a player sees.
 * Each test writes a record with saveData first, because the render functions load it themselves.
 * It then calls them, clicks elements and queries the document again. Storage and body are reset
 * before each test, but BADGE_DEFS is shared.
 */
import { beforeEach, expect, test } from "vitest";
import "../../core/area.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { BADGE_DEFS } from "./badge-catalog.ts";
import { renderAllBadges, renderBadgePopup } from "./badge-screens.ts";

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const card = (name: string) => all(".badge-card").find(({ textContent }) => textContent!.includes(name))!;
const popup = () => document.getElementById("badgePopupOverlay");

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
});

test("shows the earned badges, and the details of one badge at a time after a click", async () => {
  const data = loadData();
  data.badges = [
    { id: "academy_premiere_salle", date: "2026-03-10T12:00:00.000Z" },
    { id: "gone", date: "" },
  ];
  saveData(data);
  renderAllBadges();
  expect(all("details").map((section) => section.hasAttribute("open"))).toEqual(
    all("details").map((_, position) => position < 3),
  );
  expect(all(".badge-card:not(.is-locked)")).toEqual([card("Une salle à soi")]);
  // The academy group comes first, and one of its four badges is earned.
  expect(all("summary .num")[0]!.textContent).toBe("1/4");

  card("Une salle à soi").click();
  expect(popup()!.textContent).toContain("Améliorer un poste");
  renderBadgePopup("academy_dix_missions");
  expect(all("dialog")).toEqual([popup()]);
  // A locked badge keeps its name hidden in the popup, while its goal is shown.
  expect(popup()!.querySelector("h2")!.textContent).not.toContain("Toujours volontaire");
  expect(popup()!.textContent).toContain("Réussir dix missions");
  // This click reaches the dialog with the paragraph as its target, so the popup stays. The click
  // on the dialog itself closes it.
  popup()!.querySelector("p")!.click();
  expect(popup()).not.toBeNull();
  popup()!.click();
  expect(popup()).toBeNull();
  renderBadgePopup("gone");
  expect(popup()).toBeNull();
});

test("marks French texts for players who use another language", () => {
  const data = loadData();
  data.settings.lang = "en";
  saveData(data);
  const newest = { id: "newest", nom: "Tout neuf", icone: "✨", desc: "Attendre sa traduction" };
  BADGE_DEFS.push(newest);
  renderAllBadges();
  expect(all('[role="note"]')).toHaveLength(1);
  const french = () => all('[lang="fr"]').map(({ textContent }) => textContent);
  expect(french()).toEqual([newest.nom]);
  renderBadgePopup(newest.id);
  // The name comes from the card and the goal from the popup. The popup title is not marked,
  // because the badge is locked and a general label replaces its name.
  expect(french()).toEqual([newest.nom, newest.desc]);
  BADGE_DEFS.pop();
});

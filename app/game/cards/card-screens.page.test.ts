/*
 * Draws the collection, card and album screens from a prepared record and checks what the player
 * reads, which buttons work and where the focus goes. Each test starts with empty storage and an
 * empty page, writes the cards it needs with `hold`, then opens a screen, since a screen already
 * drawn is not expected to follow the record. The last test runs an accessibility check on the
 * screens in both themes.
 */
import axe from "axe-core";
import { beforeEach, expect, test } from "vitest";
import "../../core/area.ts";
import "../../style.css";
import "../../texts/area.ts";
import { getTodayKey } from "../../core/record/ids-dates.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { menuAlbumCartes, menuAlbumsCartes } from "./card-album-screens.ts";
import { CARD_ALBUM_DEFS, CARD_DEFS } from "./card-catalog.ts";
import { menuCollection, menuDetailCarte } from "./card-screens.ts";
import "./register-cards.ts";

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const shown = () => document.getElementById("app")!.textContent!;
/**
 * Takes the first button that contains the text. Without a match the result is undefined, despite
 * the cast, and the next use of it throws.
 */
const button = (text: string) => all("#app button").find((one) => one.textContent!.includes(text)) as HTMLButtonElement;
/**
 * Replaces the whole card state. `more` adds fields beside the counts, such as dates or the daily
 * quota.
 */
const hold = (collection: Record<string, number>, more: object = {}) => {
  const data = loadData();
  data.profile.cards = { collection, ...more };
  saveData(data);
};
const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
});

test("shelves show the owned cards; the second tab shows the cards that can be given away", () => {
  const acquiredAt = { "01": hoursAgo(47), "02": hoursAgo(49) };
  // The order is deliberately mixed, and 28 and 42 have counts that must not count as owned. Only
  // 01, 02 and s01 reach the shelves. Card 01, received 47 hours ago, is still new; 02, at 49
  // hours, is not.
  hold({ "02": 1, "01": 3, s01: 2, "28": 0, "42": "x" as never }, { acquiredAt });
  menuCollection();
  expect(all("h2").map(({ textContent }) => textContent)).toEqual(["Spéciale — 1 / 1", "Commune — 2 / 197"]);
  expect(
    all(".card-slot").map((slot) => [slot.querySelector(".sr-only")!.textContent, slot.querySelector(".new") !== null]),
  ).toEqual([
    ["La Couronne du champion, 2 exemplaires", false],
    ["Le Zéro discret, 3 exemplaires", true],
    ["La Symétrie du papillon, 1 exemplaire", false],
  ]);
  // The special card is left out of this total: 2 of 380 is about 0.53%, shown as 1%.
  expect(shown()).toContain("2 / 380 cartes — 1%");
  // Three copies of 01 leave two to send. The second copy of s01 adds nothing, because that card
  // cannot be sent.
  expect(shown()).toContain("2 exemplaires en double à envoyer, parmi 1 carte.");

  button("Doublons (2)").click();
  // The shelf shows all copies owned, the tab only the spare ones: ×3 here, 2 there.
  expect(all(".card-slot .count").map(({ textContent }) => textContent)).toEqual(["×3"]);
  expect(button("Doublons").ariaPressed).toBe("true");
});

test("the back button of a card leads to its place in the collection", () => {
  hold({ "01": 2, "02": 2, "28": 1 });
  const lists = [
    menuCollection,
    () => menuCollection({ filter: "duplicates" }),
    () => menuAlbumCartes(CARD_ALBUM_DEFS.find(({ cardIds }) => cardIds.includes("02"))!.id),
  ];
  for (const list of lists) {
    list();
    button("La Symétrie du papillon").click();
    button("Retour").click();
    // Even from the duplicates or an album, the way back leads to the full collection, with the
    // focus on the card just left.
    expect(button("Mes cartes").ariaPressed).toBe("true");
    expect(document.activeElement!.textContent).toContain("La Symétrie du papillon");
  }
});

test.each([
  [0, "5 cartes aujourd'hui"],
  [4, "1 carte aujourd'hui"],
  [5, "Tu as déjà reçu tes 5 cartes"],
])("after %i cards from chests today: %s", (count, text) => {
  // The date must be today's for the count to matter: 4 received out of 5 leave 1.
  hold({}, { dailyQuota: { date: getTodayKey(), count } });
  menuCollection();
  expect(shown()).toContain(text);
  expect(shown()).toContain("Aucune carte pour l'instant");
});

test.each([
  ["01", 2, "Envoyer un exemplaire à un copain", false],
  ["01", 1, "Envoyer (besoin d'un doublon)", true],
  ["s01", 2, "Trophée personnel", true],
])("card %s, owned %i times, has the buttons: %s", (id, count, text, disabled) => {
  hold({ [id]: count });
  menuDetailCarte(id);
  expect(button(text).disabled).toBe(disabled);
  // With no copy left, asking for the card shows the collection instead.
  hold({});
  menuDetailCarte(id);
  expect(shown()).toContain("Ma collection");
});

test("the next album is the incomplete one with the most cards, or the first of several", () => {
  // Gives the first heading, the number of album cards, and how many of them are in folded parts.
  // 38 and 37 mean that one album stands out as the goal.
  const goal = () => [all("#app section h2")[0]!.textContent, all(".card").length, all("details .card").length];
  menuAlbumsCartes();
  expect(shown()).toContain("Premiers mystères : 0/10 cartes. Encore 10 à découvrir");
  expect(goal()).toEqual(["Votre prochain objectif", 38, 37]);

  // This album is complete, so it is passed over although it is the fullest. The goal becomes one
  // with 2 of 10 cards.
  const full = Object.fromEntries(CARD_ALBUM_DEFS[1]!.cardIds.map((id) => [id, 1]));
  hold({ ...full, "01": 1, "31": 1, "32": 1, "41": 1, "42": 1 });
  menuAlbumsCartes();
  expect(shown()).toContain("Voyages mathématiques : 2/10 cartes. Encore 8");
  button("Ouvrir cet album").click();
  expect([all("button.card-slot").length, all(".is-missing").length]).toEqual([2, 8]);

  hold(Object.fromEntries(CARD_DEFS.map(({ id }) => [id, 1])));
  menuAlbumsCartes();
  expect(goal()).toEqual(["Tous les albums sont complets !", 38, 0]);
});

test.each(["dark", "light"])(
  "everybody can read the screens, with cards of every rarity and with none (%s)",
  async (theme) => {
    document.documentElement.dataset["theme"] = theme;
    // Stops animations, so that contrast is not measured on half-faded text.
    document.body.insertAdjacentHTML("beforeend", "<style>* { animation: none !important }</style>");
    const screens = [menuCollection, menuAlbumsCartes, () => menuDetailCarte("171")];
    // The empty record in the loop below covers the same screens without cards.
    const everyRarity = { "01": 1, "28": 3, "42": 1, "171": 1, s01: 1 };
    for (const cards of [everyRarity, {}] as Record<string, number>[]) {
      hold(cards);
      for (const open of screens) {
        open();
        // Reduced to the rule and the first element concerned, so that a failure says what to look
        // at.
        expect((await axe.run("#app")).violations.map(({ id, nodes }) => [id, nodes[0]!.html])).toEqual([]);
      }
    }
  },
);

/*
 * Plays an exchange through the real screens: giving a card away, typing a code to receive one,
 * and reading each screen with an accessibility checker. Every test starts with empty storage and
 * a player seated by seat, and the tests then compare what the page shows with the collection that
 * was saved.
 */
import axe from "axe-core";
import { beforeEach, expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import "../../core/area.ts";
import "../../style.css";
import "../../texts/area.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { menuRecevoirCarte } from "./card-receiving.ts";
import { envoyerCarte, menuHistoriqueEnvoisCartes } from "./card-sending.ts";
import { getCardCount, getCardsState } from "./card-state.ts";
import "./register-cards.ts";

const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector)!;
const title = () => one("h1").textContent!.trim();
const message = () => one(".message p")?.textContent ?? "";
const button = (text: string) =>
  [...document.querySelectorAll<HTMLButtonElement>("button")].find(({ textContent }) => textContent!.includes(text))!;
/**
 * Makes the given player the current one and replaces the collection with three copies of "01" and
 * two trophies. Calling it again in the middle of a test acts as a change of player.
 */
const seat = (playerId: string) => {
  const data = loadData();
  data.profile.playerId = playerId;
  data.profile.cards = { collection: { "01": 3, s01: 2 } };
  saveData(data);
};

beforeEach(() => {
  localStorage.clear();
  // Animations are switched off so that the checks do not meet a half-faded screen.
  document.body.innerHTML = '<main id="app"></main><style>* { animation: none !important }</style>';
  seat("one");
});

test("each confirmation gives away one card, and only for the player who was asked", () => {
  envoyerCarte("01");
  const confirm = button("Confirmer l’envoi");
  expect(one(".card-beside").textContent).toContain("Vous possédez 3 exemplaires. Après confirmation, il en restera 2");
  // The player changes between the question and the click. The old button must then do nothing:
  // the new player keeps three cards and the title stays the same.
  seat("two");
  confirm.click();
  expect([getCardCount("01"), title()]).toEqual([3, "Confirmer l’envoi"]);

  envoyerCarte("01");
  const again = button("Confirmer l’envoi");
  // The same button is clicked twice, but only one card may leave: 3 − 1 = 2, not 1.
  again.click();
  again.click();
  expect(getCardCount("01")).toBe(2);
  const { code } = getCardsState().sentTransfers[0]!;
  expect(one(".card-code [aria-hidden]").textContent).toBe(code);
  expect(one(".card-code .sr-only").textContent).toBe(`Code d’envoi : ${[...code].join(" ")}`);

  // Two trophies are in the collection, so the refusal is not due to a lack of copies.
  expect(envoyerCarte("s01")).toBe(false);
  expect(message()).toContain("trophée personnel");
});

test("a typed code adds its card; a wrong code stays in the field", async () => {
  menuRecevoirCarte();
  const field = one<HTMLInputElement>("#cardCodeInput");
  await expect.poll(() => document.activeElement).toBe(field);
  // Two letters are too few, since a code ends in four.
  await userEvent.type(field, "99zz{Enter}");
  expect([message(), field.value]).toEqual([expect.stringContaining("Code invalide"), "99zz"]);
  button("Fermer").click();

  // Small letters are accepted: this is read as card "171" with the letters ABCD.
  field.value = "171abcd";
  button("Valider").click();
  expect([title(), getCardCount("171")]).toEqual(["Nouvelle carte !", 1]);
  button("Recevoir une autre carte").click();
  // The space is dropped, and the three copies from seat become four.
  one<HTMLInputElement>("#cardCodeInput").value = "01 ABCD";
  button("Valider").click();
  expect([title(), one(".subtitle").textContent]).toEqual(["Carte reçue", "Tu en as maintenant 4 exemplaires"]);
});

test.each(["dark", "light"])("everybody can read the screens of an exchange (%s)", async (theme) => {
  document.documentElement.dataset["theme"] = theme;
  // The order matters: the confirm button exists only after envoyerCarte has drawn its screen. The
  // history is opened twice, first empty and then with the card just sent.
  const screens = [
    menuHistoriqueEnvoisCartes,
    () => envoyerCarte("01"),
    () => button("Confirmer l’envoi").click(),
    menuHistoriqueEnvoisCartes,
    menuRecevoirCarte,
  ];
  for (const open of screens) {
    open();
    expect((await axe.run("#app")).violations.map(({ id, nodes }) => [id, nodes[0]!.html])).toEqual([]);
  }
});

/*
 * Plays through a card's question in a real page: opens the dialog from the card's button, answers
 * by clicking, and checks focus, keys, closing and the stored record. Before each test, storage is
 * emptied, cards 01 and 200 are given to player "one", and the buttons of three cards are drawn as
 * the screen. The helpers search the page at each call, so they see what the last redraw left
 * there.
 */
import axe from "axe-core";
import { beforeEach, expect, test, vi } from "vitest";
import "../../core/area.ts";
import "../../style.css";
import { loadData, saveData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { render } from "../../core/screen/screen.ts";
import { getCardDef } from "./card-catalog.ts";
import { cardLearningButtonHTML, openCardLearningQuestion } from "./card-question-dialog.ts";
import "./register-cards.ts";

const dialog = () => document.querySelector<HTMLElement>(".card-learning-dialog")!;
const buttons = () => [...dialog().querySelectorAll<HTMLButtonElement>("button")];
const button = (text: string) => buttons().find(({ textContent }) => textContent!.includes(text))!;
const press = (key: string, shiftKey = false) =>
  document.activeElement!.dispatchEvent(
    new KeyboardEvent("keydown", { key, shiftKey, bubbles: true, cancelable: true }),
  );
/**
 * Replaces the whole card state, so counts from an earlier call are gone. A player id is needed
 * because the dialog refuses to open without one.
 */
const hold = (collection: Record<string, number>, playerId = "one") => {
  const data = loadData();
  data.profile.playerId = playerId;
  data.profile.cards = { collection };
  saveData(data);
};

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
  hold({ "01": 1, "200": 1 });
  // Only 01 gives a button: 02 has a question but is not owned, and 200 is owned but has no
  // question.
  render(html`<section>${["01", "02", "200"].map((id) => cardLearningButtonHTML(getCardDef(id)!))}</section>`);
});

test("asks, lets the player try again, and leaves the record as it was", async () => {
  const before = localStorage.getItem("tallyfox_data");
  const offers = document.querySelectorAll<HTMLButtonElement>("section button");
  expect(offers).toHaveLength(1);
  offers[0]!.click();
  expect(button("Vérifier").disabled).toBe(true);

  button("10").click();
  button("Vérifier").click();
  expect([...dialog().querySelectorAll("[data-answer]")].map(({ textContent }) => textContent)).toEqual([
    "A10",
    expect.stringContaining("un pas à gauche et c’est −1"),
  ]);
  expect(document.activeElement).toBe(dialog().querySelector("[role=status]"));
  // The answers are disabled after the check, so this click on the right one changes nothing and
  // the dialog still offers another try.
  button("−1").click();
  expect(button("Réessayer")).toBeDefined();
  expect((await axe.run(dialog())).violations).toEqual([]);

  button("Réessayer").click();
  button("−1").click();
  expect(document.activeElement).toBe(button("−1"));
  button("Vérifier").click();
  expect(dialog().textContent).toContain("Oui, c’est bien cela !");
  expect(localStorage.getItem("tallyfox_data")).toBe(before);
});

test("keeps the focus inside and gives it back, unless the screen has changed", () => {
  const offer = document.querySelector<HTMLButtonElement>("section button")!;
  offer.focus();
  offer.click();
  // The focus starts on the title, which is not a Tab stop of the dialog. Going backwards from
  // there leads to the last button.
  press("Tab", true);
  expect(document.activeElement).toBe(button("Passer"));
  press("Tab");
  expect(document.activeElement).toBe(buttons()[0]);
  press("Escape");
  expect([dialog(), document.activeElement]).toEqual([null, offer]);

  offer.click();
  const onPress = vi.fn();
  // The new screen takes the offer off the page, so there is nothing to give the focus back to.
  render(html`<button ${uiActionAttrs(onPress)}>Elsewhere</button>`);
  expect([dialog(), document.activeElement]).toEqual([null, document.body]);
  document.querySelector<HTMLButtonElement>("#app button")!.click();
  expect(onPress).toHaveBeenCalledOnce();
});

test("stays open when a reminder above the screen disappears", () => {
  const app = document.getElementById("app")!;
  app.insertAdjacentHTML("afterbegin", "<div></div>");
  openCardLearningQuestion("01");
  app.firstElementChild!.remove();
  button("10").click();
  expect(button("Vérifier").disabled).toBe(false);
});

test.each([
  ["the card is given away", () => hold({ "01": 0 })],
  ["another player takes over", () => hold({ "01": 1 }, "two")],
])("closes when %s in another window", (_, happens) => {
  const onClose = vi.fn();
  expect(openCardLearningQuestion("01", { onClose })).toBe(true);
  // Nothing has changed yet, so this first event must leave the dialog open.
  window.dispatchEvent(new StorageEvent("storage", { key: "tallyfox_data" }));
  expect(dialog()).not.toBeNull();
  happens();
  window.dispatchEvent(new StorageEvent("storage", { key: "tallyfox_data" }));
  expect(dialog()).toBeNull();
  expect(onClose).toHaveBeenCalledOnce();
});

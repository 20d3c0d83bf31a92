/*
 * Checks the account table for duplicates, blank cells and lost slots, then samples the two
 * lookups built on it. The first test reads the raw rows and the second goes through the exported
 * functions, so a bad row and a bad lookup fail separately.
 */
import { expect, test } from "vitest";
import { accountRows } from "./account-rows.ts";
import { accountMessage, accountText } from "./account-texts.ts";

test("no text stands twice, and every translation keeps the slots that the screens fill", () => {
  const french = accountRows().map(([text]) => text);
  // `indexOf` finds the first copy, so a later copy has another index and stays in the list.
  expect(french.filter((text, i) => french.indexOf(text) !== i)).toEqual([]);
  // Sorted, because a translation may place its slots in a different order.
  const slots = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join();
  expect(accountRows().filter((row) => row.some((text) => !text.trim() || slots(text) !== slots(row[0])))).toEqual([]);
});

test("texts and finished messages", () => {
  expect(accountText("Fond équipé : {v0}", { v0: "Nuit" }, "es")).toBe("Fondo equipado: Nuit");
  // Both apostrophes are in use on the screens.
  expect(["Fond d'écran", "Fond d’écran"].map((text) => accountText(text, {}, "en"))).toEqual([
    "Background",
    "Background",
  ]);
  // The trailing space makes this unknown to `accountText`, while `accountMessage` translates the
  // same input and keeps the space.
  expect(accountText("Joueur ", {}, "en")).toBe("Joueur ");
  expect(accountMessage("Joueur ", "en")).toBe("Player ");
  expect(accountMessage("  Appareil déconnecté.\n", "es")).toBe("  Dispositivo desconectado.\n");
  expect(accountMessage("Maximum 5 enfants par famille.", "en")).toBe("A family can have 5 children at most.");
  // A value may be a text of ours itself.
  expect(accountMessage("Dernière activité : Date non disponible", "en")).toBe("Last active: Date unavailable");
  expect(accountMessage("  Connu de personne. ", "en")).toBe("  Connu de personne. ");
});

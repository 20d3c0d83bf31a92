/*
 * Checks the account texts in two ways: looking up a source text with slots, and recognising a
 * finished message. Importing the account module registers the rows that both need.
 */
import { expect, test } from "vitest";
import { runtimeMessage, runtimeUi } from "../../core/language/runtime-texts.ts";
import "./account-ui.ts";

test("translates texts, and messages whose values are already filled in", () => {
  expect(runtimeUi("Fond équipé : {v0}", { v0: "Nuit" }, "es")).toBe("Fondo equipado: Nuit");
  // The trailing space makes the exact lookup miss; runtimeMessage finds the text and keeps the
  // space.
  expect(runtimeUi("Joueur ", {}, "en")).toBe("Joueur ");
  expect(runtimeMessage("Joueur ", "en")).toBe("Player ");
  expect(runtimeMessage("  Appareil déconnecté.\n", "es")).toBe("  Dispositivo desconectado.\n");
  expect(runtimeMessage("Maximum 5 enfants par famille.", "en")).toBe("A family can have 5 children at most.");
  // The inserted value is translated too if it is one of the product's texts.
  expect(runtimeMessage("Dernière activité : Date non disponible", "en")).toBe("Last active: Date unavailable");
  expect(runtimeMessage("  Connu de personne. ", "en")).toBe("  Connu de personne. ");
});

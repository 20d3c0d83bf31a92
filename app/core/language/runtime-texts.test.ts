/*
 * Checks how French wording, keyed texts and errors become text in the player's language. Most
 * lookups pass the language explicitly; the others take it from `page.savedLanguage`, which a test
 * sets and the hook below removes. Rows added with `addUiRows` or `mergeKeyedTexts` are not
 * removed, so each test adds wording of its own.
 */
import { afterEach, expect, test } from "vitest";
import { getLevelInfo } from "../catalogue/levels.ts";
import { page } from "../page.ts";
import { LEARNING_ACTIVITY_LABELS } from "../record/learning-activities.ts";
import { _ti18nFormat, I18N, mergeKeyedTexts, type TextKey, t } from "./legacy-text.ts";
import {
  addUiRows,
  appErrorUi,
  getLevelGroupUiLabel,
  getNationalityUiLabel,
  runtimeMessage,
  runtimeUi,
} from "./runtime-texts.ts";

afterEach(() => {
  delete page.savedLanguage;
});

test("texts are found by their exact French wording", () => {
  expect(runtimeUi("Prêt", {}, "en")).toBe("Ready");
  expect(runtimeUi("En ligne", {}, "zh")).toBe("在线");
  // The trailing space is enough to miss the row, so the French comes back as given.
  expect(runtimeUi("Prêt ", {}, "en")).toBe("Prêt ");
  expect(runtimeUi("{v0} rejoint la salle {v1}", { v0: "Lou" }, "es")).toBe("Lou se une a la sala {v1}");
  const games = (language: string) => runtimeUi("{v0} {v0|partie|parties}", { v0: 2 }, language);
  expect([games("en"), games("zh")]).toEqual(["2 games", "2 局"]);
  // A null value empties its slot, while a value that was not passed leaves `{v1}` visible.
  expect(runtimeUi("Sans ligne : {v0} {v1}", { v0: null }, "en")).toBe("Sans ligne :  {v1}");
});

test("texts of a table added later are found, also in sentences that already contain their values", () => {
  const french = "Il reste {v0} {v0|pomme|pommes} dans le panier.";
  // Must run before `addUiRows`: it shows that the sentence has no row yet.
  expect(runtimeMessage("Il reste 3 pommes dans le panier.", "en")).toBe("Il reste 3 pommes dans le panier.");
  addUiRows("basket", () => [[french, "{v0} apples are left.", "Quedan {v0} manzanas.", "还剩 {v0} 个苹果。"]]);
  expect(runtimeUi(french, { v0: 3 }, "es")).toBe("Quedan 3 manzanas.");
  expect(runtimeMessage("Il reste 3 pommes dans le panier.", "zh")).toBe("还剩 3 个苹果。");
  // "1 pomme" matches through the singular form in the French row. The Spanish row has no plural
  // choice, hence "1 manzanas".
  expect(runtimeMessage("Il reste 1 pomme dans le panier.", "es")).toBe("Quedan 1 manzanas.");
});

test("activities and the titles of players have a translation", () => {
  const titles = Array.from({ length: 100 }, (_, i) => getLevelInfo(100 * i).title);
  const french = [...titles, ...Object.values(LEARNING_ACTIVITY_LABELS)];
  // An untranslated text comes back unchanged, so the filter lists exactly the missing ones.
  expect(french.filter((text) => runtimeUi(text, {}, "zh") === text)).toEqual([]);
});

test("labels of school stages and countries", () => {
  // "Prêt" has an English row, but it is not a school stage and so stays French.
  expect([getLevelGroupUiLabel("Collège", "en"), getLevelGroupUiLabel("Prêt", "en")]).toEqual([
    "French lower secondary",
    "Prêt",
  ]);
  const name = (item: unknown) => ["fr", "en"].map((language) => getNationalityUiLabel(item, language));
  expect(name({ code: "be", label: "Belgique" })).toEqual(["Belgique", "Belgium"]);
  expect(name({ code: "other", label: "Autre" })).toEqual(["Autre", "Other"]);
  // Without a code, the label alone does not select "Other".
  expect(name({ label: "Autre" })).toEqual(["Autre", "Autre"]);
  expect(name(null)).toEqual(["", ""]);
});

test("texts by key fall back to French, then to the key", () => {
  I18N.fr["trial_both"] = "ancien";
  mergeKeyedTexts({
    fr: { trial_both: "les deux", trial_fr: "français {n}/{t}" },
    es: { trial_both: "ambos", trial_fr: "" },
  });
  // "constructor" exists on every plain object, so the lookup must ignore inherited properties.
  const read = () => ["trial_both", "trial_fr", "trial_none", "constructor"].map((key) => t(key as TextKey));
  page.savedLanguage = () => "es";
  // The empty Spanish `trial_fr` counts as missing and gives the French.
  expect(read()).toEqual(["ambos", "français {n}/{t}", "trial_none", "constructor"]);
  page.savedLanguage = () => "de";
  expect(read()[0]).toBe("les deux");
  // Unlike `runtimeUi`, a missing value empties its slot here: `{t}` disappears.
  expect(_ti18nFormat(t("trial_fr" as TextKey), { n: 3 })).toBe("français 3/");
});

test("an error is shown in the player's language, whatever the server's wording", () => {
  addUiRows("refusals", () => [
    ["Joueur introuvable", "Player not found", "Jugador no encontrado", "找不到玩家"],
    ["Maximum {v0} salles", "{v0} rooms at most", "Máximo {v0} salas", "最多 {v0} 个房间"],
  ]);
  // The last wording spans two lines; all of it must be replaced, not just the first.
  const unanswered = ["Failed to fetch", "Load failed", 'Unable to resolve host "a.b": No address', "timeout\nat a"];
  for (const words of unanswered)
    expect(appErrorUi(`Connexion impossible : ${words}`)).toBe("Connexion impossible : Erreur réseau");
  expect(appErrorUi(new TypeError("Cannot read properties of null (reading 'name')"))).toBe("Erreur réseau");
  const said = (language: string) => {
    page.savedLanguage = () => language;
    return [new Error("Player not found"), "Maximum 5 salles", { message: "Joueur introuvable" }].map(appErrorUi);
  };
  // "Player not found" first becomes "Joueur introuvable" through `READABLE`; that French text
  // then finds its row.
  expect(said("fr")).toEqual(["Joueur introuvable", "Maximum 5 salles", "Joueur introuvable"]);
  expect(said("es")).toEqual(["Jugador no encontrado", "Máximo 5 salas", "Jugador no encontrado"]);
  expect([undefined, null, {}, 42].map(appErrorUi)).toEqual(["", "", "", "42"]);
});

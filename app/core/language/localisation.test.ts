/*
 * Checks how texts are registered, looked up, filled with values and recognised in finished
 * sentences, and how numbers are written in each language. The stored language comes from a hook
 * on the shared `page` object, which the tests set and which is removed after each of them.
 * Registered texts are not removed, so each test uses a namespace or pack name of its own.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page } from "../page.ts";
import { formatReponse } from "./answer-text.ts";
import { _ti18nFormat } from "./legacy-text.ts";
import {
  getUiLanguage,
  getUiTranslations,
  registerUiTranslations,
  uiNumber,
  uiT,
  withUiLanguage,
} from "./localisation.ts";
import { textPack } from "./text-pack.ts";

const speak = (language: string) => {
  page.savedLanguage = () => language;
};
afterEach(() => {
  delete page.savedLanguage;
});

const pack = (fr: Record<string, string>, en = {}, es = {}, zh = {}) => ({ fr, en, es, zh });

test("a refused pack leaves the registry as it was", () => {
  registerUiTranslations("trial", pack({ hello: "Bonjour" }, { hello: "Hello" }));
  // Registering a key again with the same text is accepted; the loop below shows that a different
  // text for it is refused.
  registerUiTranslations("trial", pack({ hello: "Bonjour" }));
  const before = getUiTranslations();
  // The first pack has valid texts next to its blank one, so the final comparison also proves that
  // no part of a refused pack is kept. The last name has 65 characters.
  for (const [namespace, translations, message] of [
    ["trial", pack({ more: "Plus" }, { more: "More" }, {}, { hello: "你好", bad: " " }), "invalide : trial.bad (zh)."],
    ["trial", pack({ more: "Plus" }, { hello: "Hi" }), "Traduction déjà définie : trial.hello (en)."],
    ["trial", pack({ more: "Lire <b>plus</b>" }), "invalide : trial.more (fr)."],
    ["trial", pack({ "a.constructor": "Plus" }), "invalide : trial.a.constructor (fr)."],
    ["trial", { fr: {}, en: {}, es: {} }, "Les quatre langues sont requises : trial."],
    ["trial", { ...pack({}), de: {} }, "Les quatre langues sont requises : trial."],
    ["prototype", pack({}), "Espace de traduction invalide."],
    [`a${"b".repeat(64)}`, pack({}), "Espace de traduction invalide."],
  ] as const) {
    const register = () => registerUiTranslations(namespace, translations as ReturnType<typeof pack>);
    expect(register).toThrow(TypeError);
    expect(register).toThrow(message);
  }
  expect(getUiTranslations()).toEqual(before);
});

test("lookups follow override, then scope, then the stored language, and fall back to French", () => {
  registerUiTranslations(
    "look",
    pack({ "a.b": "{n} sur {t} ({x})", only: "Un < deux" }, { "a.b": "{n} of {t} ({x})" }),
  );
  speak("en");
  // Zero is written and null leaves an empty place, but a slot whose value is not given stays
  // visible as `{x}`.
  expect(uiT("look.a.b", { n: 0, t: null })).toBe("0 of  ({x})");
  expect(uiT("look.only")).toBe("Un < deux");
  expect(["look", ".look", "nowhere.a", "look.none"].map((key) => uiT(key))).toEqual([
    "look",
    ".look",
    "nowhere.a",
    "look.none",
  ]);
  expect(() =>
    withUiLanguage("es", () => {
      // An explicit language wins over the surrounding scope, and the unknown "de" leaves the
      // scope at "es".
      expect([getUiLanguage(), getUiLanguage("zh"), withUiLanguage("de", getUiLanguage)]).toEqual(["es", "zh", "es"]);
      // The error must reach the caller, and the scope must still end: the next check expects "en"
      // again.
      throw new Error("drawing failed");
    }),
  ).toThrow("drawing failed");
  expect(getUiLanguage()).toBe("en");
  page.savedLanguage = () => {
    throw new Error("no storage");
  };
  expect(getUiLanguage()).toBe("fr");
});

test("numbers are written in the player's language", () => {
  const written = (language: string) => withUiLanguage(language, () => [formatReponse(2.5), uiNumber(1234.5)]);
  expect(written("fr")).toEqual(["2,5", "1\u202f234,5"]);
  expect(written("zh")).toEqual(["2.5", "1,234.5"]);
  // A string is not treated as a decimal number by `formatReponse`, so the fraction passes through
  // unchanged.
  expect([uiNumber(Number.NaN), uiNumber("12"), uiNumber(null), formatReponse("3/4")]).toEqual(["—", "12", "", "3/4"]);
});

test("a text takes the form that goes with its number", () => {
  const texts = textPack("amounts", () => [
    [
      "redo",
      "Refaire {n|mon erreur|mes {n} erreurs}",
      "Redo my {n|mistake|{n} mistakes}",
      "Rehacer {n|mi error|mis {n} errores}",
      "重做 {n} 道错题",
    ],
  ]);
  const redo = (language: string) =>
    [0, 1, 1.5, "2"].map((n) => texts.text("Refaire {n|mon erreur|mes {n} erreurs}", { n }, language));
  // French uses the singular for 0, 1 and 1.5, while English uses it for 1 alone. The string "2"
  // counts as a number.
  expect(redo("fr")).toEqual([...Array(3).fill("Refaire mon erreur"), "Refaire mes 2 erreurs"]);
  expect(redo("en")).toEqual(["Redo my 0 mistakes", "Redo my mistake", "Redo my 1.5 mistakes", "Redo my 2 mistakes"]);
  expect(redo("zh")[1]).toBe("重做 1 道错题");
  speak("en");
  // A text without translations stays French, including its plural forms. Values that players typed are never read as plural
  // forms.
  expect(texts.text("{n} {n|jour|jours} de {name}", { n: 0, name: "{n|a|b}" })).toBe("0 jour de {n|a|b}");
  expect(_ti18nFormat("{n} {n|day|days}", { n: 0 })).toBe("0 days");
});

test("one bad row is reported and stays French; the rest of its table is translated", () => {
  // Silences the expected report and records it, so that its text can be compared below.
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const texts = textPack("damaged", () => [
    ["good", "Salle {v0}", "Room {v0}", "Sala {v0}", "房间 {v0}"],
    ["bad", "Élève {v0}", "", "Alumno {v0}", "学生 {v0}"],
  ]);
  speak("en");
  expect([texts.text("Salle {v0}", { v0: 7 }), texts.text("Élève {v0}", { v0: 7 })]).toEqual(["Room 7", "Élève 7"]);
  // Two lookups are made, but the row with the empty English text is reported once.
  expect(log.mock.calls.map(([message]) => message)).toEqual(["[Tallyfox] damaged.bad stays French:"]);
  log.mockRestore();
});

test("finished sentences are found by pattern, values included", () => {
  // The first row also fits "Sauvegarde refusée : …", yet the more specific second row has to win
  // although it comes later.
  const texts = textPack("sentences", () => [
    ["any", "{v0} : {v1}", "{v0}: {v1}", "{v0}: {v1}", "{v0}：{v1}"],
    ["save", "Sauvegarde refusée : {v3} (essai {v0})", "Try {v0} not saved: {v3}", "{v0} {v3}", "{v0} {v3}"],
    ["full", "Plus de place.", "No space left.", "Sin espacio.", "空间不足。"],
    ["iron", "Fer", "Iron", "Hierro", "铁"],
  ]);
  // The value of `{v3}` is itself a known sentence and is translated too. The values change places
  // in English, and the outer white space is kept.
  expect(texts.message("\n Sauvegarde refusée : Plus de place. (essai 2) ", "en")).toBe(
    "\n Try 2 not saved: No space left. ",
  );
  // "fer" matches the row "Fer" despite its small letter, and the translation keeps that small
  // letter. "Marteau" has no row and stays French.
  expect(texts.message("Marteau : fer", "es")).toBe("Marteau: hierro");
  expect(texts.message(" Rien à voir ", "en")).toBe(" Rien à voir ");
  expect(texts.message(42, "en")).toBe(42);
});

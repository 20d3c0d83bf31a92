/*
 * Exercises the name and text checks with lists of examples: the profanity test alone, the
 * stricter test for texts that strangers read, and the full validation of a player name. Most
 * tests compare a whole list at once, so a failing run shows the texts that were judged wrongly.
 * One test instead guards the two word lists, which have to agree with each other.
 */
import { expect, test } from "vitest";
import { BLOCKED_WORDS, PROFANITY_STEMS } from "./blocked-words.ts";
import { containsProfanity, isUnfitForOthers, refusalForOthers, validatePlayerName } from "./player-names.ts";

test("finds disguised words", () => {
  // Each entry needs a different step. In "me42rde" the digits are simply deleted, but "m3rde"
  // would become "mrde" that way and is found only when the 3 is read as an "e".
  const disguised = [
    "MERDE",
    "ÉNCULÉ",
    "m.e.r.d.e",
    "me42rde",
    "m_e-r?d!e",
    "me\u00adrde",
    "me\u200brde",
    "e\u0301nculé",
    ...["m3rde", "conn@rd", "m e r d e", "ｍｅｒｄｅ", "mеrdе"],
  ];
  const inflected = ["connards", "les emmerdeurs", "Fucking", "l’enculeur", "merde/Léa", "  fils  de \t pute "];
  // The name is part of the compared pair, so that a failure tells which text it was.
  for (const name of [...disguised, ...inflected]) expect([name, containsProfanity(name)]).toEqual([name, true]);
});

test("leaves ordinary words and names alone", () => {
  // A blocked word counts only between characters that are not letters, so longer words that
  // contain one must pass.
  const words = "salopette bordelais connecté reconnaissance conseil pédestre culotte bâtardeau bitume Mongolie classe";
  const names = "Dominique Niquet Nazim Puteaux Conrad Nicolas Scunthorpe Cassandre Hitchcock Biteau Joueur";
  const others = ["", "12345", "мерде", "Fils de Putois", "Points A B C D", "3e4", "Léa + Tom", "super_calcul-99"];
  for (const name of [...words.split(" "), ...names.split(" "), ...others])
    expect([name, containsProfanity(name)]).toEqual([name, false]);
});

test("accepts ordinary names of schools and guilds, and refuses contact details", () => {
  // Dates and counting come close to telephone numbers: "01-09-2026" without hyphens has eight
  // digits, one fewer than the pattern needs.
  const fit = [
    ...["CM2 de Bitche", "Bitche", "École Couillet-Centre", "Clase 3 (con Ana)", "¿Qué número va con el 7?"],
    ...["Semaine du 15/01/27 - 22/01/27", "Le 06.01, le 08.01 et le 10.01.2027", "01-09-2026 au 05-09-2026", "06 • 01"],
    ...[
      "CM1-CM2 2026-2027",
      "12 + 34 + 56 + 78 - 9",
      "1 2 3 4 5 6 7 8 9 10",
      "3,14159265358979",
      "0 5 10 15 20 25 30",
      "7 500 000 000 points",
    ],
    ...[
      "CM2 Mme Nègre",
      "Famille Nègre",
      "Hugo Batard",
      "jean-paul bâtard",
      "Naz!",
      "Ped3",
      "Collège 75011 (0750001A)",
      "Bienvenue.ma guilde est cool",
      "M.Dupont/Mme.Durand",
      "Lucas.Be",
      "M@x",
    ],
    ...["max123456789", "0123456789", "joueur01234567", "Emma12052015"],
  ];
  const unfit = [
    ...[
      "CM2 bitches",
      "Mme Connasse",
      "Bitche merde",
      "con",
      "Kevin con",
      "sale nègre",
      "Espèce de bâtard",
      "batard",
      "con de prof",
      "con-nard con Ana",
      "Ana con puta merde",
    ],
    ...[
      "06 12 34 56 78",
      "0612345678",
      "06.12.34.56.78",
      "06-12-34-56-78",
      "Appelle le +33 6 12 34 56 78",
      "612 345 678",
    ],
    ...["lea@mail.fr", "https://a", "va sur www.site.fr"],
  ];
  expect(fit.filter(isUnfitForOthers)).toEqual([]);
  expect(unfit.filter((text) => !isUnfitForOthers(text))).toEqual([]);
  // Names such as "@dam" stay allowed for players who have them, but are refused in new texts.
  const named = ["@dam", "Écris à @lea_12"];
  expect(named.filter(isUnfitForOthers)).toEqual([]);
  expect([...named, "Les M@theux"].filter((text) => !refusalForOthers(text))).toEqual(["Les M@theux"]);
});

test("matches every stem without its accents", () => {
  // Stems are looked up after the accents are removed, so a stem missing here would silently match
  // no inflected forms.
  const words = new Set(BLOCKED_WORDS.map((word) => word.normalize("NFD").replace(/\p{M}/gu, "")));
  expect([...PROFANITY_STEMS].filter((stem) => !words.has(stem))).toEqual([]);
});

test("says what is wrong with a name", () => {
  // A fox counts as two in a string's length, so ten reach the limit of 20. Five times "merde"
  // gets the length message because length is checked first.
  for (const [name, error] of [
    ["Léa", undefined],
    ["🦊".repeat(10), undefined],
    ["🦊".repeat(11), "Le pseudo ne doit pas dépasser 20 caractères"],
    ["", "Le pseudo doit faire au moins 2 caractères"],
    ["merde".repeat(5), "Le pseudo ne doit pas dépasser 20 caractères"],
    ["Merde", "Ce pseudo contient un mot inapproprié. Choisis un autre pseudo."],
    ["Lea 06 12 34 56 78", "Un pseudo ne contient ni numéro de téléphone, ni adresse, ni lien."],
  ])
    expect(validatePlayerName(name!)).toEqual(error ? { ok: false, error } : { ok: true });
});

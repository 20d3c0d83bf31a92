import { expect, test } from "vitest";
import { BLOCKED_WORDS, PROFANITY_STEMS } from "./blocked-words.ts";
import { containsProfanity, isUnfitForOthers, validatePlayerName } from "./player-names.ts";

test("sees through what disguises a word", () => {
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
  for (const name of [...disguised, ...inflected]) expect([name, containsProfanity(name)]).toEqual([name, true]);
});

test("leaves ordinary words and names alone", () => {
  const words = "salopette bordelais connecté reconnaissance conseil pédestre culotte bâtardeau bitume Mongolie classe";
  const names = "Dominique Niquet Nazim Puteaux Conrad Nicolas Scunthorpe Cassandre Hitchcock Biteau Joueur";
  const others = ["", "12345", "мерде", "Fils de Putois", "Points A B C D", "3e4", "Léa + Tom", "super_calcul-99"];
  for (const name of [...words.split(" "), ...names.split(" "), ...others])
    expect([name, containsProfanity(name)]).toEqual([name, false]);
});

test("reads what schools and classes call themselves, also in Spanish", () => {
  const fit = [
    ...["CM2 de Bitche", "École Couillet-Centre", "Restas con llevadas", "Con calma", "Clase 3 (con Ana)"],
    ...["Sumar con 10", "¿Qué número va con el 7?"],
  ];
  const unfit = [
    ...[
      "bitche",
      "CM2 bitches",
      "Bitche merde",
      "con",
      "Kevin con",
      "Quel con ce Paul",
      "Il est con Paul",
      "con de prof",
    ],
    ...["Léa con nard", "con-nard con Ana", "con.ne", "Ana con puta merde"],
  ];
  expect(fit.filter(isUnfitForOthers)).toEqual([]);
  expect(unfit.filter((text) => !isUnfitForOthers(text))).toEqual([]);
});

test("matches every stem without its accents", () => {
  const words = new Set(BLOCKED_WORDS.map((word) => word.normalize("NFD").replace(/\p{M}/gu, "")));
  expect([...PROFANITY_STEMS].filter((stem) => !words.has(stem))).toEqual([]);
});

test("says what is wrong with a name", () => {
  for (const [name, error] of [
    ["Léa", undefined],
    ["🦊".repeat(10), undefined],
    ["🦊".repeat(11), "Le pseudo ne doit pas dépasser 20 caractères"],
    ["", "Le pseudo doit faire au moins 2 caractères"],
    ["merde".repeat(5), "Le pseudo ne doit pas dépasser 20 caractères"],
    ["Merde", "Ce pseudo contient un mot inapproprié. Choisis un autre pseudo."],
  ])
    expect(validatePlayerName(name!)).toEqual(error ? { ok: false, error } : { ok: true });
});

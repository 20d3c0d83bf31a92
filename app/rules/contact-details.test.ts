/*
 * Runs sample texts through `containsContact` and `validatePlayerName`: contacts must be found,
 * while names and lesson texts must pass. The last check holds texts that are refused as names,
 * even where a lesson may contain them.
 */
import { expect, test } from "vitest";
import { containsContact } from "./contact-details.ts";
import { validatePlayerName } from "./player-names.ts";

const CONTACTS = [
  ...[
    "06 12 34 56 78",
    "0612345678",
    "06.12.34-56/78",
    "+33 (0)6 12 34 56 78",
    "Tel : +32 470 12 34 56",
    "0033612345678",
    "O6 12 34 56 78",
  ],
  ...["０６１２３４５６７８", "0\u200b6 12 34 56 78", "Appelle 0470 12 34 56", "621123456", "555-123-4567"],
  ...[
    "06•12•34•56•78",
    "0 6 1 2 3 4 5 6 7 8",
    "0️⃣6️⃣1️⃣2️⃣3️⃣4️⃣5️⃣6️⃣7️⃣8️⃣",
    "lea arobase ecole",
    "Léa gmail point com",
    "insta lea_12",
  ],
  ...["lea@mail.fr", "viens sur site.com", "https://a", "discord.gg/abc", "t.me/abc", "monsite.fr", "Snap: lea12"],
];

/**
 * "joueur01234567" has eight digits, and a plain run counts as a phone number from nine on.
 * "max123456789" passes because its digits just count up.
 */
const NAMES = [
  ...["6ème 3", "CM2 2026-2027", "CM1-CM2 2026/2027", "joueur01234567", "max123456789", "Emma12052015", "Foot.Club"],
  ...["Lucas.Be", "M.Dupont/Mme.Durand", "李小明", "محمد", "Нина", "अनीता", "Νίκος"],
  ...["Arobase", "Point commun", "Camail", "Snap 3", "3,14159265358"],
];

/**
 * 1000000000 has ten digits, but passes as a round number.
 */
const LESSONS = [
  ...["Devoir du 01/09/2026 - 05/09/2026", "Collège 75011 (0750001A)", "École 12 rue des Lilas"],
  ...[
    "Tables de 1 2 3 4 5 6 7 8 9 10",
    "0 6 12 18 24 30 36",
    "Lire 123 456 789",
    "12 + 34 + 56 + 78",
    "0, 5, 10, 15, 20, 25",
  ],
  ...["12 000 / 10 000", "9 + 1234 - 5678", "(9 − 2) + 1234 - 5678", "2026-01-02T09:11:12.123Z"],
  "Compter jusqu’à 1000000000",
  // As long as a request may be: it must not hold up the server.
  "a1-".repeat(30_000),
];

test("tells ways to reach somebody from names and from what a maths lesson writes", () => {
  // Each filter keeps the texts that were judged wrongly, so a failure names them.
  expect(CONTACTS.filter((text) => !containsContact(text))).toEqual([]);
  expect([...NAMES, ...LESSONS].filter(containsContact)).toEqual([]);
  expect(NAMES.filter((name) => !validatePlayerName(name).ok)).toEqual([]);
  // In a name, whatever stands between its digits hides a number.
  expect(
    ["06a12b34c56d78", "O6 I2 34 S6 78", "6 12 34 56 78", "12 rue des Lilas"].filter(
      (name) => validatePlayerName(name).ok,
    ),
  ).toEqual([]);
});

// Visits every screen in Chinese, where untranslated texts are easy to find by their Latin letters.
import { availableParallelism } from "node:os";
import { type Browser, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { AcademyRules } from "../app/rules/academy/room/academy-rules.ts";
import { findBrowser } from "../scripts/browser.ts";
import { buildGalleryPage, openScreen, visitScreens } from "../scripts/gallery/gallery-page.ts";

const LOOK = { lang: "zh", still: true };

/** Names of players, apprentices, browsers and school years are not translated, and the server's notices are in French. */
const NAMES = new RegExp(
  [
    ...AcademyRules.APPRENTICES.map(({ name }) => name),
    "Lina",
    // The list of languages shows each one by its own name.
    ...["Français", "English", "Español"],
    "Les albums de cartes sont arrivés",
    "Tallyfox",
    "Glimmerkins",
    "Nina",
    "Karim",
    "Renarde26",
    "Max la Flèche",
    "Tessaly",
    "Mme Morel",
    // Names of players, pupils, schools, classes and homework in the sample records.
    ...["Adam", "Noah", "Jade", "Inès", "Mila", "Sacha", "Rose", "Malo", "Nour", "Gabin", "Alba", "Liam", "Romy"],
    ...[
      "Ilyes",
      "Anna",
      "Jules",
      "Éden",
      "Ibrahim",
      "Chloé",
      "Maximilien-Alexandre",
      "joueur\\d+",
      "(?:Les )?Renards",
      "Loups",
    ],
    ...[
      "École (?:primaire )?[\\p{L}-]+(?: [\\p{L}-]+)?",
      "Collège Marie-Curie",
      "CM1 [AB]",
      "Mélange CM1",
      "Tables du jour",
    ],
    ...["Révision tables semaine 12", "Tables × ", "(?:pts|min)(?!\\p{L})", "Pronote", "Devoir"],
    ...[
      "Hugo",
      "Maël",
      "Paul",
      "Alma",
      "Yanis",
      "Théo",
      "Camille",
      "Élise",
      "Gabriel",
      "Carl Friedrich Gauss",
      "Leonhard Euler",
      "Facebook",
      "Twitter",
      "LinkedIn",
      "WhatsApp",
      "Telegram",
      "Ctrl",
    ],
    "Chrome · Windows",
    "Safari · iPadOS",
    "Terminale",
    "Concours",
    ...[
      "Club & Co",
      "L’Académie des étoiles",
      "Élio",
      "Capitaine Racine",
      "Pixel",
      "Maxence",
      "Ambre",
      "Marie-Lou",
      "Jean-Baptiste",
      "Les Comètes",
      "Atelier des Racines",
    ],
    ...["Les Chouettes de minuit", "On calcule le soir.*bienvenu\\.", "On avance ensemble.*rythme\\."],
    "http://[\\d.:]+",
    "etablissements-publics",
    "fa、sol、la",
    "\\dème",
    "1ère",
    "2nde",
  ].join("|"),
  "gu",
);

/** All visible and announced texts, without the parts that are marked as French. */
const textsOf = (page: Page) =>
  page.evaluate(() => {
    const french = '[lang="fr"], [id^="musicTitle"], textarea, pre, script, style';
    const texts = [...document.querySelectorAll("body *")]
      .filter((element) => !element.closest(french))
      .flatMap((element) => [
        ...[...element.childNodes].map((node) => (node.nodeType === Node.TEXT_NODE ? node.textContent : "")),
        ...["aria-label", "title", "placeholder", "alt"].map((name) => element.getAttribute(name)),
      ]);
    return [...new Set(texts.map((text) => text?.trim()).filter(Boolean))] as string[];
  });

const CHINESE = /\p{Script=Han}/u;
/**
 * A value within a Chinese sentence may still be French. Names begin with a capital letter, and quoted words may be foreign.
 */
const FOREIGN_WORD = /(?<![\p{L}\d.\-\u2060“（])\p{Ll}{3,}(?![\p{L}.])/u;
const isForeign = (text: string) => (CHINESE.test(text) ? FOREIGN_WORD : /\p{Ll}{3}/u).test(text.replace(NAMES, ""));
/**
 * Half-width punctuation between Chinese words comes from texts that were joined in code. A question mark after a blank is the
 * unknown number of a calculation.
 */
const hasWesternSigns = (text: string) =>
  /\p{Script=Han}(?: ?[,;:!]|\?)(?!\d)|(?:[,;!]|\S\?) ?\p{Script=Han}/u.test(text);

let browser: Browser;
let address: string;
beforeAll(async () => {
  [browser, address] = await Promise.all([chromium.launch({ executablePath: findBrowser() }), buildGalleryPage()]);
});
afterAll(() => browser.close());

test("a Chinese player reads Chinese on every screen", async () => {
  const faults: Record<string, string[]> = {};
  const see = async (page: Page, name: string) => {
    const found = (await textsOf(page)).filter((text) => isForeign(text) || hasWesternSigns(text));
    // The choice of the first language shows each language by its own name.
    if (found.length && name !== "first-language") faults[name] = found;
  };
  await visitScreens({
    browser,
    address,
    look: LOOK,
    open: openScreen,
    pages: Math.max(1, Math.floor(availableParallelism() / 2)),
    see,
  });
  expect(faults).toEqual({});
});

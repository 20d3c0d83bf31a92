// Every screen in Chinese, where a text that nobody translated shows: it has other letters.
import { availableParallelism } from "node:os";
import { type Browser, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { AcademyRules } from "../app/rules/academy/room/academy-rules.ts";
import { findBrowser } from "../scripts/browser.ts";
import { buildGalleryPage, openScreen, visitScreens } from "../scripts/gallery/gallery-page.ts";

const LOOK = { lang: "zh", still: true };

/** Players, apprentices, browsers and school years keep their names, and the server speaks French in its notices. */
const NAMES = new RegExp(
  [
    ...AcademyRules.APPRENTICES.map(({ name }) => name),
    "Lina",
    // Languages are called as those who speak them do.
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
    // Other players, pupils, schools, classes and homework of the samples, as people named them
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

/** All that is read or read out. Parts that say that they are French may be. */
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
/** In a Chinese sentence a value may have stayed French. Names begin with a capital, foreign words stand in quotes. */
const FOREIGN_WORD = /(?<![\p{L}\d.\-\u2060“（])\p{Ll}{3,}(?![\p{L}.])/u;
const isForeign = (text: string) => (CHINESE.test(text) ? FOREIGN_WORD : /\p{Ll}{3}/u).test(text.replace(NAMES, ""));
/**
 * Half-width signs between Chinese words come from texts that were put together in code. A question mark behind a blank is
 * the number that is asked for.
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
    // There everybody finds the name of their own language.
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

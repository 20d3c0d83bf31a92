// Registers the texts that screens find by key, with one table per group of screens.
import { classesTexts } from "./classes-rows.ts";
import { collectionTexts } from "./collection-rows.ts";
import { familyTexts } from "./family-rows.ts";
import { gamesTexts } from "./games-rows.ts";
import { namesTexts } from "./names-rows.ts";
import { onlineTexts } from "./online-rows.ts";
import { profileTexts } from "./profile-rows.ts";
import { registerKeyedTexts } from "./register-keyed.ts";
import { soloGameTexts } from "./solo-game-rows.ts";

/** The first table contains the texts of the first screen. */
const TABLES = [
  namesTexts,
  soloGameTexts,
  gamesTexts,
  profileTexts,
  familyTexts,
  collectionTexts,
  onlineTexts,
  classesTexts,
];

type Key = ReturnType<(typeof TABLES)[number]>[number][0];

declare module "../../core/language/legacy-text.ts" {
  interface KeyedTexts extends Record<Key, string> {}
}

for (const table of TABLES) registerKeyedTexts(table);

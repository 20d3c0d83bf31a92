// The texts that screens ask for by key, one table a family of screens.
import { CLASSES_TEXTS } from "./classes.ts";
import { COLLECTION_TEXTS } from "./collection.ts";
import { FAMILY_TEXTS } from "./family.ts";
import { GAMES_TEXTS } from "./games.ts";
import { NAMES_TEXTS } from "./names.ts";
import { ONLINE_TEXTS } from "./online.ts";
import { PROFILE_TEXTS } from "./profile.ts";
import { registerKeyedTexts } from "./register-keyed.ts";
import { SOLO_GAME_TEXTS } from "./solo-game.ts";
import { STORY_TEXTS } from "./story.ts";

const TABLES = [
  NAMES_TEXTS,
  SOLO_GAME_TEXTS,
  GAMES_TEXTS,
  STORY_TEXTS,
  PROFILE_TEXTS,
  FAMILY_TEXTS,
  COLLECTION_TEXTS,
  ONLINE_TEXTS,
  CLASSES_TEXTS,
];

for (const table of TABLES) registerKeyedTexts(table);

// The texts that screens ask for by key, one table a family of screens.
import { classesTexts } from "./classes.ts";
import { collectionTexts } from "./collection.ts";
import { familyTexts } from "./family.ts";
import { gamesTexts } from "./games.ts";
import { namesTexts } from "./names.ts";
import { onlineTexts } from "./online.ts";
import { profileTexts } from "./profile.ts";
import { registerKeyedTexts } from "./register-keyed.ts";
import { soloGameTexts } from "./solo-game.ts";
import { storyTexts } from "./story.ts";

/** The first names what the first screen shows. */
const TABLES = [
  namesTexts,
  soloGameTexts,
  gamesTexts,
  storyTexts,
  profileTexts,
  familyTexts,
  collectionTexts,
  onlineTexts,
  classesTexts,
];

for (const table of TABLES) registerKeyedTexts(table);

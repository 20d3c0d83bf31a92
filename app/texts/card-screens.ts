// The words around the cards and those of the story mode.
import { registerOnFirstUse } from "../core/language/localisation.ts";
import { registerRows } from "../core/language/text-pack.ts";
import { cardScreenRows } from "./card-screen-rows.ts";
import { storyRows } from "./story-rows.ts";

registerOnFirstUse("cards", () => registerRows("cards", [...cardScreenRows(), ...storyRows()]));

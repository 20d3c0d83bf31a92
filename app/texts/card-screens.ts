// Registers the texts of the card screens.
import { registerOnFirstUse } from "../core/language/localisation.ts";
import { registerRows } from "../core/language/text-pack.ts";
import { cardScreenRows } from "./card-screen-rows.ts";

registerOnFirstUse("cards", () => registerRows("cards", cardScreenRows()));

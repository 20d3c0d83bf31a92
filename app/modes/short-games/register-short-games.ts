// Registers number target, memory pairs and the calculation detective, with their texts.
import { addUiRows } from "../../core/language/runtime-texts.ts";
import "./detective.ts";
import "./memory-pairs.ts";
import "./number-target.ts";
import { shortGamesUiRows } from "./short-games-ui-rows.ts";

addUiRows("shortGames", shortGamesUiRows);

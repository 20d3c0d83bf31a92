/*
 * Registers the shared texts of the number games and offers their four start functions as screens,
 * under the names that the functions have here.
 */
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { offerScreens } from "../../core/page.ts";
import { lancerCalculEnchaine } from "./chain-game.ts";
import { menuEquations2Inconnues } from "./equation-game.ts";
import { numberGameRows } from "./number-games-ui-rows.ts";
import { menuSuiteLogique } from "./sequence-game.ts";
import { lancerContreMontrePro } from "./time-attack-game.ts";

addUiRows("numberGames", numberGameRows);
offerScreens({ lancerCalculEnchaine, lancerContreMontrePro, menuEquations2Inconnues, menuSuiteLogique });

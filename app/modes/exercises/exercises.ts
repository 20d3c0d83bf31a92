/*
 * Registers the exercise texts and loads two modules for their effects.
 */
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { exercisesRows } from "./exercises-ui-rows.ts";
import "./long-division.ts";
import "./table-training.ts";

addUiRows("exercises", exercisesRows);

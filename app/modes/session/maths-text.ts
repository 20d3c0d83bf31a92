import { withMinus } from "../../core/language/minus.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { withPowers } from "../../game/questions/question-layout.ts";

/** A sentence with calculations in it: powers are raised, and what is typed as a hyphen looks like a minus. */
export const mathsText = (text: string): Markup => withPowers(unbroken(withMinus(text)));

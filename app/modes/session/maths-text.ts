import { withMinus } from "../../core/language/minus.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { withPowers } from "../../game/questions/question-layout.ts";

/** A text with calculations: powers are raised, and hyphens before numbers become minus signs. */
export const mathsText = (text: string): Markup => withPowers(unbroken(withMinus(text)));

import { withMinus } from "../../core/language/minus.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

/** An exponent as the exercises write it: "2^3", "e^(-4)". */
const POWER = /\^(\([^)]*\)|\w+)/;

/** A sentence with calculations in it: powers are raised, and what is typed as a hyphen looks like a minus. */
export const mathsText = (text: string): Markup =>
  html`${unbroken(withMinus(text))
    .split(POWER)
    .map((part, i) => (i % 2 ? html`<sup>${part.replace(/[()]/g, "")}</sup>` : part))}`;

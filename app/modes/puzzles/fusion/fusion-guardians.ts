// The pictures of the three guardians. They are lit from the left like all figures of the game, and blink when they are hit.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";

const ROUND = ["M60 22C96 22 108 52 108 78 108 102 88 112 60 112", "M60 22C24 22 12 52 12 78 12 102 32 112 60 112"];
const CUT = ["M60 14L98 42 106 84 84 112H60", "M60 14L22 42 14 84 36 112H60"];

interface Guardian {
  name: () => string;
  icon: string;
  /** The left and the right half of the body. */
  body: readonly string[];
  /** Parts of the clothing in the light and in the shade. */
  lit: string;
  shaded: string;
}

export const FUSION_GUARDIANS: readonly Guardian[] = [
  {
    name: () => runtimeUi("La clairière des nombres"),
    icon: "leaf",
    body: ROUND,
    lit: "M60 26C52 6 30 2 18 8 22 24 40 32 60 26Z",
    shaded: "M60 26C66 4 90 0 102 10 96 26 78 32 60 26Z",
  },
  {
    name: () => runtimeUi("Le passage des combinaisons"),
    icon: "gem",
    body: CUT,
    lit: "M60 14L22 42 46 46Z M14 84L34 88 36 112Z",
    shaded: "M60 14L98 42 74 46Z M106 84L86 88 84 112Z",
  },
  {
    name: () => runtimeUi("Le gardien des fusions"),
    icon: "crown",
    body: ROUND,
    lit: "M60 34H30L22 8 42 20 60 2Z",
    shaded: "M60 34H90L98 8 78 20 60 2Z",
  },
];

const EYES = {
  awake: "M42 66V76M78 66V76",
  hit: "M36 64L48 71 36 78M84 64L72 71 84 78",
  asleep: "M35 70Q42 77 49 70M71 70Q78 77 85 70",
};

export const guardianPicture = (phase: number, mood: keyof typeof EYES): Markup => {
  const { body, lit, shaded } = FUSION_GUARDIANS[phase]!;
  return html`<svg viewBox="0 0 120 120" aria-hidden="true"><path class="is-shaded" d="${body[0]}"/><path d="${body[1]}"/><path class="worn" d="${lit}"/><path class="worn is-shaded" d="${shaded}"/><path class="eyes" d="${EYES[mood]}"/><path class="eyes" d="M52 92Q60 ${mood === "hit" ? 84 : 98} 68 92"/></svg>`;
};

// Shows worn rewards in the picture of the room, on devices without 3D.

import { html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyRewards } from "../../../rules/academy/classroom/rewards.ts";
import type { WornRewards } from "../../../rules/academy/school/school-view.ts";
import { rewardArt } from "./counter-pictures.ts";

export const wornRewards = (worn: WornRewards): Markup =>
  html`<div class="rewards-worn" aria-hidden="true">${AcademyRewards.KINDS.map((kind) => worn[kind] && html`<span data-kind="${kind}">${rewardArt(worn[kind])}</span>`)}</div>`;

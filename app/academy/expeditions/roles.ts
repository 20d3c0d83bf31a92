// The abilities of apprentices on an expedition.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { ExpeditionRole } from "../../rules/academy/journey/expedition-rows.ts";
import { academyText } from "../session/academy-text.ts";

/**
 * The icon is cast to UiIconName without a check at run time, so the compiler won't report a role
 * whose icon is unknown.
 */
export const roleChip = ({ name, icon }: ExpeditionRole): Markup =>
  html`<span class="trip-role">${renderUiIcon(icon as UiIconName)}${academyText(name)}</span>`;

/**
 * Reuses the chip, so a role has the same icon and name here as beside a traveller.
 */
export const roleLine = (role: ExpeditionRole): Markup =>
  html`<p class="trip-ability">${roleChip(role)} ${academyText(role.description)}</p>`;

/**
 * An empty team gets a hint in place of an empty box.
 */
export const teamAbilities = (roles: readonly ExpeditionRole[]): Markup =>
  roles.length
    ? html`<div class="trip-abilities">${roles.map(roleLine)}</div>`
    : html`<p class="academy-note">${runtimeUi("Choisissez des apprentis pour découvrir les capacités de votre équipe.")}</p>`;

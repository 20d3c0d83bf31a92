// The roles of members in a guild.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { GuildRoleId } from "../../../rules/academy/school/guild-management.ts";

/**
 * Turns a guild role into a badge with an icon and a name, and explains the three roles in a short
 * guide that uses the same badges. The icon table has an entry for each role id, so a role must be
 * narrowed to one of them before the lookup.
 */
const ICONS: Readonly<Record<GuildRoleId, UiIconName>> = { master: "crown", officer: "shield", member: "group" };

/** An unknown role is shown as an ordinary member. */
export function academyGuildRoleBadge(role: unknown): Markup {
  // Only "master" and "officer" are recognised by name. Undefined or a misspelt role ends as
  // "member", so the lookups below find an entry.
  const known: GuildRoleId = role === "master" || role === "officer" ? role : "member";
  const names = {
    master: runtimeUi("Maître de guilde"),
    officer: runtimeUi("Officier"),
    member: runtimeUi("Membre"),
  };
  return html`<span class="chip guild-role" data-role="${known}">${renderUiIcon(ICONS[known])}${names[known]}</span>`;
}

export const guildRoleGuide = (): Markup =>
  html`<ul class="guild-guide">${(
    [
      ["master", runtimeUi("Organise la guilde, nomme les officiers et peut transmettre la maîtrise.")],
      [
        "officer",
        runtimeUi(
          "Accueille les candidats, exclut temporairement les membres ordinaires et finance les espaces communs.",
        ),
      ],
      ["member", runtimeUi("Participe aux projets, aux commandes et à la vie de l’école.")],
    ] as const
  ).map(([role, text]) => html`<li>${academyGuildRoleBadge(role)}<span>${text}</span></li>`)}</ul>`;

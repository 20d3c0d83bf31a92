import { getUiLanguage, type UiLanguage, uiT } from "../../core/localisation.ts";
import { html, type Markup, NOTHING } from "../../core/markup.ts";
import { page } from "../../core/page.ts";
import { keyedText } from "../../core/text-pack.ts";
import type { BadgeDef, BadgeGroup } from "./badge-catalog.ts";
import "../neighbours.ts";

/** A copy for display. `_uiLang` is the language of its texts: French when no complete translation exists. */
export type PresentedBadge = BadgeDef & { _uiLang: UiLanguage };

export function getBadgeUiPresentation(def: BadgeDef | null | undefined): PresentedBadge {
  if (!def) return { id: "", nom: "", icone: "", desc: "", _uiLang: "fr" };
  const language = getUiLanguage();
  const presented = page.getLegacyBadgeUiPresentation?.(def);
  if (presented && (presented._uiLang !== "fr" || language === "fr")) return presented;
  const [nom, desc] = ["name", "desc"].map((field) => {
    const key = `cards.badge.${def.id}.${field}`;
    const text = uiT(key);
    return text === key ? undefined : text;
  });
  return { ...def, nom: nom ?? def.nom, desc: desc ?? def.desc, _uiLang: nom && desc ? language : "fr" };
}

export const getBadgeGroupUiPresentation = (group: BadgeGroup): BadgeGroup => ({
  ...group,
  label: keyedText(`cards.badge.group.${group.id}.name`, group.label),
  desc: keyedText(`cards.badge.group.${group.id}.desc`, group.desc),
});

/** True when the page speaks another language than the badge: screen readers and the player are told. */
export const isForeign = ({ _uiLang }: PresentedBadge): boolean => _uiLang === "fr" && getUiLanguage() !== "fr";

/** For inside the start tag of an element that holds texts of the badge. */
export const badgeLanguageAttr = (badge: PresentedBadge): Markup => (isForeign(badge) ? html` lang="fr"` : NOTHING);

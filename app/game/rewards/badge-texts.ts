import { getUiLanguage, uiT } from "../../core/localisation.ts";
import { page } from "../../core/page.ts";
import { keyedText } from "../../core/text-pack.ts";
import type { Presented } from "../cards/card-ui.ts";
import type { BadgeDef, BadgeGroup } from "./badge-catalog.ts";
import "../neighbours.ts";

export { cardFrenchLanguageAttr as badgeLanguageAttr, isForeign } from "../cards/card-ui.ts";

export function getBadgeUiPresentation(def: BadgeDef | null | undefined): Presented<BadgeDef> {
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

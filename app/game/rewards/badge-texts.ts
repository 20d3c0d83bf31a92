/*
 * Gathers the text helpers of the badge screens and translates the groups.
 */
import { keyedText } from "../../core/language/text-pack.ts";
import type { BadgeGroup } from "./badge-catalog.ts";

export { getLegacyBadgeUiPresentation as getBadgeUiPresentation } from "../../texts/badge-texts.ts";
export { cardFrenchLanguageAttr as badgeLanguageAttr, isForeign } from "../cards/card-ui.ts";

/**
 * Returns a copy, so the shared entry in BADGE_GROUPS keeps its own texts.
 */
export const getBadgeGroupUiPresentation = (group: BadgeGroup): BadgeGroup => ({
  ...group,
  label: keyedText(`cards.badge.group.${group.id}.name`, group.label),
  desc: keyedText(`cards.badge.group.${group.id}.desc`, group.desc),
});

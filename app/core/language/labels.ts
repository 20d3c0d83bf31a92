// Names of levels, operations, styles and rewards in the player's language, by the identifiers used in records and messages. A
// text of the keyed tables comes first, the French label of the catalogue last.
import { AVATAR_DEFS } from "../catalogue/avatars.ts";
import { CHEST_EFFECTS, CHEST_EXCLUSIVE_AVATARS, CHEST_TITLES } from "../catalogue/chest-tables.ts";
import { isNiveau, LEVELS, NIVEAUX, type Niveau, OPERATIONS, type Operation, STYLES } from "../catalogue/tables.ts";
import { page } from "../page.ts";
import { LEARNING_ACTIVITY_LABELS } from "../record/learning-activities.ts";
import { _ti18nFormat, translationOf } from "./legacy-text.ts";
import { getUiLanguage, uiNumber } from "./localisation.ts";
import { runtimeUi } from "./runtime-texts.ts";

interface RewardLabelSource {
  type?: string;
  id?: string;
  label?: string;
}

type Id = string | null | undefined;
type Labelled = { id: string; label: string };

const labelIn = (defs: readonly Labelled[], id: string) => defs.find((entry) => entry.id === id)?.label;

export const getLevelLabel = (id: Id): string => (isNiveau(id) ? NIVEAUX[id].label : (id ?? ""));

/** Children start CE1 in the year in which they turn seven. */
const FIRST_AGE = 7;

/**
 * An age range such as "7–8 ans", for families abroad who do not know the French names of the school years. Empty in French.
 */
export function getLevelAges(id: Niveau): string {
  if (getUiLanguage() === "fr" || id === "concours") return "";
  const from = FIRST_AGE + LEVELS.indexOf(id);
  return runtimeUi("{from}–{to} ans", { from, to: from + 1 });
}

/** The label in lists of levels. School years keep their French names; the levels after them are translated. */
export const getLevelChoiceLabel = (id: Niveau): string =>
  [id === "concours" ? runtimeUi("Concours") : getLevelLabel(id), getLevelAges(id)].filter(Boolean).join(" · ");

export function getOperationLabel(id: Id): string {
  if (!id) return "?";
  if (Object.hasOwn(LEARNING_ACTIVITY_LABELS, id)) return runtimeUi(LEARNING_ACTIVITY_LABELS[id]);
  return translationOf(`op_${id}`) ?? labelIn(OPERATIONS, id) ?? id;
}

/** The symbol next to the operation's name. For decimals it is a number with the decimal mark of the language. */
export function getOperationSymbol(id: Operation): string {
  const { symbol } = OPERATIONS.find((entry) => entry.id === id)!;
  return id === "decimale" ? uiNumber(0.5) : symbol;
}

export function getOperationDesc(id: Id): string {
  if (!id) return "";
  return translationOf(`op_${id}_desc`) ?? OPERATIONS.find((entry) => entry.id === id)?.desc ?? "";
}

/** Online games are recorded with styles that no menu offers. */
const ONLINE_STYLES: readonly string[] = ["conquete", "coop"];

const styleOf = (id: string) => (Object.hasOwn(STYLES, id) ? STYLES[id] : undefined);
const styleKey = (id: string) => `style_${id === "vies" ? "3_lives" : id}`;

export function getStyleLabel(id: Id): string {
  if (!id) return "?";
  if (ONLINE_STYLES.includes(id)) return runtimeUi("En ligne");
  return translationOf(styleKey(id)) ?? styleOf(id)?.label ?? id;
}

export function getStyleDesc(id: Id): string {
  const style = id && styleOf(id);
  return style ? (translationOf(`${styleKey(id)}_desc`) ?? style.desc) : "";
}

/** "" for an unknown item: the id may come from another player and could contain any text. */
function getChestItemLabel(id: Id, defs: readonly Labelled[]): string {
  const label = id ? labelIn(defs, id) : undefined;
  return id && label ? (translationOf(id) ?? label) : "";
}

export const getChestTitleLabel = (id: Id): string => getChestItemLabel(id, CHEST_TITLES);
export const getChestEffectLabel = (id: Id): string => getChestItemLabel(id, CHEST_EFFECTS);
export const getChestAvatarLabel = (id: Id): string => getChestItemLabel(id, CHEST_EXCLUSIVE_AVATARS);

const NUMBERED_AVATARS: Readonly<Record<string, string>> = {
  a: "avatar_animal_n",
  f: "avatar_girl_n",
  h: "avatar_boy_n",
};

export function getAvatarLabel(id: Id): string {
  if (!id) return "";
  if (id.startsWith("avatar_chest_")) return getChestAvatarLabel(id);
  const [, family, digits] = /^avatar_([afh])(\d{1,3})$/.exec(id) ?? [];
  const template = translationOf(
    id === "avatar_champion_crown" ? "avatar_trophy_champion" : NUMBERED_AVATARS[family!]!,
  );
  if (template) return _ti18nFormat(template, { n: Number(digits) });
  return labelIn(AVATAR_DEFS, id) ?? id;
}

/** The name of a reward from a chest or a daily login. */
export function appRewardUiLabel(reward: RewardLabelSource | null | undefined): string {
  if (!reward) return "";
  if (reward.type === "title") return getChestTitleLabel(reward.id);
  if (reward.type === "effect") return getChestEffectLabel(reward.id);
  const { type, id = "", label } = reward;
  const cosmetic = type === "avatar" || type === "background";
  return (cosmetic && page.getCosmeticUiLabel?.({ id, label }, type)) || runtimeUi(label);
}

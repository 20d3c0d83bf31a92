// Names and goals of badges in the player's language. The badge catalogue contains the French ones.
import { isNiveau, NIVEAUX } from "../core/catalogue/tables.ts";
import {
  getUiLanguage,
  registerOnFirstUse,
  type UiLanguage,
  type UiValues,
  uiT,
} from "../core/language/localisation.ts";
import { registerRows, type UiTextRow } from "../core/language/text-pack.ts";
import { badgeRows } from "./badge-rows.ts";
import { badgeSeriesRows } from "./badge-series-rows.ts";
import { modeBadgeRows } from "./mode-badge-rows.ts";

/**
 * The fields that translation reads or replaces. Others are carried over into the copy.
 */
interface Badge {
  id: string;
  nom: string;
  desc: string;
}

/**
 * The prefix keeps single badges apart from series rows. `rowOf` has to add the same one.
 */
const fixed = ([key, ...texts]: UiTextRow): UiTextRow => [`fixed.${key}`, ...texts];

registerOnFirstUse("badges", () =>
  registerRows("badges", [...badgeSeriesRows(), ...[...badgeRows(), ...modeBadgeRows()].map(fixed)]),
);

const TABLE_SYMBOLS: Readonly<Record<string, string>> = { addition: "➕", multiplication: "✖\u{fe0f}", division: "➗" };

const TABLE = /^training_(addition|multiplication|division)_(\d\d?)$/;
const STYLED = /^(style|perfect)_(normal|endurant|expert|vies|contre_montre|survival|ascension)$/;
/**
 * Series whose slots need only the level. Each has a row of its own, whereas all styles share the
 * rows "style" and "perfect".
 */
const LEVELLED =
  /^((suite|chaine|clm)_level|(problemes|suite|chaine|equations|div_posee|melange|trou|fraction)_parfait|tour(_sans_faute)?)$/;

/** Returns a translated copy of the badge. `_uiLang` is the language of its texts: French without a translation. */
export function getLegacyBadgeUiPresentation<Def extends Badge>(
  def: Def,
  language?: unknown,
): Def & { _uiLang: UiLanguage } {
  const spoken = getUiLanguage(language);
  const [row, values] = rowOf(def.id, spoken);
  const [nom, desc] = ["name", "desc"].map((field) => {
    const key = `badges.${row}.${field}`;
    // `uiT` hands back the key when it finds no text, so an unknown badge ends up with undefined
    // here and keeps its own texts.
    const text = uiT(key, values, spoken);
    return text === key ? undefined : text;
  });
  // Both texts are required, so a badge never shows a translated name beside a French goal.
  return spoken !== "fr" && nom && desc ? { ...def, nom, desc, _uiLang: spoken } : { ...def, _uiLang: "fr" };
}

/** The key of the badge's row without its field, and the values for its slots. */
function rowOf(id: string, language: UiLanguage): [row: string, values?: UiValues] {
  // "training_division_7" gives "division" and "7". "training_division_1" and
  // "training_addition_21" are out of range and fall through to the fixed rows.
  const [, operation, number] = TABLE.exec(id) ?? [];
  if (operation && Number(number) >= (operation === "division" ? 2 : 1) && Number(number) <= 20) {
    const name = uiT(`badges.operation.${operation}`, {}, language);
    return ["training", { icon: TABLE_SYMBOLS[operation], number, operation: name }];
  }
  // Split at the last underscore, because series and styles contain underscores too:
  // "style_contre_montre" must stay whole when the level is cut off.
  const end = id.lastIndexOf("_");
  const ending = id.slice(end + 1);
  const level = isNiveau(ending) && NIVEAUX[ending].label;
  const series = id.slice(0, end);
  const [, family, style] = STYLED.exec(series) ?? [];
  if (level && family) return [family, { level, style: uiT(`badges.style.${style}`, {}, language) }];
  return level && LEVELLED.test(series) ? [series, { level }] : [`fixed.${id}`];
}

// The names of avatars and wallpapers.
import { AVATAR_DEFS } from "../core/catalogue/avatars.ts";
import { CHEST_EXCLUSIVE_AVATARS } from "../core/catalogue/chest-tables.ts";
import { isUiLanguage } from "../core/language/localisation.ts";
import { textPack, type UiTextRow } from "../core/language/text-pack.ts";
import { offer } from "../core/page.ts";
import type { KeyedRow } from "./keyed/keyed-table.ts";
import { namesTexts } from "./keyed/names-rows.ts";

/**
 * Id, French, English, Spanish, Chinese. The translation is looked up by the French name and not
 * by the id, so two items with the same French name also share their translations. A test compares
 * the French names with the labels of the catalogue.
 */
const BACKGROUND_ROWS: readonly UiTextRow[] = [
  ["bg_01", "Défaut", "Default", "Predeterminado", "默认"],
  ["bg_02", "Océan bleu", "Blue ocean", "Océano azul", "蓝色海洋"],
  ["bg_light_sky", "Ciel azur", "Azure sky", "Cielo azul", "蔚蓝天空"],
  ["bg_03", "Forêt verte", "Green forest", "Bosque verde", "绿色森林"],
  ["bg_light_sand", "Sable doré", "Golden sand", "Arena dorada", "金色沙滩"],
  ["bg_04", "Coucher de soleil", "Sunset", "Puesta de sol", "日落"],
  ["bg_light_mint", "Menthe douce", "Soft mint", "Menta suave", "清新薄荷"],
  ["bg_05", "Aurore boréale", "Northern lights", "Aurora boreal", "北极光"],
  ["bg_light_lavender", "Lavande claire", "Pale lavender", "Lavanda clara", "淡雅薰衣草"],
  ["bg_06", "Rose bonbon", "Candy pink", "Rosa caramelo", "糖果粉"],
  ["bg_light_peach", "Pêche velours", "Velvet peach", "Melocotón de terciopelo", "丝绒蜜桃"],
  ["bg_07", "Espace profond", "Deep space", "Espacio profundo", "深空"],
  ["bg_light_lagoon", "Lagon de nacre", "Pearl lagoon", "Laguna de nácar", "珍珠潟湖"],
  ["bg_08", "Lagon turquoise", "Turquoise lagoon", "Laguna turquesa", "碧绿潟湖"],
  ["bg_light_rose", "Rose poudrée", "Powder pink", "Rosa empolvado", "淡粉玫瑰"],
  ["bg_09", "Flamme dorée", "Golden flame", "Llama dorada", "金色火焰"],
  ["bg_light_clouds", "Nuages d’hiver", "Winter clouds", "Nubes de invierno", "冬日云朵"],
  ["bg_10", "Galaxie violette", "Purple galaxy", "Galaxia violeta", "紫色星系"],
  ["bg_light_spring", "Printemps lumineux", "Bright spring", "Primavera luminosa", "明媚春天"],
  ["bg_11", "Volcan rouge", "Red volcano", "Volcán rojo", "红色火山"],
  ["bg_light_rainbow", "Arc-en-ciel pastel", "Pastel rainbow", "Arcoíris pastel", "柔彩虹"],
  ["bg_12", "Jungle émeraude", "Emerald jungle", "Selva esmeralda", "翡翠丛林"],
  ["bg_13", "Désert ambre", "Amber desert", "Desierto ámbar", "琥珀沙漠"],
  ["bg_14", "Glacier arctique", "Arctic glacier", "Glaciar ártico", "北极冰川"],
  ["bg_15", "Néon city", "Neon city", "Ciudad de neón", "霓虹城市"],
  ["bg_16", "Dimension cyan", "Cyan dimension", "Dimensión cian", "青色空间"],
  ["bg_17", "Nexus quantique", "Quantum nexus", "Nexo cuántico", "量子枢纽"],
  ["bg_18", "Sanctuaire céleste", "Sky sanctuary", "Santuario celeste", "天空圣殿"],
  ["bg_19", "Infini noir", "Endless black", "Infinito negro", "无尽黑夜"],
  ["bg_20", "Paradis arc-en-ciel", "Rainbow paradise", "Paraíso arcoíris", "彩虹乐园"],
  ["bg_chest_galaxy", "Galaxie", "Galaxy", "Galaxia", "银河"],
  ["bg_chest_lava", "Lave ardente", "Burning lava", "Lava ardiente", "炽热熔岩"],
  ["bg_chest_aurora", "Aurore magique", "Magic aurora", "Aurora mágica", "魔法极光"],
  ["bg_chest_golden", "Or pur", "Pure gold", "Oro puro", "纯金"],
];

/** The keys of avatar names in the keyed tables. */
const AVATAR_KEYS = {
  animaux: "avatar_animal_n",
  filles: "avatar_girl_n",
  garcons: "avatar_boy_n",
  trophee: "avatar_trophy_champion",
};

/**
 * Makes one row per avatar from the keyed tables. A whole category shares one text with the slot
 * {n}, while each chest avatar has its own row under its id.
 */
function avatarRows(): UiTextRow[] {
  const named = new Map<string, KeyedRow>(namesTexts().map((row) => [row[0], row]));
  const row = (id: string, key: string): UiTextRow => {
    // The last two characters are the number, and the conversion drops a leading zero:
    // "avatar_f07" gives "07", then "7", and so "Girl 7". An ending that is not numeric gives
    // "NaN", which shows only if the text has the slot.
    const number = String(Number(id.slice(-2)));
    // A key without a row throws here, so a new category or chest avatar needs its names in the
    // keyed tables first.
    const [, ...texts] = named.get(key)!;
    return [id, ...texts.map((text) => text.replace("{n}", number))] as unknown as UiTextRow;
  };
  return [
    ...AVATAR_DEFS.map(({ id, category }) => row(id, AVATAR_KEYS[category])),
    ...CHEST_EXCLUSIVE_AVATARS.map(({ id }) => row(id, id)),
  ];
}

/**
 * Used for the pack and for `frenchNames`, so that every French name found by id comes from the
 * same rows as its translations.
 */
const rows = () => [...avatarRows(), ...BACKGROUND_ROWS];
const pack = textPack("cosmetics", rows);
/**
 * French names by id, built at the first request and then kept.
 */
let frenchNames: ReadonlyMap<string, string> | undefined;

/**
 * All fields are optional, because the label function also takes incomplete items and falls back
 * on whatever they have.
 */
type Cosmetic = { id?: string; label?: string; name?: string };

/** The name of an avatar or wallpaper. The language may be given in place of the type. */
export function getCosmeticUiLabel(item: Cosmetic | string | null | undefined, type?: unknown, language?: unknown) {
  // A bare string counts as the id, and null or undefined as an item without any fields.
  const { id = "", label, name } = typeof item === "string" ? { id: item } : (item ?? {});
  frenchNames ??= new Map(rows().map((row) => [row[0], row[1]]));
  const french = frenchNames.get(id);
  // Items outside the table, such as titles, keep their own label: "title_x" stays "Le Rapide"
  // even in English. An empty label is passed over too, and the id is the last resort.
  if (french === undefined) return label || name || id;
  // A valid third argument wins, so in ("background", "es") the type is ignored. Otherwise the
  // second one is handed on as the language, which makes the short call with "en" work; it may
  // then also be undefined or a mere type.
  return pack.text(french, {}, isUiLanguage(language) ? language : type);
}

// Runs on import, so area.ts can load this module for its effects without using a name from it.
offer({ getCosmeticUiLabel });

// Homework themes of each school level.
import type { Niveau, Operation } from "../../core/catalogue/tables.ts";
import type { TextKey, TextPart } from "../../core/language/legacy-text.ts";

/**
 * A theme is the exercise a homework consists of, given by `operation` and `style`, together with
 * the text that names it.
 */
export interface HomeworkTheme {
  /** A text of the keyed tables. If set, it is shown instead of `title`. */
  titleKey?: TextKey;
  /**
   * The French text, present even when `titleKey` is set, so a theme without a key still has a
   * name.
   */
  title: string;
  operation: Operation;
  /**
   * "normal" unless the row names another style.
   */
  style: string;
}

/**
 * A row leaves out what `homeworkThemes` can add: the key lacks its prefix `homework_theme_`, and
 * the style may be missing. An empty key means that the theme has no keyed text. `TextPart` ties
 * the keys to that prefix, so a misspelt key should fail the type check and not first show on the
 * screen.
 */
type Row = readonly [titleKey: "" | TextPart<"homework_theme_">, title: string, operation: Operation, style?: string];

// biome-ignore format: one theme a line
const themeRows = (): Partial<Record<Niveau, readonly Row[]>> => ({
  ce1: [
    ["", "Multiplications (tables de 2 à 5)", "multiplication"],
    ["", "Partages exacts par 2, 5 ou 10", "division"],
    ["", "Additions CE1", "addition"],
    ["", "Soustractions CE1", "soustraction"],
    ["complements_10", "Compléments à 10", "complement"],
    ["doubles_moities", "Doubles et moitiés", "double_moitie"],
    ["nombre_manquant", "Nombre manquant", "trou"],
    ["melange_ce1", "Mélange CE1", "melange"],
  ],
  ce2: [
    ["tables_2_9", "Tables × (2–9)", "multiplication"],
    ["", "Divisions exactes (tables de 2 à 9)", "division"],
    ["durees", "Durées", "durees"],
    ["complements_100", "Compléments à 100", "complement"],
    ["melange_ce2", "Mélange CE2", "melange"],
  ],
  cm1: [
    ["decimales", "Décimales", "decimale"],
    ["ordre_grandeur", "Arrondir à la dizaine", "ordre_grandeur"],
    ["tables_2_9", "Tables × (2–9)", "multiplication"],
    ["fractions_simples", "Fractions simples", "fraction"],
    ["calculs_cascade", "Calculs en cascade", "cascade"],
    ["durees", "Durées", "durees"],
    ["melange_cm1", "Mélange CM1", "melange"],
  ],
  cm2: [
    ["tables_2_9", "Tables × (2−9)", "multiplication"],
    ["fractions_avancees", "Fractions avancées", "fraction"],
    ["decimales", "Décimales", "decimale"],
    ["durees_complexes", "Durées complexes", "durees"],
    ["ordre_grandeur", "Ordre de grandeur", "ordre_grandeur"],
    ["melange_cm2", "Mélange CM2", "melange"],
  ],
  "6eme": [
    ["tables_2_12", "Tables × (2–12)", "multiplication"],
    ["fractions", "Fractions", "fraction"],
    ["decimales", "Décimales", "decimale"],
    ["durees", "Durées", "durees"],
    ["melange_6eme", "Mélange 6ème", "melange"],
  ],
  "5eme": [
    ["puissances", "Puissances", "puissance"],
    ["fractions_avancees", "Fractions avancées", "fraction"],
    ["cascades", "Cascades", "cascade"],
    ["melange_5eme", "Mélange 5ème", "melange"],
  ],
  "4eme": [
    ["pythagore", "Pythagore", "pythagore"],
    ["puissances", "Puissances", "puissance"],
    ["durees_complexes", "Durées complexes", "durees"],
    ["melange_4eme", "Mélange 4ème", "melange"],
  ],
  "3eme": [
    ["pythagore", "Pythagore", "pythagore"],
    ["thales", "Thalès", "thales"],
    ["revision_brevet", "Révision Brevet", "melange", "endurant"],
  ],
  "2nde": [
    ["decimales", "Décimales", "decimale"],
    ["fractions", "Fractions", "fraction"],
    ["melange_2nde", "Mélange 2nde", "melange"],
  ],
  "1ere": [
    ["", "Exponentielle", "logexp"],
    ["derivees", "Dérivées", "derivee"],
    ["trigonometrie", "Trigonométrie", "trigo"],
    ["melange_1ere", "Mélange 1ère", "melange"],
  ],
  terminale: [
    ["derivees", "Dérivées", "derivee"],
    ["log_exp", "Log / Exp", "logexp"],
    ["trigonometrie", "Trigonométrie", "trigo"],
    ["revision_bac", "Révision Bac", "melange", "endurant"],
  ],
});

/**
 * Turns the rows of a level into themes, in the order of the table, and gives an empty list for a
 * level without rows. The row "durees" of ce2 becomes `titleKey` "homework_theme_durees", title
 * "Durées", operation "durees" and style "normal", while "revision_brevet" of 3eme keeps its own
 * style "endurant". For an empty key, `key && …` is the empty string, and spreading that adds
 * nothing, so the theme has no `titleKey` property at all.
 */
export const homeworkThemes = (niveau: string): HomeworkTheme[] =>
  (themeRows()[niveau as Niveau] ?? []).map(([key, title, operation, style = "normal"]) => ({
    ...(key && { titleKey: `homework_theme_${key}` as const }),
    ...{ title, operation, style },
  }));

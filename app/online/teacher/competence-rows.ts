// The competences that each school level practises, used to assess a period. Saved assessments and registers contain the ids;
// the labels are the columns of the register.
import type { Niveau, Operation } from "../../core/catalogue/tables.ts";

/**
 * What `competencesOf` makes of one row and what `evaluerCompetenceDepuisParties` measures games
 * against. The evaluation extends this type, so a result carries its label and threshold along.
 * With a threshold of 80, 40 right answers out of 50 give 80 % and "acquis"; 30 out of 50 give 60
 * %, which is above seven tenths of the threshold, so "en_cours"; 20 out of 50 give "non_acquis".
 */
export interface Competence {
  /**
   * Unique across all levels, not just within one: fractions are "fractions_simples" in cm1,
   * "fractions" in cm2 and "fractions_6" in 6eme. Keep an id once it is in use, because saved data
   * would no longer match a renamed one. The number in it does not tell the content: "tables_5"
   * stands for the tables from 2 to 9.
   */
  id: string;
  /**
   * Not usable as a key, since ce2, cm1 and cm2 share the label "Divisions exactes associées aux
   * tables de 2 à 9" under three ids and three thresholds. Within one level the labels differ. The
   * wording plays no part in the assessment, which looks only at level, operations and answers.
   */
  label: string;
  /** Only games of these operations count. */
  ops: readonly string[];
  /** Percentage of right answers from which the competence is acquired. */
  threshold: number;
}

/**
 * The operations come last because their number varies. `["calcul_litteral", …, 70, "cascade",
 * "fraction"]` becomes a competence with threshold 70 and two operations, whose games are pooled
 * into one percentage. An operation may stand in several rows of a level: in 2nde a fraction game
 * counts for both "calcul_algebrique" and "fractions_2nde". Id and label are both strings, so the
 * compiler does not notice if they are swapped, whereas a misspelt operation is an error. A row
 * without operations would match no game and stay "non_evalue".
 */
type Row = readonly [id: string, label: string, threshold: number, ...ops: Operation[]];

// biome-ignore format: one competence a line
const competenceRows = (): Partial<Record<Niveau, readonly Row[]>> => ({
  ce1: [
    ["add_10", "Additions de nombres entiers du niveau CE1", 80, "addition"],
    ["sous_10", "Soustractions de nombres entiers du niveau CE1", 80, "soustraction"],
    ["quotients_ce1", "Partages exacts par 2, 5 ou 10", 75, "division"],
    ["tables_2", "Produits des tables de 2 à 5", 75, "multiplication"],
    ["complements", "Compléments à 10", 75, "complement"],
    ["doubles", "Doubles et moitiés de nombres usuels", 75, "double_moitie"],
  ],
  ce2: [
    ["add_100", "Additions de nombres entiers du niveau CE2", 80, "addition"],
    ["sous_100", "Soustractions de nombres entiers du niveau CE2", 80, "soustraction"],
    ["tables_5", "Produits des tables de 2 à 9", 80, "multiplication"],
    ["div_5", "Divisions exactes associées aux tables de 2 à 9", 70, "division"],
    ["durees_ce2", "Conversions et additions simples de durées", 70, "durees"],
    ["complements_100", "Compléments à 10 et à 100", 75, "complement"],
  ],
  cm1: [
    ["tables_6", "Produits des tables de 2 à 9", 85, "multiplication"],
    ["div_6", "Divisions exactes associées aux tables de 2 à 9", 75, "division"],
    ["fractions_simples", "Lire, comparer et compléter des fractions simples", 70, "fraction"],
    ["decimales_cm1", "Sommes et différences de dixièmes, multiplication par 10", 70, "decimale"],
    ["add_1000", "Additions de nombres entiers du niveau CM1", 80, "addition"],
    ["durees_cm1", "Conversions et additions de durées (jours, heures, minutes)", 70, "durees"],
    ["ordre_grandeur", "Arrondir un nombre à la dizaine", 70, "ordre_grandeur"],
  ],
  cm2: [
    ["tables_9", "Produits des tables de 2 à 9", 90, "multiplication"],
    ["div_9", "Divisions exactes associées aux tables de 2 à 9", 80, "division"],
    ["fractions", "Compléter des calculs et égalités avec des fractions simples", 75, "fraction"],
    ["decimales", "Sommes, différences de décimaux et produits par un entier", 70, "decimale"],
    ["durees_cm2", "Conversions et additions de durées (semaines, jours, heures)", 70, "durees"],
    ["cascades", "Calculer des expressions numériques avec parenthèses", 70, "cascade"],
  ],
  "6eme": [
    ["tables_12", "Produits de petits entiers (tables et calcul étendu)", 90, "multiplication"],
    ["fractions_6", "Compléter des fractions égales et des calculs fractionnaires simples", 80, "fraction"],
    ["decimales_6", "Sommes, différences de décimaux et multiplication par 10 ou 100", 80, "decimale"],
    ["div_12", "Divisions exactes associées aux tables étudiées", 85, "division"],
    ["durees_6", "Conversions et additions de durées (jours, heures, minutes)", 75, "durees"],
  ],
  "5eme": [
    ["puissances_5", "Calculer des carrés et des cubes simples", 75, "puissance"],
    ["fractions_5", "Compléter des sommes et différences de fractions", 75, "fraction"],
    ["cascades_5", "Calculer des expressions numériques en respectant les priorités", 70, "cascade"],
    ["decimales_5", "Calculs avec des décimaux", 75, "decimale"],
  ],
  "4eme": [
    ["pythagore", "Calculer une longueur avec le théorème de Pythagore", 70, "pythagore"],
    ["puissances_4", "Calculer des carrés, racines carrées entières et puissances de 10", 75, "puissance"],
    ["fractions_4", "Compléter des calculs numériques avec des fractions", 75, "fraction"],
    ["durees_4", "Conversions et calculs de durées", 70, "durees"],
  ],
  "3eme": [
    ["pythagore_3", "Calculer une longueur avec le théorème de Pythagore", 75, "pythagore"],
    ["thales_3", "Calculer une longueur dans une configuration de Thalès", 75, "thales"],
    ["calcul_litteral", "Calculs numériques : priorités et fractions", 70, "cascade", "fraction"],
    ["puissances_3", "Calculer des puissances, racines carrées entières et écritures a × 10ⁿ", 80, "puissance"],
  ],
  "2nde": [
    ["calcul_algebrique", "Calculs numériques : priorités, fractions et puissances", 70, "cascade", "fraction", "puissance"],
    ["pythagore_thales", "Calculer des longueurs avec Pythagore et Thalès", 75, "pythagore", "thales"],
    ["fractions_2nde", "Calculs numériques sur les fractions et les décimaux", 75, "fraction", "decimale"],
  ],
  "1ere": [
    ["derivees", "Évaluer une dérivée simple en un point (polynôme ou exponentielle)", 70, "derivee"],
    ["exp_1ere", "Calculer des valeurs et utiliser des identités simples de l’exponentielle", 65, "logexp"],
    ["trigo", "Valeurs simples de sinus et cosinus (0, 1, −1)", 65, "trigo"],
    ["calcul_avance", "Calculs numériques sur les fractions et les puissances", 75, "fraction", "puissance"],
  ],
  terminale: [
    ["derivees_t", "Évaluer une dérivée simple en un point", 70, "derivee"],
    ["logexp", "Calculer des valeurs et utiliser des identités simples de ln et exp", 65, "logexp"],
    ["trigo_t", "Valeurs simples et identités de sinus et cosinus", 70, "trigo"],
    ["calcul_bac", "Entraînement numérique : dérivées, trigonométrie, ln/exp et fractions", 65, "derivee", "trigo", "logexp", "fraction"],
  ],
});

/** Empty for a level without a school programme. */
export const competencesOf = (niveau: string): Competence[] =>
  (competenceRows()[niveau as Niveau] ?? []).map(([id, label, threshold, ...ops]) => ({ id, label, ops, threshold }));

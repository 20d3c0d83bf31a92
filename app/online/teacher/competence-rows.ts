// What each school level practises, as the assessment of a period judges it. Saved assessments and registers know the
// identifiers; the labels are the columns of the register.
import type { Niveau } from "../../core/catalogue/tables.ts";

export interface Competence {
  id: string;
  label: string;
  /** Games of these operations count. */
  ops: readonly string[];
  /** Right answers in per cent from which it is acquired. */
  threshold: number;
}

type Row = readonly [id: string, label: string, ops: string, threshold: number];

// biome-ignore format: one competence a line
const competenceRows = (): Partial<Record<Niveau, readonly Row[]>> => ({
  ce1: [
    ["add_10", "Additions de nombres entiers du niveau CE1", "addition", 80],
    ["sous_10", "Soustractions de nombres entiers du niveau CE1", "soustraction", 80],
    ["quotients_ce1", "Partages exacts par 2, 5 ou 10", "division", 75],
    ["tables_2", "Produits des tables de 2 à 5", "multiplication", 75],
    ["complements", "Compléments à 10", "complement", 75],
    ["doubles", "Doubles et moitiés de nombres usuels", "double_moitie", 75],
  ],
  ce2: [
    ["add_100", "Additions de nombres entiers du niveau CE2", "addition", 80],
    ["sous_100", "Soustractions de nombres entiers du niveau CE2", "soustraction", 80],
    ["tables_5", "Produits des tables de 2 à 9", "multiplication", 80],
    ["div_5", "Divisions exactes associées aux tables de 2 à 9", "division", 70],
    ["durees_ce2", "Conversions et additions simples de durées", "durees", 70],
    ["complements_100", "Compléments à 10 et à 100", "complement", 75],
  ],
  cm1: [
    ["tables_6", "Produits des tables de 2 à 9", "multiplication", 85],
    ["div_6", "Divisions exactes associées aux tables de 2 à 9", "division", 75],
    ["fractions_simples", "Lire, comparer et compléter des fractions simples", "fraction", 70],
    ["decimales_cm1", "Sommes et différences de dixièmes, multiplication par 10", "decimale", 70],
    ["add_1000", "Additions de nombres entiers du niveau CM1", "addition", 80],
    ["durees_cm1", "Conversions et additions de durées (jours, heures, minutes)", "durees", 70],
    ["ordre_grandeur", "Arrondir un nombre à la dizaine", "ordre_grandeur", 70],
  ],
  cm2: [
    ["tables_9", "Produits des tables de 2 à 9", "multiplication", 90],
    ["div_9", "Divisions exactes associées aux tables de 2 à 9", "division", 80],
    ["fractions", "Compléter des calculs et égalités avec des fractions simples", "fraction", 75],
    ["decimales", "Sommes, différences de décimaux et produits par un entier", "decimale", 70],
    ["durees_cm2", "Conversions et additions de durées (semaines, jours, heures)", "durees", 70],
    ["cascades", "Calculer des expressions numériques avec parenthèses", "cascade", 70],
  ],
  "6eme": [
    ["tables_12", "Produits de petits entiers (tables et calcul étendu)", "multiplication", 90],
    ["fractions_6", "Compléter des fractions égales et des calculs fractionnaires simples", "fraction", 80],
    ["decimales_6", "Sommes, différences de décimaux et multiplication par 10 ou 100", "decimale", 80],
    ["div_12", "Divisions exactes associées aux tables étudiées", "division", 85],
    ["durees_6", "Conversions et additions de durées (jours, heures, minutes)", "durees", 75],
  ],
  "5eme": [
    ["puissances_5", "Calculer des carrés et des cubes simples", "puissance", 75],
    ["fractions_5", "Compléter des sommes et différences de fractions à dénominateurs multiples", "fraction", 75],
    ["cascades_5", "Calculer des expressions numériques en respectant les priorités", "cascade", 70],
    ["decimales_5", "Calculs avec des décimaux, dont additions et soustractions de relatifs", "decimale", 75],
  ],
  "4eme": [
    ["pythagore", "Calculer une longueur avec le théorème de Pythagore", "pythagore", 70],
    ["puissances_4", "Calculer des carrés, racines carrées entières et puissances de 10", "puissance", 75],
    ["fractions_4", "Compléter des calculs numériques avec des fractions", "fraction", 75],
    ["durees_4", "Conversions et calculs de durées", "durees", 70],
  ],
  "3eme": [
    ["pythagore_3", "Calculer une longueur avec le théorème de Pythagore", "pythagore", 75],
    ["thales_3", "Calculer une longueur dans une configuration de Thalès", "thales", 75],
    ["calcul_litteral", "Calculs numériques : priorités et fractions", "cascade fraction", 70],
    ["puissances_3", "Calculer des puissances, racines carrées entières et écritures a × 10ⁿ", "puissance", 80],
  ],
  "2nde": [
    ["calcul_algebrique", "Calculs numériques : priorités, fractions et puissances", "cascade fraction puissance", 70],
    ["pythagore_thales", "Calculer des longueurs avec Pythagore et Thalès", "pythagore thales", 75],
    ["fractions_2nde", "Calculs numériques sur les fractions et les décimaux", "fraction decimale", 75],
  ],
  "1ere": [
    ["derivees", "Évaluer une dérivée simple en un point (polynôme ou exponentielle)", "derivee", 70],
    ["exp_1ere", "Calculer des valeurs et utiliser des identités simples de l’exponentielle", "logexp", 65],
    ["trigo", "Valeurs simples de sinus et cosinus (0, 1, −1)", "trigo", 65],
    ["calcul_avance", "Calculs numériques sur les fractions et les puissances", "fraction puissance", 75],
  ],
  terminale: [
    ["derivees_t", "Évaluer une dérivée simple en un point", "derivee", 70],
    ["logexp", "Calculer des valeurs et utiliser des identités simples de ln et exp", "logexp", 65],
    ["trigo_t", "Valeurs simples et identités de sinus et cosinus", "trigo", 70],
    ["calcul_bac", "Entraînement numérique : dérivées, trigonométrie, ln/exp et fractions", "derivee trigo logexp fraction", 65],
  ],
});

/** None for a level without a school programme. */
export const competencesOf = (niveau: string): Competence[] =>
  (competenceRows()[niveau as Niveau] ?? []).map(([id, label, ops, threshold]) => ({
    ...{ id, label, ops: ops.split(" "), threshold },
  }));

/** The shared catalogues: school levels, operations, play styles and their timing. */

export type Niveau =
  "ce1" | "ce2" | "cm1" | "cm2" | "6eme" | "5eme" | "4eme" | "3eme" | "2nde" | "1ere" | "terminale" | "concours";

/**
 * Each group covers neighbouring levels: Primaire runs from ce1 to cm2, Collège from 6eme to 3eme,
 * Lycée from 2nde to terminale, and Compétition holds concours alone.
 */
export type Groupe = "Primaire" | "Collège" | "Lycée" | "Compétition";

/**
 * The numeric limits are independent settings; none is computed from another. They do not simply
 * grow along the list either: concours comes last, yet its max is 999 while terminale has 50000.
 * Code must not take the last level as the one with the largest numbers.
 */
interface NiveauDef {
  label: string;
  min: number;
  max: number;
  desc: string;
  /**
   * Separate from mulMax, and lower from 5eme upwards: 5eme has 12 here and 15 there.
   */
  divMax: number;
  /**
   * Must not exceed mulMax. It is 2 for most levels, but 5 in 2nde and 1ere and 7 in terminale.
   */
  mulMin: number;
  mulMax: number;
  /**
   * Equal to max at every level except concours, where it is 9999 against 999. Changing max alone
   * therefore breaks the pairing for the other levels.
   */
  addMax: number;
  groupe: Groupe;
}

/** The order of the keys must not change: it is the order of the levels, and challenge codes store positions in it. */
export const NIVEAUX: Record<Niveau, NiveauDef> = {
  ce1: {
    label: "CE1",
    min: 1,
    max: 20,
    desc: "Calculs simples, petites tables et partages",
    divMax: 5,
    mulMin: 2,
    mulMax: 5,
    addMax: 20,
    groupe: "Primaire",
  },
  ce2: {
    label: "CE2",
    min: 1,
    max: 100,
    desc: "Tables de 2 à 9, calculs à retenue et durées",
    divMax: 9,
    mulMin: 2,
    mulMax: 9,
    addMax: 100,
    groupe: "Primaire",
  },
  cm1: {
    label: "CM1",
    min: 1,
    max: 100,
    desc: "Tables, fractions simples et premiers calculs décimaux",
    divMax: 9,
    mulMin: 2,
    mulMax: 9,
    addMax: 100,
    groupe: "Primaire",
  },
  cm2: {
    label: "CM2",
    min: 1,
    max: 999,
    desc: "Fractions, décimaux usuels et compléments à 1 000",
    divMax: 9,
    mulMin: 2,
    mulMax: 9,
    addMax: 999,
    groupe: "Primaire",
  },
  "6eme": {
    label: "6ème",
    min: 1,
    max: 1000,
    desc: "Fractions, quotients, décimaux et calcul consolidé",
    divMax: 12,
    mulMin: 2,
    mulMax: 12,
    addMax: 1000,
    groupe: "Collège",
  },
  "5eme": {
    label: "5ème",
    min: 1,
    max: 1000,
    desc: "Relatifs additifs, fractions, carrés et cubes simples",
    divMax: 12,
    mulMin: 2,
    mulMax: 15,
    addMax: 1000,
    groupe: "Collège",
  },
  "4eme": {
    label: "4ème",
    min: 1,
    max: 2000,
    desc: "Relatifs, fractions, puissances et Pythagore",
    divMax: 15,
    mulMin: 2,
    mulMax: 20,
    addMax: 2000,
    groupe: "Collège",
  },
  "3eme": {
    label: "3ème",
    min: 1,
    max: 5000,
    desc: "Puissances, notation scientifique et Thalès",
    divMax: 20,
    mulMin: 2,
    mulMax: 25,
    addMax: 5000,
    groupe: "Collège",
  },
  "2nde": {
    label: "2nde",
    min: 1,
    max: 10000,
    desc: "Automatismes : fractions, puissances et proportionnalité",
    divMax: 25,
    mulMin: 5,
    mulMax: 30,
    addMax: 10000,
    groupe: "Lycée",
  },
  "1ere": {
    label: "1ère",
    min: 1,
    max: 20000,
    desc: "Spé maths : dérivées simples, exponentielle et trigonométrie",
    divMax: 30,
    mulMin: 5,
    mulMax: 40,
    addMax: 20000,
    groupe: "Lycée",
  },
  terminale: {
    label: "Terminale",
    min: 1,
    max: 50000,
    desc: "Spé maths : dérivées, logarithme et exponentielle",
    divMax: 40,
    mulMin: 7,
    mulMax: 50,
    addMax: 50000,
    groupe: "Lycée",
  },
  concours: {
    label: "Concours",
    min: 1,
    max: 999,
    desc: "Défis avancés de calcul et de stratégie",
    divMax: 25,
    mulMin: 2,
    mulMax: 50,
    addMax: 9999,
    groupe: "Compétition",
  },
};
/** From the lowest school level to the competition level. */
export const LEVELS = Object.keys(NIVEAUX) as readonly Niveau[];

/** Multiplies a score to get the points of the online solo ranking. */
export const SOLO_LEVEL_MULTIPLIER: Record<Niveau, number> = {
  ce1: 0.1,
  ce2: 0.2,
  cm1: 0.3,
  cm2: 0.4,
  "6eme": 0.5,
  "5eme": 0.6,
  "4eme": 0.7,
  "3eme": 0.8,
  "2nde": 0.9,
  "1ere": 1.0,
  terminale: 1.1,
  concours: 1.2,
};

/**
 * The general shape that menus and filters work with. Its id type is derived from the table below,
 * so an id that is not in the table does not compile.
 */
export interface OperationDef {
  id: Operation;
  label: string;
  symbol: string;
  desc: string;
}

/** The order must not change: challenge codes store positions in it. Menus use the same order. */
const operations = [
  { id: "addition", label: "Addition", symbol: "+", desc: "Additions de nombres" },
  { id: "soustraction", label: "Soustraction", symbol: "−", desc: "Soustractions de nombres" },
  { id: "multiplication", label: "Multiplication", symbol: "×", desc: "Multiplications" },
  { id: "division", label: "Division", symbol: "÷", desc: "Divisions exactes" },
  { id: "puissance", label: "Puissances", symbol: "x²", desc: "Carrés, cubes et puissances de 10" },
  { id: "cascade", label: "Cascade", symbol: "∴", desc: "Opérations enchaînées (priorités)" },
  { id: "complement", label: "Compléments", symbol: "⇄", desc: "Compléments à 10, 100, 1000" },
  { id: "double_moitie", label: "Double / Moitié", symbol: "×2", desc: "Doubles, moitiés, tiers, quarts" },
  { id: "ordre_grandeur", label: "Ordre de grandeur", symbol: "≈", desc: "Estimation et arrondis" },
  { id: "trou", label: "Nombre manquant", symbol: "?", desc: "Trouve le nombre manquant" },
  {
    id: "fraction",
    label: "Fractions",
    symbol: "a/b",
    desc: "Lecture, comparaison et calcul sur les fractions selon le niveau",
  },
  { id: "decimale", label: "Décimales", symbol: "0,5", desc: "Opérations avec des nombres décimaux" },
  { id: "durees", label: "Durées", symbol: "⏰", desc: "Calculs avec heures, minutes, jours, semaines (CE2+)" },
  {
    id: "pythagore",
    label: "Pythagore",
    symbol: "√",
    desc: "Triplets pythagoriciens : trouver le côté manquant (4ème+)",
  },
  { id: "thales", label: "Thalès", symbol: "∆", desc: "Proportionnalité dans un triangle (3ème+)" },
  { id: "derivee", label: "Dérivées", symbol: "f′", desc: "Calcul de dérivées simples (1ère / Terminale)" },
  {
    id: "logexp",
    label: "Log / Exp",
    symbol: "ln",
    desc: "Exponentielle en Première spé, logarithme en Terminale spé",
  },
  {
    id: "trigo",
    label: "Trigonométrie",
    symbol: "sin",
    desc: "Valeurs simples de sinus et cosinus (1ère / Terminale spé)",
  },
  { id: "melange", label: "Mélange", symbol: "🔀", desc: "Toutes les opérations mélangées" },
] as const;

/**
 * The union is read from the table, which works only because "as const" keeps the ids as literal
 * types. A new entry extends the union, and OPERATION_FIRST_LEVEL then fails to compile until it
 * names a first level for it.
 */
export type Operation = (typeof operations)[number]["id"];
/**
 * The same array under a wider type. The table itself cannot be annotated with OperationDef,
 * because that type needs the ids of the table and the definition would become circular.
 */
export const OPERATIONS: readonly OperationDef[] = operations;

/** The first level at which each operation can be chosen. */
export const OPERATION_FIRST_LEVEL: Readonly<Record<Operation, Niveau>> = Object.freeze({
  addition: "ce1",
  soustraction: "ce1",
  multiplication: "ce1",
  division: "ce1",
  complement: "ce1",
  double_moitie: "ce1",
  trou: "ce1",
  melange: "ce1",
  durees: "ce2",
  fraction: "cm1",
  decimale: "cm1",
  cascade: "cm1",
  ordre_grandeur: "cm1",
  puissance: "5eme",
  pythagore: "4eme",
  thales: "3eme",
  derivee: "1ere",
  trigo: "1ere",
  logexp: "1ere",
});

/**
 * Holds only what describes a style and its number of questions. The clocks are separate constants
 * further down.
 */
interface StyleDef {
  label: string;
  /** Null when the number of questions does not end the game. */
  questions: number | null;
  /**
   * The texts repeat numbers that are also stored elsewhere: the question counts, the two minutes,
   * the seconds of "survival" and the five questions per step. Changing one of those values means
   * changing its text too.
   */
  desc: string;
  icon: string;
}

/** The order of the keys must not change: challenge codes store positions in it. */
export const STYLES: Readonly<Record<string, StyleDef>> = {
  calme: {
    label: "Calme",
    questions: 10,
    desc: "10 questions sans timer ni pression, pour s'entraîner sereinement",
    icon: "🌿",
  },
  normal: { label: "Normal", questions: 20, desc: "20 questions", icon: "🎯" },
  endurant: { label: "Endurant", questions: 50, desc: "50 questions", icon: "💪" },
  expert: { label: "Expert", questions: null, desc: "Fin à la 1ère erreur", icon: "🏆" },
  vies: { label: "3 Vies", questions: 30, desc: "3 vies, 30 questions", icon: "❤️" },
  contre_montre: { label: "Contre-la-montre", questions: null, desc: "Max de points en 2 minutes", icon: "⏱️" },
  survival: {
    label: "Survival",
    questions: null,
    desc: "60s au départ. +3s bonne réponse, -5s erreur. Jusqu'à 0 !",
    icon: "⚔️",
  },
  ascension: {
    label: "Ascension",
    questions: null,
    desc: "60s + grimpe les paliers CE1→Concours, 5 questions par palier",
    icon: "🏔️",
  },
  examen: { label: "Examen", questions: 20, desc: "Mode évaluation strict", icon: "📝" },
};

/** In seconds. */
export const CONTRE_MONTRE_DUREE = 120;
/**
 * In seconds, like the two values after it. Together they match the description of the "survival"
 * style: from 60 seconds, two right answers and one error lead to 60 + 3 + 3 - 5 = 61.
 */
export const SURVIVAL_DUREE = 60;
export const SURVIVAL_BONUS = 3;
/**
 * Stored as a positive number although the style text shows it as a loss, so it has to be
 * subtracted.
 */
export const SURVIVAL_MALUS = 5;

/** The levels of the games that are not offered in primary school. */
export const ADVANCED_MODE_LEVELS: readonly Niveau[] = LEVELS.slice(LEVELS.indexOf("6eme"));
/**
 * Climbing through all twelve levels from ce1, concours included, takes 12 × 5 = 60 questions.
 */
export const ASCENSION_QUESTIONS_PER_LEVEL = 5;

export const NATIONALITIES: readonly { code: string; label: string }[] = [
  ["fr", "France"],
  ["be", "Belgique"],
  ["ch", "Suisse"],
  ["ca", "Canada"],
  ["lu", "Luxembourg"],
  ["ma", "Maroc"],
  ["dz", "Algérie"],
  ["tn", "Tunisie"],
  ["sn", "Sénégal"],
  ["ci", "Côte d’Ivoire"],
  ["cm", "Cameroun"],
  ["mg", "Madagascar"],
  ["ht", "Haïti"],
  ["gb", "Royaume-Uni"],
  ["us", "États-Unis"],
  ["de", "Allemagne"],
  ["es", "Espagne"],
  ["it", "Italie"],
  ["pt", "Portugal"],
  ["br", "Brésil"],
  ["other", "Autre"],
].map(([code, label]) => ({ code: code!, label: label! }));

/**
 * Looks at own keys only, so inherited names such as "toString" are refused, as are null and
 * values that are not strings. After a positive answer the value can index NIVEAUX and the other
 * tables keyed by level.
 */
export const isNiveau = (value: unknown): value is Niveau => typeof value === "string" && Object.hasOwn(NIVEAUX, value);

/**
 * Tests against OPERATION_FIRST_LEVEL because its type forces it to have a key for every
 * operation, which makes it a complete list with direct lookup.
 */
const isOperation = (value: unknown): value is Operation =>
  typeof value === "string" && Object.hasOwn(OPERATION_FIRST_LEVEL, value);

/** Records, servers and other players may name an operation that this version does not have. */
export const knownOperation = (value: unknown): Operation | null => (isOperation(value) ? value : null);

/** The competition level only has numeric questions, no calculus. */
const CLOSED_AT_CONCOURS = new Set<Operation>(["derivee", "trigo", "logexp"]);

/**
 * Null and unknown names give false instead of an error. The result also narrows the type of opId,
 * but only true says something about the name: false can equally mean a known operation at an
 * unsuitable level. A variable already typed as Operation narrows to never in the false branch.
 */
export function isOperationAllowedForLevel(opId: string | null, niveau: string | null): opId is Operation {
  // Has to come first: indexOf would give -1 for an unknown level, and an unknown operation has no
  // entry in the table of first levels.
  if (!isNiveau(niveau) || !isOperation(opId)) return false;
  // Compares positions in LEVELS: "fraction" starts at cm1, position 2, so ce2 at position 1 is
  // refused and cm1 itself is accepted.
  if (LEVELS.indexOf(niveau) < LEVELS.indexOf(OPERATION_FIRST_LEVEL[opId])) return false;
  // The order test alone would let calculus through, since concours at position 11 lies above 1ere
  // at 9. "thales" is not in the closed set and stays allowed there.
  return niveau !== "concours" || !CLOSED_AT_CONCOURS.has(opId);
}

/**
 * Keeps the order of the catalogue. For ce1 the result is addition, soustraction, multiplication,
 * division, complement, double_moitie, trou and melange; for concours it is 16 of the 19
 * operations. A null or unknown level gives an empty list, which is why operationsOfRound replaces
 * an unknown level by cm1 before it calls this.
 */
export const getOperationsForLevel = (niveau: string | null): OperationDef[] =>
  OPERATIONS.filter(({ id }) => isOperationAllowedForLevel(id, niveau));

// The nine multiplications of Jakow Trachtenberg's method. The texts are French and written for children of ten.

export type LessonId =
  "times11" | "times12" | "times5" | "times6" | "times7" | "times9" | "times8" | "times4" | "times3";

/**
 * One lesson as the rest of the chapter sees it. LESSONS builds these objects from ROWS and
 * derives id, title and prerequisites from the multiplier, so those three are not written by hand.
 */
export interface TrachtenbergLesson {
  /**
   * Always "times" followed by the multiplier, for example "times11". getLesson searches by this
   * value.
   */
  id: LessonId;
  /**
   * Also selects the prerequisites: prerequisitesOf compares it with 11, looks for it in a list
   * and uses it as the key into COMPLEMENTS.
   */
  multiplier: number;
  title: string;
  /**
   * More than a label: hasCorrection returns true exactly for "complement", so moving a lesson to
   * another group also changes whether its last column counts as corrected.
   */
  difficulty: "discovery" | "neighbor" | "complement";
  /** Numbers to multiply. The demonstration starts with the first one. */
  examples: readonly [number, number, number];
  /** The calculation in each column. */
  rule: string;
  /**
   * Explains why the rule works, where rule only says what to do. For 9 it uses 23 × 9 = 230 + 77
   * - 100 = 207, and the 100 given back is the "minus 1" at the far left.
   */
  why: string;
  /**
   * The pieces from prerequisitesOf joined with single spaces into one text.
   */
  prerequisites: string;
}

/**
 * The handwritten part of a lesson, as a tuple whose order must match the destructuring in
 * LESSONS. Rule and why are both plain strings, so swapping them would still compile.
 */
type Row = readonly [
  multiplier: number,
  difficulty: TrachtenbergLesson["difficulty"],
  examples: TrachtenbergLesson["examples"],
  rule: string,
  why: string,
];

/**
 * The order here becomes the order of LESSONS. The "as const" on the spread part keeps it a tuple
 * of exact values, as Row requires. Two rules traced: 57 × 6 starts with 7 + 0 + 5 = 12, write 2
 * carry 1; then 5 + 3 + 5 + 1 = 14, write 4 carry 1; at the left 2 + 1 = 3, giving 342. 23 × 3
 * starts with 2 × 7 + 5 = 19, write 9 carry 1; then 2 × 7 + 1 + 1 = 16, write 6 carry 1; at the
 * left 1 - 2 + 1 = 0, which is not written, giving 69.
 */
const ROWS: readonly Row[] = [
  [
    ...([11, "discovery", [23, 57, 99]] as const),
    "On additionne chaque chiffre et son voisin de droite. Le chiffre des unités n’a pas de voisin : on ajoute 0. Tout à gauche, on recopie le premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "11, c’est 10 + 1. Dix fois le nombre, ce sont les mêmes chiffres décalés d’un rang vers la gauche. Quand on ajoute encore une fois le nombre, chaque chiffre rencontre donc son voisin de droite.",
  ],
  [
    ...([12, "discovery", [24, 57, 999]] as const),
    "On double chaque chiffre, puis on ajoute son voisin de droite. Le chiffre des unités n’a pas de voisin : on ajoute 0. Tout à gauche, on recopie le premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "12, c’est 10 + 2. Dix fois le nombre décale les chiffres d’un rang : le voisin de droite arrive dans la colonne. Les deux fois qui restent doublent le chiffre lui-même.",
  ],
  [
    ...([5, "neighbor", [24, 37, 208]] as const),
    "On prend la moitié entière du voisin de droite, et 5 de plus si le chiffre lui-même est impair. Le chiffre des unités n’a pas de voisin : sa moitié compte 0. Tout à gauche, on écrit la moitié entière du premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "5, c’est 10 ÷ 2 : on prend la moitié de dix fois le nombre. Dans chaque colonne arrive donc la moitié du voisin de droite. Si un chiffre est impair, il reste 1 à partager ; un rang plus à droite, ce 1 vaut 10, et sa moitié est 5.",
  ],
  [
    ...([6, "neighbor", [23, 47, 306]] as const),
    "On prend chaque chiffre et on ajoute la moitié entière de son voisin de droite, plus 5 si le chiffre est impair. Le chiffre des unités n’a pas de voisin : cette moitié compte 0. Tout à gauche, on écrit la moitié entière du premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "6, c’est 5 + 1. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Une fois de plus, et le chiffre lui-même s’ajoute.",
  ],
  [
    ...([7, "neighbor", [24, 57, 308]] as const),
    "On double chaque chiffre et on ajoute la moitié entière de son voisin de droite, plus 5 si le chiffre est impair. Le chiffre des unités n’a pas de voisin : cette moitié compte 0. Tout à gauche, on écrit la moitié entière du premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "7, c’est 5 + 2. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Deux fois de plus, et le double du chiffre s’ajoute.",
  ],
  [
    ...([9, "complement", [23, 89, 400]] as const),
    "Aux unités, on écrit ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on prend ce qui manque pour faire 9 et on ajoute le voisin de droite. Tout à gauche, on écrit le premier chiffre moins 1. À chaque étape, on ajoute aussi la retenue.",
    "9, c’est 10 − 1 : pour 23 × 9, on part de 230 et on retire 23. Au lieu de retirer 23, on ajoute 77, ce qui lui manque pour faire 100, puis on rend les 100. C’est le « moins 1 » tout à gauche.",
  ],
  [
    ...([8, "complement", [23, 347, 608]] as const),
    "Aux unités, on double ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on double ce qui manque pour faire 9 et on ajoute le voisin de droite. Tout à gauche, on écrit le premier chiffre moins 2. À chaque étape, on ajoute aussi la retenue.",
    "8, c’est 10 − 2 : pour 23 × 8, on part de 230 et on retire deux fois 23. À la place, on ajoute deux fois 77, ce qui manque à 23 pour faire 100, puis on rend les 200 : c’est le « moins 2 » tout à gauche. Ici, pas de moitié du voisin ni de 5 en plus.",
  ],
  [
    ...([4, "complement", [23, 347, 408]] as const),
    "Aux unités, on prend ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on prend ce qui manque pour faire 9 et on ajoute la moitié entière du voisin de droite. Un chiffre impair donne toujours 5 de plus. Tout à gauche, on écrit la moitié entière du premier chiffre moins 1 ; à chaque étape, on ajoute aussi la retenue.",
    "4, c’est 5 − 1. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Au lieu de retirer 23 une fois, on ajoute 77, ce qui lui manque pour faire 100, puis on rend les 100 : c’est le « moins 1 » tout à gauche.",
  ],
  [
    ...([3, "complement", [23, 347, 508]] as const),
    "Aux unités, on double ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on double ce qui manque pour faire 9 et on ajoute la moitié entière du voisin de droite. Un chiffre impair donne toujours 5 de plus. Tout à gauche, on écrit la moitié entière du premier chiffre moins 2 ; à chaque étape, on ajoute aussi la retenue.",
    "3, c’est 5 − 2. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Au lieu de retirer deux fois 23, on ajoute deux fois 77, ce qui lui manque pour faire 100, puis on rend les 200 : c’est le « moins 2 » tout à gauche.",
  ],
];

/**
 * Keyed by multiplier, with entries for just the four lessons that use complements. 8 and 3 share
 * a text because both take the number away twice (10 - 2 and 5 - 2), so their complements are
 * doubled. Any other key gives undefined, which prerequisitesOf filters out.
 */
const COMPLEMENTS: Readonly<Record<number, string>> = {
  9: "Savoir trouver un complément à 9 ou à 10 et retirer 1.",
  8: "Savoir trouver et doubler un complément à 9 ou à 10.",
  4: "Savoir trouver un complément à 9 ou à 10.",
  3: "Savoir trouver et doubler un complément à 9 ou à 10.",
};

/** Each part has one or two sentences. */
export function prerequisitesOf(multiplier: number): string[] {
  // 11 leaves early because its rule neither doubles nor halves anything, so the general piece
  // below, which mentions doubling, would ask for too much.
  if (multiplier === 11) return ["Savoir additionner deux chiffres et garder une retenue."];
  // The entries stay in teaching order: the general skill, then halves, then complements. An entry
  // that does not apply is false or undefined instead of text. So 12 keeps one piece, 5 keeps the
  // first two, 9 keeps the first and the last, and 4 keeps all three.
  const pieces = [
    "Savoir additionner, doubler un chiffre et garder une retenue. On avance de droite à gauche.",
    [5, 6, 7, 4, 3].includes(multiplier) &&
      "La moitié entière de 7 est 3 : on oublie ce qui vient après la virgule. On ajoute 5 quand le chiffre lui-même est impair, pas quand son voisin l’est.",
    COMPLEMENTS[multiplier],
  ];
  // Removes the false left by includes and the undefined left by COMPLEMENTS. Testing for a string
  // also lets the compiler narrow the result to string[]; filter(Boolean) would drop the same
  // entries here without narrowing the type.
  return pieces.filter((piece) => typeof piece === "string");
}

/**
 * Built once when the module loads, so ROWS and COMPLEMENTS must be declared above it:
 * prerequisitesOf already reads COMPLEMENTS during this map. The cast on id is needed because the
 * template string has type string, and it turns off the check: a new row needs its id added to
 * LessonId by hand. Readonly protects the fields only at compile time.
 */
export const LESSONS: readonly Readonly<TrachtenbergLesson>[] = ROWS.map(
  ([multiplier, difficulty, examples, rule, why]) => ({
    id: `times${multiplier}` as LessonId,
    multiplier,
    title: `Multiplier par ${multiplier}`,
    difficulty,
    examples,
    rule,
    why,
    prerequisites: prerequisitesOf(multiplier).join(" "),
  }),
);

/**
 * Accepts unknown so that an unchecked value can be passed straight in. The comparison is strict,
 * so "times5" finds a lesson while 5, null or "times10" give undefined, which the caller must
 * handle. The result is the shared object from LESSONS, not a copy: repeated lookups compare equal
 * by reference, and changing a field would change it for everyone who holds that lesson.
 */
export const getLesson = (id: unknown): TrachtenbergLesson | undefined => LESSONS.find((lesson) => lesson.id === id);

/** In these lessons the last column is calculated from the first digit and then corrected. */
export const hasCorrection = ({ difficulty }: TrachtenbergLesson): boolean => difficulty === "complement";

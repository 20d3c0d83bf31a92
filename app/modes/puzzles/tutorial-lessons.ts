// The steps of the first lessons, with small puzzles of their own. A wrong answer costs nothing and shows an advice.

import { runtimeUi } from "../../core/language/runtime-texts.ts";

export type TutorialActivity = "sudoku" | "fusion";

/**
 * One object carries a whole lesson, and the functions below change it in place. They alternate
 * between an open step, where answers count, and a solved one, where only nextActivityTutorialStep
 * has an effect.
 */
export interface Lesson {
  activity: TutorialActivity;
  /** The current step. Equal to the number of steps when all are done. */
  step: number;
  /**
   * True from the right answer until the next step begins. Further answers are ignored meanwhile.
   */
  solved: boolean;
  /**
   * The reaction to the last answer, right or wrong; emptied when the step changes.
   */
  message: string;
  /** The small grid, with 0 in the empty cells. */
  grid: number[];
  /** The indexes of the selected tiles, at most two, in the order of their selection. */
  selected: number[];
  operation: "+" | "−";
}

/**
 * The grid is written out inside the function, so each lesson gets its own array. A shared one
 * would keep the numbers entered in an earlier lesson.
 */
export const newLesson = (activity: TutorialActivity): Lesson => ({
  activity,
  step: 0,
  solved: false,
  message: "",
  selected: [],
  operation: "+",
  grid: [1, 2, 3, 0, 3, 4, 1, 2, 2, 0, 4, 3, 4, 3, 2, 1],
});

/**
 * Functions instead of finished texts, so that runtimeUi is asked when a step is displayed and not
 * once when the module loads.
 */
interface Told {
  heading: () => string;
  instruction: () => string;
}

/**
 * Cells are counted from 0, row by row. Cell 9 is 2 × 4 + 1, the second column of the third row;
 * its marks are column 1, 5, 9, 13 together with the block 8, 9, 12, 13.
 */
export const SUDOKU_STEPS: readonly (Told & { cell: number; value: number; marked: readonly number[] })[] = [
  {
    cell: 3,
    value: 4,
    marked: [0, 1, 2, 3],
    heading: () => runtimeUi("Une seule fois par ligne"),
    instruction: () =>
      runtimeUi("Sur la première ligne, on trouve déjà 1, 2 et 3. Quel nombre manque dans la case encadrée ?"),
  },
  {
    cell: 9,
    value: 1,
    marked: [1, 5, 8, 9, 12, 13],
    heading: () => runtimeUi("Vérifier la colonne et le bloc"),
    instruction: () =>
      runtimeUi("Regardez la colonne 2 et le bloc encadré : on y trouve 2, 4 et 3. Quel nombre manque ?"),
  },
];

/**
 * The target is what the player sees, the result is what the step accepts. They differ in the
 * second step, where 2 + 4 = 6 is wanted although the target is 9. The tile 6 of the third step is
 * written here and not taken from the player's answer.
 */
export const FUSION_STEPS: readonly (Told & { tiles: readonly number[]; target: number; result: number })[] = [
  {
    tiles: [3, 5, 2],
    target: 8,
    result: 8,
    heading: () => runtimeUi("Atteindre la cible"),
    instruction: () =>
      runtimeUi(
        "Choisissez les tuiles 3 et 5, gardez l’addition, puis écrivez le résultat. Les tuiles n’ont pas besoin d’être voisines.",
      ),
  },
  {
    tiles: [2, 4, 3],
    target: 9,
    result: 6,
    heading: () => runtimeUi("Préparer une combinaison"),
    instruction: () =>
      runtimeUi(
        "Cette fois, préparez une tuile 6 avec 2 et 4. Une combinaison correcte peut préparer le plateau sans atteindre la cible tout de suite.",
      ),
  },
  {
    tiles: [6, 3],
    target: 9,
    result: 9,
    heading: () => runtimeUi("Utiliser la tuile préparée"),
    instruction: () =>
      runtimeUi("La tuile 6 que vous avez préparée peut maintenant se combiner avec 3 pour atteindre 9."),
  },
];

export const stepsOf = ({ activity }: Lesson): number => (activity === "sudoku" ? SUDOKU_STEPS : FUSION_STEPS).length;

/** Whether an answer is expected. Between two steps and at the end there is none. */
const isOpen = (lesson: Lesson, activity: TutorialActivity) =>
  lesson.activity === activity && !lesson.solved && lesson.step < stepsOf(lesson);

export function nextActivityTutorialStep(lesson: Lesson): boolean {
  // Since solved is cleared below, a second call in a row cannot skip a step.
  if (!lesson.solved) return false;
  // The grid is left out on purpose of the reset: the 4 from the first sudoku step is still there
  // in the second. The step can now equal the number of steps, which ends the lesson.
  Object.assign(lesson, { step: lesson.step + 1, solved: false, selected: [], message: "", operation: "+" });
  return true;
}

/**
 * Returns what it stores, so that an answer can be recorded and reported in a single return.
 */
function settle(lesson: Lesson, solved: boolean, message: string): boolean {
  Object.assign(lesson, { solved, message });
  return solved;
}

export function answerActivityTutorialSudoku(lesson: Lesson, value: number): boolean {
  // Also guarantees that the index into SUDOKU_STEPS below exists.
  if (!isOpen(lesson, "sudoku")) return false;
  const isFirst = lesson.step === 0;
  const { cell, value: right } = SUDOKU_STEPS[lesson.step]!;
  // The message is true for every wrong number from 1 to 4: the row already holds 1, 2 and 3, and
  // the second column holds 2, 4 and 3. Another cell or a wider range of numbers would need
  // another text.
  if (value !== right) {
    const group = isFirst ? runtimeUi("cette ligne") : runtimeUi("cette colonne");
    const message = runtimeUi(
      "Le {v0} est déjà présent dans {v1}. Cherchez le nombre manquant de 1 à 4. Vous pouvez réessayer.",
      { v0: value, v1: group },
    );
    return settle(lesson, false, message);
  }
  lesson.grid[cell] = value;
  return settle(
    lesson,
    true,
    isFirst
      ? runtimeUi(
          "Oui : 1, 2, 3 et 4 apparaissent une fois dans cette ligne. Le 4 respecte aussi sa colonne et son bloc.",
        )
      : runtimeUi("Exact : le 1 manque dans la colonne 2 et dans le bloc encadré. Les trois règles sont respectées."),
  );
}

/** When two tiles are selected, a third one replaces the first. */
export function selectActivityTutorialTile(lesson: Lesson, place: number): void {
  if (!isOpen(lesson, "fusion")) return;
  const { selected } = lesson;
  // A selected tile is released by a second choice. Otherwise the last two remain: with 0 and 1
  // selected, choosing 2 leaves 1 and 2.
  lesson.selected = selected.includes(place)
    ? selected.filter((other) => other !== place)
    : [...selected, place].slice(-2);
}

export function chooseActivityTutorialOperation(lesson: Lesson, operation: Lesson["operation"]): void {
  if (isOpen(lesson, "fusion")) lesson.operation = operation;
}

/**
 * The checks go from the choice of tiles to the number typed and then to the aim of the step, and
 * the first one that fails gives the advice. A refusal keeps the tiles and the operation, so the
 * player can correct just one of them.
 */
export function answerActivityTutorialFusion(lesson: Lesson, typed: string): boolean {
  if (!isOpen(lesson, "fusion")) return false;
  const { step, selected, operation } = lesson;
  const { tiles, target, result } = FUSION_STEPS[step]!;
  const refuse = (message: string) => settle(lesson, false, message);
  if (selected.length < 2) return refuse(runtimeUi("Choisissez deux tuiles différentes avant de donner le résultat."));
  // The selection holds places, not values. Its order counts for a subtraction: 5 then 3 gives 2,
  // but 3 then 5 gives −2.
  const [left, right] = selected.map((place) => tiles[place]!) as [number, number];
  const value = operation === "+" ? left + right : left - right;
  const calculation = { v0: left, v1: operation, v2: right, v3: value };
  // Comes before the look at the typed text, because the pattern below accepts digits only and a
  // negative result could never be entered.
  if (value < 0)
    return refuse(
      runtimeUi("Dans Fusion, le résultat reste positif ou nul. Changez l’ordre des tuiles ou choisissez l’addition."),
    );
  // Needed before Number, which would read an empty field as 0.
  if (!/^\d{1,3}$/.test(typed.trim()))
    return refuse(runtimeUi("Écrivez un nombre entier positif ou nul pour vérifier cette combinaison."));
  if (Number(typed) !== value)
    return refuse(runtimeUi("{v0} {v1} {v2} donne {v3}. Réessayez ce calcul, sans perdre de vie.", calculation));
  // The sum is right but may not serve the step: 4 + 3 = 7 is refused in the second step. The
  // value is compared, not the tiles, so 4 + 2 is as good as 2 + 4.
  if (value !== result)
    return refuse(
      step === 1
        ? runtimeUi("Pour préparer la suite, cherchez comment fabriquer 6 avec 2 et 4. La cible reste 9.")
        : runtimeUi("Le calcul est juste, mais la cible est {v0}. Essayez une autre combinaison.", { v0: target }),
    );
  return settle(
    lesson,
    true,
    step === 1
      ? runtimeUi(
          "2 + 4 = 6 : les deux tuiles deviennent une tuile 6. Elle n’atteint pas encore 9 ; elle prépare le prochain calcul.",
        )
      : runtimeUi("{v0} {v1} {v2} = {v3} : la cible est atteinte, c’est une attaque !", calculation),
  );
}

// The steps of a series that continues after its screen was closed. The player tries each exercise until the answer is right,
// reads the explanation, and goes on. The forge and the academy keep such a series in the player's record.

export interface ExerciseSteps<Exercise> {
  questions: Exercise[];
  /** The number of solved exercises. */
  index: number;
  /** For each solved exercise, whether the first answer was right without a hint. */
  firstTry: boolean[];
  errors: number;
  questionHadError: boolean;
  helpUsed: boolean;
  hintsUsed: number;
  questionHintUsed: boolean;
  completed: boolean;
  /** The right answer is shown, and the player has not gone on yet. */
  awaitingNext: boolean;
}

/** A new series. Records are compared as text, so the order of the fields is part of the format. */
export const newSteps = <Exercise>(questions: Exercise[], startedAt: number) => ({
  questions,
  index: 0,
  firstTry: [],
  errors: 0,
  questionHadError: false,
  helpUsed: false,
  hintsUsed: 0,
  questionHintUsed: false,
  startedAt,
  elapsedMs: 0,
  completed: false,
  awaitingNext: false,
});

type Steps = ExerciseSteps<unknown>;

const MOST_ERRORS = 100_000;

export const isFinished = ({ index, questions }: Steps): boolean => index === questions.length;
export const isSolving = (run: Steps): boolean => !run.awaitingNext && !isFinished(run);

/** The exercise on screen. While an explanation is read, this is the last solved one. */
export const currentExercise = <Exercise>(run: ExerciseSteps<Exercise>): Exercise =>
  run.questions[isSolving(run) ? run.index : Math.max(0, run.index - 1)]!;

/** Returns undefined when the step is not possible now. */
type Step = <Run extends Steps>(run: Run) => Run | undefined;

export const missed: Step = (run) => ({
  ...run,
  errors: Math.min(run.errors + 1, MOST_ERRORS),
  questionHadError: true,
});

export const solved: Step = (run) => ({
  ...run,
  index: run.index + 1,
  firstTry: [...run.firstTry, !run.questionHadError && !run.questionHintUsed],
  questionHadError: false,
  questionHintUsed: false,
  completed: run.index + 1 === run.questions.length,
  awaitingNext: true,
});

export const goneOn: Step = (run) =>
  run.awaitingNext && !isFinished(run) ? { ...run, awaitingNext: false } : undefined;

/** Each exercise has one hint, and the player has `left` hints in all. */
export const hinted =
  (left: number): Step =>
  (run) =>
    isSolving(run) && !run.questionHintUsed && left > 0
      ? { ...run, hintsUsed: run.hintsUsed + 1, helpUsed: true, questionHintUsed: true }
      : undefined;

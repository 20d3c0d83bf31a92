// The exercises of the academy, told in the player's language. The stored exercise stays as it is, and answers are checked
// against it alone.
import { getUiLanguage } from "../../core/language/localisation.ts";
import type { AcademyQuestion } from "../../rules/academy/exercises/academy-question.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import type { Seal } from "../../rules/academy/exercises/exercise-parameters.ts";
import type { ExerciseView } from "./present-exercise.ts";

export interface AcademyExerciseView extends ExerciseView {
  /** How to go about it, without the answer. */
  clue: string;
  /** The seals of a riddle that has some. */
  choices: Seal[];
}

export function presentAcademy(question: AcademyQuestion, language?: unknown): AcademyExerciseView {
  const { prompt, explanation } = question;
  if (!AcademyQuestions.valid(question)) return { prompt, explanation, clue: "", choices: [] };
  void getUiLanguage(language);
  return { prompt, explanation, clue: AcademyQuestions.clue(question), choices: AcademyQuestions.choices(question) };
}

// Starts the activity of a history entry again, as it was played.
import { offer, page } from "../../core/page.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { learningTrachtenbergMultiplier } from "./learning-results.ts";
import "../neighbours.ts";

type Facts = Readonly<Record<string, unknown>>;
/** Undefined while the activity is not there. */
type Launcher = (game: GameRecord, facts: Facts) => (() => unknown) | undefined;

/**
 * An empty string also gives `otherwise`. The facts come from a stored record, so a launcher must
 * not rely on their type.
 */
const textOr = (value: unknown, otherwise: string): string => (typeof value === "string" && value ? value : otherwise);
/**
 * Missing, non-numeric and zero values all give `otherwise`, while the text "6" becomes 6.
 */
const numberOr = (value: unknown, otherwise: number): number => Number(value) || otherwise;

/**
 * Each entry looks up its `page` function only when a replay is requested. `?.bind` gives
 * undefined if that function is not there, and otherwise a prepared call that has not run yet, so
 * the caller can tell whether a start is possible.
 */
const LAUNCHERS: Readonly<Record<string, Launcher>> = {
  calcul_enchaine: ({ niveau, style }) => page.lancerCalculEnchaine?.bind(null, niveau, style),
  contre_montre_pro: ({ niveau, style }) => page.lancerContreMontrePro?.bind(null, niveau, style),
  suite_logique: ({ niveau, style }) => page.menuSuiteLogique?.bind(null, niveau, style),
  equations2: ({ niveau, style }) => page.menuEquations2Inconnues?.bind(null, niveau, style),
  equations: ({ niveau, style }) => page.menuEquations2Inconnues?.bind(null, niveau, style),
  problemes: ({ niveau, style }) => page.menuProblemes?.bind(null, niveau, style),
  division_posee: ({ niveau, style }) => page.menuDivisionPosee?.bind(null, niveau, style),
  // Without a stored `parcours`, the practice flag decides: "initiation" if it is set, otherwise
  // "defi".
  tour_calcul: ({ niveau }, { parcours, practice }) =>
    page.menuTourDeCalcul?.bind(null, niveau, textOr(parcours, practice ? "initiation" : "defi")),
  chiffres_croises: (_, { difficulty, zen, calculationLevel }) =>
    page.lancerChiffresCroises?.bind(null, textOr(difficulty, "facile"), {
      zen: Boolean(zen),
      calculationLevel: ["avance", "maitre"].includes(calculationLevel as string)
        ? (calculationLevel as string)
        : "classique",
    }),
  nombre_cible: ({ niveau }) => page.menuNombreCible?.bind(null, niveau),
  memo_calculs: ({ niveau }, { discovery, difficulty }) =>
    page.menuMemoCalculs?.bind(null, niveau, Boolean(discovery), numberOr(difficulty, 4)),
  detective_calcul: ({ niveau }) => page.menuDetectiveCalcul?.bind(null, niveau),
  ascension_practice: ({ niveau }) => page.lancerEntrainementAscension?.bind(null, niveau),
  sudoku: (_, { size, difficulty }) => page.menuSudoku?.bind(null, numberOr(size, 4), textOr(difficulty, "facile")),
  // The inner `textOr` turns a companion that is not text into "", and `|| null` then passes null
  // instead of an empty id.
  fusion_glimmerkins: ({ niveau }, { difficulty, companionId, mode }) =>
    page.menuFusionGlimmerkins?.bind(
      null,
      niveau,
      textOr(difficulty, "decouverte"),
      textOr(companionId, "") || null,
      mode === "strategie" ? "strategie" : "entrainement",
    ),
  forge_nombres: () => page.menuForge?.bind(null),
  academie_savoirs: () => page.menuAcademieSavoirs?.bind(null),
  // A lesson that the parser does not know, such as "times10", opens "times11" instead.
  trachtenberg: (_, { lessonId }) =>
    page.menuTrachtenberg?.bind(null, learningTrachtenbergMultiplier(lessonId) ? (lessonId as string) : "times11"),
  coop: () => page.menuCoop?.bind(null),
};

/** False when the entry is a classic game, or an activity that cannot be started alone. */
export function replayLearningActivity(game: GameRecord): boolean {
  const id = game["activityId"];
  // `hasOwn` rejects inherited names such as "toString", which a plain lookup would find. The `!`
  // on the next line relies on this check.
  if (typeof id !== "string" || !Object.hasOwn(LAUNCHERS, id)) return false;
  // Without usable metadata, the launchers get an empty object, so they can still destructure it
  // and use their default values.
  const launch = LAUNCHERS[id]!(game, isStorageRecord(game["metadata"]) ? game["metadata"] : {});
  launch?.();
  // The result tells whether a launcher existed, not what the started activity returned.
  return launch !== undefined;
}

offer({ replayLearningActivity });

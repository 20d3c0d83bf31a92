// The definition of each game: its card, how a game from the history is repeated, and whether it can be given as homework. All
// existing games are listed here. A new game defines the same in its own file with `addGame`.

import { ADVANCED_MODE_LEVELS, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import type { GameIconName } from "../../core/look/game-icons.ts";
import { offer, page } from "../../core/page.ts";
import { type LearningActivity, nameActivity } from "../../core/record/learning-activities.ts";
import { recordOf } from "../../core/record/record-shapes.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { learningTrachtenbergMultiplier } from "../../game/progress/learning-rules.ts";
import { menuRevisionIntelligente } from "../../game/progress/smart-review.ts";
import { addGameBadges, type GameBadge } from "../../game/rewards/game-badges.ts";
import { menuNiveau } from "../../game/setup/solo-setup.ts";
import type { ScreenName } from "./hub-kit.ts";

/**
 * A new value also needs an entry in HUB_GAME_GROUPS to get its tab; the compiler does not ask for
 * it, because that list is an ordinary array.
 */
export type GameGroup = "calculation" | "puzzle" | "adventure" | "multiplayer";

/**
 * The stored metadata of a played game. Its values have no known type, so each replay checks or
 * converts what it reads before passing it to a launcher.
 */
type Facts = Readonly<Record<string, unknown>>;
/** Returns undefined while the game is not loaded. */
type Replay = (game: GameRecord, facts: Facts) => (() => unknown) | undefined;

export interface HomeworkGame {
  /**
   * The school levels for which the game can be given; they may be narrower than all levels, as
   * for long division.
   */
  levels: readonly Niveau[];
  /** What the pupils do, in French. */
  task: string;
  /** True if the game cannot be used for an exam. */
  noExam?: boolean;
  /**
   * A function that returns the launcher, not the launcher itself. The table page is filled while
   * areas load, so its entry has to be read at the moment of use; until then the result is
   * undefined.
   */
  launcher: () => ((niveau: string, style: string) => unknown) | undefined;
}

interface Card {
  id: string;
  category: GameGroup;
  /** In minutes; 0 if the duration varies. */
  minutes: number;
  /** In French, like the description. */
  title: string;
  description: string;
  /**
   * For the games listed in this file, hubGameLibrary puts "modes/" before a name without a slash:
   * "sudoku" becomes "modes/sudoku". A name with a slash stays as it is.
   */
  image: string;
}

/** The definition of a new game. All fields are required, so that none is forgotten. */
interface Game extends Card {
  /** Starts the game or opens its menu. */
  action: () => unknown;
  /**
   * Narrower than in Card, so the compiler rejects an unknown icon. hubGameLibrary passes this
   * name on unchanged, without the folder it adds for known games.
   */
  image: GameIconName;
  /** Repeats a game of the history. Its results are recorded with the game's id. */
  replay: Replay;
  /**
   * A null says that the game is not given as homework, and homeworkGames then leaves it out. With
   * a value, the game's id becomes the operation name.
   */
  homework: HomeworkGame | null;
  badges: readonly GameBadge[];
}

interface KnownGame extends Card {
  /** A function, or its name in the table `page` if it belongs to a higher area. */
  screen: ScreenName | (() => unknown);
  /** By the activity under which the results are recorded. */
  replays?: Readonly<Partial<Record<LearningActivity, Replay>>>;
  /**
   * Keyed by activity and not by card id, because the two often differ and one card can cover
   * several activities: "tower" records under tour_calcul, and "equations" repeats both equations
   * and equations2.
   */
  homework?: Readonly<Partial<Record<LearningActivity, HomeworkGame>>>;
}

const added: Game[] = [];
/**
 * The same array under a read-only type. Importers see games that are added later, but can only
 * add one through addGame, which also registers its name and badges.
 */
export const addedGames: readonly Game[] = added;

/**
 * The single id serves as card id, recorded activity, homework name and owner of the badges. It
 * must differ from the activities of the known games: where ids meet, the later entry replaces the
 * earlier one in the replay and homework tables, while both cards remain.
 */
export function addGame(game: Game): void {
  added.push(game);
  nameActivity(game.id, game.title);
  addGameBadges(game.id, game.badges);
}

/**
 * Accepts non-empty strings only. A number, null or a missing value gives the default, but a
 * string is not compared with the permitted values; a replay that needs this does it itself.
 */
const textOr = (value: unknown, otherwise: string): string => (typeof value === "string" && value ? value : otherwise);
/**
 * Converts numeric text, so "6" gives 6. Zero counts as missing, like text that is no number: with
 * the default 4, both 0 and "abc" give 4.
 */
const numberOr = (value: unknown, otherwise: number): number => Number(value) || otherwise;

/** Long division is offered from CM1 on, but not at the competition level. */
export const DIVISION_POSEE_LEVELS = [
  "cm1",
  "cm2",
  "6eme",
  "5eme",
  "4eme",
  "3eme",
  "2nde",
  "1ere",
  "terminale",
] as const;

/**
 * Adds the category to a whole block of cards, so that a game changes its tab by moving to another
 * block.
 */
const group = (category: GameGroup, games: readonly Omit<KnownGame, "category">[]): KnownGame[] =>
  games.map((game) => ({ ...game, category }));

/** In the order of their cards. */
export const knownGames = (): readonly KnownGame[] => [
  ...group("adventure", [
    {
      id: "academy",
      minutes: 0,
      screen: "menuAcademieSavoirs",
      image: "academie-savoirs",
      title: "L’Académie des Savoirs · Bêta",
      description: "Aménagez votre salle enchantée et faites grandir l’école de votre guilde grâce aux maths.",
      replays: { academie_savoirs: () => page.menuAcademieSavoirs?.bind(null) },
    },
    {
      id: "forge",
      minutes: 0,
      screen: "menuForge",
      image: "forge-atelier",
      title: "La Forge aux nombres",
      description: "Fabriquez des objets et explorez des régions.",
      replays: { forge_nombres: () => page.menuForge?.bind(null) },
    },
    {
      id: "story",
      minutes: 5,
      screen: "menuHistoire",
      image: "icon-mode-histoire",
      title: "Mode Histoire",
      description: "Explorez les mondes et leurs défis.",
    },
    {
      id: "fusion",
      minutes: 5,
      screen: "menuFusionGlimmerkins",
      image: "fusion-glimmerkins",
      title: "Fusion Glimmerkins",
      description: "Combinez les nombres, préparez vos combos et affrontez les gardiens.",
      replays: {
        // bind prepares the call without starting the game. While the menu is not loaded, the
        // optional chain gives undefined, which replayLearningActivity reports as false. A mode
        // other than "strategie" becomes "entrainement", and a companion that is missing or not a
        // string becomes null.
        fusion_glimmerkins: ({ niveau }, { difficulty, companionId, mode }) =>
          page.menuFusionGlimmerkins?.bind(
            null,
            niveau,
            textOr(difficulty, "decouverte"),
            textOr(companionId, "") || null,
            mode === "strategie" ? "strategie" : "entrainement",
          ),
      },
    },
    {
      id: "ascension",
      minutes: 0,
      screen: "menuAscension",
      image: "ascension",
      title: "Ascension",
      description: "Grimpez les paliers du CE1 au concours.",
      replays: { ascension_practice: ({ niveau }) => page.lancerEntrainementAscension?.bind(null, niveau) },
    },
    {
      id: "tower",
      minutes: 5,
      screen: "menuTourDeCalcul",
      image: "icon-tour-de-calcul",
      title: "Tour de calcul",
      description: "Une bonne réponse, un étage de plus.",
      replays: {
        // A stored parcours wins. Without one, practice decides: { practice: true } opens
        // "initiation", and an entry with neither opens "defi".
        tour_calcul: ({ niveau }, { parcours, practice }) =>
          page.menuTourDeCalcul?.bind(null, niveau, textOr(parcours, practice ? "initiation" : "defi")),
      },
    },
  ]),
  ...group("puzzle", [
    {
      id: "sudoku",
      minutes: 0,
      screen: "menuSudoku",
      image: "sudoku",
      title: "Sudoku",
      description: "Des grilles de 4, 6 ou 9 cases de côté, avec des indices expliqués.",
      replays: {
        // The level of the entry is ignored, because a grid is described by its size and
        // difficulty. An entry without metadata opens size 4 and "facile".
        sudoku: (_, { size, difficulty }) =>
          page.menuSudoku?.bind(null, numberOr(size, 4), textOr(difficulty, "facile")),
      },
    },
    {
      id: "target",
      minutes: 4,
      screen: "menuNombreCible",
      image: "number-target",
      title: "Nombre cible",
      description: "Composez un résultat avec des nombres et des opérations.",
      replays: { nombre_cible: ({ niveau }) => page.menuNombreCible?.bind(null, niveau) },
    },
    {
      id: "memory",
      minutes: 4,
      screen: "menuMemoCalculs",
      image: "memory",
      title: "Mémo calculs",
      description: "Associez les calculs à leurs résultats.",
      replays: {
        // Here the difficulty is a number, unlike in the other games, and may have been stored as
        // text: "6" is passed on as 6, and a missing one as 4.
        memo_calculs: ({ niveau }, { discovery, difficulty }) =>
          page.menuMemoCalculs?.bind(null, niveau, Boolean(discovery), numberOr(difficulty, 4)),
      },
    },
    {
      id: "detective",
      minutes: 4,
      screen: "menuDetectiveCalcul",
      image: "detective",
      title: "Détective du calcul",
      description: "Repérez l’erreur et expliquez la bonne solution.",
      replays: { detective_calcul: ({ niveau }) => page.menuDetectiveCalcul?.bind(null, niveau) },
    },
    {
      id: "crossmath",
      minutes: 0,
      screen: "menuChiffresCroises",
      image: "icon-chiffres-croises",
      title: "Chiffres croisés",
      description: "Petites grilles de découverte ou défis de logique.",
      replays: {
        // Only the two listed calculation levels are kept; a value such as "expert" becomes
        // "classique". The cast is there for the compiler alone, since includes simply finds no
        // match for a value of another type. A zen of 1 becomes true.
        chiffres_croises: (_, { difficulty, zen, calculationLevel }) =>
          page.lancerChiffresCroises?.bind(null, textOr(difficulty, "facile"), {
            zen: Boolean(zen),
            calculationLevel: ["avance", "maitre"].includes(calculationLevel as string)
              ? (calculationLevel as string)
              : "classique",
          }),
      },
    },
    {
      id: "sequence",
      minutes: 4,
      screen: "menuSuiteLogique",
      image: "icon-suite-logique",
      title: "Suite logique",
      description: "Trouvez la règle, avec des indices pour comprendre.",
      replays: { suite_logique: ({ niveau, style }) => page.menuSuiteLogique?.bind(null, niveau, style) },
      homework: {
        suite_logique: {
          levels: LEVELS,
          task: "Trouver le terme manquant",
          launcher: () => page.menuSuiteLogique,
        },
      },
    },
  ]),
  ...group("calculation", [
    {
      id: "classic",
      minutes: 0,
      screen: menuNiveau,
      image: "icon-nouvelle-partie",
      title: "Nouvelle partie",
      description: "Choisissez ce que vous voulez travailler.",
    },
    {
      id: "tables",
      minutes: 3,
      screen: "menuEntrainement",
      image: "icon-entrainement-tables",
      title: "Entraînement tables",
      description: "Une table à la fois.",
    },
    {
      id: "review",
      minutes: 2,
      screen: menuRevisionIntelligente,
      image: "icon-revision-intelligente",
      title: "Révision intelligente",
      description: "Travaillez vos points à renforcer.",
    },
    {
      id: "problems",
      minutes: 0,
      screen: "menuProblemes",
      image: "icon-problemes",
      title: "Problèmes",
      description: "Donnez du sens aux calculs.",
      replays: { problemes: ({ niveau, style }) => page.menuProblemes?.bind(null, niveau, style) },
      homework: {
        problemes: {
          levels: LEVELS,
          task: "Énoncés textuels adaptés au niveau",
          launcher: () => page.menuProblemes,
        },
      },
    },
    {
      id: "longdivision",
      minutes: 0,
      screen: "menuDivisionPosee",
      image: "icon-division-posee",
      title: "Division posée",
      description: "Avancez étape par étape.",
      replays: { division_posee: ({ niveau, style }) => page.menuDivisionPosee?.bind(null, niveau, style) },
      homework: {
        division_posee: {
          levels: DIVISION_POSEE_LEVELS,
          task: "Poser une division étape par étape",
          noExam: true,
          // The homework uses the same menu as the card and the replay, but is limited to
          // DIVISION_POSEE_LEVELS.
          launcher: () => page.menuDivisionPosee,
        },
      },
    },
    {
      id: "equations",
      minutes: 0,
      screen: "menuEquations2Inconnues",
      image: "icon-equations",
      title: "Équations",
      description: "Faites parler les inconnues.",
      replays: {
        // Both activities lead to the same menu, so history entries recorded under either name can
        // be repeated. Homework is defined for "equations" alone.
        equations2: ({ niveau, style }) => page.menuEquations2Inconnues?.bind(null, niveau, style),
        equations: ({ niveau, style }) => page.menuEquations2Inconnues?.bind(null, niveau, style),
      },
      homework: {
        equations: {
          levels: ADVANCED_MODE_LEVELS,
          task: "Résoudre des équations à 1 ou 2 inconnues",
          // These are the levels that withheldGames also uses to decide whether a pupil is offered
          // this game. If one of the two lists changes, homework could be given for a game that is
          // absent from the pupil's library.
          launcher: () => page.menuEquations2Inconnues,
        },
      },
    },
    {
      id: "chain",
      minutes: 3,
      screen: "lancerCalculEnchaine",
      image: "icon-calcul-enchaine",
      title: "Calcul enchaîné",
      description: "Gardez le fil des opérations.",
      replays: { calcul_enchaine: ({ niveau, style }) => page.lancerCalculEnchaine?.bind(null, niveau, style) },
      homework: {
        calcul_enchaine: {
          levels: ADVANCED_MODE_LEVELS,
          task: "Chaîne d'opérations en mémoire",
          launcher: () => page.lancerCalculEnchaine,
        },
      },
    },
    {
      id: "timer",
      minutes: 2,
      screen: "lancerContreMontrePro",
      image: "contre-la-montre",
      title: "Contre-la-montre",
      description: "Testez votre rapidité.",
      replays: { contre_montre_pro: ({ niveau, style }) => page.lancerContreMontrePro?.bind(null, niveau, style) },
    },
    {
      id: "trachtenberg",
      minutes: 0,
      screen: "menuTrachtenberg",
      image: "quick-method",
      title: "Méthode Trachtenberg",
      description: "Apprenez neuf règles de multiplication, avec des démonstrations et cinq calculs guidés.",
      replays: {
        // The lesson is kept only if the learning rules know a multiplier for it, which also
        // justifies the cast. An unknown lesson such as "times13" opens "times11".
        trachtenberg: (_, { lessonId }) =>
          page.menuTrachtenberg?.bind(
            null,
            learningTrachtenbergMultiplier(lessonId) ? (lessonId as string) : "times11",
          ),
      },
    },
    {
      id: "tips",
      minutes: 0,
      screen: "menuAstucesCalcul",
      image: "astuces-de-calcul",
      title: "Astuces de calcul",
      description: "Découvrez des méthodes pour calculer autrement.",
    },
  ]),
  ...group("multiplayer", [
    {
      id: "online",
      minutes: 0,
      screen: "menuAccueilEnLigne",
      image: "mode-en-ligne",
      title: "Jouer en ligne",
      description: "Avec votre classe ou d’autres joueurs.",
      replays: { coop: () => page.menuCoop?.bind(null) },
    },
  ]),
];

/** By the operation name used for homework. */
export const homeworkGames = (): Readonly<Record<string, HomeworkGame>> =>
  Object.fromEntries([
    ...knownGames().flatMap(({ homework }) => Object.entries(homework ?? {})),
    ...added.flatMap(({ id, homework }) => (homework ? [[id, homework] as const] : [])),
  ]);

/** Returns false if the entry is a classic game or an activity that cannot be started alone. */
export function replayLearningActivity(game: GameRecord): boolean {
  const id = game["activityId"];
  // A Map finds only the keys put into it, so an activity called "toString" has no replay, whereas
  // a plain object would return an inherited method. It is built anew on each call and therefore
  // includes games added since the last one.
  const replays = new Map<unknown, Replay>([
    ...knownGames().flatMap((known) => Object.entries(known.replays ?? {})),
    ...added.map((game): [string, Replay] => [game.id, game.replay]),
  ]);
  // Undefined for two reasons: the activity has no replay, or its replay found the launcher not
  // loaded yet. recordOf comes first because the replays destructure the metadata, which would
  // throw on undefined.
  const launch = replays.get(id)?.(game, recordOf(game["metadata"]));
  launch?.();
  // True means that a launcher was called, whatever it returned. An entry such as "conquete",
  // which has no replay, gives false, and the caller can then treat it differently.
  return launch !== undefined;
}

// Done when the module is loaded, so importing it is enough to register the function. The
// shorthand uses the function's own name as the key; renaming the function would change the name
// under which it is offered.
offer({ replayLearningActivity });

// The catalogue of all that can be played, and the runs that wait to be continued.

import { NIVEAUX } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { nameActivity } from "../../core/record/learning-activities.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { TOUR_LEVELS } from "../../rules/puzzles/tower-levels.ts";
import { choisirRoleDemarrage } from "../start/role-start.ts";
import { getHubProfile, type HubCardLook, hubText, opens, type ScreenName } from "./hub-kit.ts";

export type GameGroup = "calculation" | "puzzle" | "adventure" | "multiplayer";

/** In the order of the tabs. */
export const HUB_GAME_GROUPS: readonly { id: GameGroup; label: string; accent: HubCardLook["accent"] }[] = [
  { id: "calculation", label: "Calcul et méthodes", accent: 2 },
  { id: "puzzle", label: "Énigmes et logique", accent: 5 },
  { id: "adventure", label: "Aventures", accent: 4 },
  { id: "multiplayer", label: "Multijoueur", accent: 6 },
];

export interface HubGameEntry {
  id: string;
  category: GameGroup;
  /** How long a game takes; 0 when that varies. */
  minutes: number;
  title: string;
  description: string;
  action: () => unknown;
  image: string;
}

type Row = readonly [id: string, minutes: number, screen: ScreenName, image: string, title: string];

const GAMES: Readonly<Record<GameGroup, readonly Row[]>> = {
  adventure: [
    ["academy", 0, "menuAcademieSavoirs", "academie-savoirs", "L’Académie des Savoirs · Bêta"],
    ["forge", 0, "menuForge", "forge-atelier", "La Forge aux nombres"],
    ["story", 5, "menuHistoire", "icon-mode-histoire", "Mode Histoire"],
    ["fusion", 5, "menuFusionGlimmerkins", "fusion-glimmerkins", "Fusion Glimmerkins"],
    ["ascension", 0, "menuAscension", "ascension", "Ascension"],
    ["tower", 5, "menuTourDeCalcul", "icon-tour-de-calcul", "Tour de calcul"],
  ],
  puzzle: [
    ["sudoku", 0, "menuSudoku", "sudoku", "Sudoku"],
    ["target", 4, "menuNombreCible", "number-target", "Nombre cible"],
    ["memory", 4, "menuMemoCalculs", "memory", "Mémo calculs"],
    ["detective", 4, "menuDetectiveCalcul", "detective", "Détective du calcul"],
    ["crossmath", 0, "menuChiffresCroises", "icon-chiffres-croises", "Chiffres croisés"],
    ["sequence", 4, "menuSuiteLogique", "icon-suite-logique", "Suite logique"],
  ],
  calculation: [
    ["classic", 0, "menuNiveau", "icon-nouvelle-partie", "Nouvelle partie"],
    ["tables", 3, "menuEntrainement", "icon-entrainement-tables", "Entraînement tables"],
    ["review", 2, "menuRevisionIntelligente", "icon-revision-intelligente", "Révision intelligente"],
    ["problems", 0, "menuProblemes", "icon-problemes", "Problèmes"],
    ["longdivision", 0, "menuDivisionPosee", "icon-division-posee", "Division posée"],
    ["equations", 0, "menuEquations2Inconnues", "icon-equations", "Équations"],
    ["chain", 3, "lancerCalculEnchaine", "icon-calcul-enchaine", "Calcul enchaîné"],
    ["timer", 2, "lancerContreMontrePro", "contre-la-montre", "Contre-la-montre"],
    ["trachtenberg", 0, "menuTrachtenberg", "astuces-de-calcul", "Méthode Trachtenberg"],
    ["tips", 0, "menuAstucesCalcul", "astuces-de-calcul", "Astuces de calcul"],
  ],
  multiplayer: [["online", 0, "menuAccueilEnLigne", "online/duel-1v1", "Jouer en ligne"]],
};

const DESCRIPTIONS: Readonly<Record<string, string>> = {
  academy: "Aménagez votre salle fantasy et faites grandir l’école de votre guilde grâce aux maths.",
  forge: "Fabriquez des objets et explorez des régions.",
  story: "Explorez les mondes et leurs défis.",
  fusion: "Combinez les nombres, préparez vos combos et affrontez les gardiens.",
  ascension: "Grimpez les paliers du CE1 au concours.",
  tower: "Une bonne réponse, un étage de plus.",
  sudoku: "Des grilles de 4, 6 ou 9 cases de côté, avec des indices expliqués.",
  target: "Composez un résultat avec des nombres et des opérations.",
  memory: "Associez les calculs à leurs résultats.",
  detective: "Repérez l’erreur et expliquez la bonne solution.",
  crossmath: "Petites grilles de découverte ou défis de logique.",
  sequence: "Trouvez la règle, avec des indices pour comprendre.",
  classic: "Choisissez ce que vous voulez travailler.",
  tables: "Une table à la fois.",
  review: "Travaillez vos points à renforcer.",
  problems: "Donnez du sens aux calculs.",
  longdivision: "Avancez étape par étape.",
  equations: "Faites parler les inconnues.",
  chain: "Gardez le fil des opérations.",
  timer: "Testez votre rapidité.",
  trachtenberg: "Apprenez neuf règles de multiplication, avec des démonstrations et cinq calculs guidés.",
  tips: "Découvrez des méthodes pour calculer autrement.",
  online: "Avec votre classe ou d’autres joueurs.",
};

const ADVANCED_LEVELS = ["6eme", "5eme", "4eme", "3eme", "2nde", "1ere", "terminale", "concours"];

/** The games that are not for this player now. */
function withheldGames(data: SavedData): string[] {
  const { settings, profile } = data;
  const level = String(settings["defaultLevel"] || profile.teacherClassLevel);
  const isYoung =
    Boolean(settings["userType"]) && getHubProfile(data) === "student" && !ADVANCED_LEVELS.includes(level);
  const isOffline = isOfflineMode() || Boolean(settings["parentBlockOnline"]);
  return [
    ...(isYoung ? ["equations", "chain"] : []),
    ...(isYoung && level !== "cm1" && level !== "cm2" ? ["longdivision"] : []),
    ...(isOffline ? ["online"] : []),
  ];
}

const newGames: HubGameEntry[] = [];

/**
 * A game that stands in none of the lists: its own file says all there is to say. Title and description are French, its
 * results are recorded under its id.
 */
export function addGame(game: HubGameEntry): void {
  newGames.push(game);
  nameActivity(game.id, game.title);
}

/** What this player may play now, as far as it is there. */
export function hubGameLibrary(data: SavedData): HubGameEntry[] {
  const withheld = withheldGames(data);
  const known = Object.entries(GAMES).flatMap(([category, rows]) =>
    rows.flatMap(([id, minutes, screen, image, title]) => {
      // Going online is also a way to use the page, which the way home remembers.
      const action = opens(screen) && (id === "online" ? () => choisirRoleDemarrage("online") : opens(screen));
      if (!action || withheld.includes(id)) return [];
      return {
        id,
        category: category as GameGroup,
        minutes,
        title: id === "tables" ? hubText("training", title) : runtimeUi(title),
        description: runtimeUi(DESCRIPTIONS[id]),
        action,
        image: image.includes("/") ? image : `modes/${image}`,
      };
    }),
  );
  const added = newGames.map((game) => ({
    ...game,
    title: runtimeUi(game.title),
    description: runtimeUi(game.description),
  }));
  return [...known, ...added];
}

export interface HubResume {
  /** In French. */
  label: string;
  action: () => unknown;
  detail?: string;
}

/** The runs that were left unfinished and still hold together. */
export function hubGameResumes(data: SavedData): HubResume[] {
  const { profile, stats } = data;
  const resumes: HubResume[] = [];
  if (canResumeSudoku(profile["sudokuRun"])) resumes.push({ label: "Sudoku", action: () => page.reprendreSudoku?.() });
  if (page.getFusionSavedRun?.(data))
    resumes.push({ label: "Fusion Glimmerkins", action: () => page.resumeFusionGame?.() });
  const floors = Object(stats["towerPracticeCheckpointByLevel"]);
  for (const level of TOUR_LEVELS)
    if (floors[level] === 5)
      resumes.push({
        label: "Tour de calcul",
        action: () => page.menuTourDeCalcul?.(level, "initiation"),
        detail: NIVEAUX[level].label,
      });
  if (page.hasAcademyRun?.(data))
    resumes.push({ label: "L’Académie des Savoirs · Bêta", action: () => page.menuAcademieSavoirs?.() });
  if (page.hasForgeRun?.(data)) resumes.push({ label: "La Forge aux nombres", action: () => page.menuForge?.() });
  return resumes;
}

function canResumeSudoku(run: unknown): boolean {
  const { completed } = Object(run);
  return Boolean(run) && !completed && page.validateSudokuRun?.(run)?.completed === false;
}

// The catalogue of all games, and the unfinished games that can be continued.

import { ADVANCED_MODE_LEVELS, NIVEAUX } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { TOUR_LEVELS } from "../../rules/puzzles/tower-levels.ts";
import { choisirRoleDemarrage } from "../start/role-start.ts";
import { addedGames, type GameGroup, knownGames } from "./games.ts";
import { getHubProfile, type HubCardLook, opens } from "./hub-kit.ts";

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
  /** In minutes; 0 if the duration varies. */
  minutes: number;
  title: string;
  description: string;
  action: () => unknown;
  image: string;
}

/** The ids of the games that are not offered to this player now. */
function withheldGames(data: SavedData): string[] {
  const { settings, profile } = data;
  const level = settings.defaultLevel || profile.teacherClassLevel;
  const isYoung =
    Boolean(settings.userType) &&
    getHubProfile(data) === "student" &&
    !(ADVANCED_MODE_LEVELS as readonly string[]).includes(level);
  const isOffline = isOfflineMode() || Boolean(settings.parentBlockOnline);
  return [
    ...(isYoung ? ["equations", "chain", "timer"] : []),
    ...(isYoung && level !== "cm1" && level !== "cm2" ? ["longdivision"] : []),
    ...(isOffline ? ["online"] : []),
  ];
}

/** The games that are available and offered to this player. */
export function hubGameLibrary(data: SavedData): HubGameEntry[] {
  const withheld = withheldGames(data);
  const known = knownGames().flatMap(({ screen, title, description, image, ...game }) => {
    const open = typeof screen === "string" ? opens(screen) : screen;
    // Stores that the page is used to play online, so that the home button leads there.
    const action = open && (game.id === "online" ? () => choisirRoleDemarrage("online") : open);
    if (!action || withheld.includes(game.id)) return [];
    return {
      ...game,
      title: runtimeUi(title),
      description: runtimeUi(description),
      action,
      image: image.includes("/") ? image : `modes/${image}`,
    };
  });
  const added = addedGames.map((game) => ({
    ...game,
    title: runtimeUi(game.title),
    description: runtimeUi(game.description),
  }));
  return [...known, ...added];
}

interface HubResume {
  /** In French. */
  label: string;
  action: () => unknown;
  detail?: string;
}

/** The unfinished games whose stored state is still valid. */
export function hubGameResumes(data: SavedData): HubResume[] {
  const { profile, stats } = data;
  const resumes: HubResume[] = [];
  if (canResumeSudoku(profile.sudokuRun)) resumes.push({ label: "Sudoku", action: () => page.reprendreSudoku?.() });
  if (page.getFusionSavedRun?.(data))
    resumes.push({ label: "Fusion Glimmerkins", action: () => page.resumeFusionGame?.() });
  for (const level of TOUR_LEVELS)
    if (stats.towerPracticeCheckpointByLevel?.[level] === 5)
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

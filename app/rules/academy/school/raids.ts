/*
 * Lists the guardians that a school can fight, with the fixed part of what the page shows about
 * them. Round, progress and victories are not part of these rows.
 */
import { frozenOnFirstUse, lookup } from "../rule-module.ts";
import { RAID_GOALS } from "./guild-directory.ts";
import type { RaidId, RaidView } from "./school-view.ts";

/** A guardian that the members of a school beat together. */
type Raid = Readonly<Pick<RaidView, "id" | "name" | "description" | "goal" | "badge">>;

/** A beaten guardian comes back for another round. */
export const MAX_ROUNDS = 1_000_000;

/**
 * Takes the goal from RAID_GOALS by id, so it is changed there and not in the list.
 */
const raid = (id: RaidId, name: string, description: string, badge: string): Raid => ({
  id,
  name,
  description,
  goal: RAID_GOALS[id],
  badge,
});

/**
 * The compiler checks each id but not that every RaidId has a row, so a new id needs one here.
 */
export const raids = frozenOnFirstUse((): readonly Raid[] => [
  raid(
    "bramble",
    "Le gardien de la grande forêt",
    "Réunissez les savoirs de toutes les salles pour libérer le chemin des racines.",
    "Gardiens de la forêt",
  ),
  raid(
    "prism",
    "Le golem de cristal",
    "Vos énigmes résolues ensemble rétablissent les couleurs de la carrière.",
    "Éclaireurs des prismes",
  ),
  raid(
    "astral",
    "La sentinelle des étoiles",
    "Chaque salle apporte ses découvertes pour rallumer la constellation de l’école.",
    "Compagnons des étoiles",
  ),
]);

export const raidOf = lookup(raids);

/*
 * Takes the first piece of furniture below its highest level, in catalogue order, and asks
 * `canAction` whether it can be improved now. If so, that upgrade is the goal, otherwise a
 * mission. A fully furnished room gets a complete goal without an action.
 */
import type { AcademyAction } from "../action.ts";
import { RESOURCES } from "../resources.ts";
import { canAction } from "./room-actions.ts";
import { upgrades } from "./room-catalogues.ts";
import { ownRoom } from "./room-record.ts";

interface RoomGoal {
  title: string;
  description: string;
  action: Pick<AcademyAction, "type" | "target"> | null;
  complete: boolean;
}

/**
 * Each mission here is the one whose bonus is that resource, and the values must remain ids of
 * `missionRows`.
 */
const MISSION_FOR = { knowledge: "study", wood: "garden", crystal: "crystal" };

/** Suggests the next piece of furniture to improve, or a mission that earns the missing resources. */
export function goal(raw: unknown): RoomGoal {
  const room = ownRoom(raw);
  const next = upgrades().find(({ id, maxLevel }) => room.upgrades[id] < maxLevel);
  if (!next)
    return {
      title: "Une salle des merveilles",
      description:
        "Votre salle est entièrement aménagée. Continuez vos missions et participez aux projets de votre école.",
      action: null,
      complete: true,
    };

  const name = next.name.toLowerCase();
  const action = { type: "upgrade", target: next.id } as const;
  const { ok, cost } = canAction(room, action);
  if (ok)
    return {
      title: room.totals.upgraded > 0 ? "Votre salle prend vie" : "Accueillir vos premiers apprentis",
      description: `Améliorez ${name} au niveau ${room.upgrades[next.id] + 1}.`,
      action,
      complete: false,
    };
  // With 10 knowledge and 3 wood, the first desks at 6 and 4 lack wood, so the garden is
  // suggested. Knowledge is the fallback when no resource is short.
  const lacking = RESOURCES.find((id) => room.resources[id] < (cost[id] ?? 0)) ?? "knowledge";
  return {
    title: "Préparer la prochaine amélioration",
    description: `Réalisez une mission pour réunir les ressources de ${name}.`,
    action: { type: "mission", target: MISSION_FOR[lacking] },
    complete: false,
  };
}

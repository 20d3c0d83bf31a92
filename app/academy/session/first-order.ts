// The order of the first visitor in a new academy. It leads from the first exercises to the first desks. Its progress
// follows from the room, and it grants no reward of its own.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { AcademyAction, ActionDetails } from "../../rules/academy/action.ts";
import { RESOURCES, type ResourceId, type Resources } from "../../rules/academy/resources.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { LIMIT } from "../../rules/academy/values.ts";
import { resourceLabel } from "./academy-parts.ts";
import { academyText, actionDetails } from "./academy-text.ts";

export interface FirstOrderStep {
  /** "gather": resources are missing, and the next step is a mission that earns them. */
  stage: "craft" | "deliver" | "upgrade" | "gather";
  action: AcademyAction;
  details: ActionDetails;
  /** The compass is made, the order is delivered, the desks are installed. */
  completed: readonly [boolean, boolean, boolean];
  reward: Partial<Resources>;
  /** Name of the invention that is delivered. */
  given?: string;
  /** Name of the invention or furniture that is made. */
  made?: string;
  label: string;
  description: string;
  /** The largest missing amount comes first. */
  missing: readonly (readonly [ResourceId, number])[];
}

const RECIPE = "compass";
const CONTRACT = "greenhouse-path";
const MISSION_FOR: Readonly<Record<ResourceId, string>> = { knowledge: "study", wood: "garden", crystal: "crystal" };

/** Null when the order is complete. */
export function firstOrderStep(room: AcademyRoom): FirstOrderStep | null {
  if (AcademyRules.stats(room).upgradeCount > 1) return null;
  const { contracts, inventory } = AcademyRules.workshopStatus(room);
  const { delivered, quantity, reward } = contracts.find(({ id }) => id === CONTRACT)!;
  const isFurnished = room.upgrades.desks >= 1;
  if (delivered && isFurnished) return null;
  const hasCompass = inventory[RECIPE]! >= quantity;
  const compass = academyText(AcademyRules.theoryRecipe(RECIPE)!.name);
  const completed = [hasCompass || delivered, delivered, isFurnished] as const;
  const step = delivered
    ? {
        stage: "upgrade" as const,
        action: { type: "upgrade", target: "desks" } as const,
        label: runtimeUi("Installer les pupitres"),
        description: runtimeUi("Installez vos premiers pupitres avec les matériaux gagnés."),
        reward: {},
        made: academyText(AcademyRules.UPGRADES.find(({ id }) => id === "desks")!.stages[1]!),
      }
    : hasCompass
      ? {
          stage: "deliver" as const,
          action: { type: "deliverTheory", target: CONTRACT } as const,
          label: runtimeUi("Livrer à Lina"),
          description: runtimeUi("Livrez-la à Lina pour recevoir des matériaux."),
          reward,
          given: compass,
        }
      : {
          stage: "craft" as const,
          action: { type: "craft", target: RECIPE } as const,
          label: runtimeUi("Fabriquer la boussole"),
          description: runtimeUi("Lina cherche sa serre. Une boussole l’aidera !"),
          reward: {},
          made: compass,
        };
  const details = actionDetails(room, step.action);
  const missing = RESOURCES.map((id) => [id, (details.cost[id] ?? 0) - room.resources[id]] as const)
    .filter(([, amount]) => amount > 0)
    .sort(([, a], [, b]) => b - a);
  if (!missing.length) return { ...step, details, completed, missing, reward: capped(room, step.reward) };

  const [lacking, amount] = missing[0]!;
  const action = { type: "mission", target: MISSION_FOR[lacking] } as const;
  const earned = AcademyRules.mission(action.target)!.reward;
  const knowledge = (earned.knowledge ?? 0) + AcademyRules.stats(room).knowledgeBonus;
  return {
    stage: "gather",
    action,
    details: { ...actionDetails(room, action), cost: {} },
    completed,
    missing,
    reward: capped(room, { ...earned, knowledge }),
    label: runtimeUi("Réunir les matériaux · 3 exercices"),
    description: runtimeUi("Pour continuer, il manque : {v1} ×{v0}.", { v0: amount, v1: resourceLabel(lacking) }),
  };
}

/** Limits the reward to what the player's store can still take. */
const capped = ({ resources }: AcademyRoom, reward: Partial<Resources>): Partial<Resources> =>
  Object.fromEntries(
    RESOURCES.map((id) => [id, Math.min(reward[id] ?? 0, LIMIT - resources[id])] as const).filter(
      ([, amount]) => amount > 0,
    ),
  );

/*
 * Turns an action and an id into the context of an exercise: the id, a French heading and the key
 * of a scene. The action picks the catalogue, and an unknown id gives undefined, which a strict
 * caller can reject and a lenient one can replace by the first entry. Actions without a catalogue
 * have no context at all.
 */
import {
  apprentice,
  apprentices,
  boss,
  bosses,
  order,
  orders,
  research,
  researches,
} from "../journey/journey-catalogues.ts";
import { baseRecipes, recipe } from "../workshop/workshop-content.ts";
import type { ExerciseAction } from "./academy-question.ts";

/** The apprentice, research, guardian, visitor or recipe that an exercise is for. */
export interface ExerciseContext {
  id: string;
  /** Text in front of the exercise. */
  heading: string;
  /** Specialty or recipe whose scene the exercise uses. */
  setting: string;
}

/**
 * Without this table a guardian's own id would be its scene. "prism" is also the key of a recipe
 * scene in school-text.ts, so that guardian would land in the wrong room.
 */
const BOSS_SETTINGS: Readonly<Record<string, string>> = { bramble: "potions", prism: "geometry", astral: "astronomy" };

const FIRST: Readonly<Partial<Record<ExerciseAction, () => readonly { readonly id: string }[]>>> = {
  mentor: apprentices,
  research: researches,
  boss: bosses,
  order: orders,
  craft: baseRecipes,
};

export const needsContext = (action: ExerciseAction): boolean => FIRST[action] !== undefined;

export function contextOf(action: ExerciseAction, id: unknown): ExerciseContext | undefined {
  // The heading is built before the lookup is checked, so it may contain "undefined", but it is
  // dropped when nothing was found. An undefined setting falls back to the id.
  const make = (found: { readonly id: string } | undefined, heading: string, setting = found?.id) =>
    found && { id: found.id, heading, setting: setting! };
  switch (action) {
    case "mentor": {
      const found = apprentice(id);
      return make(found, `Avec ${found?.name} : `, found?.affinity);
    }
    case "research":
      return make(research(id), `${research(id)?.title} : `);
    case "boss":
      return make(boss(id), `Face à ${boss(id)?.name} : `, BOSS_SETTINGS[id as string]);
    case "order":
      return make(order(id), `${order(id)?.visitorName} vous confie une commande : `);
    case "craft":
      return make(recipe(id), `Fabrication : ${recipe(id)?.name}. `);
    default:
      return;
  }
}

/** An unknown id gives the first entry of the catalogue. */
export const contextOrFirst = (action: ExerciseAction, id: unknown): ExerciseContext | undefined =>
  contextOf(action, id) ?? contextOf(action, FIRST[action]?.()[0]?.id);

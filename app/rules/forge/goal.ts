/*
 * Finds the first milestone that the player has not reached and returns it as a text with an
 * action. The checks follow the course of the game, from the first creation through the regions
 * and anvil levels to the complete list of recipes, and the first unmet one returns. So their
 * order matters: a later check runs only when the earlier ones have passed. The action is a
 * suggestion and can still be refused when it is tried.
 */
import { type ForgeAction, ownEconomy, stats } from "./actions.ts";
import { RECIPES } from "./catalogue.ts";

interface ForgeGoal {
  title: string;
  description: string;
  /** Null when every goal is reached. */
  action: ForgeAction | null;
  complete: boolean;
}

/** The next step that the forge suggests to the player. */
export function goal(raw: unknown): ForgeGoal {
  const economy = ownEconomy(raw);
  const { zones, workshop, inventory, equipment, totals, crafted } = economy;
  const { power } = stats(economy);
  const next = (title: string, description: string, type: ForgeAction["type"], target: string): ForgeGoal => ({
    title,
    description,
    action: { type, target },
    complete: false,
  });

  if (!totals.forged)
    return next(
      "Votre première création",
      "Fabriquez votre marteau d’apprenti, puis équipez-le.",
      "craft",
      "apprentice_hammer",
    );
  // Asked only while the hammer is in stock. A player without one goes on to the grove instead of
  // being stuck here.
  if (!equipment.tool && inventory.apprentice_hammer)
    return next("Prêt à explorer", "Équipez votre marteau pour voir ses bonus.", "equip", "apprentice_hammer");
  if (!zones.grove)
    return next("La première expédition", "Explorez la clairière pour découvrir le fer.", "expedition", "grove");
  if (!workshop.anvil)
    return next(
      "Un atelier qui grandit",
      "Améliorez l’enclume : les premiers plans de fer seront accessibles.",
      "workshop",
      "anvil",
    );
  // The power changes only the text. With 5 the player reads "(5/9)", yet the action is already
  // the expedition.
  if (!zones.quarry)
    return next(
      "Le chemin de la carrière",
      power < 9
        ? `Équipez vos créations pour atteindre 9 de puissance (${power}/9).`
        : `Explorez la carrière : il faut 9 de puissance (${power}/9).`,
      "expedition",
      "quarry",
    );
  if (workshop.anvil < 2)
    return next(
      "La lumière du cristal",
      "Passez l’enclume au niveau 2 pour découvrir les créations prismatiques.",
      "workshop",
      "anvil",
    );
  if (!zones.observatory)
    return next(
      "Sous les constellations",
      power < 21
        ? `Préparez 21 de puissance pour l’observatoire (${power}/21).`
        : `Explorez l’observatoire : il faut 21 de puissance (${power}/21).`,
      "expedition",
      "observatory",
    );
  if (workshop.anvil < 3)
    return next(
      "La signature du maître",
      "Passez l’enclume au niveau 3 pour préparer votre emblème.",
      "workshop",
      "anvil",
    );
  // Looks at what was ever crafted, not at the stock, and takes the first gap in catalogue order.
  const missing = RECIPES.find(({ id }) => !crafted[id]);
  if (missing)
    return next(
      "Le carnet des dix créations",
      `Fabriquez ${missing.name} pour compléter votre carnet.`,
      "craft",
      missing.id,
    );
  return {
    title: "Maître de la Forge aux nombres",
    description:
      "Les dix créations et les trois régions sont découvertes. Votre atelier reste ouvert pour vos prochains défis.",
    action: null,
    complete: true,
  };
}

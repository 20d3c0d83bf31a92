// The player's next step for the school, shown in the player's own room.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import type { MarketView } from "../../../rules/academy/school/market-view.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { craftOf, recipeCard } from "../../workshop/counter.ts";
import { leadTo } from "../../workshop/tab-parts.ts";
import { academyOnlineAllowed } from "../client/school-access.ts";
import { schoolState } from "../school-state.ts";
import { academyMarketRecipeName, needsOf } from "./market-parts.ts";
import { waitsForCounter } from "./pending-operation.ts";

/**
 * Works out what the player can usefully do next for the school and describes it as a text with a
 * function that leads there. A pending operation has its own step. Otherwise orderStep compares
 * the order with the common reserve and the player's room, and schoolStep and orderWay offer its
 * result in different places.
 */
export interface NextStep {
  title: string;
  description: string;
  label: string;
  open: () => void;
}

/** A pending operation blocks everything else, so it is the next step. */
export function pendingStep({ session }: AcademyView): NextStep | false {
  // Without a school the confirmation is reached in the room, where the rewards shop shows it.
  const { school } = schoolState(session);
  return (
    waitsForCounter(session) && {
      title: runtimeUi("Confirmer votre dernière opération"),
      description: runtimeUi("Le comptoir attend une confirmation avant une nouvelle action."),
      label: runtimeUi("Retrouver l’opération"),
      open: leadTo(session, school ? "school" : "room", "[data-academy-pending=market] button"),
    }
  );
}

/**
 * Gives false when the online school is not allowed or its market is not loaded.
 */
export function schoolStep(view: AcademyView): NextStep | false {
  const market = schoolState(view.session).school?.market;
  return academyOnlineAllowed() && market ? orderStep(view, market) : false;
}

/** The next step for an order, shown beside it. For a missing thing it opens the recipe, which lists the missing resources. */
export function orderWay(view: AcademyView, market: MarketView): Pick<NextStep, "label" | "open"> | false {
  // The first thing still lacking, whether or not the player can make it now. It serves as a
  // fallback when orderStep finds nothing feasible.
  const missing = market.nextOrder && needsOf(market.nextOrder, market).find(({ there, count }) => there < count);
  return (
    orderStep(view, market) ||
    (Boolean(missing) && {
      label: runtimeUi("Retrouver la recette"),
      open: leadTo(view.session, "workshop", recipeCard(missing!.id)),
    })
  );
}

/**
 * Tries the steps from the nearest to the sale to the farthest: sell, deposit, then craft. It
 * gives false if there is no order or if the player can do none of these.
 */
function orderStep({ session, room }: AcademyView, market: MarketView): NextStep | false {
  if (!market.nextOrder) return false;
  // If 3 of one thing and 2 of another are requested and the reserve holds 3 and 0, only the
  // second remains. An empty list means that the order is ready.
  const missing = needsOf(market.nextOrder, market).filter(({ there, count }) => there < count);
  if (!missing.length)
    return {
      title: runtimeUi("La commande de l’école est prête"),
      description: runtimeUi("Les objets sont réunis. Ouvrez le comptoir pour vérifier et valider la vente."),
      label: runtimeUi("Voir la commande"),
      open: leadTo(session, "school", "[data-academy-market-sell]"),
    };
  const { recipes } = AcademyRules.workshopStatus(room);
  // A single piece in the player's room is enough, even if the order lacks more, since members can
  // each give a part.
  const own = missing.find(({ id }) => recipes.some((recipe) => recipe.id === id && recipe.stock > 0));
  if (own)
    return {
      title: runtimeUi("Votre création attend l’école"),
      description: runtimeUi("Votre réserve contient un objet demandé par la commande collective."),
      label: runtimeUi("Voir le dépôt à préparer"),
      open: leadTo(session, "school", `[data-academy-market-deposit="${own.id}"]`),
    };
  // Only a recipe whose craft action the rules allow in this room right now is proposed.
  const made = missing.find(({ id }) => AcademyRules.canAction(room, craftOf(id)).ok);
  return (
    made !== undefined && {
      title: runtimeUi("Fabriquer pour votre école"),
      description: runtimeUi("Il manque encore ceci à la commande de votre guilde : {v0}.", {
        v0: academyMarketRecipeName(made.id),
      }),
      label: runtimeUi("Retrouver la recette"),
      open: leadTo(session, "workshop", recipeCard(made.id)),
    }
  );
}

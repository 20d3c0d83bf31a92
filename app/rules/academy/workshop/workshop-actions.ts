/*
 * Decides whether a craft or a delivery is possible in a room and, if so, produces the workshop
 * record that results. `canAction` selects a details function by action type; each of them reads
 * the computed status and returns an error text with the cost, reward or requirements. `commit`
 * runs the same check itself, then writes only to a normalized copy of the record. Used-up pieces
 * are not subtracted here, because the stock is computed from the counts of things made and given
 * away.
 */
import { type AcademyAction, type ActionDetails, refusal } from "../action.ts";
import { type Amounts, canPay } from "../resources.ts";
import { change, partOf } from "../values.ts";
import type { SolutionId } from "./commission-rows.ts";
import { assembly, commission, contract, recipe, specializedRecipes } from "./workshop-content.ts";
import {
  createAssemblies,
  createSpecialized,
  isWorkshopRecord,
  LEGACY_MAX_CRAFTED,
  normalize,
  RENEWABLE_FORMAT,
  type WorkshopRecord,
} from "./workshop-record.ts";
import { status } from "./workshop-status.ts";

type Action = Pick<AcademyAction, "type" | "target" | "choice">;
/**
 * An empty `error` means that the action is allowed; `canAction` derives `ok` from it. `undefined`
 * in place of a `Found` means that the type or the target is unknown.
 */
type Found = Partial<ActionDetails> & { error: string };

function craftDetails(room: unknown, target: string): Found | undefined {
  const { recipes, assemblies } = status(room);
  const built = assemblies.find(({ id }) => id === target);
  const item = built ?? recipes.find(({ id }) => id === target);
  if (!item) return;
  // A room without resources counts as having none, see `stock ?? {}` below.
  const stock = partOf(room, "resources") as Amounts | undefined;
  const name = item.name.toLowerCase();
  return {
    error: refusal(
      [!item.specialtyAvailable, "Choisissez la spécialité de cette recette avant de la fabriquer."],
      [!item.upgradesAvailable, "Améliorez votre salle pour découvrir cette recette."],
      [item.maxed, "Cette recette a atteint sa limite de fabrication."],
      [built && !built.ingredientsReady, "Fabriquez les créations nécessaires avant cet assemblage."],
      [!canPay(stock ?? {}, item.cost), "Il manque des ressources pour cette fabrication."],
    ),
    questions: 3,
    cost: { ...item.cost },
    description: built
      ? `Trois exercices pour assembler : ${name}. Les créations et les matériaux sont utilisés à la validation finale.`
      : `Trois exercices pour fabriquer : ${name}. Les matériaux sont utilisés à la validation finale.`,
    requiredUpgrades: item.minUpgrades,
    ...(item.specialty && { requiredSpecialty: item.specialty }),
    ...(built && { ingredients: { ...built.ingredients } }),
  };
}

function contractDetails(room: unknown, target: string): Found | undefined {
  const found = status(room).contracts.find(({ id }) => id === target);
  if (!found) return;
  const { delivered, unlocked, missing, reward, recipeId, quantity } = found;
  return {
    error: refusal(
      [delivered, "Cette commande a déjà été livrée."],
      [!unlocked, "Livrez d’abord la commande précédente."],
      [missing, "Fabriquez la théorie demandée avant de livrer."],
    ),
    description:
      "Livrez la théorie fabriquée pour poursuivre l’histoire. La livraison ne donne pas d’XP supplémentaire.",
    reward: { ...reward },
    recipeId,
    quantity,
  };
}

function commissionDetails(room: unknown, target: string, choice: unknown): Found {
  const found = status(room).commissions.find(({ id }) => id === target);
  const solution = found?.choices.find(({ id }) => id === choice);
  // Unlike the other two functions, this one answers an unknown target with its own message,
  // because a wrong or absent `choice` ends here too.
  if (!found || !solution) return { error: "Choisissez une commande et une solution disponibles." };
  return {
    error: refusal(
      [found.delivered, "Cette commande possède déjà une solution livrée."],
      [!found.unlocked, "Améliorez votre salle pour accueillir cette commande."],
      [!solution.ready, "Préparez les créations demandées pour cette solution."],
    ),
    description:
      "Choisissez une solution pour ce visiteur. Les créations livrées sont consommées, sans XP supplémentaire.",
    reward: { ...solution.reward },
    requirements: { ...solution.requirements },
    choice: solution.id,
  };
}

function detailsOf(room: unknown, { type, target, choice }: Action): Found | undefined {
  switch (type) {
    case "craft":
      return craftDetails(room, target);
    case "deliverTheory":
      return contractDetails(room, target);
    case "deliverCommission":
      return commissionDetails(room, target, choice);
    default:
      return;
  }
}

export function canAction(room: unknown, action: Action): ActionDetails {
  const unknown: ActionDetails = {
    ok: false,
    error: "Action d’atelier inconnue.",
    cost: {},
    reward: {},
    questions: 0,
    description: "",
  };
  const found = room && typeof action?.target === "string" ? detailsOf(room, action) : undefined;
  if (!found) return unknown;
  const workshop = partOf(room, "workshop");
  // An absent workshop is fine, since a new room has none. A present but invalid one must be
  // refused: `normalize` would turn it into an empty record, and `commit` would return that as the
  // new state.
  if (workshop !== undefined && !isWorkshopRecord(workshop))
    return { ...unknown, error: "Les données de l’atelier sont invalides." };
  // The defaults fill what a details function leaves out: a contract delivery gets `cost: {}` and
  // `questions: 0`.
  return { ...unknown, ...found, ok: found.error === "" };
}

interface WorkshopCommit {
  ok: boolean;
  workshop: WorkshopRecord;
  error: string;
  summary: string;
}

function craft(workshop: WorkshopRecord, id: string): string {
  // `canAction` has already found the id, so the lookup cannot fail. The same holds for the
  // lookups in `commit`.
  const { name } = recipe(id)!;
  if (assembly(id)) {
    // Optional parts are created on first use, because their mere presence makes
    // `needsLivingCapability` or `needsSpecializedCapability` true.
    workshop.assemblies ??= createAssemblies();
    change(workshop.assemblies.crafted, id);
    return `${name} : créations assemblées et invention rangée dans votre réserve.`;
  }
  if (specializedRecipes().some((special) => special.id === id)) {
    workshop.specialized ??= createSpecialized();
    change(workshop.specialized.crafted, id);
  } else {
    // Format 1 accepts at most 99, so the format must change together with the step from 99 to
    // 100, or the new record would be invalid.
    if (workshop.crafted[id] === LEGACY_MAX_CRAFTED) workshop.format = RENEWABLE_FORMAT;
    change(workshop.crafted, id);
  }
  return `${name} : théorie fabriquée et rangée dans votre réserve.`;
}

/** Returns only the new workshop. The caller changes the resources of the room. */
export function commit(room: unknown, action: Action): WorkshopCommit {
  const workshop = normalize(partOf(room, "workshop"));
  const { ok, error } = canAction(room, action);
  // A refusal still returns a usable record: the normalized copy without the change.
  if (!ok) return { ok, workshop, error, summary: "" };
  const { type, target, choice } = action;
  const done = (summary: string): WorkshopCommit => ({ ok, workshop, error, summary });
  if (type === "craft") return done(craft(workshop, target));
  if (type === "deliverTheory") {
    // Set rather than incremented, since validation accepts only 0 or 1.
    workshop.deliveries[target] = 1;
    return done(`${contract(target)!.visitorName} : théorie livrée, l’histoire continue.`);
  }
  workshop.assemblies ??= createAssemblies();
  // The cast holds because `commissionDetails` has matched `choice` against the solution ids of
  // this commission.
  workshop.assemblies.commissions[target] = choice as SolutionId;
  return done(`${commission(target)!.visitorName} : solution livrée, la découverte prend vie.`);
}

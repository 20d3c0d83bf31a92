// The three powers of a companion. Every companion has the same.
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { type FusionSession, fusionMode } from "../../../rules/puzzles/fusion-rules.ts";

/**
 * The texts are functions, so they are looked up when a screen asks for them and not once when the
 * module loads.
 */
interface Power {
  icon: string;
  name: () => string;
  summary: () => string;
  description: () => string;
}

/** Sorted like their buttons. */
export const FUSION_POWERS = {
  clear: {
    icon: "trash",
    name: () => runtimeUi("Libérer"),
    summary: () => runtimeUi("Choisissez une tuile à retirer."),
    description: () =>
      runtimeUi("Retirez une tuile : sélectionnez ce pouvoir, puis une tuile occupée. Aucun coup utilisé."),
  },
  replace: {
    icon: "refresh",
    name: () => runtimeUi("Renouveler"),
    summary: () => runtimeUi("Choisissez un nombre à changer."),
    description: () =>
      runtimeUi("Changez un nombre : sélectionnez ce pouvoir, puis une tuile occupée. Aucun coup utilisé."),
  },
  shield: {
    icon: "shield",
    name: () => runtimeUi("Bouclier"),
    summary: () => runtimeUi("Une vie protégée à la prochaine erreur."),
    description: () =>
      runtimeUi(
        "Activez-le avant une erreur pour protéger une vie. Le coup reste utilisé ; la pression n’est pas protégée.",
      ),
  },
} satisfies Record<string, Power>;

/**
 * Derived from the table's keys. `satisfies` checks the entries without widening them to plain
 * strings, so a new power extends this type by itself.
 */
export type FusionPower = keyof typeof FUSION_POWERS;

/**
 * Looks only at the table's own keys, so an inherited name such as "toString" is refused, which
 * the `in` operator would accept.
 */
export const isFusionPower = (id: string): id is FusionPower => Object.hasOwn(FUSION_POWERS, id);

/** The shield protects from a mistake, or in strategy mode, where the game calculates, from a full board. */
export function fusionPowerText(
  power: FusionPower,
  field: "name" | "summary" | "description",
  context: FusionSession | "menu",
): string {
  // The name of the shield is the same everywhere; only its summary and description depend on the
  // mode.
  if (power === "shield" && field !== "name") {
    // The menu has no session whose mode could be asked, so this text covers both modes, and
    // summary and description are the same here.
    if (context === "menu")
      return runtimeUi(
        "En Entraînement, il protège la prochaine erreur de calcul ; en Stratégie, la prochaine pression du plateau. Le coup reste utilisé.",
      );
    if (fusionMode(context) === "strategie")
      return field === "summary"
        ? runtimeUi("Une vie protégée contre la pression du plateau.")
        : runtimeUi("Activez-le pour protéger une vie lorsque la pression remplit le plateau. Le coup reste utilisé.");
  }
  // Also reached by the shield in practice mode, because the table's own texts describe the
  // protection from a wrong answer.
  return FUSION_POWERS[power][field]();
}

// Progress from the first invention to the first reward. It follows from the player's actions and grants nothing. A
// completed step stays completed after leaving the school.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { recordOf, sectionOf, type UnknownRecord } from "../../../core/record/record-shapes.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { viewData } from "../../../core/record/storage.ts";
import {
  COMMERCE_PROGRESS,
  COMMERCE_SKIPPED,
  COMMERCE_STEPS,
  type CommerceStepId,
} from "../../../rules/academy/commerce-record.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../../rules/academy/room/room-record.ts";
import type { PersonalCosmetics, SchoolView } from "../../../rules/academy/school/school-view.ts";

interface CommerceStep {
  id: CommerceStepId;
  label: string;
  description: string;
  complete: boolean;
}

export interface CommerceStatus {
  steps: CommerceStep[];
  /**
   * The first incomplete step in the fixed order, or null when all are complete.
   */
  nextStep: CommerceStep | null;
  complete: boolean;
  /** Whether the player has hidden the guide. */
  skipped: boolean;
}

const textsOf = (id: CommerceStepId): Pick<CommerceStep, "label" | "description"> =>
  ({
    craft: {
      label: runtimeUi("Fabriquer votre première découverte"),
      description: runtimeUi("Trois exercices transforment vos matériaux en une création."),
    },
    school: {
      label: runtimeUi("Retrouver votre école"),
      description: runtimeUi("Créez une guilde ou rejoignez-en une pour partager le comptoir."),
    },
    deposit: {
      label: runtimeUi("Apporter votre création"),
      description: runtimeUi("Choisissez un objet de votre réserve et donnez-le à l’école."),
    },
    sale: {
      label: runtimeUi("Participer à une vente"),
      description: runtimeUi("Réunissez les objets d’une commande, puis validez la vente au comptoir."),
    },
    reward: {
      label: runtimeUi("Choisir votre première récompense"),
      description: runtimeUi("Vos jetons personnels permettent d’obtenir un décor, une tenue ou un effet."),
    },
  })[id];

/**
 * For reading only: when the profile has no such section, the empty object returned is not
 * attached to it, and anything written there would be lost. Writers use sectionOf.
 */
const tutorialsOf = ({ profile }: Readonly<SavedData>): UnknownRecord => profile.activityTutorials ?? {};

/**
 * A step is done if it was remembered or if the present facts show it. The facts can disappear,
 * for example school when the player leaves, and the remembered mark then keeps the step. The
 * result follows the order of COMMERCE_STEPS.
 */
function doneSteps(
  room: AcademyRoom,
  school: SchoolView | null,
  personal: PersonalCosmetics | null,
  tutorials: UnknownRecord,
): CommerceStepId[] {
  const remembered = recordOf(tutorials[COMMERCE_PROGRESS]);
  const { craftedTotal, deposited } = AcademyRules.workshopStatus(room);
  // Without a school or a market, both values are undefined and count as 0 below.
  const { credits, personalEarnedCredits } = school?.market ?? {};
  // For the sale, either source is enough: credits of 0 for the owner and personalEarnedCredits of
  // 5 give a maximum of 5, so the step is done.
  const facts: Record<CommerceStepId, boolean> = {
    craft: craftedTotal > 0,
    school: school !== null,
    deposit: Object.values(deposited).some((count) => count > 0),
    sale: Math.max(credits?.[room.ownerId] ?? 0, personalEarnedCredits ?? 0) > 0,
    reward: (personal?.owned.length ?? 0) > 0,
  };
  return COMMERCE_STEPS.filter((id) => remembered[id] === 1 || facts[id]);
}

/**
 * Computes the status without storing anything. New steps are written by academyRememberCommerce,
 * which uses the same doneSteps, so the two agree on what is complete.
 */
export function academyCommerceTutorialStatus(
  room: AcademyRoom,
  school: SchoolView | null,
  personal: PersonalCosmetics | null,
  tutorials: UnknownRecord = tutorialsOf(viewData()),
): CommerceStatus {
  const done = doneSteps(room, school, personal, tutorials);
  const steps = COMMERCE_STEPS.map((id): CommerceStep => ({ id, ...textsOf(id), complete: done.includes(id) }));
  // A later step may already be complete. With craft and deposit done but no school, the next step
  // is school, and after it sale.
  const nextStep = steps.find(({ complete }) => !complete) ?? null;
  return { steps, nextStep, complete: !nextStep, skipped: tutorials[COMMERCE_SKIPPED] === 1 };
}

/** Adds newly completed steps to a record before it is saved. Returns false when there are none. */
export function academyRememberCommerce(
  data: SavedData,
  room: AcademyRoom,
  school: SchoolView | null,
  personal: PersonalCosmetics | null,
): boolean {
  const tutorials = tutorialsOf(data);
  const before = recordOf(tutorials[COMMERCE_PROGRESS]);
  const done = doneSteps(room, school, personal, tutorials);
  // Also holds when nothing is done at all, because every is true for an empty list. The record is
  // then left untouched.
  if (done.every((id) => before[id] === 1)) return false;
  // Earlier marks are spread first, so none is dropped: a record with craft at 1 and a new deposit
  // becomes craft 1, deposit 1. The change is made in the given data, and saving it is left to the
  // caller.
  sectionOf(data.profile, "activityTutorials")[COMMERCE_PROGRESS] = {
    ...before,
    ...Object.fromEntries(done.map((id) => [id, 1])),
  };
  return true;
}

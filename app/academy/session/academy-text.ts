// The rules and the stored records contain French texts. This file shows them in the player's language: names come from
// the translated catalogues, and sentences are composed again.

import { getUiLanguage } from "../../core/language/localisation.ts";
import { runtimeMessage, runtimeUi } from "../../core/language/runtime-texts.ts";
import type { AcademyAction, ActionDetails, ApplyResult } from "../../rules/academy/action.ts";
import type { StoryBranch } from "../../rules/academy/journey/journey-catalogues.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { equipmentLevel } from "./room-change.ts";

/** Translates a text of the catalogues, such as a name. */
export const academyText = (french: string): string => runtimeUi(french);

/** Translates a refusal of the rules, including its values. */
export const academyError = (french: string): string => runtimeMessage(french);

/** The introduction of an apprentice's story, which contains the apprentice's name. */
export const storyIntro = ({ intro }: Pick<StoryBranch, "intro">, name: string): string =>
  runtimeUi(intro.replace(name, "{name}"), { name });

/**
 * The fallback is also a French text, because it goes through the same translation as the
 * catalogue name. An id that the rules do not know therefore still gives a usable string.
 */
const nameOf = (entry: { readonly name: string } | undefined, otherwise = ""): string =>
  academyText(entry?.name ?? otherwise);

/**
 * Shared by the description before a craft and the summary after it, so both name the product
 * alike.
 */
const recipeName = (id: string) => nameOf(AcademyRules.theoryRecipe(id), "Votre théorie");

/** The step of the apprentice's chosen story, or of the first project while no story is chosen. */
export const mentorStage = (room: AcademyRoom, id: string, position: number): string => {
  // The list comes from the chosen story if there is one, otherwise from the apprentice's own
  // entry. In the second case the id must belong to a known apprentice.
  const stages = AcademyRules.storyStatus(room, id)?.selected?.stages ?? AcademyRules.apprentice(id)!.stages;
  // `position` counts from zero and must lie inside the list; callers clamp or derive it first.
  return academyText(stages[position]!);
};

/** The description of an action before its start. */
export function actionDescription(room: AcademyRoom, action: AcademyAction): string {
  // The description is read whether or not the rules accept the action, so a refused action is
  // still described.
  const { description } = AcademyRules.canAction(room, action);
  // French needs no work, since the rules already write it. An empty description stays empty in
  // other languages too, instead of becoming a sentence about nothing.
  if (getUiLanguage() === "fr" || !description) return description;
  const { type, target } = action;
  // The French sentence has names already filled in, so it is not translated as a whole. Each case
  // builds its sentence from the target and translates the names separately.
  switch (type) {
    case "mission":
      return runtimeUi("Réussissez 3 exercices pour {v0}.", { v0: nameOf(AcademyRules.mission(target)) });
    // The room is still in its state before the action, hence the + 1: equipment at level 1 is
    // announced as going to level 2.
    case "upgrade":
      return runtimeUi("{v0} : réussissez 3 exercices pour passer au niveau {v1}.", {
        v0: nameOf(AcademyRules.upgrade(target)),
        v1: equipmentLevel(room, target) + 1,
      });
    case "mentor":
      // The number of finished steps is also the zero-based index of the next one: after 1 step,
      // index 1 is the second. The cap at 2 keeps the index on the third step once all three are
      // done.
      return runtimeUi("Accompagnez {v0} avec 3 exercices : {v1}. Récompense : 4 savoirs et 1 bois.", {
        v0: nameOf(AcademyRules.apprentice(target)),
        v1: mentorStage(room, target, Math.min(room.journey.mentors[target] ?? 0, 2)),
      });
    case "research": {
      const v0 = academyText(AcademyRules.research(target)!.title);
      // Every third series brings the larger reward. With 1 series done, (1 + 1) % 3 is 2 and the
      // plain sentence is used; with 2 done, 3 % 3 is 0 and the crystals and exhibit are
      // mentioned.
      return ((room.journey.research[target] ?? 0) + 1) % 3
        ? runtimeUi("Avancez {v0} avec 3 exercices. Récompense : 4 savoirs et 1 bois.", { v0 })
        : runtimeUi(
            "Avancez {v0} avec 3 exercices. Récompense : 4 savoirs et 1 bois, plus 3 cristaux et une nouvelle exposition.",
            { v0 },
          );
    }
    case "craft":
      return runtimeUi(
        AcademyRules.WORKSHOP.assembly(target) ? "Assembler : {v0} · 3 exercices" : "Fabriquer : {v0} · 3 exercices",
        { v0: recipeName(target) },
      );
    case "order":
      return runtimeUi(
        "Réussissez trois exercices pour {v0}. Les matériaux sont débités seulement à la validation finale.",
        { v0: academyText(AcademyRules.order(target)!.title) },
      );
    case "boss": {
      // The amounts depend on the room's expedition, not on the target. Each of v1 and v3 serves
      // twice, as the number shown and to pick singular or plural.
      const { knowledge: v1, wood: v2, crystal: v3 } = AcademyRules.expeditionStatus(room).reward;
      return runtimeUi(
        "{v0} : résolvez trois énigmes pour ramener {v1} {v1|savoir|savoirs}, {v2} bois et {v3} {v3|cristal|cristaux}.",
        {
          v0: nameOf(AcademyRules.boss(target)),
          v1,
          v2,
          v3,
        },
      );
    }
    default:
      return academyText(description);
  }
}

/** The result of `canAction` in the player's language. */
export function actionDetails(room: AcademyRoom, action: AcademyAction): ActionDetails {
  const details = AcademyRules.canAction(room, action);
  // The translated texts must come after the spread, or the French ones would overwrite them.
  // Everything else from the rules passes through unchanged.
  return { ...details, error: academyError(details.error), description: actionDescription(room, action) };
}

/** One sentence about the result of an action. `room`: the room after the action. */
export function rewardSummary(
  { summary }: ApplyResult<AcademyRoom>["reward"],
  { type, target }: AcademyAction,
  room: AcademyRoom,
): string {
  // These three types are handled before the language check, so their sentence is composed again
  // in French as well.
  switch (type) {
    case "craft":
      return runtimeUi("Dans votre réserve : {v0}.", { v0: recipeName(target) });
    case "deliverTheory":
      return runtimeUi("{v0} a reçu sa commande.", { v0: visitorOf(AcademyRules.theoryContract(target)) });
    case "deliverCommission":
      return runtimeUi("{v0} a reçu sa commande.", { v0: visitorOf(AcademyRules.WORKSHOP.commission(target)) });
  }
  // From here on French keeps the summary written by the rules; the cases below serve the other
  // languages.
  if (getUiLanguage() === "fr") return summary;
  switch (type) {
    case "mission":
      return runtimeUi("{v0} : mission terminée.", { v0: nameOf(AcademyRules.mission(target)) });
    case "upgrade":
      return runtimeUi("{v0} : niveau {v1} atteint.", {
        v0: nameOf(AcademyRules.upgrade(target)),
        v1: equipmentLevel(room, target),
      });
    case "specialty":
      return runtimeUi("Votre salle se spécialise en {v0}.", { v0: nameOf(AcademyRules.specialty(target)) });
    case "mentor":
    case "storyChoice":
      return storySummary(type, target, room);
    case "expedition":
      return runtimeUi(
        "Votre équipe est partie. Destination : {v0}. Le trajet continue même si vous fermez l’application.",
        {
          v0: nameOf(AcademyRules.boss(target)),
        },
      );
    case "boss":
      return runtimeUi("{v0} : défi résolu, les apprentis sont rentrés avec leurs ressources.", {
        v0: nameOf(AcademyRules.boss(target)),
      });
    case "research":
      return researchSummary(target, room);
    case "order":
      return runtimeUi("{v0} : commande terminée et récompense enregistrée.", {
        v0: academyText(AcademyRules.order(target)!.visitorName),
      });
    case "chapter": {
      // The target must be the id of an existing chapter.
      const { title, rewardLabel } = AcademyRules.CHAPTERS.find(({ id }) => id === target)!;
      return runtimeUi("{v0} : chapitre célébré. {v1}.", { v0: academyText(title), v1: academyText(rewardLabel) });
    }
    case "ambience":
      return runtimeUi("Ambiance {v0} équipée dans votre salle.", { v0: nameOf(AcademyRules.ambience(target)) });
    case "arrange":
      return runtimeUi("{v0} : nouvel emplacement enregistré.", { v0: nameOf(AcademyRules.upgrade(target)) });
    default:
      return academyText(summary);
  }
}

const visitorOf = (asked: { readonly visitorName: string } | undefined): string =>
  academyText(asked?.visitorName ?? "Votre visiteur");

/**
 * Covers both a finished step and the choice of a story. The room must already contain the result,
 * since the step, the choice and the completion are read from it.
 */
function storySummary(type: "mentor" | "storyChoice", id: string, room: AcademyRoom): string {
  const { name, quotes } = AcademyRules.apprentice(id)!;
  const { complete, selected } = AcademyRules.storyStatus(room, id)!;
  // Index of the step just finished: a count of 2 gives 1, the second step. After a choice the
  // count may still be 0, which gives −1, but the index is then not used.
  const position = (room.journey.mentors[id] ?? 0) - 1;
  const creation = { v0: academyText(selected?.creation.name ?? "") };
  const isChoice = type === "storyChoice";
  // A complete story names its creation. Otherwise a choice gets a general outlook, and a finished
  // step gets the apprentice's quote for that step.
  const end = complete
    ? isChoice
      ? runtimeUi("Exposition dans la salle : {v0}.", creation)
      : runtimeUi("Nouvelle création dans votre salle : {v0}.", creation)
    : isChoice
      ? runtimeUi("Les prochaines étapes donneront vie à cette création.")
      : academyText(quotes[position]!);
  const step = isChoice ? academyText(selected!.title) : mentorStage(room, id, position);
  // The apprentice's name is inserted as it stands, without translation.
  return runtimeUi("{v0} : {v1}. {v2}", { v0: name, v1: step, v2: end });
}

function researchSummary(id: string, room: AcademyRoom): string {
  const { name, stages } = AcademyRules.research(id)!;
  const done = room.journey.research[id] ?? 0;
  // The count already includes the series just finished. With 4 done, 4 % 3 is 1 and the next
  // exhibit is at ceil(4 / 3) * 3 = 6. With 6 done, the remainder is 0 and stages[6 / 3 - 1] is
  // the second exhibit. At least one series must be done, as 0 would lead to index −1.
  return done % 3
    ? runtimeUi("{v0} : série {v1}/9 terminée. Prochaine exposition à {v2}/9.", {
        v0: academyText(name),
        v1: done,
        v2: Math.ceil(done / 3) * 3,
      })
    : runtimeUi("{v0} : exposition débloquée dans votre salle, avec 3 cristaux.", {
        v0: academyText(stages[done / 3 - 1]!),
      });
}

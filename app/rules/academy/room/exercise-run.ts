// A series of three exercises in progress. It is valid only for the revision of the room on which it began.
import { isCount, isStorageRecord } from "../../../core/record/record-shapes.ts";
import { isReceiptId } from "../../record-ids.ts";
import { isRunOn, type KeptRun, readExercise, readSteps } from "../../stored-exercises.ts";
import type { ExerciseActionType } from "../action.ts";
import { type AcademyQuestion, MECHANICS } from "../exercises/academy-question.ts";
import { needsContext } from "../exercises/exercise-context.ts";
import { apprentice, boss, order, research } from "../journey/journey-catalogues.ts";
import { recipe } from "../workshop/workshop-content.ts";
import { mission, upgrade } from "./room-catalogues.ts";
import { MAX_REVISION } from "./room-record.ts";

export interface AcademyRun extends KeptRun<AcademyQuestion, ExerciseActionType> {
  /** True once the team's astronomer has given the hint. */
  roleHintUsed?: boolean;
}

/**
 * Each lookup gives something truthy for a known target. The Record type demands an entry for
 * every exercise action, so a new type can't be forgotten here.
 */
const TARGETS: Readonly<Record<ExerciseActionType, (id: unknown) => unknown>> = {
  mission,
  upgrade,
  mentor: apprentice,
  research,
  boss,
  order,
  craft: recipe,
};
/**
 * Builds the question anew from checked fields and drops the rest. Version 2 is accepted only for
 * a boss whose mechanic belongs to that target. Where the action type needs a context, it must
 * equal the target.
 */
function readQuestion(raw: unknown, { level, action }: Pick<AcademyRun, "level" | "action">): AcademyQuestion | null {
  if (!isStorageRecord(raw)) return null;
  const { version, id, context, mechanic } = raw;
  const { type, target } = action;
  const isContextual = needsContext(type);
  const isOfGuardian = version === 2;
  if (version !== 1 && !(isOfGuardian && type === "boss" && mechanic === MECHANICS[target])) return null;
  if (!isReceiptId(id) || raw.level !== level || raw.action !== type || (isContextual && context !== target))
    return null;
  const content = readExercise(raw);
  return (
    content &&
    ({
      version,
      id,
      level,
      action: type,
      ...content,
      ...(isContextual && { context }),
      ...(isOfGuardian && { mechanic }),
    } as AcademyQuestion)
  );
}

function readAction(value: unknown): AcademyRun["action"] | null {
  if (!isStorageRecord(value)) return null;
  const { type, target } = value as AcademyRun["action"];
  // The own-property test comes first, so that an inherited name such as "toString" is not called
  // as a lookup.
  return Object.hasOwn(TARGETS, type) && TARGETS[type](target) ? { type, target } : null;
}

/** A clean copy of the series, or null when it does not fit the owner and the revision of the room. */
export function normalizeRun(raw: unknown, ownerId: unknown, baseRevision: unknown): AcademyRun | null {
  if (!isRunOn(raw, ownerId, baseRevision, MAX_REVISION)) return null;
  const { schema, id, level, questions } = raw;
  const action = readAction(raw.action);
  if (!action || !Array.isArray(questions) || questions.length !== 3) return null;
  // Every question is held to the level and action of the series, so questions from different
  // series can't be mixed.
  const read = questions.map((question) => readQuestion(question, { level, action }));
  const { hintsUsed = 0, roleHintUsed } = raw;
  const isOfGuardian = action.type === "boss";
  // A missing count is read as 0. A boss series allows one hint more than the others.
  if (!isCount(hintsUsed, isOfGuardian ? 4 : 3)) return null;
  // False is accepted in any series, but true only against a guardian.
  if (roleHintUsed !== undefined && (typeof roleHintUsed !== "boolean" || (roleHintUsed && !isOfGuardian))) return null;
  const steps = readSteps(raw, 3, hintsUsed);
  // One unreadable question rejects the whole series; there is no partial repair.
  if (!steps || read.includes(null)) return null;
  // roleHintUsed is left out when it was absent, so the copy doesn't gain a key.
  return {
    schema,
    id,
    ownerId: raw.ownerId,
    baseRevision: raw.baseRevision,
    action,
    level,
    questions: read as AcademyQuestion[],
    ...steps,
    ...(roleHintUsed !== undefined && { roleHintUsed }),
  };
}

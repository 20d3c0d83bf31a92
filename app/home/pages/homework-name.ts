// The name of a homework, as shown to a pupil.
import { isNiveau, NIVEAUX } from "../../core/catalogue/tables.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { StudentHomework } from "../../rules/replies/class-replies.ts";

/** Titles that the forms fill in automatically, in any language. The name of the game says more. */
const GENERIC_TITLE = /^(devoir|(calculation )?homework|deberes|(计算)?作业)(\s|$)|^给.+的作业$/i;

/** Returns "" if the homework has no title of its own. */
export const homeworkTitle = ({ title }: Pick<StudentHomework, "title">): string => {
  const own = (title ?? "").trim();
  return GENERIC_TITLE.test(own) ? "" : own;
};

/** "Multiplication • CM1" */
export const homeworkGame = ({ operation, niveau }: Pick<StudentHomework, "operation" | "niveau">): string =>
  [operation ? getOperationLabel(operation) : runtimeUi("Maths"), isNiveau(niveau) ? NIVEAUX[niveau].label : niveau]
    .filter(Boolean)
    .join(" • ");

/** The person who gave the homework. The name by which a child calls a parent is stored in French. */
export const homeworkSource = ({
  sourceType,
  sourceLabel,
  className,
}: Pick<StudentHomework, "sourceType" | "sourceLabel" | "className">): string =>
  sourceType === "family" ? runtimeUi(sourceLabel || "Famille") : className || runtimeUi("Votre classe");

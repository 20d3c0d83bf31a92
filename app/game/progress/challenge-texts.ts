import { OPERATIONS } from "../../core/catalogue/tables.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { textPack } from "../../core/language/text-pack.ts";
import { challengeRows } from "../../texts/challenge-rows.ts";

/** One of the objectives contains the French name of an operation. */
const inTheirLanguage = (value: unknown) => {
  const operation = OPERATIONS.find(({ label }) => label === value);
  return operation ? getOperationLabel(operation.id) : value;
};

const pack = textPack("challenges", challengeRows, { adjust: (_, { v0 }) => ({ v0: inTheirLanguage(v0) }) });

/** Translates a challenge or an objective for display. The record itself stays French, and unknown texts are not changed. */
export const getChallengeUiPresentation = <T extends { label: string; desc?: string }>(challenge: T): T => ({
  ...challenge,
  label: pack.message(challenge.label),
  ...(challenge.desc && { desc: pack.message(challenge.desc) }),
});

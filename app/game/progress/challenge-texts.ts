import { OPERATIONS } from "../../core/catalogue/tables.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { textPack } from "../../core/language/text-pack.ts";
import { challengeRows } from "../../texts/challenge-rows.ts";

/** The French name of an operation stands in one of the objectives. */
const inTheirLanguage = (value: unknown) => {
  const operation = OPERATIONS.find(({ label }) => label === value);
  return operation ? getOperationLabel(operation.id) : value;
};

const pack = textPack("challenges", challengeRows, { adjust: (_, { v0 }) => ({ v0: inTheirLanguage(v0) }) });

/** A challenge or objective to show: the record of it stays French, and a text that we did not write stays as it is. */
export const getChallengeUiPresentation = <T extends { label: string; desc?: string }>(challenge: T): T => ({
  ...challenge,
  label: pack.message(challenge.label),
  ...(challenge.desc && { desc: pack.message(challenge.desc) }),
});

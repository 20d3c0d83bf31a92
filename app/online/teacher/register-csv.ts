// The assessment as a file for school registers, with French columns and codes in every language.
import { getLevelLabel } from "../../core/language/labels.ts";
import type { Assessment } from "./assessment.ts";
import type { Status } from "./competences.ts";

const CODES: Readonly<Record<Status, string>> = {
  acquis: "A",
  en_cours: "ECA",
  non_acquis: "NA",
  non_evalue: "NE",
};

/** An apostrophe keeps spreadsheets from running a name that begins like a formula. */
export function registerCell(value: unknown): string {
  const text = String(value ?? "").replace(/^[=+\-@|%]/, "'$&");
  return /[";,\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

export function registerCsv({ className, niveau, competences, pupils }: Assessment): string {
  const observation = `Bilan indicatif des exercices au niveau ${getLevelLabel(niveau)}; validation pédagogique par l’enseignant.`;
  const rows = [
    ["Nom", "Prénom", "Pseudo", "Classe", ...competences.map(({ label }) => label), "Observation"],
    ...pupils.map(({ nom, prenom, pseudo, results }) => [
      ...[nom, prenom, pseudo, className],
      ...results.map(({ status }) => CODES[status]),
      observation,
    ]),
  ];
  return `\ufeff${rows.map((row) => row.map(registerCell).join(";")).join("\r\n")}`;
}

export const registerFile = ({ className, period }: Assessment, now = new Date()): string =>
  `Evaluation_${className}_${period.label}_${now.toISOString().slice(0, 10)}.csv`;

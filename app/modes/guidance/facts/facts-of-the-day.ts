// The catalogue of facts, and the choice of the day's fact, which is the same for all readers of an audience.
import { getLang, isUiLanguage, type UiLanguage } from "../../../core/language/localisation.ts";
import { unbroken } from "../../../core/language/unbroken.ts";
import type { FactAudience } from "../fact-audience.ts";
import { collegeFactRows } from "./college-fact-rows.ts";
import type { FactRow, MathFactType } from "./fact-rows.ts";
import { lyceeFactRows } from "./lycee-fact-rows.ts";
import { primaryFactRows } from "./primary-fact-rows.ts";

export interface MathFact {
  /** Stored in the records of readers, so it must not change. */
  id: string;
  type: MathFactType;
  audience: FactAudience;
  emoji: string;
  title: Readonly<Record<UiLanguage, string>>;
  /** The body of a riddle contains the question, an empty line and the answer. */
  body: Readonly<Record<UiLanguage, string>>;
  author?: string | undefined;
}

const factsFor = (audience: FactAudience, rows: readonly FactRow[]): MathFact[] =>
  rows.map(([id, type, emoji, fr, en, es, zh, author]) => ({
    id,
    type,
    audience,
    emoji,
    author,
    title: { fr: fr[0], en: en[0], es: es[0], zh: zh[0] },
    body: { fr: fr[1], en: en[1], es: es[1], zh: zh[1] },
  }));

export const MATH_FACTS_DATA: readonly MathFact[] = [
  ...factsFor("primaire", primaryFactRows()),
  ...factsFor("college", collegeFactRows()),
  ...factsFor("lycee", lyceeFactRows()),
];

/** `day` has the form "2024-09-02". All readers of an audience get the same fact, whatever they have read before. */
export function getDailyMathFact(audience: FactAudience, day: string): MathFact {
  const pool = MATH_FACTS_DATA.filter((fact) => fact.audience === audience);
  return pool[mathFactHash(`${day}:${audience}`) % pool.length]!;
}

function mathFactHash(text: string): number {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return Math.abs(hash);
}

export function factText(fact: MathFact, field: "title" | "body"): string {
  const language = getLang();
  return unbroken(fact[field][isUiLanguage(language) ? language : "fr"]);
}

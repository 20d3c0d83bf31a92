export type MathFactType = "citation" | "anecdote" | "saviez" | "identite" | "enigme";

type FactText = readonly [title: string, body: string];

export type FactRow = readonly [
  id: string,
  type: MathFactType,
  /** Shown as the matching icon of the application. */
  emoji: string,
  fr: FactText,
  en: FactText,
  es: FactText,
  zh: FactText,
  /** The author or the subject of the fact, with years of birth and death. */
  author?: string,
];

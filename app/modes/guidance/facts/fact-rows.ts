export type MathFactType = "citation" | "anecdote" | "saviez" | "identite" | "enigme";

type FactText = readonly [title: string, body: string];

export type FactRow = readonly [
  id: string,
  type: MathFactType,
  /** Shown as the icon that stands for it. */
  emoji: string,
  fr: FactText,
  en: FactText,
  es: FactText,
  zh: FactText,
  /** Whom the fact quotes or tells of, with life years. */
  author?: string,
];

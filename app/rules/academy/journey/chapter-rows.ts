/**
 * Describes the chapters of the academy's story and the progress that each one asks for. The
 * metric names join the two tables: a chapter lists target numbers by metric, and the label table
 * gives each metric its French wording. The compiler demands a label for every metric, but lets a
 * chapter name only the ones it needs.
 */
export type Metric =
  | "desks"
  | "math"
  | "missions"
  | "upgrades"
  | "mentorCount"
  | "trained"
  | "researchCount"
  | "researchStages"
  | "researchCompleted";

export interface ChapterRow {
  readonly id: string;
  readonly title: string;
  readonly description: string;
  /**
   * A title awarded to the player, separate from the chapter's own heading. Every chapter has one,
   * whereas an ambience comes only with the second, fourth and sixth.
   */
  readonly titleReward: string;
  /** Name of the ambience that the chapter unlocks. */
  readonly ambience?: string;
  /**
   * Metrics that are left out set no condition. Where a metric returns, its number rises with the
   * chapters: upgrades go 3, 5, 8, 10, 12. Keep that order when changing a value, or a later
   * chapter asks for less than an earlier one.
   */
  readonly targets: Readonly<Partial<Record<Metric, number>>>;
}

export const metricLabels = (): Readonly<Record<Metric, string>> => ({
  desks: "Niveau des pupitres",
  math: "Exercices validés",
  missions: "Missions terminées",
  upgrades: "Améliorations de salle",
  mentorCount: "Étapes d’accompagnement",
  researchCount: "Séries de recherche",
  trained: "Apprentis accompagnés",
  researchCompleted: "Recherches achevées",
  researchStages: "Étapes d’exposition",
});

/** Chapters can be celebrated in this order only. */
export const chapterRows = (): readonly ChapterRow[] => [
  {
    id: "chapter1",
    title: "La porte s’ouvre",
    description: "La salle sent encore le bois neuf, et un premier apprenti attend sur le seuil.",
    titleReward: "Fondateur de salle",
    targets: { desks: 1, math: 3, missions: 1 },
  },
  {
    id: "chapter2",
    title: "Une promotion prend vie",
    description: "Les bancs se remplissent : chacun arrive avec un rêve et beaucoup de questions.",
    titleReward: "Guide des apprentis",
    ambience: "Aurore",
    targets: { upgrades: 3, mentorCount: 1, researchCount: 1 },
  },
  {
    id: "chapter3",
    title: "Les idées se rencontrent",
    description: "Une idée en réveille une autre, et les apprentis commencent à s’entraider.",
    titleReward: "Éveilleur de talents",
    targets: { upgrades: 5, trained: 3, researchCount: 3 },
  },
  {
    id: "chapter4",
    title: "L’exposition de l’école",
    description: "La salle déborde de découvertes : il est temps d’inviter toute l’école à les voir.",
    titleReward: "Maître d’exposition",
    ambience: "Jardin",
    targets: { upgrades: 8, mentorCount: 6, researchCompleted: 1, missions: 6 },
  },
  {
    id: "chapter5",
    title: "La relève des savants",
    description: "Ceux que vous avez guidés savent maintenant guider les autres.",
    titleReward: "Passeur de savoirs",
    targets: { upgrades: 10, mentorCount: 12, researchStages: 4, trained: 5 },
  },
  {
    id: "chapter6",
    title: "L’académie rayonne",
    description: "On parle de votre salle jusqu’au bout du couloir, et même un peu plus loin.",
    titleReward: "Grand pédagogue",
    ambience: "Astrale",
    targets: { upgrades: 12, mentorCount: 18, researchCompleted: 2, math: 120 },
  },
];

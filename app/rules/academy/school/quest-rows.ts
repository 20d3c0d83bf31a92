/**
 * Holds the catalogue of grand quests: each has an opening stage, then a choice between proposals,
 * and each proposal brings its own final stage and monument. The rows are plain data; the record
 * code derives its map keys and its completeness checks from the requirements. Changing a quantity
 * therefore affects stored progress: if an opening goes from two compasses to three, a record that
 * finished it with two no longer passes the check and is replaced by a new one. Each stage needs
 * at least one quantity above 0, because a stage without any counts as complete before the first
 * deposit.
 */
export interface QuestStage {
  readonly title: string;
  readonly description: string;
  /** Quantities by recipe. */
  readonly requirements: Readonly<Record<string, number>>;
}

/**
 * In the present rows the id joins quest and proposal, as in "exhibition-garden", the model equals
 * the quest id and the palette equals the proposal id. Both proposals of a quest thus share a
 * model and differ in palette.
 */
export interface QuestReward {
  readonly id: string;
  readonly name: string;
  readonly model: string;
  readonly palette: string;
}

interface QuestProposal {
  /**
   * Stored as the vote of a player and as the final choice, so renaming it makes records that
   * contain the old id invalid. It must be unique within its quest, since the lookup returns the
   * first match.
   */
  readonly id: string;
  readonly title: string;
  readonly description: string;
  /**
   * Counted separately from the opening, so things left over from one stage never fill the other,
   * even when both ask for the same recipe.
   */
  readonly final: QuestStage;
  /** The monument that appears in the school's courtyard. */
  readonly reward: QuestReward;
}

export interface GrandQuest {
  /**
   * Key of the quest in the stored record. The record must have exactly the ids of this list, so
   * adding, removing or renaming a quest invalidates the records stored before.
   */
  readonly id: string;
  readonly title: string;
  readonly intro: string;
  readonly opening: QuestStage;
  readonly decisionTitle: string;
  /**
   * Vote counts are listed in this order.
   */
  readonly proposals: readonly QuestProposal[];
}

export const questRows = (): readonly GrandQuest[] => [
  {
    id: "exhibition",
    title: "La grande exposition des découvertes",
    intro:
      "Les visiteurs n’ont encore jamais vu toutes vos inventions au même endroit. Apportez les premières, choisissez ensemble un univers, puis construisez l’exposition.",
    opening: {
      title: "Rassembler les premiers objets",
      description: "Deux boussoles et un boulier suffisent pour ouvrir les portes du hall.",
      requirements: { compass: 2, abacus: 1 },
    },
    decisionTitle: "Quel univers pour votre exposition ?",
    proposals: [
      {
        id: "garden",
        title: "Le jardin des idées",
        description: "Des inventions parmi les fleurs, que l’on découvre en se promenant.",
        final: {
          title: "Installer le jardin des idées",
          description: "Une balance, un polyèdre et un prisme trouvent leur place entre les massifs.",
          requirements: { balance: 1, polyhedron: 1, prism: 1 },
        },
        reward: {
          id: "exhibition-garden",
          name: "Galerie du jardin des idées",
          model: "exhibition",
          palette: "garden",
        },
      },
      {
        id: "stars",
        title: "La nuit des découvertes",
        description: "Des inventions qui s’illuminent l’une après l’autre, à la tombée du jour.",
        final: {
          title: "Préparer la nuit des découvertes",
          description: "Un astrolabe, un polyèdre et un prisme attendent le soir pour briller.",
          requirements: { astrolabe: 1, polyhedron: 1, prism: 1 },
        },
        reward: {
          id: "exhibition-stars",
          name: "Galerie de la nuit des découvertes",
          model: "exhibition",
          palette: "stars",
        },
      },
    ],
  },
  {
    id: "observatory",
    title: "Rallumer l’ancien observatoire",
    intro:
      "En haut de la colline, le vieil observatoire dort sous cent ans de poussière. Réparez son atelier, choisissez ensemble ce qu’il deviendra, puis rallumez sa lampe.",
    opening: {
      title: "Réparer l’atelier de l’observatoire",
      description: "Un pont, une horloge et une balance remettront l’atelier en marche.",
      requirements: { bridge: 1, clock: 1, balance: 1 },
    },
    decisionTitle: "Quel observatoire voulez-vous construire ?",
    proposals: [
      {
        id: "precision",
        title: "L’atelier des mesures",
        description: "Un lieu calme où l’on mesure le ciel au degré près.",
        final: {
          title: "Accorder les instruments de mesure",
          description: "Deux astrolabes et un boulier bien accordés ne laissent rien au hasard.",
          requirements: { astrolabe: 2, abacus: 1 },
        },
        reward: {
          id: "observatory-precision",
          name: "Observatoire des mesures",
          model: "observatory",
          palette: "precision",
        },
      },
      {
        id: "wonder",
        title: "Le théâtre des constellations",
        description: "Une coupole où les étoiles jouent leurs propres histoires.",
        final: {
          title: "Dessiner la voûte des constellations",
          description: "Un astrolabe et deux polyèdres suffisent pour dessiner tout un ciel.",
          requirements: { astrolabe: 1, polyhedron: 2 },
        },
        reward: {
          id: "observatory-wonder",
          name: "Théâtre des constellations",
          model: "observatory",
          palette: "wonder",
        },
      },
    ],
  },
];

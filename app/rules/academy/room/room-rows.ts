/*
 * Supplies the fixed content of a room and of the school's buildings: texts, prices, rewards and
 * requirements. Each function builds its rows anew, and the catalogues wrap them into lists with
 * lookups by id. The ids link the rows to stored rooms, to the goals and to each other, so
 * renaming one affects more than the text on the page. The order of the furniture is also the
 * order in which goals are suggested.
 */
import type { Equipment } from "../equipment.ts";
import type { FurnitureId } from "../furniture.ts";
import type { Amounts, ResourceId, SpecialtyId } from "../resources.ts";

interface Specialty {
  readonly id: SpecialtyId;
  readonly name: string;
  readonly icon: string;
  readonly description: string;
}

/**
 * Narrows the id, so that a row can only describe a piece for which the room stores a level.
 */
interface Furniture extends Equipment {
  readonly id: FurnitureId;
}

interface Mission {
  readonly id: string;
  readonly name: string;
  readonly icon: string;
  readonly description: string;
  /**
   * The amount before additions. Studying gives 6 knowledge, and 10 with the library at level 2,
   * the teacher's desk at level 1 and three first tries.
   */
  readonly reward: Amounts;
  /** The resource of which the player gets one more for three answers right at the first try. */
  readonly bonus: ResourceId;
}

/** A building of the school, to which all members contribute. */
interface Project {
  readonly id: string;
  readonly name: string;
  readonly icon: string;
  readonly artIndex: number;
  /**
   * `projectUnlocked` accepts building levels up to 3, so a building that went higher would no
   * longer count as a requirement met.
   */
  readonly maxLevel: number;
  /**
   * Multiplied by the level to reach: a base of 5 asks for 5, 10 and 15 contributions, 30 in all.
   */
  readonly baseGoal: number;
  /** Levels that other buildings must have first. */
  readonly requirements: Readonly<Record<string, number>>;
  readonly description: string;
}

/**
 * Removing a row makes stored rooms with that specialty invalid as snapshots, and `normalize`
 * turns them to potions.
 */
export const specialtyRows = (): readonly Specialty[] => [
  {
    id: "potions",
    name: "Potions",
    icon: "beaker",
    description: "Des mélanges, des proportions et des recettes enchantées.",
  },
  {
    id: "astronomy",
    name: "Astronomie",
    icon: "star",
    description: "Des observations et des énigmes sous les constellations.",
  },
  {
    id: "geometry",
    name: "Géométrie",
    icon: "compass",
    description: "Des figures, des constructions et des formes magiques.",
  },
  {
    id: "inventions",
    name: "Inventions",
    icon: "sparkles",
    description: "Des mécanismes et des expériences pour apprendre en créant.",
  },
];

/**
 * The costs are listed by level: the first entry is the price of level 1. There is one more stage
 * than costs, because level 0 has a name too. No first level costs crystals, of which a new room
 * has none. Furnishing the whole room takes 196 knowledge, 105 wood and 20 crystals.
 */
export const furnitureRows = (): readonly Furniture[] => [
  {
    id: "desks",
    name: "Pupitres",
    icon: "users",
    artIndex: 0,
    maxLevel: 3,
    description: "Deux places supplémentaires par niveau pour vos apprentis imaginaires.",
    stages: ["Coin d'étude", "Pupitres de bois", "Tables d'apprentissage", "Salle de séminaire"],
    costs: [
      { knowledge: 6, wood: 4 },
      { knowledge: 14, wood: 10 },
      { knowledge: 24, wood: 14, crystal: 3 },
    ],
  },
  {
    id: "board",
    name: "Tableau enchanté",
    icon: "pencil",
    artIndex: 1,
    maxLevel: 3,
    description: "Un coup de pouce supplémentaire par niveau pendant une série.",
    stages: ["Ardoise d'apprenti", "Tableau d'étude", "Tableau runique", "Tableau des savoirs"],
    costs: [
      { knowledge: 8, wood: 5 },
      { knowledge: 16, wood: 8, crystal: 1 },
      { knowledge: 28, wood: 12, crystal: 4 },
    ],
  },
  {
    id: "library",
    name: "Bibliothèque de salle",
    icon: "book",
    artIndex: 2,
    maxLevel: 3,
    description: "Un savoir supplémentaire par niveau à chaque mission terminée.",
    stages: ["Caisse de livres", "Étagère d'étude", "Bibliothèque savante", "Archives enchantées"],
    costs: [
      { knowledge: 10, wood: 6 },
      { knowledge: 20, wood: 10, crystal: 2 },
      { knowledge: 32, wood: 14, crystal: 6 },
    ],
  },
  {
    id: "decor",
    name: "Décoration magique",
    icon: "sparkles",
    artIndex: 3,
    maxLevel: 3,
    description: "Des plantes, des lumières et des objets qui rendent la salle accueillante.",
    stages: ["Salle à aménager", "Coin chaleureux", "Ambiance enchantée", "Salle des merveilles"],
    costs: [
      { knowledge: 6, wood: 4 },
      { knowledge: 12, wood: 8, crystal: 1 },
      { knowledge: 20, wood: 10, crystal: 3 },
    ],
  },
];

/**
 * `MISSION_FOR` in the goals names these ids. Each resource is the bonus of one mission, so a
 * player who lacks it can be sent there.
 */
export const missionRows = (): readonly Mission[] => [
  {
    id: "study",
    name: "Préparer un cours",
    icon: "book",
    description: "Réunissez les savoirs qui feront progresser votre salle.",
    reward: { knowledge: 6, wood: 1 },
    bonus: "knowledge",
  },
  {
    id: "garden",
    name: "Entretenir les jardins",
    icon: "leaf",
    description: "Récupérez le bois nécessaire au mobilier de votre salle.",
    reward: { knowledge: 2, wood: 6 },
    bonus: "wood",
  },
  {
    id: "crystal",
    name: "Étudier les cristaux",
    icon: "gem",
    description: "Rassemblez les cristaux utilisés par les équipements enchantés.",
    reward: { knowledge: 3, crystal: 2 },
    bonus: "crystal",
  },
];

/**
 * The requirements form a chain: the library is open at once, the garden needs the library at
 * level 1, and the observatory needs both at level 1. Their keys must be ids of other rows, since
 * an unknown building never reaches a level.
 */
export const projectRows = (): readonly Project[] => [
  {
    id: "library",
    name: "Grande bibliothèque",
    icon: "book",
    artIndex: 0,
    maxLevel: 3,
    baseGoal: 3,
    requirements: {},
    description: "Restaurez ensemble le lieu où l'école rassemble ses savoirs.",
  },
  {
    id: "garden",
    name: "Jardin enchanté",
    icon: "leaf",
    artIndex: 1,
    maxLevel: 3,
    baseGoal: 5,
    requirements: { library: 1 },
    description: "Un jardin commun pour les expériences et les découvertes.",
  },
  {
    id: "observatory",
    name: "Observatoire astral",
    icon: "star",
    artIndex: 2,
    maxLevel: 3,
    baseGoal: 7,
    requirements: { library: 1, garden: 1 },
    description: "Construisez le grand observatoire de votre école.",
  },
];

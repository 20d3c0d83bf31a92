/*
 * Holds the data from which an expedition is put together: a guardian to reach, roles that
 * apprentices bring through their affinity, and a route to travel. The guardian sets the base
 * duration, entry conditions and main reward, while roles and routes state changes to time, hints
 * and reward. The tables contain no calculation, and each call returns new rows.
 */
import type { Amounts, Resources, SpecialtyId } from "../resources.ts";

/** The guardian at the end of an expedition. */
export interface Boss {
  /**
   * Also the key of the guardian's scene in exercise-context.ts and part of its riddle ids, so a
   * rename has to be carried through there.
   */
  readonly id: string;
  readonly name: string;
  readonly description: string;
  /**
   * In milliseconds: 180_000 is three minutes. Durations and required upgrades both rise down the
   * list.
   */
  readonly durationMs: number;
  readonly minUpgrades: number;
  readonly minTeam: number;
  /**
   * Unlike the rewards of roles and routes, this names every resource, where those can list just
   * some or none.
   */
  readonly reward: Readonly<Resources>;
  readonly stages: readonly string[];
}

/** The contribution of an apprentice with this affinity to the team. */
export interface ExpeditionRole {
  readonly id: string;
  readonly name: string;
  readonly affinity: SpecialtyId;
  readonly icon: string;
  readonly description: string;
  readonly reward: Amounts;
  readonly hintBonus: number;
  /**
   * Percentage of the travel time that remains, so 100 changes nothing. At 80, a journey of
   * 300_000 ms would take 240_000 ms.
   */
  readonly travelPercent: number;
}

export interface ExpeditionRoute {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly icon: string;
  /**
   * Milliseconds on top of the journey, with 0 for the route without a detour.
   */
  readonly extraMs: number;
  readonly reward: Amounts;
}

export const bossRows = (): readonly Boss[] => [
  {
    id: "bramble",
    name: "Gardien des racines",
    description: "Un géant de lierre a perdu un nombre et barre le chemin jusqu’à ce qu’on le retrouve.",
    durationMs: 180_000,
    minUpgrades: 1,
    minTeam: 1,
    reward: { knowledge: 6, wood: 10, crystal: 1 },
    stages: ["Traverser le jardin ancien", "Comprendre les racines enchantées", "Apaiser le gardien"],
  },
  {
    id: "prism",
    name: "Golem des prismes",
    description: "Un golem de cristal très poli ne s’éveille que pour celui qui choisit le bon sceau.",
    durationMs: 300_000,
    minUpgrades: 3,
    minTeam: 1,
    reward: { knowledge: 8, wood: 3, crystal: 5 },
    stages: ["Trouver la carrière lumineuse", "Aligner les prismes", "Réveiller le golem bienveillant"],
  },
  {
    id: "astral",
    name: "Sentinelle du ciel",
    description: "Une gardienne compte les étoiles et attend que quelqu’un trouve la suivante avec elle.",
    durationMs: 480_000,
    minUpgrades: 6,
    minTeam: 2,
    reward: { knowledge: 14, wood: 6, crystal: 6 },
    stages: ["Atteindre l’observatoire céleste", "Déchiffrer les constellations", "Convaincre la sentinelle"],
  },
];

/**
 * One role for each affinity that the apprentices have. The descriptions state the effects in
 * words, such as "20 %" for a travelPercent of 80, so text and numbers must be changed together.
 */
export const roleRows = (): readonly ExpeditionRole[] => [
  {
    id: "alchemist",
    name: "Alchimiste",
    affinity: "potions",
    icon: "beaker",
    description: "Récupère un cristal supplémentaire au retour.",
    reward: { crystal: 1 },
    hintBonus: 0,
    travelPercent: 100,
  },
  {
    id: "astronomer",
    name: "Astronome",
    affinity: "astronomy",
    icon: "star",
    description: "Offre une observation détaillée supplémentaire pendant le défi du gardien.",
    reward: {},
    hintBonus: 1,
    travelPercent: 100,
  },
  {
    id: "geometer",
    name: "Géomètre",
    affinity: "geometry",
    icon: "compass",
    description: "Repère un raccourci qui réduit le voyage de 20 %.",
    reward: {},
    hintBonus: 0,
    travelPercent: 80,
  },
  {
    id: "inventor",
    name: "Inventeur",
    affinity: "inventions",
    icon: "sparkles",
    description: "Récupère deux bois supplémentaires au retour.",
    reward: { wood: 2 },
    hintBonus: 0,
    travelPercent: 100,
  },
];

/**
 * Each route favours a different resource, and a longer detour goes with another reward: no delay
 * for wood, one minute for crystal, two for knowledge. The text of "archives" calls it the longest
 * way, which holds only while its extra time is the highest.
 */
export const routeRows = (): readonly ExpeditionRoute[] => [
  {
    id: "grove",
    name: "Forêt des murmures",
    description: "Un sentier facile où les arbres chuchotent des conseils et laissent tomber du bois.",
    icon: "leaf",
    extraMs: 0,
    reward: { wood: 4 },
  },
  {
    id: "ruins",
    name: "Ruines de cristal",
    description: "Un détour entre de vieilles pierres où poussent encore des cristaux.",
    icon: "gem",
    extraMs: 60_000,
    reward: { crystal: 2 },
  },
  {
    id: "archives",
    name: "Bibliothèque oubliée",
    description: "Le chemin le plus long, car personne ne résiste à l’envie d’y lire un peu.",
    icon: "book",
    extraMs: 120_000,
    reward: { knowledge: 5 },
  },
];

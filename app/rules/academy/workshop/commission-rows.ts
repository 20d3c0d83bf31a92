/*
 * Lists the commissions that visitors bring to the workshop, each with two ways to fulfil it. A
 * solution states what it uses up, what it pays and which text follows, so a choice can be settled
 * from its own row. The function builds new rows on each call and keeps no record of answers.
 */
import type { Amounts } from "../resources.ts";
import type { VisitorId } from "../visitors.ts";

/**
 * Unique only within a commission, since each one uses both ids. To identify a solution, the
 * commission id is needed as well.
 */
export type SolutionId = "simple" | "advanced";

/**
 * In each commission the simple solution takes two of one invention and the advanced one takes a
 * single piece of another. The advanced one pays more of every resource: for "sky-festival" 26
 * knowledge, 9 wood and 5 crystal against 18, 6 and 3.
 */
export interface Solution {
  readonly id: SolutionId;
  readonly title: string;
  /**
   * Names the quantity in words, such as "Deux astrolabes" for astrolabe: 2, so it must change
   * together with requirements.
   */
  readonly description: string;
  /** Inventions that the delivery uses up, by recipe. */
  readonly requirements: Readonly<Record<string, number>>;
  /**
   * Each row gives knowledge, wood and crystal. Unlike the orders of a school, a commission has no
   * amount for a treasury.
   */
  readonly reward: Amounts;
  /** Text after the delivery. */
  readonly after: string;
}

export interface CommissionRow {
  /**
   * Must stay unique in the list, because the solution ids repeat from one commission to the next.
   */
  readonly id: string;
  readonly visitorId: VisitorId;
  /**
   * The list is not sorted by this value: the first commission has 6 and the two after it have 4.
   * Code that looks for the lowest value cannot simply take the first row.
   */
  readonly minUpgrades: number;
  readonly title: string;
  readonly intro: string;
  /**
   * The tuple fixes the number of solutions at two but not their ids: two "simple" entries would
   * still compile. Keep one of each, with the simple one first as in the present rows.
   */
  readonly alternatives: readonly [Solution, Solution];
}

/** The player answers each commission once, with one of two solutions. */
export const commissionRows = (): readonly CommissionRow[] => [
  {
    id: "sky-festival",
    visitorId: "cartographer",
    minUpgrades: 6,
    title: "Un ciel pour la fête",
    intro:
      "Nila la cartographe veut accrocher un ciel au plafond de la grande salle, mais les nuages ne tiennent pas avec de la colle. Elle vous laisse choisir comment montrer les étoiles.",
    alternatives: [
      {
        id: "simple",
        title: "Les repères du ciel",
        description: "Deux astrolabes montrent à chacun dans quelle direction regarder.",
        requirements: { astrolabe: 2 },
        reward: { knowledge: 18, wood: 6, crystal: 3 },
        after:
          "Avec un astrolabe à chaque fenêtre, tous les invités se tournent du même angle. Vue d’en haut, la fête ressemble à un champ de tournesols.",
      },
      {
        id: "advanced",
        title: "Le ciel miniature",
        description: "Un planétaire fait tourner tout le ciel au-dessus du buffet.",
        requirements: { orrery: 1 },
        reward: { knowledge: 26, wood: 9, crystal: 5 },
        after:
          "Les planètes ont tourné toute la soirée sans renverser un seul verre. Nila a dessiné une carte de ce petit ciel, pour ne pas s’y perdre.",
      },
    ],
  },
  {
    id: "calculation-corner",
    visitorId: "librarian",
    minUpgrades: 4,
    title: "Le coin des nombres curieux",
    intro:
      "Orion le bibliothécaire a libéré un coin pour les enfants qui posent des questions aux nombres. Il ne manque plus que de quoi leur répondre.",
    alternatives: [
      {
        id: "simple",
        title: "Les rangées de perles",
        description: "Deux bouliers permettent de compter à plusieurs sans se disputer les perles.",
        requirements: { abacus: 2 },
        reward: { knowledge: 14, wood: 7, crystal: 2 },
        after:
          "Le premier boulier compte les livres rendus, le second ceux qui sont en retard. C’est le second qui fait le plus de bruit.",
      },
      {
        id: "advanced",
        title: "La machine à comparer",
        description: "Une machine vérifie si les deux côtés d’une égalité sont d’accord.",
        requirements: { arithmometer: 1 },
        reward: { knowledge: 22, wood: 10, crystal: 4 },
        after:
          "On pose un calcul à gauche, un autre à droite, et la machine sonne quand ils sont égaux. Orion a dû ajouter une pancarte : « Chut, même quand c’est juste. »",
      },
    ],
  },
  {
    id: "music-of-shapes",
    visitorId: "curator",
    minUpgrades: 4,
    title: "Le spectacle des formes",
    intro:
      "Éloi le conservateur prépare un spectacle où les formes montent sur scène. Le rideau se lève ce soir, et les triangles ont le trac.",
    alternatives: [
      {
        id: "simple",
        title: "Les reflets en duo",
        description: "Deux prismes font danser chaque forme avec son reflet.",
        requirements: { prism: 2 },
        reward: { knowledge: 12, wood: 5, crystal: 3 },
        after:
          "Chaque forme a trouvé son double, à la même distance du milieu de la scène. Le carré a salué deux fois, puisqu’ils étaient deux.",
      },
      {
        id: "advanced",
        title: "Les motifs en mouvement",
        description: "Un traceur dessine la musique pendant que les formes dansent.",
        requirements: { harmonograph: 1 },
        reward: { knowledge: 21, wood: 8, crystal: 5 },
        after:
          "Le traceur a dessiné une rosace par chanson, et le public devinait déjà la suite. Les dessins sont maintenant au musée, à côté d’un triangle très fier.",
      },
    ],
  },
];

/*
 * Holds the fixed texts, colours and amounts for the research series, the ambiences of the room
 * and the orders of visitors. Each function builds a new array on every call; the catalogues
 * module calls them on first use and keeps the frozen result. The ids tie the rows to the rest of
 * the journey: stored records use them as keys or values, and ambiences name the chapter that
 * opens them. Renaming an id therefore makes records that still hold the old one invalid, and
 * normalize then starts those journeys again.
 */
import type { Amounts, SpecialtyId } from "../resources.ts";
import type { VisitorId } from "../visitors.ts";

export interface Research {
  /**
   * Also the key of the finished series in the stored research map.
   */
  readonly id: SpecialtyId;
  readonly name: string;
  readonly title: string;
  readonly description: string;
  /** Names of the exhibitions; every third series opens one. */
  readonly stages: readonly string[];
}

export interface Ambience {
  /**
   * Stored as the ambience of a journey, so a record that holds an id without a row here is
   * refused.
   */
  readonly id: string;
  readonly name: string;
  /** The chapter that unlocks the ambience; null for the ambience of a new room. */
  readonly chapterId: string | null;
  readonly description: string;
  readonly floor: string;
  readonly wall: string;
  readonly accent: string;
}

/**
 * Each row uses a different visitor, so the visitor's id is enough to identify the order and to
 * count it in the journey record.
 */
export interface OrderRow {
  /**
   * The catalogue also uses this id to find the name of the visitor.
   */
  readonly id: VisitorId;
  readonly title: string;
  readonly description: string;
  /**
   * Between 1 and 3 in the rows below, which are sorted from the lowest to the highest.
   */
  readonly minUpgrades: number;
  /**
   * Names only the resources that the order needs; the others are left out instead of being set to
   * 0.
   */
  readonly cost: Amounts;
  /**
   * May name a resource that is also in the cost. The librarian asks for 2 wood and gives 7, which
   * is 5 more, while the 6 knowledge does not come back.
   */
  readonly reward: Amounts;
}

/**
 * Every research has three stages because a record allows at most 9 series and every third one
 * opens a stage: 7 finished series have opened two, and 9 open the last.
 */
export const researchRows = (): readonly Research[] => [
  {
    id: "potions",
    name: "Herbier des potions",
    title: "L’herbier des potions",
    description: "Un grand livre où chaque plante garde sa recette et ses proportions.",
    stages: ["Herbier d’étude", "Recueil de recettes", "Grimoire des potions"],
  },
  {
    id: "astronomy",
    name: "Atlas du ciel",
    title: "L’atlas du ciel",
    description: "Une carte du ciel que la classe complète à chaque nouvelle observation.",
    stages: ["Carte des étoiles", "Maquette des orbites", "Atlas céleste"],
  },
  {
    id: "geometry",
    name: "Galerie des formes",
    title: "La galerie des formes",
    description: "Des motifs et des solides à construire, à tourner et à regarder de tous les côtés.",
    stages: ["Planche de motifs", "Maquettes géométriques", "Galerie des formes"],
  },
  {
    id: "inventions",
    name: "Atelier des inventions",
    title: "L’atelier des inventions",
    description: "Des idées griffonnées qui deviennent, essai après essai, de vraies machines.",
    stages: ["Carnet d’idées", "Prototype d’étude", "Invention de l’académie"],
  },
];

/**
 * The classic row must stay and keep a null chapterId. A new journey starts with it and no
 * celebrated chapter, so a journey fresh from create would otherwise fail its own check. The other
 * rows follow the chapters: dawn is refused in a record that has celebrated chapter1 only, and
 * accepted once chapter2 is there too.
 */
export const ambienceRows = (): readonly Ambience[] => [
  {
    id: "classic",
    name: "Classique",
    chapterId: null,
    description: "Du bois clair et une lumière douce, comme au premier jour.",
    floor: "#b48a61",
    wall: "#ead9b5",
    accent: "#a87a43",
  },
  {
    id: "dawn",
    name: "Aurore",
    chapterId: "chapter2",
    description: "Des murs couleur de pêche, pour une salle qui se réveille toujours de bonne humeur.",
    floor: "#d9b494",
    wall: "#fae8d4",
    accent: "#e8ad76",
  },
  {
    id: "botanical",
    name: "Jardin",
    chapterId: "chapter4",
    description: "Des verts tendres, comme si le jardin était entré par la fenêtre.",
    floor: "#baa47c",
    wall: "#dcebd5",
    accent: "#66a47c",
  },
  {
    id: "astral",
    name: "Astrale",
    chapterId: "chapter6",
    description: "Des bleus de nuit claire, pour calculer sous les étoiles.",
    floor: "#9fa9c4",
    wall: "#e4e6f6",
    accent: "#8b86c8",
  },
];

/** Orders of visitors, which the player can repeat. */
export const orderRows = (): readonly OrderRow[] => [
  {
    id: "herbalist",
    title: "Des étagères pour les plantes",
    description: "Lina a tant de pots de fleurs qu’elle ne sait plus où poser les pieds.",
    minUpgrades: 1,
    cost: { wood: 4 },
    reward: { knowledge: 7, crystal: 1 },
  },
  {
    id: "librarian",
    title: "Classer les nouveaux grimoires",
    description: "Orion a reçu une pile de grimoires plus haute que lui, et chacun cherche sa place.",
    minUpgrades: 1,
    cost: { knowledge: 6, wood: 2 },
    reward: { wood: 7, crystal: 1 },
  },
  {
    id: "cartographer",
    title: "Une carte lumineuse",
    description: "Nila voudrait une carte qui se lise aussi la nuit, sans réveiller personne.",
    minUpgrades: 2,
    cost: { crystal: 2, wood: 2 },
    reward: { knowledge: 12, wood: 3 },
  },
  {
    id: "inventor",
    title: "Un mécanisme bien réglé",
    description: "Basile a une machine si pressée qu’elle finit avant d’avoir commencé.",
    minUpgrades: 2,
    cost: { wood: 5, knowledge: 3 },
    reward: { knowledge: 8, crystal: 2 },
  },
  {
    id: "gardener",
    title: "Préparer le jardin des formes",
    description: "Maëlle veut planter des fleurs en carrés, en triangles et en ronds.",
    minUpgrades: 3,
    cost: { crystal: 1, knowledge: 5 },
    reward: { wood: 9, knowledge: 3 },
  },
  {
    id: "curator",
    title: "La vitrine des découvertes",
    description: "Éloi a des découvertes à montrer, mais pas encore de vitrine où les poser.",
    minUpgrades: 3,
    cost: { wood: 6, crystal: 1 },
    reward: { knowledge: 12, crystal: 2 },
  },
];

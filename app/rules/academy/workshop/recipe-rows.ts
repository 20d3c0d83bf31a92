/*
 * Defines what can be made in the workshop, in three lists: four base recipes, four recipes tied
 * to a specialty, and three assemblies that use up other creations. The rows are constant data;
 * `workshop-content.ts` adds the picture id and the mastery thresholds and builds the lookups.
 * Crafting reads the conditions and the cost from them, while the stock calculation reads the
 * ingredients. Which list a row stands in decides which part of the workshop record counts it, so
 * moving a row to another list also changes where saved counts are expected.
 */
import type { Amounts, SpecialtyId } from "../resources.ts";

/** An invention that stands for one mathematical idea. */
export interface RecipeRow {
  /**
   * Key of the counts in the workshop record, and the name by which contracts and ingredients
   * refer to a row. It must be unique over all three lists: `recipe` searches the recipes before
   * the assemblies, so an assembly with the id of a recipe would never be found there, and
   * `stockCounts` merges all counts into one map, where the later count would replace the earlier
   * one.
   */
  readonly id: string;
  /**
   * Written so that it also reads well in lower case: `craftDetails` puts it after a colon as
   * “boussole des nombres”, while the message after crafting keeps the capital.
   */
  readonly name: string;
  /** Index of the picture in the sprite sheet. */
  readonly artIndex: number;
  /**
   * Hex RGB colour, different in each of the eleven rows. `artIndex` is not: `compass`, `bridge`,
   * `polyhedron` and `harmonograph` all use 9, so the index cannot tell two inventions apart.
   */
  readonly color: string;
  /** Sum of all furniture levels that the room needs. */
  readonly minUpgrades: number;
  /**
   * Set only in the specialized rows, each with a different value. When it is absent,
   * `craftDetails` leaves `requiredSpecialty` out of its result. The assemblies do not set it
   * either, although each needs at least one specialized ingredient; `arithmometer` even needs
   * two, from `inventions` and `potions`.
   */
  readonly specialty?: SpecialtyId;
  /**
   * Describes the invention itself. The `description` that `craftDetails` returns is a different
   * text, which announces the three exercises and when the materials are used.
   */
  readonly description: string;
  /**
   * The statement must hold as mathematics, examples included: the quarter turn in `orrery` is 360
   * / 4 = 90 degrees, and the cube in `polyhedron` has 6 faces, 12 edges and 8 vertices, which
   * fits 8 - 12 + 6 = 2.
   */
  readonly mathIdea: string;
  /**
   * Price of one piece, checked against the resources of the room before crafting. Story rewards
   * are tuned to it: a compass costs 4 knowledge and 4 wood, and `greenhouse-path` pays 7 and 4.
   * At a price of 5 wood, that delivery would lose the player one wood.
   */
  readonly cost: Amounts;
  /**
   * Three names, one for each of the thresholds 1, 3 and 6 that `crafted` adds to every row. Keep
   * the lengths equal, since a fourth name would have no threshold. The thresholds refer to the
   * quantity made, and giving a piece away does not lower that number.
   */
  readonly masteryNames: readonly string[];
  /**
   * Runs parallel to `masteryNames`: the text at an index belongs to the name at the same index,
   * so reorder both lists together.
   */
  readonly masteryDescriptions: readonly string[];
}

/**
 * A recipe that consumes finished pieces as well as resources, so `cost` is only the last part of
 * the price. An `orrery` costs 6 knowledge, 2 wood and 2 crystal, but with its clock (10, 6, 2)
 * and its astrolabe (12, 4, 4) it takes 28, 12 and 8 in total. `stockCounts` subtracts the
 * ingredients once for each assembly made: with 2 clocks, 1 astrolabe and 1 orrery made, 1 clock
 * and no astrolabe are left.
 */
export interface AssemblyRow extends RecipeRow {
  /** Quantities by recipe. */
  readonly ingredients: Readonly<Record<string, number>>;
}

/**
 * The ids of these rows are the keys of `crafted` in every workshop record, and of `deposited`
 * where it exists, so adding or removing a row changes what saved records are checked against. The
 * required upgrades rise in steps of two, from 0 to 6. The compass needs none, which matters
 * because the first two contracts of the story order it.
 */
export const baseRecipeRows = (): readonly RecipeRow[] => [
  {
    id: "compass",
    name: "Boussole des nombres",
    artIndex: 9,
    color: "#d9b46c",
    minUpgrades: 0,
    description: "Une boussole qui ne cherche pas le nord, mais la place exacte de chaque nombre.",
    mathIdea:
      "Sur une droite graduée, une unité a toujours la même longueur. La place de deux nombres montre lequel est le plus grand.",
    cost: { knowledge: 4, wood: 4 },
    masteryNames: ["Aiguille d’essai", "Repères précis", "Boussole d’exposition"],
    masteryDescriptions: [
      "Son aiguille tremble un peu, mais elle penche déjà du bon côté.",
      "Les graduations sont régulières : chaque nombre a trouvé sa place.",
      "Elle brille dans une vitrine, et même les visiteurs pressés s’arrêtent pour la consulter.",
    ],
  },
  {
    id: "prism",
    name: "Prisme des symétries",
    artIndex: 6,
    color: "#aa9bdf",
    minUpgrades: 2,
    description: "Un cristal bien taillé qui montre à chaque forme son double dans le miroir.",
    mathIdea: "Dans une symétrie, un point et son image sont à la même distance de l’axe, chacun de son côté.",
    cost: { knowledge: 6, wood: 2, crystal: 2 },
    masteryNames: ["Éclat d’essai", "Reflets accordés", "Prisme d’exposition"],
    masteryDescriptions: [
      "Les reflets se cherchent encore, comme deux amis dans la brume.",
      "Chaque reflet se pose juste en face de son modèle.",
      "Sa lumière dessine au plafond deux ailes de papillon parfaitement pareilles.",
    ],
  },
  {
    id: "bridge",
    name: "Pont des fractions",
    artIndex: 9,
    color: "#7fc5ac",
    minUpgrades: 4,
    description: "Un petit pont qui ne tient que si ses morceaux forment exactement un entier.",
    mathIdea:
      "Une fraction compte des parts égales d’un même tout. Deux moitiés ou quatre quarts font une unité entière.",
    cost: { knowledge: 8, wood: 6 },
    masteryNames: ["Première travée", "Modules ajustés", "Passerelle d’exposition"],
    masteryDescriptions: [
      "Une première travée tient debout, et la coccinelle qui l’a traversée est ravie.",
      "Moitiés et quarts s’emboîtent sans laisser le moindre trou.",
      "On peut le démonter, le partager et le reconstruire : il retombe toujours sur ses pieds.",
    ],
  },
  {
    id: "clock",
    name: "Horloge des cycles",
    artIndex: 10,
    color: "#dc9c78",
    minUpgrades: 6,
    description: "Une horloge qui joue toujours les mêmes notes dans le même ordre, sans en oublier une seule.",
    mathIdea:
      "Un motif périodique se répète toujours dans le même ordre. Quand on le connaît, on peut prévoir la suite.",
    cost: { knowledge: 10, wood: 6, crystal: 2 },
    masteryNames: ["Premier tic-tac", "Rythme réglé", "Horloge d’exposition"],
    masteryDescriptions: [
      "Elle fait tic, réfléchit longtemps, puis fait enfin tac.",
      "Son rythme est si régulier que le chat de la bibliothèque s’endort toujours à la même note.",
      "Toute l’école devine la prochaine note, et personne ne s’en lasse.",
    ],
  },
];

/** Each of these recipes needs a room with its specialty. */
export const specializedRecipeRows = (): readonly RecipeRow[] => [
  {
    id: "astrolabe",
    name: "Astrolabe des étoiles",
    artIndex: 8,
    color: "#b5a0e4",
    minUpgrades: 4,
    specialty: "astronomy",
    description: "Des cercles de cuivre qui disent de combien il faut se tourner pour saluer une étoile.",
    mathIdea:
      "Un tour complet mesure 360 degrés. Les angles indiquent une direction et permettent de comparer des rotations.",
    cost: { knowledge: 12, wood: 4, crystal: 4 },
    masteryNames: ["Premier repère céleste", "Cercles gradués", "Astrolabe d’exposition"],
    masteryDescriptions: [
      "Il a visé une étoile ; c’était la lampe du couloir, mais la direction était juste.",
      "Les cercles sont gradués au degré près, et les étoiles ne peuvent plus se cacher.",
      "On l’incline, on le tourne, et le ciel entier tient dans la main.",
    ],
  },
  {
    id: "abacus",
    name: "Boulier des inventions",
    artIndex: 10,
    color: "#e6b574",
    minUpgrades: 2,
    specialty: "inventions",
    description: "Des perles toutes pareilles, qui valent plus ou moins selon le rang où on les glisse.",
    mathIdea: "Dix unités font une dizaine, et dix dizaines font une centaine. La place d’un chiffre donne sa valeur.",
    cost: { knowledge: 8, wood: 8, crystal: 1 },
    masteryNames: ["Premières perles", "Rangs bien ordonnés", "Boulier d’exposition"],
    masteryDescriptions: [
      "Deux perles ont roulé sous la table, mais le compte est bon.",
      "Unités, dizaines, centaines : chaque perle connaît son rang.",
      "Il compte jusqu’à mille sans s’essouffler.",
    ],
  },
  {
    id: "balance",
    name: "Balance des potions",
    artIndex: 7,
    color: "#8bc1a0",
    minUpgrades: 3,
    specialty: "potions",
    description: "Une balance qui dit la vérité, même aux potions qui trichent sur leur poids.",
    mathIdea:
      "Une balance à bras égaux est droite quand les deux masses sont égales. Elle le reste si l’on ajoute la même masse de chaque côté.",
    cost: { knowledge: 10, wood: 6, crystal: 2 },
    masteryNames: ["Premier équilibre", "Plateaux accordés", "Balance d’exposition"],
    masteryDescriptions: [
      "Les plateaux dansent un moment, puis tombent presque d’accord.",
      "Une plume de plus d’un côté, et elle le remarque aussitôt.",
      "Même les potions les plus agitées se calment en montant dessus.",
    ],
  },
  {
    id: "polyhedron",
    name: "Polyèdre des formes",
    artIndex: 9,
    color: "#7bbfd7",
    minUpgrades: 3,
    specialty: "geometry",
    description: "Un solide aux faces bien nettes, à tourner dans ses mains pour le regarder de tous les côtés.",
    mathIdea:
      "Un polyèdre est un solide limité par des polygones. Un cube, par exemple, a six faces carrées, douze arêtes et huit sommets.",
    cost: { knowledge: 10, wood: 4, crystal: 3 },
    masteryNames: ["Premières faces", "Arêtes assemblées", "Polyèdre d’exposition"],
    masteryDescriptions: [
      "Quelques faces se tiennent par la main et attendent les autres.",
      "Toutes les arêtes se rejoignent : pas un courant d’air ne passe.",
      "On peut compter ses faces, ses arêtes et ses sommets du bout des doigts, les yeux fermés.",
    ],
  },
];

/** An assembly combines two inventions and cannot be deposited at a school. */
export const assemblyRows = (): readonly AssemblyRow[] => [
  {
    id: "orrery",
    name: "Planétaire des cycles",
    artIndex: 8,
    color: "#c4a1e1",
    minUpgrades: 6,
    ingredients: { clock: 1, astrolabe: 1 },
    description: "L’horloge et l’astrolabe s’unissent pour faire danser les planètes sur la table.",
    mathIdea:
      "Une rotation se décrit par un angle. Un tour complet mesure 360 degrés, et un quart de tour en mesure 90.",
    cost: { knowledge: 6, wood: 2, crystal: 2 },
    masteryNames: ["Première orbite", "Cycles accordés", "Planétaire d’exposition"],
    masteryDescriptions: [
      "Une planète a fait son premier tour et en est très fière.",
      "Chaque planète tourne à son rythme, et aucune ne se cogne.",
      "On éteint la lampe, on remonte le ressort, et le ciel se met en marche.",
    ],
  },
  {
    id: "arithmometer",
    name: "Machine des équilibres",
    artIndex: 10,
    color: "#dfb76d",
    minUpgrades: 4,
    ingredients: { abacus: 1, balance: 1 },
    description: "Le boulier compte, la balance vérifie : à eux deux, ils trouvent toujours l’égalité.",
    mathIdea: "Une égalité reste vraie quand on ajoute, ou quand on retire, la même quantité des deux côtés.",
    cost: { knowledge: 5, wood: 3, crystal: 1 },
    masteryNames: ["Première égalité", "Quantités accordées", "Machine d’exposition"],
    masteryDescriptions: [
      "Elle a trouvé sa première égalité et fait sonner une clochette de joie.",
      "Ce que l’on ajoute à gauche, elle le réclame aussitôt à droite.",
      "Même les plus longs calculs y trouvent leur équilibre.",
    ],
  },
  {
    id: "harmonograph",
    name: "Traceur des harmonies",
    artIndex: 9,
    color: "#88c8b2",
    minUpgrades: 4,
    ingredients: { prism: 1, polyhedron: 1 },
    description: "Le prisme et le polyèdre guident un crayon qui dessine des rosaces.",
    mathIdea:
      "Un motif se construit par répétition et par symétrie. Quand on sait dire sa règle, on peut le continuer.",
    cost: { knowledge: 5, wood: 2, crystal: 2 },
    masteryNames: ["Premier motif", "Formes accordées", "Traceur d’exposition"],
    masteryDescriptions: [
      "Le crayon hésite, dérape un peu, puis dessine une première fleur.",
      "Les formes se répondent d’un bord à l’autre de la feuille.",
      "Ses dessins couvrent les murs, et chacun cherche la règle qui s’y cache.",
    ],
  },
];

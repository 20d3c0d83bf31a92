/*
 * Supplies the fixed French story of the workshop as plain data: three chapters of four contracts
 * each, without state or logic. `workshop-content.ts` flattens the contracts of all chapters into
 * one list, derives the position and the predecessor of each from its place here, and reduces the
 * chapters to lists of contract ids. The workshop record stores deliveries by contract id and its
 * validation follows the same sequence, so both the ids and the order of the rows affect saved
 * data. Each call of `storyRows` builds new objects, so its callers share none of them.
 */
import type { Amounts } from "../resources.ts";
import type { VisitorId } from "../visitors.ts";

/**
 * One order in the story. A delivery uses up one piece of `recipeId`: `contracts` gives each row
 * the quantity 1, and `stockCounts` subtracts it when the delivery is marked 1. The twelve rows
 * together order 3 compasses, 4 prisms, 3 bridges and 2 clocks. These are all base recipes, so no
 * contract asks for a recipe with a `specialty`.
 */
export interface ContractRow {
  /**
   * Key of this contract in `deliveries` of the saved record, and the `target` of a
   * `deliverTheory` action. It must be unique over all chapters, not just within its own. Renaming
   * it changes the keys that validation expects, and `normalize` replaces a record that fails
   * validation with an empty one.
   */
  readonly id: string;
  /**
   * Key into `VISITORS`, from which the contract gets its `visitorName`. Visitors come back: each
   * of the six has two contracts, so this does not identify a contract. The texts of a row also
   * mention the visitor by name, so changing the visitor means rewriting `intro` and `after` too.
   */
  readonly visitorId: VisitorId;
  /**
   * Not unique: the contract `night-of-discoveries` has the same title as its chapter,
   * `great-discovery`. Look rows up by `id`.
   */
  readonly title: string;
  /** The invention that the visitor orders. */
  readonly recipeId: string;
  /**
   * Story text only. `contractDetails` describes the delivery with a fixed sentence of its own and
   * does not read this field.
   */
  readonly intro: string;
  /**
   * Resources for the delivery; a resource that is not paid is left out. In each row the reward
   * covers at least the cost of the ordered recipe, with some knowledge to spare. For
   * `welcome-sign`, 7 knowledge, 4 wood and 2 crystal against a prism at 6, 2 and 2 leaves 1
   * knowledge and 2 wood. Lowering a reward or raising a recipe cost can break this and make the
   * story drain the player.
   */
  readonly reward: Amounts;
  /** Text after the delivery. */
  readonly after: string;
}

/**
 * Groups contracts under a common text. A chapter has no entry in the workshop record, which knows
 * only the deliveries of single contracts, so regrouping contracts without changing their overall
 * order leaves saved records valid.
 */
export interface ChapterRow {
  /**
   * Copied into each contract of the chapter as `chapterId`, and the key by which
   * `workshopChapter` finds the chapter.
   */
  readonly id: string;
  readonly title: string;
  readonly intro: string;
  /**
   * Closing text. The record has no flag for a finished chapter, so its end can only be told from
   * the deliveries of its contracts.
   */
  readonly outro: string;
  /** The decoration that the player gets at the end of the chapter. */
  readonly displayReward: string;
  /**
   * The order matters across chapter borders: `star-appointment`, first in its chapter, follows
   * `reading-trail`, last in the one before. Validation rejects a record in which a contract is
   * delivered but its predecessor is not. If `wandering-books` and `contrary-arrows` changed
   * places, a record with only the first two deliveries would become invalid, because
   * `wandering-books` would then follow an undelivered contract. Inserting a contract before
   * delivered ones has the same effect; adding one after the last does not disturb this rule.
   */
  readonly contracts: readonly ContractRow[];
}

/** The contracts of all chapters form one sequence. */
export const storyRows = (): readonly ChapterRow[] => [
  {
    id: "open-doors",
    title: "L’école des portes farceuses",
    intro:
      "Ce matin, les portes de l’école font des farces : on ouvre la cantine, et l’on tombe sur la serre. Les visiteurs comptent sur vos inventions pour retrouver leur chemin.",
    outro:
      "Les portes mènent de nouveau au bon endroit, sauf celle du placard à balais, qui boude un peu. À l’entrée, une enseigne toute neuve montre les premiers chemins.",
    displayReward: "Enseigne des premiers chemins",
    contracts: [
      {
        id: "greenhouse-path",
        visitorId: "herbalist",
        title: "La serre a encore bougé ?",
        recipeId: "compass",
        intro:
          "Lina l’herboriste a poussé la porte de la serre et s’est retrouvée dans la salle de musique, un arrosoir à la main. Il lui faudrait une boussole qui compte les pas jusqu’à ses plantes.",
        reward: { knowledge: 7, wood: 4 },
        after:
          "Lina a suivi les graduations, un pas après l’autre, et la serre était bien au bout. Pour vous remercier, une fougère a agité toutes ses feuilles.",
      },
      {
        id: "wandering-books",
        visitorId: "librarian",
        title: "Le rayon des parapluies",
        recipeId: "compass",
        intro:
          "Les livres d’Orion changent d’étagère dès qu’il tourne le dos, et le numéro 12 dort parmi les parapluies. Avec une boussole des nombres, chaque livre retrouverait ses voisins.",
        reward: { knowledge: 6, wood: 5 },
        after:
          "Le numéro 12 est revenu entre le 11 et le 13, un peu humide mais content. Orion a gardé un parapluie dans le rayon, au cas où.",
      },
      {
        id: "contrary-arrows",
        visitorId: "cartographer",
        title: "Des flèches qui se chamaillent",
        recipeId: "prism",
        intro:
          "Sur la carte de Nila, deux flèches se disputent : l’une montre la gauche, l’autre la droite, et chacune dit avoir raison. Un prisme des symétries leur montrerait qu’elles sont le reflet l’une de l’autre.",
        reward: { knowledge: 8, wood: 2, crystal: 3 },
        after:
          "Les deux flèches se sont regardées dans le prisme et ont éclaté de rire. Depuis, elles se tiennent à la même distance du pli de la carte, chacune de son côté.",
      },
      {
        id: "welcome-sign",
        visitorId: "inventor",
        title: "Une entrée pour tout le monde",
        recipeId: "prism",
        intro:
          "Basile l’inventeur a construit une grande porte d’entrée, mais son côté gauche est bien plus large que le droit. Il lui faut un prisme pour dessiner deux côtés parfaitement pareils.",
        reward: { knowledge: 7, wood: 4, crystal: 2 },
        after:
          "Les deux côtés de la porte se répondent enfin, et l’on y passe à deux, à trois, ou avec un violoncelle. Basile a gardé l’ancienne porte : elle fait une très bonne balançoire.",
      },
    ],
  },
  {
    id: "shared-garden",
    title: "Le jardin des parts égales",
    intro:
      "Derrière l’école, un jardin attend d’être partagé entre toutes les classes. Chacune veut la même part de soleil, et les escargots aussi.",
    outro:
      "Chaque classe a sa part, ni plus grande ni plus petite que celle des autres. Au milieu du jardin, une mosaïque rappelle que toutes les parts font un seul jardin.",
    displayReward: "Mosaïque du jardin partagé",
    contracts: [
      {
        id: "garden-sections",
        visitorId: "gardener",
        title: "Le jardin en morceaux égaux",
        recipeId: "bridge",
        intro:
          "Quatre classes veulent planter des carottes, et Maëlle la jardinière n’a qu’un seul potager. Un pont des fractions l’aiderait à le couper en quatre parts vraiment égales.",
        reward: { knowledge: 9, wood: 9, crystal: 1 },
        after:
          "Chaque classe a reçu un quart du potager, et les quatre quarts font toujours le potager entier. Un lapin a demandé s’il restait un cinquième quart : Maëlle cherche encore comment lui répondre.",
      },
      {
        id: "exhibition-walkway",
        visitorId: "curator",
        title: "La passerelle de poche",
        recipeId: "bridge",
        intro:
          "Éloi le conservateur veut que l’on traverse la mare jusqu’à son exposition sans mouiller ses chaussettes. Il rêve d’une passerelle en deux moitiés, qui se range dans une valise.",
        reward: { knowledge: 11, wood: 7, crystal: 1 },
        after:
          "Une moitié, puis l’autre, et la passerelle relie les deux rives. Éloi l’a traversée onze fois, uniquement pour vérifier, dit-il.",
      },
      {
        id: "greenhouse-reflections",
        visitorId: "herbalist",
        title: "Des feuilles en miroir",
        recipeId: "prism",
        intro:
          "Lina l’herboriste a trouvé une demi-feuille et se demande à quoi ressemblait l’autre moitié. Avec un prisme des symétries, elle pourrait la dessiner sans fouiller toute la serre.",
        reward: { knowledge: 9, wood: 2, crystal: 2 },
        after:
          "Le prisme a montré la moitié qui manquait, jusqu’à la plus petite nervure. Lina l’a dessinée, et la feuille se trouve plutôt élégante.",
      },
      {
        id: "reading-trail",
        visitorId: "librarian",
        title: "Un sentier de lectures",
        recipeId: "compass",
        intro:
          "Orion le bibliothécaire veut poser des livres le long du jardin, un tous les dix pas, ni plus ni moins. Mais il perd le compte, car il s’arrête à chaque page.",
        reward: { knowledge: 5, wood: 6 },
        after:
          "Grâce à la boussole, les livres sont posés à distances égales, comme les graduations d’une règle. On fait dix pas, on lit une histoire, et l’on oublie de rentrer.",
      },
    ],
  },
  {
    id: "great-discovery",
    title: "La nuit du grand déclic",
    intro:
      "Une fête se prépare : pendant toute une nuit, l’école montrera ce qu’elle a découvert. Il reste à inviter une étoile, à calmer une cloche et à partager une tarte.",
    outro:
      "Au petit matin, les visiteurs repartent avec des étoiles plein les poches et des idées plein la tête. Sur votre porte brille désormais l’emblème de l’artisan des idées.",
    displayReward: "Emblème de l’artisan des idées",
    contracts: [
      {
        id: "star-appointment",
        visitorId: "cartographer",
        title: "Rendez-vous avec les étoiles",
        recipeId: "clock",
        intro:
          "Une étoile clignote au-dessus de l’école, toujours de la même façon, et Nila la cartographe la manque chaque soir d’une minute. Une horloge des cycles lui dirait quand elle va revenir.",
        reward: { knowledge: 12, wood: 7, crystal: 4 },
        after:
          "L’horloge a retrouvé le rythme : deux éclats, une pause, et l’on recommence. À l’heure dite, Nila a salué l’étoile, et l’étoile a répondu.",
      },
      {
        id: "bell-rehearsal",
        visitorId: "inventor",
        title: "La cloche qui avait de l’avance",
        recipeId: "clock",
        intro:
          "La cloche de Basile est si pressée d’être à la fête qu’elle sonne midi à onze heures. Il lui faudrait une horloge qui lui apprenne à attendre son tour.",
        reward: { knowledge: 11, wood: 9, crystal: 3 },
        after:
          "Ding, silence, dong : la cloche suit enfin le motif et ne saute plus une seule pause. Basile lui a promis que c’est elle qui ouvrirait la fête.",
      },
      {
        id: "whole-school-bridge",
        visitorId: "gardener",
        title: "Toutes les parts de la fête",
        recipeId: "bridge",
        intro:
          "Maëlle la jardinière a préparé une immense tarte aux poires, et chaque table doit en recevoir la même part. Un pont des fractions montrerait à tous comment les parts se rejoignent.",
        reward: { knowledge: 10, wood: 8, crystal: 1 },
        after:
          "Toutes les parts étaient égales, et mises bout à bout elles faisaient bien une tarte entière. Maëlle l’a vérifié avant de servir, car après il ne restait pas une miette.",
      },
      {
        id: "night-of-discoveries",
        visitorId: "curator",
        title: "La nuit du grand déclic",
        recipeId: "prism",
        intro:
          "Tout est prêt pour la grande nuit, mais le hall d’Éloi est aussi sombre qu’une cave. Un prisme suffirait pour que la lumière se reflète d’un mur à l’autre.",
        reward: { knowledge: 8, wood: 3, crystal: 3 },
        after:
          "Éloi a posé le prisme, la lampe a fait « clic », et le hall s’est rempli de reflets. Dans la foule, une petite voix a murmuré : « Ah, j’ai compris ! »",
      },
    ],
  },
];

/*
 * Holds the fixed texts behind the character of the apprentices: a table of talents, by affinity,
 * and a table of personalities, by apprentice. `personality.ts` joins the two for each apprentice
 * of the catalogue and picks a quote and an accessory name by position, so the order inside those
 * lists carries meaning. The talent supplies the `kind` of an accessory, the personality its name.
 * Both tables are functions, so importing this module builds no rows.
 */
import type { SpecialtyId } from "../resources.ts";

/**
 * Shared by all apprentices with the same affinity. `craftSupport` hands out the advice only once
 * the apprentice has reached rank 2 and is active at the `craft` post.
 */
export interface Talent {
  readonly id: string;
  /**
   * Key of the search: `talent` in `personality.ts` takes the first row with this affinity, so a
   * second row with the same one would never be found.
   */
  readonly affinity: SpecialtyId;
  readonly name: string;
  /** The kind of accessory that the apprentice wears. */
  readonly kind: string;
  readonly description: string;
  /** Advice for a player who makes something while the apprentice stands at the workbench. */
  readonly strategy: string;
}

/**
 * The apprentice's name and affinity are not repeated here; `status` takes them from the journey
 * catalogue.
 */
interface Personality {
  /** Id of the apprentice. */
  readonly id: string;
  readonly personality: string;
  /** By rank, 0 to 3. */
  readonly quotes: readonly string[];
  /**
   * By tier, 1 to 3, at position tier - 1: tier 2 takes the second name. Tier 0 means no accessory
   * and reads nothing here. The last name needs a complete story, not just a high rank.
   */
  readonly accessories: readonly string[];
}

/**
 * Each affinity in the apprentice catalogue needs a row. `status` in `personality.ts` destructures
 * the search result without a check, so a missing affinity throws and the whole list is lost, not
 * just one apprentice. `kind` is also a part of the accessory's id, which ends for example in
 * `-pouch-2`, so renaming a kind changes those ids.
 */
export const talentRows = (): readonly Talent[] => [
  {
    id: "grouping",
    affinity: "potions",
    name: "Le sens des groupes",
    kind: "pouch",
    description: "Aide à organiser les quantités en petits groupes pendant une fabrication.",
    strategy: "Fais des groupes de même taille et compte les éléments d’un groupe avant de réunir le tout.",
  },
  {
    id: "estimation",
    affinity: "astronomy",
    name: "Le regard d’ensemble",
    kind: "starglass",
    description: "Invite à estimer le résultat avant de vérifier son calcul.",
    strategy:
      "Estime d’abord si le résultat sera petit ou grand. Recalcule ensuite tranquillement pour vérifier ton idée.",
  },
  {
    id: "sketch",
    affinity: "geometry",
    name: "Le croquis malin",
    kind: "ruler",
    description: "Propose de représenter les quantités avec un petit dessin.",
    strategy: "Dessine quelques points ou un petit schéma pour représenter les quantités avant de calculer.",
  },
  {
    id: "steps",
    affinity: "inventions",
    name: "La méthode des petits pas",
    kind: "toolbelt",
    description: "Encourage à décomposer le calcul et à vérifier chaque étape.",
    strategy: "Sépare le calcul en petites étapes et vérifie chacune avant de passer à la suivante.",
  },
];

/**
 * Each apprentice of the catalogue needs a row with a matching `id`, again because `status` does
 * not check for a missing one. Four quotes serve ranks 0 to 3 and three accessories serve tiers 1
 * to 3. For example, when `rowan` is available at rank 2 with an unfinished story, the view shows
 * the third quote and "Ceinture d’alchimiste"; once the story is complete, the accessory becomes
 * "Insigne de la serre lumineuse".
 */
export const personalityRows = (): readonly Personality[] => [
  {
    id: "rowan",
    personality: "Patient et bienveillant",
    quotes: [
      "Je commence doucement : une graine ne pousse pas plus vite si on la regarde.",
      "Je recommence avec une goutte de moins, et je note tout.",
      "Quand un ami se trompe, je cherche avec lui, pas à sa place.",
      "Ma serre éclaire tout le couloir : la patience, ça se partage.",
    ],
    accessories: ["Pochette à ingrédients", "Ceinture d’alchimiste", "Insigne de la serre lumineuse"],
  },
  {
    id: "sora",
    personality: "Curieuse et enthousiaste",
    quotes: [
      "Je regarde partout à la fois : comment choisir une seule étoile ?",
      "Je pose une question, puis une autre, et la réponse finit par arriver.",
      "Je vérifie mes repères avant de m’emballer. Enfin, presque toujours.",
      "Ma carte est finie, et j’ai déjà envie de savoir ce qu’il y a après le bord.",
    ],
    accessories: ["Lunette d’observation", "Lentille de cartographe céleste", "Insigne de la carte des étoiles"],
  },
  {
    id: "leonie",
    personality: "Minutieuse et organisée",
    quotes: [
      "Je range mes crayons par taille avant de tracer mon premier trait.",
      "Je mesure, je trace, puis je mesure encore.",
      "J’ai un plan, et un autre plan si le premier ne marche pas.",
      "Ma passerelle tient debout, parce que chaque pièce est à sa place.",
    ],
    accessories: ["Règle de poche", "Équerre de bâtisseuse", "Insigne de la passerelle"],
  },
  {
    id: "iris",
    personality: "Inventive et malicieuse",
    quotes: [
      "J’ai une idée ! Je ne sais pas encore à quoi elle sert.",
      "Mon premier essai a raté d’une façon très intéressante.",
      "Je change une seule pièce à la fois, pour savoir laquelle fait des bêtises.",
      "Mon prototype marche, et je lui ai quand même ajouté un bouton surprise.",
    ],
    accessories: ["Pochette à outils", "Ceinture de mécanicienne", "Insigne du prototype"],
  },
  {
    id: "milo",
    personality: "Rêveur et persévérant",
    quotes: [
      "Pardon, je pensais à Saturne. On commence par quoi ?",
      "Ma planète est tombée trois fois, alors je l’ai accrochée une quatrième.",
      "Je rêve d’abord, je calcule ensuite, et les deux s’entendent bien.",
      "Mes petites planètes tournent toutes, et moi, je n’ai pas abandonné.",
    ],
    accessories: ["Monocle des orbites", "Lunette du planétarium", "Insigne des petites planètes"],
  },
  {
    id: "aya",
    personality: "Méthodique et audacieuse",
    quotes: [
      "J’écris les étapes une par une, puis je me lance.",
      "Quand un rouage coince, je reviens une étape en arrière.",
      "Je tente le réglage le plus difficile, mais je garde l’ancien à côté.",
      "Tous mes rouages tournent ensemble. La prochaine horloge sera plus grande !",
    ],
    accessories: ["Trousse de réglage", "Ceinture d’horlogère", "Insigne des rouages accordés"],
  },
  {
    id: "noe",
    personality: "Observateur et attentionné",
    quotes: [
      "Je regarde d’abord comment font les autres : on y apprend beaucoup.",
      "Ce bleu est un peu triste, je vais lui ajouter de la lumière.",
      "Je remarque les petits détails, et aussi quand quelqu’un a besoin d’aide.",
      "Mon encre garde les étoiles, et j’en ai préparé un flacon pour chacun.",
    ],
    accessories: ["Bourse des pigments", "Ceinture des mélanges", "Insigne de l’encre étoilée"],
  },
  {
    id: "elya",
    personality: "Créative et sociable",
    quotes: [
      "Qui veut chercher avec moi ? À deux, on a deux fois plus d’idées.",
      "J’ai posé un carreau de travers, et finalement c’est très joli.",
      "Je trouve la règle du motif, puis je l’explique en dessinant.",
      "Ma mosaïque est finie, et chacun peut y montrer son carreau.",
    ],
    accessories: ["Règle des motifs", "Équerre de mosaïste", "Insigne de la mosaïque"],
  },
];

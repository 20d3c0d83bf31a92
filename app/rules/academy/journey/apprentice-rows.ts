/*
 * Holds the cast of apprentices as plain data, built anew on each call. Each apprentice has a
 * specialty, a dream and a project of three steps, and each step has its own line of speech. The
 * specialty ties the apprentice to the rest of the academy: it chooses the scene of the mentor
 * exercises and uses the same keys as the expedition roles. The four specialties appear once among
 * the first four apprentices and once more among the last four, so early arrivals already cover
 * them all.
 */
import type { SpecialtyId } from "../resources.ts";

/**
 * Stages and quotes are parallel lists joined by index alone. The type does not enforce equal
 * lengths, so a new stage needs a quote at the same position.
 */
export interface ApprenticeRow {
  /**
   * Goes into the id of each mentor exercise, as in aq1-mentor-leonie-, and is written without
   * accents. Renaming it would change the ids of exercises and make parameters with the old id
   * unknown.
   */
  readonly id: string;
  /**
   * Shown as written, accents included. In a mentor exercise it stands in the heading, as in "Avec
   * Léonie : ".
   */
  readonly name: string;
  /**
   * Passed on as the scene key when an exercise is retold. The value must therefore also be a key
   * of the scenes in school-text.ts, or the scene falls back to a general one. Rowan's "potions"
   * sets exercises in the potion laboratory and turns "minerais" into "ingrédients".
   */
  readonly affinity: SpecialtyId;
  /**
   * A full sentence that repeats the name, so a change of name has to be made here as well.
   */
  readonly dream: string;
  /**
   * One step of the apprentice's project for each time the player accompanies the apprentice; `quotes` holds the line
   * said after it.
   */
  readonly stages: readonly string[];
  /**
   * The line at index 1 belongs to the stage at index 1: Rowan's "Trois gouttes, pas une de plus"
   * follows "Doser la potion de croissance".
   */
  readonly quotes: readonly string[];
}

/** In the order of arrival. */
export const apprenticeRows = (): readonly ApprenticeRow[] => [
  {
    id: "rowan",
    name: "Rowan",
    affinity: "potions",
    dream: "Rowan rêve d’une serre dont les plantes éclaireraient les soirs d’hiver.",
    stages: ["Choisir les bonnes graines", "Doser la potion de croissance", "Allumer la serre"],
    quotes: [
      "J’ai trié toutes mes graines, même celles qui avaient roulé sous la table.",
      "Trois gouttes, pas une de plus : la plante a éternué de joie.",
      "Regardez, les feuilles s’allument une par une !",
    ],
  },
  {
    id: "sora",
    name: "Sora",
    affinity: "astronomy",
    dream: "Sora rêve de dessiner une carte du ciel que tout le monde saurait lire.",
    stages: ["Compter les étoiles du soir", "Relier les constellations", "Dessiner la grande carte"],
    quotes: [
      "J’en ai compté cent, puis l’une d’elles s’est envolée : c’était une luciole.",
      "Ce n’est pas une casserole, c’est une constellation !",
      "Sur ma carte, même les étoiles timides ont leur place.",
    ],
  },
  {
    id: "leonie",
    name: "Léonie",
    affinity: "geometry",
    dream: "Léonie rêve d’une passerelle assez solide pour porter toute la promotion.",
    stages: ["Mesurer la distance", "Assembler les triangles", "Poser la passerelle"],
    quotes: [
      "J’ai mesuré deux fois, et je suis tombée sur le même nombre !",
      "Un triangle ne plie pas : j’ai sauté dessus pour vérifier.",
      "On peut traverser à dix, mais sans danser, s’il vous plaît.",
    ],
  },
  {
    id: "iris",
    name: "Iris",
    affinity: "inventions",
    dream: "Iris rêve d’une machine qui rangerait les idées sans jamais en perdre une.",
    stages: ["Dessiner les rouages", "Essayer le prototype", "Régler la machine"],
    quotes: [
      "Mon dessin a beaucoup de flèches, mais je sais où elles vont.",
      "Il a fait « pouf » : c’est presque le bruit que je voulais.",
      "Elle a rangé mes idées, et elle en a même retrouvé une.",
    ],
  },
  {
    id: "milo",
    name: "Milo",
    affinity: "astronomy",
    dream: "Milo rêve de faire tourner de petites planètes au plafond de la salle.",
    stages: ["Choisir les planètes", "Tracer les orbites", "Lancer le planétarium"],
    quotes: [
      "J’ai pris une bille rouge pour Mars ; elle a l’air d’accord.",
      "Au début, mes cercles étaient des patates. Maintenant, ils tournent rond.",
      "Elles tournent ! Il ne manque plus qu’un tout petit moi dessus.",
    ],
  },
  {
    id: "aya",
    name: "Aya",
    affinity: "inventions",
    dream: "Aya rêve d’une grande horloge qui laisserait à chacun le temps de réfléchir.",
    stages: ["Compter les dents des roues", "Accorder les rouages", "Remonter l’horloge"],
    quotes: [
      "Douze dents ici, vingt-quatre là : la petite roue fait deux tours quand la grande en fait un.",
      "J’ai tout démonté et remonté, et cette fois il ne reste pas une vis.",
      "Écoutez : elle fait tic, puis elle attend que l’on ait compris.",
    ],
  },
  {
    id: "noe",
    name: "Noé",
    affinity: "potions",
    dream: "Noé rêve d’une encre qui garderait la couleur de la nuit et de ses étoiles.",
    stages: ["Broyer les pigments", "Mélanger les bleus", "Écrire la première page"],
    quotes: [
      "J’ai du bleu sur les doigts, sur le nez, et un peu dans le bol.",
      "Deux mesures de bleu pour une de noir : voilà la couleur de minuit.",
      "Les mots brillent encore un peu quand on ferme le livre.",
    ],
  },
  {
    id: "elya",
    name: "Élya",
    affinity: "geometry",
    dream: "Élya rêve d’une immense mosaïque où chacun poserait son morceau.",
    stages: ["Trier les éclats", "Répéter le motif", "Assembler la mosaïque"],
    quotes: [
      "J’ai rangé les morceaux par couleur, puis par forme, puis par humeur.",
      "Rouge, bleu, rouge, bleu : je sais déjà ce qui vient après.",
      "Chacun retrouve le morceau qu’il a posé, et tout le monde sourit.",
    ],
  },
];

/**
 * Holds the story material: for each apprentice the titles and creations of two branches, and for
 * each branch the texts that all apprentices share. The stories catalogue merges both into
 * complete branches, and the branch id is also what a journey record stores as the choice.
 */
export type StoryBranchId = "explore" | "share";

/** The 3D model that a finished story adds to the room. */
export type CreationKind = "book" | "bottle" | "bridge" | "clock" | "lantern" | "machine" | "mosaic" | "orrery";

export interface StoryRow {
  /**
   * Must be the id of an apprentice, because the catalogue looks up the name for the intro with
   * it.
   */
  readonly id: string;
  /**
   * Used for the creation of either branch.
   */
  readonly color: string;
  /**
   * Read by position. Title and creation are both strings, so swapping them would still compile.
   */
  readonly explore: readonly [title: string, creation: string, kind: CreationKind];
  /**
   * The creation is shown in lower case inside the finished line: "Lanternes de la serre" becomes
   * "lanternes de la serre".
   */
  readonly share: readonly [title: string, creation: string, kind: CreationKind];
}

/** The two branches of each apprentice's story. */
export const storyRows = (): readonly StoryRow[] => [
  {
    id: "rowan",
    color: "#78ac72",
    explore: ["Explorer la serre", "Lanternes de la serre", "lantern"],
    share: ["Partager sa lumière", "Fiole des fêtes", "bottle"],
  },
  {
    id: "sora",
    color: "#739bc9",
    explore: ["Observer un ciel nouveau", "Maquette des horizons", "orrery"],
    share: ["Guider les autres", "Atlas partagé", "book"],
  },
  {
    id: "leonie",
    color: "#ba7d80",
    explore: ["Essayer un nouveau passage", "Passerelle des explorateurs", "bridge"],
    share: ["Construire ensemble", "Carnet des ponts de la promotion", "book"],
  },
  {
    id: "iris",
    color: "#c89b60",
    explore: ["Tester un mécanisme inédit", "Trieur expérimental", "machine"],
    share: ["Ranger les idées de tous", "Carnet des idées partagées", "book"],
  },
  {
    id: "milo",
    color: "#9598ce",
    explore: ["Découvrir une nouvelle orbite", "Planétarium des découvertes", "orrery"],
    share: ["Raconter le ciel", "Lanterne des étoiles", "lantern"],
  },
  {
    id: "aya",
    color: "#69a4b5",
    explore: ["Inventer un rythme nouveau", "Horloge des expériences", "clock"],
    share: ["Donner le temps à l’école", "Pendule de la bibliothèque", "clock"],
  },
  {
    id: "noe",
    color: "#90a873",
    explore: ["Essayer de nouveaux pigments", "Encrier des constellations", "bottle"],
    share: ["Écrire une histoire commune", "Livre des nuits étoilées", "book"],
  },
  {
    id: "elya",
    color: "#b58ec3",
    explore: ["Explorer les motifs", "Mosaïque des chemins", "mosaic"],
    share: ["Créer une œuvre collective", "Mosaïque de la promotion", "mosaic"],
  },
];

/** Texts that the stories of all apprentices share. */
export const branchTexts = () => ({
  explore: {
    // A function because the name is known only when the catalogue is built. The three stages
    // below it stand for the ranks 0, 1 and 2.
    intro: (name: string) => `${name} essaie son propre chemin et note ce que chaque essai lui apprend.`,
    stages: ["Essayer une première piste", "Changer un détail à la fois", "Réussir à sa façon"],
  },
  share: {
    // Needs three stages as well, since the rank is used as the index: at rank 1 the line is
    // "Construire à plusieurs".
    intro: (name: string) => `${name} réalise son rêve avec la classe et rend sa création utile aux autres.`,
    stages: ["Présenter son idée à la classe", "Construire à plusieurs", "Offrir la création à l’école"],
  },
});

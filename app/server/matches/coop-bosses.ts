import type { CoopBoss } from "../../rules/replies/live-replies.ts";

/** Sorted from the easiest to the hardest. */
export const COOP_BOSSES: readonly CoopBoss[] = [
  {
    id: "dragon",
    name: "Dragon des Chiffres",
    icon: "🐉",
    image: "assets/bosses/dragon.webp",
    hp: 200,
    lives: 5,
    niveauMin: "ce1",
    theme: "melange",
    bossBadgeId: "coop_dragon",
    description:
      "Le gardien des chiffres en personne. Questions variées toutes opérations — parfait pour s'échauffer en équipe.",
  },
  {
    id: "tessaly",
    name: "Tessaly",
    icon: "🌹",
    image: "assets/bosses/tessaly.webp",
    hp: 280,
    lives: 4,
    niveauMin: "ce2",
    theme: "multiplication",
    bossBadgeId: "coop_tessaly",
    description:
      "Botaniste des nombres, elle compte les pétales par rangées. Maîtrisez les tables de multiplication pour la vaincre.",
    minClientVersion: "0.4.5",
  },
  {
    id: "morvique",
    name: "Morvique",
    icon: "💎",
    image: "assets/bosses/morvique.webp",
    hp: 360,
    lives: 4,
    niveauMin: "cm1",
    theme: "trou",
    bossBadgeId: "coop_morvique",
    description:
      "Pionnière des machines à calculer, elle cache une valeur dans chaque algorithme. Trouvez le nombre manquant.",
    minClientVersion: "0.4.5",
  },
  {
    id: "caldrin",
    name: "Caldrin",
    icon: "🍎",
    image: "assets/bosses/caldrin.webp",
    hp: 450,
    lives: 3,
    niveauMin: "cm2",
    theme: "soustraction",
    bossBadgeId: "coop_caldrin",
    description:
      "Physicien de la chute des corps, il pèse chaque différence. Il exige des soustractions exactes et ne pardonne que 2 erreurs.",
    minClientVersion: "0.4.5",
  },
  {
    id: "orbelle",
    name: "Orbelle",
    icon: "⚛️",
    image: "assets/bosses/orbelle.webp",
    hp: 600,
    lives: 2,
    niveauMin: "5eme",
    theme: "complement",
    bossBadgeId: "coop_orbelle",
    description:
      "Chimiste des équilibres, elle veut des égalités complétées à toute vitesse. Seulement 2 vies : presque aucune marge d'erreur.",
    minClientVersion: "0.4.5",
  },
];

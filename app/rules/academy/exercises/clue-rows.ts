/*
 * Supplies the French hint texts for exercises, as tables that are built anew on each call. One
 * table covers every kind of forge exercise and explains how to compute the result. A second
 * covers only kinds whose missing-number form needs another method, so a lookup there can come
 * back undefined. The third is keyed by riddle form instead of exercise kind. The hints name a
 * method and never the answer, because they are fixed texts that know nothing of the operands.
 */
import type { ForgeKind } from "../../forge/forge-questions.ts";

/** A hint at the method for each kind of exercise. */
export const clueRows = (): Readonly<Record<ForgeKind, string>> => ({
  add: "Réunis les deux quantités.",
  subtract: "Pars de la quantité de départ et retire ce qui a été utilisé.",
  complement: "Cherche l’écart entre ce que tu as et le total demandé.",
  double: "Le double, c’est deux fois la même quantité.",
  half: "Cherche deux parts égales qui, réunies, redonnent la quantité de départ.",
  multiply: "Ce sont des groupes de même taille : une table de multiplication les réunit.",
  divide: "Cherche le nombre qui manque dans la table du diviseur.",
  decimal: "Aligne les virgules pour ajouter les unités aux unités et les dixièmes aux dixièmes.",
  fraction: "Divise par le dénominateur pour trouver une part, puis multiplie par le numérateur.",
  proportion: "Cherche d’abord le prix d’un seul objet, puis celui de tous les objets demandés.",
  percentage: "Un pourcentage est une fraction sur cent. Commence par un pourcentage facile, comme 10 % ou 50 %.",
  signed: "Sur une droite graduée, ajouter un nombre positif fait avancer, ajouter un nombre négatif fait reculer.",
  equation: "Fais l’opération inverse des deux côtés du signe égal.",
  affine:
    "Enlève d’abord ce qui est ajouté, ou ajoute ce qui est enlevé. Divise ensuite par le nombre devant l’inconnue.",
  power: "Une puissance multiplie plusieurs fois le même nombre : compte les facteurs.",
  pythagoras: "Dans un triangle rectangle, le carré de l’hypoténuse est la somme des carrés des deux autres côtés.",
  slope: "Divise la différence des hauteurs par la différence des abscisses des deux points.",
  polynomial: "Remplace la lettre par sa valeur et respecte l’ordre des opérations.",
  derivative: "Écris d’abord la fonction dérivée, puis remplace x par sa valeur.",
  sequence: "Repère le premier terme, le changement à chaque étape et le nombre d’étapes.",
  logarithm: "Le logarithme népérien et l’exponentielle se défont l’un l’autre.",
  combinations: "Avec n objets, le nombre de paires est n × (n − 1), divisé par 2.",
});

/** Hints for riddles that ask for a missing number instead of the result. */
export const missingClueRows = (): Readonly<Partial<Record<ForgeKind, string>>> => ({
  add: "Retire du total la quantité que tu connais.",
  decimal: "Retire du total la quantité que tu connais.",
  multiply: "Divise le total par le nombre que tu connais : sa table peut t’aider.",
  proportion: "Partage le prix total en autant de parts égales qu’il y a de grimoires.",
  sequence: "Pars du terme connu et retire la raison autant de fois qu’il y a d’étapes.",
  derivative: "Écris d’abord la fonction dérivée, puis résous l’équation obtenue.",
  combinations: "Essaie un nombre de personnes : multiplie-le par le nombre juste avant, puis divise par 2.",
});

/**
 * The first two entries fit the two shapes of a "sequence" riddle: a row such as 4 ; 7 ; 10 ; □,
 * where the step of 3 is kept, and a row of images f(0), f(1), f(2), where x is replaced by 3. The
 * "target" text opens with "ensuite" because it is a second step: the player must first work out
 * the exercise itself, and only then type the number of a seal.
 */
export const guardianClues = () => ({
  sequence: "Garde le même changement à chaque étape et compte les étapes qui restent.",
  image: "Utilise la fonction donnée : remplace x par le nouveau nombre.",
  target: "Compare ensuite ton résultat avec les trois sceaux et tape le numéro du bon.",
});

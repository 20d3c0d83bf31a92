/**
 * Maps the ids of activities to French labels. The fixed entries define the type
 * `LearningActivity`, while lookups use a copy that can grow at run time.
 */
const known = {
  calcul_enchaine: "Calcul enchaîné",
  contre_montre_pro: "Contre-la-montre progressif",
  suite_logique: "Suite logique",
  equations2: "Équations",
  equations: "Équations",
  problemes: "Problèmes",
  division_posee: "Division posée",
  tour_calcul: "Tour de calcul",
  chiffres_croises: "Chiffres croisés",
  nombre_cible: "Nombre cible",
  memo_calculs: "Mémo calculs",
  detective_calcul: "Détective du calcul",
  ascension_practice: "Entraînement Ascension",
  coop: "Coop contre un boss",
  sudoku: "Sudoku",
  fusion_glimmerkins: "Fusion Glimmerkins",
  conquete: "Conquête des nombres",
  forge_nombres: "La Forge aux nombres",
  academie_savoirs: "L’Académie des Savoirs · Bêta",
  trachtenberg: "Atelier Trachtenberg",
} as const;

export type LearningActivity = keyof typeof known;

/**
 * The exported constant is this same object, so labels added later are visible there too.
 */
const labels: Record<string, string> = { ...known };

/** French labels of all activities except the classic operations, by the ids used in records. */
export const LEARNING_ACTIVITY_LABELS: Readonly<Record<string, string>> = labels;

/**
 * Replaces the label if the id already has one.
 */
export function nameActivity(id: string, label: string): void {
  labels[id] = label;
}

// Retells exercises of the forge for the academy: places and objects change, numbers stay. Stored exercises are
// compared with these texts, so changing a word here ends every series that players have begun.
import type { ExerciseAction } from "./academy-question.ts";

interface Setting {
  place: string;
  items: string;
}

const SETTINGS = {
  potions: { place: "le laboratoire de potions", items: "ingrédients" },
  astronomy: { place: "l’observatoire", items: "cristaux" },
  geometry: { place: "le pavillon des formes", items: "pièces de mosaïque" },
  inventions: { place: "le laboratoire des inventions", items: "pièces mécaniques" },
  compass: { place: "le comptoir des nombres", items: "repères" },
  prism: { place: "la galerie des symétries", items: "pièces de mosaïque" },
  bridge: { place: "la salle des maquettes", items: "segments" },
  clock: { place: "le laboratoire des cycles", items: "pièces mécaniques" },
  astrolabe: { place: "l’atelier des astrolabes", items: "repères" },
  abacus: { place: "l’atelier des bouliers", items: "perles" },
  balance: { place: "le laboratoire des balances", items: "masses" },
  polyhedron: { place: "l’atelier des solides", items: "faces" },
  orrery: { place: "l’atelier du planétaire", items: "repères" },
  arithmometer: { place: "l’atelier de la machine à calculer", items: "roues" },
  harmonograph: { place: "l’atelier des tracés", items: "motifs" },
} as const satisfies Readonly<Record<string, Setting>>;

const POTION_KINDS = ["decimal", "fraction", "proportion", "percentage"];
const ASTRONOMY_KINDS = ["pythagoras", "slope", "logarithm"];

function settingOf(action: ExerciseAction, kind: string, key: string): Setting {
  if (Object.hasOwn(SETTINGS, key)) return SETTINGS[key as keyof typeof SETTINGS];
  const isPotion = POTION_KINDS.includes(kind);
  const ofAction =
    action === "project"
      ? { place: "l’académie des savoirs", items: "cristaux" }
      : action === "upgrade"
        ? { place: "la salle des apprentis", items: "parchemins" }
        : { place: "la bibliothèque enchantée", items: "livres" };
  return {
    place: ASTRONOMY_KINDS.includes(kind)
      ? SETTINGS.astronomy.place
      : isPotion
        ? SETTINGS.potions.place
        : ofAction.place,
    items: isPotion ? SETTINGS.potions.items : ofAction.items,
  };
}

/** `key`: the specialty or recipe that names the scene; any other value gives the scene of the action. */
export function schoolText(text: string, action: ExerciseAction, kind: string, key = ""): string {
  const { place, items } = settingOf(action, kind, key);
  const words: readonly (readonly [from: string, to: string])[] = [
    ...["la mine", "la forge", "la trempe", "l’atelier", "l’expédition"].map((word) => [word, place] as const),
    ...["minerais", "rouages", "provisions"].map((word) => [word, items] as const),
    ["coffres", "étagères"],
    ["coffre", "étagère"],
    ["sacs", "lots"],
    ["lingots", "grimoires"],
    ["lingot", "grimoire"],
    ["de métal", "d’argile"],
    ["outils", "instruments"],
    ["La production", "La réserve"],
    ["courbe de rendement", "courbe de progression"],
    // Comes last: the places inserted above can follow "de".
    ["de le ", "du "],
  ];
  return words.reduce((result, [from, to]) => result.replaceAll(from, to), text);
}

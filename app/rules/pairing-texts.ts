/**
 * Tells users with a code of the other kind which one they need. The page recognises the kind of a QR code, the server the kind
 * of every code.
 */
export const OTHER_KIND = {
  class: "Ce code est fait pour une famille. Sur l’appareil de l’élève, choisis « Classe » et génère un nouveau code.",
  family:
    "Ce code est fait pour une classe. Sur l’appareil de l’enfant, choisis « Famille » et génère un nouveau code.",
} as const;

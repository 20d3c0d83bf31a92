/** Says to whoever has got a code of the other kind which one to ask for. The page knows it of a QR code, the server of all. */
export const OTHER_KIND = {
  class: "Ce code est fait pour une famille. Sur l’appareil de l’élève, choisis « Classe » et génère un nouveau code.",
  family:
    "Ce code est fait pour une classe. Sur l’appareil de l’enfant, choisis « Famille » et génère un nouveau code.",
} as const;

const LONGEST_MS = 8000;

/** Rejects after `LONGEST_MS`: browsers wait for minutes for a computer that was switched off. */
export const inTime = <T>(answer: Promise<T>): Promise<T> =>
  Promise.race([
    answer,
    new Promise<never>((_, reject) => {
      setTimeout(() => reject(new Error("Serveur de salle indisponible")), LONGEST_MS);
    }),
  ]);

/** Often enough for a lobby, rare enough for thirty old computers. */
const PAUSE_MS = 3000;

/** Now, and again a moment after each time, for as long as the element stands on the page or until a step gives false. */
export function repeatWhileShown(element: Element, step: () => Promise<unknown>): void {
  const run = async () => {
    if (!element.isConnected) return;
    if ((await step()) !== false) setTimeout(run, PAUSE_MS);
  };
  void run();
}

const LONGEST_MS = 8000;

/** Rejects when it takes too long: browsers wait for minutes for a computer that was switched off. */
export const inTime = <T>(answer: Promise<T>): Promise<T> =>
  Promise.race([
    answer,
    new Promise<never>((_, reject) => {
      setTimeout(() => reject(new Error("Serveur de salle indisponible")), LONGEST_MS);
    }),
  ]);

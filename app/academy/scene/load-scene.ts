/*
 * Races the import of the scene module against a 15-second timer. A failed and a late import give
 * the same translated error, and the timer is cleared in either case.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";

const LOAD_MS = 15_000;

/** Loads the 3D library only when a room is shown. */
export async function loadScene(): Promise<typeof import("./scene.ts")> {
  const failure = () => new Error(runtimeUi("Le moteur 3D n’a pas pu être chargé."));
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(failure()), LOAD_MS);
  });
  try {
    return await Promise.race([import("./scene.ts"), late]);
  } catch {
    throw failure();
  } finally {
    clearTimeout(timer);
  }
}

// A simulated page of the application, without a window.
import { resolve } from "node:path";
import { pathToFileURL } from "node:url";
import type { AppPage } from "./platform.ts";

/** On Windows, the path begins with a drive letter. */
export const INDEX = resolve("/opt/tallyfox/page/index.html");
export const ENTRY = `${pathToFileURL(INDEX).href}?appVersion=1.0.0&roomServerStatus=ready`;

type Changeable<T> = { -readonly [K in keyof T]: T[K] };

export function fakePage(changes: Partial<AppPage> = {}): Changeable<AppPage> {
  return {
    url: ENTRY,
    mainFrame: { url: ENTRY },
    isDestroyed: false,
    isActive: true,
    runScript: async () => undefined,
    ask: async () => 0,
    ...changes,
  };
}

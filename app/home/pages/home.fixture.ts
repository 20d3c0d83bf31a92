// Stores a test player, and replaces the screens of areas that are not loaded in a test.
import { type Page, page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";

const OPENS_SOMETHING = /^(menu|lancer|ouvrir|reprendre|resume|open|toggleTheme|changerLangue)/;

/** Returns the names of the screens that are opened from then on. The functions in `own` are used as they are. */
export function offer(own: Partial<Page> = {}): string[] {
  const opened: string[] = [];
  const screens = new Proxy(own, {
    get: (_, name: string) =>
      name in own ? own[name as keyof Page] : OPENS_SOMETHING.test(name) ? () => void opened.push(name) : undefined,
  });
  Object.setPrototypeOf(page, screens);
  return opened;
}

type Patch = { settings?: Record<string, unknown>; profile?: Record<string, unknown>; stats?: Record<string, unknown> };

/** Saves a pupil in CM1 who has consented and played one game. `patch` changes the record. */
export function seat({ settings, profile, stats }: Patch = {}): SavedData {
  const data = loadData();
  Object.assign(data.settings, {
    ...{ onboardingCompleted: true, rgpdConsent: true, userType: "eleve", defaultLevel: "cm1" },
    ...settings,
  });
  Object.assign(data.profile, { studentName: "Nina", ...profile });
  Object.assign(data.stats, stats);
  data.historique = [
    {
      niveau: "cm1",
      operation: "multiplication",
      style: "normal",
      score: 84,
      correctes: 18,
      total: 20,
      date: "2026-01-05T10:00:00.000Z",
    },
  ];
  saveData(data);
  return data;
}

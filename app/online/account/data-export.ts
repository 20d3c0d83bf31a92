// What the player may take along to read: never a credential, and nothing that could restore an account.

import { APP_VERSION } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { downloadTextFile } from "../../core/sharing/sharing.ts";

const pick = (source: Readonly<Record<string, unknown>>, ...keys: string[]) =>
  Object.fromEntries(keys.filter((key) => source[key] !== undefined).map((key) => [key, source[key]]));

export function personalDataExport(data: SavedData, now: Date): object {
  const { profile, settings, stats } = data;
  return {
    _meta: {
      application: "Tallyfox",
      version: APP_VERSION,
      exportDate: now.toISOString(),
      description: runtimeUi(
        "Export partiel des données locales et de l’état propre au joueur dans l’Académie lorsqu’il est disponible. Ce fichier ne permet pas de restaurer le compte.",
      ),
    },
    profil: pick(
      profile,
      ...["playerId", "studentName", "onlinePseudo", "nationality", "gender", "age", "school", "className"],
      ...["teacherClassLevel", "avatarId", "isTeacherHost"],
    ),
    statistiques: {
      xp: stats.xp,
      xpLedger: ExperienceLedger.exportClient(structuredClone(data)),
      ...pick(stats, "streakDays", "bestStreak", "streakFreezes", "totalParties", "totalQuestions", "totalCorrectes"),
    },
    badges: data.badges.map((badge) => pick({ ...badge }, "id", "date")),
    records: data.records,
    historique: data.historique.map((game) => ({
      ...pick(game, "date", "niveau", "operation", "style"),
      schoolLevelFixed: game["schoolLevelFixed"] === true,
      ...pick(game, "score", "correctes", "total"),
    })),
    parametres: pick(
      settings,
      ...["volume", "musicVolume", "darkMode", "colorblindMode", "lang", "offlineMode", "lanOnlyMode"],
      ...["backgroundId", "rgpdConsentDate"],
    ),
  };
}

export function exporterDonneesRgpd(): void {
  const now = new Date();
  const content = JSON.stringify(personalDataExport(viewData(), now), null, 2);
  downloadTextFile(`tallyfox-donnees-${now.toISOString().slice(0, 10)}.json`, content, "application/json");
}

// The player's data as a file to read. It contains no credentials, and cannot be used to restore an account.

import { APP_VERSION } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { downloadTextFile } from "../../core/sharing/sharing.ts";
import { type AcademyExport, academyExport } from "./academy-export.ts";
import { pickFields } from "./pick-fields.ts";

/**
 * Lists the exported fields by name, so a field added to the profile, statistics or settings stays
 * out until it is named here. The records are the exception: they go in whole. The ledger works on
 * a deep copy, so that preparing the export cannot alter the player's record.
 */
export function personalDataExport(data: SavedData, now: Date, academie: AcademyExport): object {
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
    profil: pickFields(
      profile,
      "playerId",
      "studentName",
      "onlinePseudo",
      "nationality",
      "gender",
      "age",
      "school",
      "className",
      "teacherClassLevel",
      "avatarId",
      "isTeacherHost",
    ),
    statistiques: {
      xp: stats.xp,
      xpLedger: ExperienceLedger.exportClient(structuredClone(data)),
      ...pickFields(
        stats,
        "streakDays",
        "bestStreak",
        "streakFreezes",
        "totalParties",
        "totalQuestions",
        "totalCorrectes",
      ),
    },
    badges: data.badges.map((badge) => pickFields(badge, "id", "date")),
    records: data.records,
    historique: data.historique.map((game) => ({
      ...pickFields(game, "date", "niveau", "operation", "style"),
      schoolLevelFixed: game["schoolLevelFixed"] === true,
      ...pickFields(game, "score", "correctes", "total"),
    })),
    parametres: pickFields(
      settings,
      "volume",
      "musicVolume",
      "darkMode",
      "colorblindMode",
      "lang",
      "offlineMode",
      "lanOnlyMode",
      "backgroundId",
      "rgpdConsentDate",
    ),
    academie,
  };
}

/** False when another player has taken over the device during the request: he must not get the file. */
export async function exporterDonneesRgpd(): Promise<boolean> {
  // Taken before the request, so that the content and the owner check below refer to the same
  // player.
  const data = viewData();
  // One moment serves both the date inside the file and its name.
  const now = new Date();
  const academy = await academyExport(data);
  // Checked after the wait, since the device can change hands while the server is being asked.
  if (!isCurrentOwner(data.profile)) return false;
  const content = JSON.stringify(personalDataExport(data, now, academy), null, 2);
  // The name takes the first ten characters of the ISO time: "2024-05-01T23:30:00.000Z" gives
  // "2024-05-01". This is the UTC date, which near midnight can differ from the local one.
  downloadTextFile(`tallyfox-donnees-${now.toISOString().slice(0, 10)}.json`, content, "application/json");
  return true;
}

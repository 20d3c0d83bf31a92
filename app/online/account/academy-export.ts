// The player's academy data for the data export: his room from this device, his part of the shared school from the server. It
// contains nothing about other members.

import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { pickFields } from "./pick-fields.ts";

const LONGEST_WAIT = 6000;

/**
 * The server state explains an empty school part: not asked, too old to know the request, or
 * unreachable. With "disponible" the school can still be null, when the reply holds no academy
 * record.
 */
export interface AcademyExport {
  beta: true;
  salle: unknown;
  serieEnCours: unknown;
  ecole: UnknownRecord | null;
  etatServeur: "non_interroge" | "disponible" | "serveur_non_mis_a_jour" | "indisponible";
}

/**
 * Builds the part that needs no network. A room that fails the check for this player is exported
 * as null, and the run with it, because a run is normalised against the revision of its room.
 */
export function localAcademy({ profile }: Readonly<SavedData>): AcademyExport {
  const { playerId, academyRoom, academyRun } = profile;
  const room = AcademyRules.isValidSnapshot(academyRoom, playerId) && AcademyRules.normalize(academyRoom, playerId);
  return {
    beta: true,
    salle: room || null,
    serieEnCours: room ? AcademyRules.normalizeRun(academyRun, playerId, room.revision) : null,
    ecole: null,
    etatServeur: "non_interroge",
  };
}

/** Asks the server too, if the player's settings allow it, for six seconds at most. A failure is noted in the file. */
export async function academyExport(data: Readonly<SavedData>): Promise<AcademyExport> {
  // Built first, so that each way out below can return it, whatever the server does.
  const academy = localAcademy(data);
  const { playerId, accountToken, remoteAccountDeleted } = data.profile;
  // Without an id, a token or permission to go online, nothing is sent and the state stays
  // "non_interroge".
  if (!playerId || !accountToken || remoteAccountDeleted || !canUsePublicInternet(data)) return academy;
  const request = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    // The timer both aborts the request and rejects its own promise, so the wait ends even if the
    // request is slow to react to the abort.
    const reply = await Promise.race([
      RoomClient.fetchAcademyExport(ONLINE_SERVER_URL, playerId, accountToken, { signal: request.signal }),
      new Promise<never>((_, reject) => {
        timer = setTimeout(() => {
          request.abort();
          reject(new Error("Export serveur indisponible"));
        }, LONGEST_WAIT);
      }),
    ]);
    return { ...academy, etatServeur: "disponible", ecole: schoolPart(reply["academy"]) };
  } catch (error) {
    // Only a 404 reply counts as a server that does not know this request. The timeout error has
    // no status, so it ends as "indisponible".
    const isOld = (error as RoomRequestError).status === 404;
    return { ...academy, etatServeur: isOld ? "serveur_non_mis_a_jour" : "indisponible" };
  } finally {
    // A quick reply would otherwise leave the timer running until it aborts a finished request.
    clearTimeout(timer);
  }
}

/**
 * The reply is checked before use, and its fields are listed by name, so that others the server
 * may add stay out of the file.
 */
function schoolPart(academy: unknown): UnknownRecord | null {
  if (!isStorageRecord(academy)) return null;
  const { challenge } = academy;
  return {
    ...pickFields(academy, "schoolId", "schoolName", "founder", "alias", "joinedAt", "contributions"),
    defiEnCours: isStorageRecord(challenge) ? challengePart(challenge) : null,
  };
}

/**
 * Raid fields are added for raids only. Comparing with true turns a missing or odd flag into
 * false.
 */
function challengePart(challenge: UnknownRecord): UnknownRecord {
  const part = pickFields(challenge, "id", "projectId", "level", "index", "completed", "expiresAt");
  if (challenge["kind"] !== "raid") return part;
  return {
    ...part,
    kind: "raid",
    ...pickFields(challenge, "raidId", "raidRound"),
    contributionApplied: challenge["contributionApplied"] === true,
    alreadyDefeated: challenge["alreadyDefeated"] === true,
  };
}

// What a teacher or a parent learns about one pupil: all that the server holds already.
import { isStorageRecord, listOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { ELO_DEFAULT } from "../rankings/elo.ts";
import { ratingPosition } from "../rankings/rating-tables.ts";
import { routes } from "../request/routes.ts";
import type { Exchange } from "../server-context.ts";
import type { SyncedProfile } from "../state/account-records.ts";
import { gamesOf, isManagedBy, pupilName, pupilOf } from "./class-members.ts";

/** With fewer answers, a percentage says nothing. */
const MIN_ANSWERS = 3;
const RECENT_GAMES = 10;

/** Highest first. Pages of different ages count answers under different names. */
function successRates(records: UnknownRecord): { opId: string; pct: number }[] {
  const rates = [];
  for (const [opId, record] of Object.entries(records)) {
    if (!isStorageRecord(record)) continue;
    const answers = Number(record.total || record.played || 0);
    const right = Number(record.correct || record.correctes || 0);
    if (answers >= MIN_ANSWERS) rates.push({ opId, pct: Math.round((100 * right) / answers) });
  }
  return rates.sort((a, b) => b.pct - a.pct);
}

function recentGames({ historique }: SyncedProfile): unknown[] {
  if (!Array.isArray(historique)) return [];
  const dateOf = (game: UnknownRecord | null) => String(game?.date || game?.timestamp || "");
  return historique.toSorted((a, b) => dateOf(b).localeCompare(dateOf(a))).slice(0, RECENT_GAMES);
}

function showProgress(exchange: Exchange): true {
  const { server, reply, refuse } = exchange;
  const fields = provenFields(
    exchange,
    ["teacherId", "accountToken", "playerId"],
    "teacherId, accountToken et playerId requis",
  );
  if (!fields) return true;
  const { teacherId, playerId } = fields;
  const isFollowed = [...server.teacherClasses.values()].some(
    (entry) => isManagedBy(entry, teacherId) && pupilOf(entry, playerId),
  );
  if (!isFollowed) return refuse(403, "Cet élève n'est dans aucune de vos classes ou familles");

  const account = server.rankings.peek(playerId);
  const solo = server.soloRankings.peek(playerId);
  const synced = account?._syncedProfile ?? {};
  const records = isStorageRecord(synced.records) ? synced.records : null;
  const rates = successRates(records ?? {});
  return reply({
    studentName: pupilName(account),
    school: synced.school || "",
    classe: synced.classe || "",
    level: synced.level || 1,
    xp: synced.xp || 0,
    elo: account?.elo || ELO_DEFAULT,
    wins: account?.wins || 0,
    losses: account?.losses || 0,
    rank: ratingPosition(server, playerId),
    totalScore: solo?.totalScore || 0,
    gamesPlayed: gamesOf(account, solo),
    weeklyScore: solo?.weeklyScore || 0,
    streakDays: synced.streakDays || 0,
    bestStreak: synced.bestStreak || 0,
    badges: listOf(synced.badges),
    activityDays: listOf(synced.activityDays),
    strongest: rates[0] ?? null,
    weakest: rates.length > 1 ? rates.at(-1) : null,
    recentHistorique: recentGames(synced),
    recordsByOp: records,
    lastSyncedAt: synced.syncedAt || null,
  });
}

export const pupilProgressRoutes = routes({ "GET /api/classes/student-progress": showProgress });

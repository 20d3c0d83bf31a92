// Everything that survives a restart, in one JSON file. The file is always a whole snapshot of one moment.
import { copyFileSync, existsSync, readdirSync, readFileSync, statSync } from "node:fs";
import { copyFile, mkdir, readdir, rename, rm, stat } from "node:fs/promises";
import { basename, dirname, join } from "node:path";
import { associationWithoutSecrets, teacherClassWithoutSecrets } from "../accounts/association-secrets.ts";
import { getDayKey, getWeekStart } from "../period-keys.ts";
import type { ServerContext } from "../server-context.ts";
import { BACKUP_RETENTION_DAYS, HOMEWORK_REQUEST_RETENTION_MS } from "../server-limits.ts";
import type { AccountEntry, League, LeagueMember } from "./account-records.ts";
import { createAccountTexts, inSteps } from "./account-texts.ts";
import type {
  ClassBattle,
  ClassBattlePlayer,
  Homework,
  HomeworkRequest,
  HomeworkSubmission,
  SchoolWarPlayer,
  SchoolWarSchool,
  SchoolWarWeek,
  TeacherClass,
} from "./class-records.ts";
import { createWriter, explainWriteError, replaceFile } from "./file-writer.ts";
import { isJsonObject, membersOf } from "./json-members.ts";
import { type BetaSignup, type DailyAnalytics, noDownloads, type ReleaseNotice } from "./operation-records.ts";

const stateFile = ({ dataDir }: ServerContext) => join(dataDir, "rankings.json");

// The stored form: maps inside records become lists whose records carry their key.

interface StoredState {
  rankings?: [string, AccountEntry][];
  deletedAccountIds?: unknown[];
  dailyAnalytics?: StoredDay[];
  schoolWar?: { week?: string; scores?: StoredSchool[]; history?: SchoolWarWeek[] };
  classBattle?: { week?: string; battles?: StoredBattle[] };
  teacherClasses?: [string, TeacherClass][];
  homeworks?: StoredHomework[];
  leagueData?: { weekKey?: string; leagues?: StoredLeague[] };
  releaseNotice?: Partial<ReleaseNotice>;
  betaSignups?: BetaSignup[];
  homeworkRequests?: HomeworkRequest[];
  [section: string]: unknown;
}

type StoredDay = Omit<DailyAnalytics, SetField> & { [field in SetField]?: string[] };
type SetField = "uniqueIps" | "siteUniqueIps" | "activePlayers";
type StoredSchool = { school: string; category: string; weeklyTotal?: number; players?: Keyed<SchoolWarPlayer>[] };
type StoredBattle = Omit<ClassBattle, "scores"> & {
  scores?: { classId: string; weeklyTotal?: number; players?: Keyed<ClassBattlePlayer>[] }[];
};
type StoredHomework = Omit<Homework, "submissions"> & { submissions?: Record<string, HomeworkSubmission> };
type StoredLeague = Omit<League, "players"> & { players?: LeagueMember[] };
type Keyed<Player> = Player & { playerId: string };

const withId = <Player>(players: Map<string, Player>): Keyed<Player>[] =>
  Array.from(players, ([playerId, player]) => ({ playerId, ...player }));

const byId = <Player>(players: Keyed<Player>[] = []): Map<string, Player> =>
  new Map(players.map(({ playerId, ...player }) => [playerId, player as Player]));

// Writing

const storedSchool = (school: string, { category, weeklyTotal, players }: SchoolWarSchool): StoredSchool => ({
  school,
  category,
  weeklyTotal,
  players: withId(players),
});

const storedBattle = ({ scores, history, createdAt, ...battle }: ClassBattle): StoredBattle => ({
  ...battle,
  scores: Array.from(scores, ([classId, { weeklyTotal, players }]) => ({
    classId,
    weeklyTotal,
    players: withId(players),
  })),
  history,
  createdAt,
});

/** All sections but the accounts and the analytics, which are large and keep their texts. */
function storedSections(server: ServerContext) {
  const { schoolWarData, classBattleData, leagueData } = server;
  const requestsFrom = server.now() - HOMEWORK_REQUEST_RETENTION_MS;
  return {
    onlineDailyBuckets: Object.fromEntries(server.onlineDailyBuckets),
    schoolWar: {
      week: schoolWarData.week,
      scores: Array.from(schoolWarData.scores, ([school, entry]) => storedSchool(school, entry)),
      history: schoolWarData.history,
    },
    classBattle: { week: classBattleData.week, battles: Array.from(classBattleData.battles.values(), storedBattle) },
    teacherClasses: Array.from(server.teacherClasses, ([id, entry]) => [id, teacherClassWithoutSecrets(entry)]),
    ascensionRankings: Object.fromEntries(server.ascensionRankings),
    homeworks: Array.from(server.homeworks.values(), (homework) => ({
      ...homework,
      submissions: Object.fromEntries(homework.submissions),
    })),
    teacherBattleArchives: Object.fromEntries(server.teacherBattleArchives),
    leagueData: {
      weekKey: leagueData.weekKey,
      leagues: Array.from(leagueData.leagues.values(), (league) => ({
        ...league,
        players: [...league.players.values()],
      })),
    },
    releaseNotice: server.releaseNotice,
    betaSignups: server.betaSignups,
    homeworkRequests: [...server.homeworkRequests.values()]
      .filter(({ createdAt }) => createdAt > requestsFrom)
      .map(associationWithoutSecrets),
    savedAt: new Date(server.now()).toISOString(),
  };
}

const dayTexts = new WeakMap<DailyAnalytics, { mark: string; text: string }>();

/** Ninety days of visitors are long lists, and only today's still grows: the others keep their text. */
function dayText(day: DailyAnalytics): string {
  const { uniqueIps, siteUniqueIps, activePlayers } = day;
  const sizes = { uniqueIps: uniqueIps.size, siteUniqueIps: siteUniqueIps.size, activePlayers: activePlayers.size };
  const mark = JSON.stringify({ ...day, ...sizes });
  const known = dayTexts.get(day);
  if (known?.mark === mark) return known.text;
  const lists = { uniqueIps: [...uniqueIps], siteUniqueIps: [...siteUniqueIps], activePlayers: [...activePlayers] };
  const text = JSON.stringify({ ...day, ...lists, downloads: day.downloads ?? noDownloads() });
  dayTexts.set(day, { mark, text });
  return text;
}

export function createStateWriter(server: ServerContext): () => Promise<boolean> {
  const accounts = createAccountTexts(server.rankings);

  /** One moment of the whole state: nothing here may wait. */
  function takeSnapshot(): Buffer[] {
    const entries = accounts.collect();
    if (entries[0]) entries[0] = entries[0].subarray(1);
    const ratings = JSON.stringify({
      deletedAccountIds: [...server.deletedAccountIds],
      weekly: Object.fromEntries(server.weeklyScores),
      daily: Object.fromEntries(server.dailyScores),
      soloRankings: Object.fromEntries(server.soloRankings),
    });
    const days = server.dailyAnalytics.map(dayText).join();
    const sections = JSON.stringify(storedSections(server));
    return [
      Buffer.from('{"rankings":{'),
      ...entries,
      Buffer.from(`},${ratings.slice(1, -1)},"dailyAnalytics":[${days}],${sections.slice(1)}`),
    ];
  }

  return createWriter(async () => {
    try {
      await mkdir(server.dataDir, { recursive: true, mode: 0o700 }).catch(() => {});
      await inSteps(server.dailyAnalytics, dayText);
      await accounts.prepare();
      await replaceFile(stateFile(server), takeSnapshot());
      return true;
    } catch (error) {
      console.warn("[Tallyfox] Impossible de sauvegarder les classements:", explainWriteError(error));
      return false;
    }
  });
}

// Reading

const OBJECT_SECTIONS = ["rankings", "weekly", "daily", "soloRankings", "ascensionRankings", "teacherBattleArchives"];

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

const parse = (bytes: Buffer): unknown => JSON.parse(bytes.toString());

/** Every account is parsed alone: all of them together may be longer than a text can be. */
function parseSection(name: string, bytes: Buffer): unknown {
  if (OBJECT_SECTIONS.includes(name) && !isJsonObject(bytes))
    throw new Error(`rankings.json : section ${name} invalide`);
  return name === "rankings" ? Array.from(membersOf(bytes), ([id, entry]) => [id, parse(entry)]) : parse(bytes);
}

function parseState(bytes: Buffer): StoredState {
  try {
    if (isJsonObject(bytes))
      return Object.fromEntries(Array.from(membersOf(bytes), ([name, section]) => [name, parseSection(name, section)]));
    parse(bytes);
  } catch (error) {
    if (error instanceof SyntaxError) throw new Error("rankings.json contient un JSON illisible");
    throw error;
  }
  throw new Error("rankings.json doit contenir un objet de sauvegarde");
}

function fill<Value>(table: Map<string, Value>, section: unknown, keep: (value: Value) => boolean = () => true): void {
  for (const [key, value] of Object.entries((section ?? {}) as Record<string, Value>))
    if (keep(value)) table.set(key, value);
}

function readBattle({ scores = [], ...battle }: StoredBattle): ClassBattle {
  const entries = scores.map(
    ({ classId, players, weeklyTotal = 0 }) => [classId, { players: byId(players), weeklyTotal }] as const,
  );
  return { ...battle, scores: new Map(entries), history: battle.history ?? [] };
}

const readLeague = ({ id, tier, category, weekKey, players = [] }: StoredLeague): League => ({
  id,
  tier,
  category,
  weekKey,
  players: new Map(players.map((player) => [player.playerId, player])),
});

function fillTables(server: ServerContext, state: StoredState): void {
  const week = getWeekStart(server.now());
  const today = getDayKey(server.now());
  for (const id of state.deletedAccountIds ?? []) if (typeof id === "string") server.deletedAccountIds.add(id);
  for (const [id, entry] of state.rankings ?? []) server.rankings.set(id, entry);
  fill(server.weeklyScores, state.weekly, ({ weekStart }) => weekStart === week);
  fill(server.dailyScores, state.daily, ({ dayStart }) => dayStart === today);
  fill(server.soloRankings, state.soloRankings);
  fill(server.ascensionRankings, state.ascensionRankings);
  if (Array.isArray(state.dailyAnalytics))
    server.dailyAnalytics = state.dailyAnalytics.map((day) => ({
      ...day,
      uniqueIps: new Set(day.uniqueIps),
      siteUniqueIps: new Set(day.siteUniqueIps),
      activePlayers: new Set(day.activePlayers),
      downloads: day.downloads ?? noDownloads(),
    }));
  if (isRecord(state.onlineDailyBuckets)) fill(server.onlineDailyBuckets, state.onlineDailyBuckets);

  if (state.schoolWar) {
    const { week = "", scores = [], history = [] } = state.schoolWar;
    const schools = scores.map(
      ({ school, category, players, weeklyTotal = 0 }) =>
        [school, { category, players: byId(players), weeklyTotal }] as const,
    );
    server.schoolWarData = { week, scores: new Map(schools), history };
  }
  if (state.classBattle) {
    const { week = "", battles = [] } = state.classBattle;
    server.classBattleData = { week, battles: new Map(battles.map((battle) => [battle.id, readBattle(battle)])) };
  }
  for (const [id, entry] of state.teacherClasses ?? [])
    server.teacherClasses.set(id, teacherClassWithoutSecrets(entry));
  if (Array.isArray(state.homeworks))
    for (const homework of state.homeworks)
      server.homeworks.set(homework.id, {
        ...homework,
        submissions: new Map(Object.entries(homework.submissions ?? {})),
      });
  fill(server.teacherBattleArchives, state.teacherBattleArchives, Array.isArray);
  if (isRecord(state.leagueData)) {
    const { weekKey = "", leagues = [] } = state.leagueData;
    server.leagueData = { weekKey, leagues: new Map(leagues.map((league) => [league.id, readLeague(league)])) };
  }
  if (isRecord(state.releaseNotice)) {
    const { active, minVersion = "", title = "", message = "", ctaUrl = "", ctaLabel = "" } = state.releaseNotice;
    const { updatedAt = "" } = state.releaseNotice;
    server.releaseNotice = { active: Boolean(active), minVersion, title, message, ctaUrl, ctaLabel, updatedAt };
  }
  if (Array.isArray(state.betaSignups)) {
    server.betaSignups.length = 0;
    for (const signup of state.betaSignups) server.betaSignups.push(signup);
  }
  if (Array.isArray(state.homeworkRequests))
    for (const request of state.homeworkRequests)
      server.homeworkRequests.set(request.id, associationWithoutSecrets(request));
}

/** One copy for whoever repairs the file: a service that is started again and again would fill the disk with them. */
function keepCopy(file: string, now: number): void {
  const copies = `${basename(file)}.corrupted.`;
  const folder = dirname(file);
  const { size } = statSync(file);
  if (readdirSync(folder).some((name) => name.startsWith(copies) && statSync(join(folder, name)).size === size)) return;
  copyFileSync(file, join(folder, copies + now));
}

/** Refuses a file that it cannot read whole: nothing may be written over it. */
export function loadRankingsFromDisk(server: ServerContext): void {
  const file = stateFile(server);
  if (!existsSync(file)) return;
  try {
    fillTables(server, parseState(readFileSync(file)));
  } catch (error) {
    try {
      keepCopy(file, server.now());
    } catch {
      // The file itself is still there.
    }
    throw new Error(`Chargement des comptes refusé ; données conservées dans ${file}. ${(error as Error).message}`, {
      cause: error,
    });
  }
  const { rankings, soloRankings, teacherClasses } = server;
  console.log(
    `[Tallyfox] ${rankings.size} classements + ${soloRankings.size} solo + ${teacherClasses.size} classes chargés depuis ${file}`,
  );
}

// Backups

/** One copy a day, kept for a week. Never throws. */
export async function backupRankings(server: ServerContext): Promise<void> {
  const file = stateFile(server);
  if (!existsSync(file)) return;
  const folder = join(server.dataDir, "backups");
  try {
    await mkdir(folder, { recursive: true, mode: 0o700 });
    const copy = join(folder, `rankings-${getDayKey(server.now())}.json`);
    await copyFile(file, `${copy}.tmp`);
    await rename(`${copy}.tmp`, copy);
    const oldest = server.now() - BACKUP_RETENTION_DAYS * 86_400_000;
    for (const name of await readdir(folder)) {
      if (!/^rankings-\d{4}-\d{2}-\d{2}\.json$/.test(name)) continue;
      const path = join(folder, name);
      const { mtimeMs } = await stat(path).catch(() => ({ mtimeMs: Number.POSITIVE_INFINITY }));
      if (mtimeMs < oldest) await rm(path).catch(() => {});
    }
  } catch (error) {
    console.warn("[Tallyfox] backup rankings.json failed:", explainWriteError(error));
  }
}

// Merges the data of the account into the record of this device. Nothing earned here is lost: counters only grow, lists are
// united, and daily values follow the later day. The server merges what devices send by different rules, on purpose.
import { computeCollections, mergeCollectionProgress } from "../../core/record/collection-progress.ts";
import { joinLifetimes } from "../../core/record/lifetime.ts";
import { withAccountLimits } from "../../core/record/parent-limits.ts";
import {
  type FieldRule,
  fieldsWith,
  MOST_WON,
  type OwnField,
  PROFILE_FIELDS,
  SETTINGS_FIELDS,
  STATS_FIELDS,
} from "../../core/record/record-fields.ts";
import {
  isNumber,
  isStorageRecord,
  isText,
  listOf,
  mergeStreakFreezeClaims,
  numberOf,
  recordOf,
  textOf,
  type UnknownRecord,
} from "../../core/record/record-shapes.ts";
import type { BadgeAward, SavedData } from "../../core/record/saved-data-types.ts";
import { repairBestGames, repairGames } from "../../core/record/stored-games.ts";
import { daysBetween } from "../../core/record/streak-days.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { isPendingChest } from "../../game/progress/learning-results.ts";
import { mergeLearningStoryProgress } from "../../game/progress/story-progress.ts";
import { validateSudokuRun } from "../../modes/puzzles/sudoku/sudoku-run.ts";
import { worldOf } from "../../modes/story/worlds.ts";
import { mergeAccountCards } from "../../rules/card-merge.ts";
import { betterPlan, mergeAcademy, mergeForge, mergeTutorials } from "./merge-records.ts";
import { countJoinedDays, mergeStreak } from "./merge-streak.ts";

/** `_xpLedgerMerged`: the balance of the account was accepted. The field is not saved. */
type MergedRecord = SavedData & { readonly _xpLedgerMerged: boolean };

const DATED_COUNTS = [
  ["dailyChestDate", "dailyChestCount"],
  ["bonusChestsDate", "bonusChestsEarnedToday"],
  ["lastDailyRewardDate", "dailyLoginDay"],
] as const;
const MARKERS = fieldsWith(SETTINGS_FIELDS, ({ joins }) => joins === "latest");

const HISTORY = 200;
const MOST_IDS = 500;

const numbersOf = (value: unknown) =>
  Object.entries(recordOf(value)).filter((entry): entry is [string, number] => isNumber(entry[1]));

const union = (local: unknown, remote: unknown, most: number): string[] =>
  [...new Set([...listOf(local), ...listOf(remote)])]
    .filter((id): id is string => isText(id) && id.length <= 200)
    .slice(-most);

/** Removes duplicates. The last one wins, at the position of the first one. */
const latestOf = <Item>(items: readonly Item[], identityOf: (item: Item) => unknown): Item[] => [
  ...new Map(items.map((item) => [identityOf(item), item])).values(),
];

function raise(target: UnknownRecord, from: UnknownRecord, names: readonly string[]): void {
  for (const name of names) if (isNumber(from[name])) target[name] = Math.max(numberOf(target[name]), from[name]);
}

/** The sections being merged, and the data of the account. */
interface Sides {
  profile: UnknownRecord;
  stats: UnknownRecord;
  settings: UnknownRecord;
  from: UnknownRecord;
  /** "" when the owner of the record is unknown. */
  ownerId: string;
}

type Join = (sides: Sides) => void;

const mergeOwnForge: Join = ({ profile, from, ownerId }) => void (ownerId && mergeForge(profile, from, ownerId));
const mergeOwnAcademy: Join = ({ profile, from, ownerId }) => void (ownerId && mergeAcademy(profile, from, ownerId));

/**
 * The merge function of each field with its own rule. Fields with the same function are merged in one call. The streak must be
 * merged before `streakFreezeClaims`, because it compares them.
 */
const OWN_RULES: Readonly<Record<Exclude<OwnField, keyof SavedData | "xp" | "xpLedger">, Join>> = {
  teacherChallenge: mergeChallenge,
  streakDays: mergeStreak,
  streakFreezes: mergeStreak,
  lastPlayedDate: mergeStreak,
  streakFreezeClaims: ({ stats, from }) => {
    stats.streakFreezeClaims = mergeStreakFreezeClaims(stats.streakFreezeClaims, from.streakFreezeClaims);
  },
  activityDays: ({ stats, from }) => {
    stats.activityDays = union(stats.activityDays, from.activityDays, 365).sort().slice(-90);
  },
  totalCorrect: mergeCorrect,
  collectionProgress: ({ stats, from }) => {
    stats.collectionProgress = mergeCollectionProgress(stats.collectionProgress, from.collectionProgress);
  },
  lifetime: ({ stats, from }) => {
    if (isStorageRecord(from.lifetime)) stats.lifetime = joinLifetimes(stats.lifetime, from.lifetime);
  },
  learningReceipts: ({ stats, from }) => {
    stats.learningReceipts = union(stats.learningReceipts, from.learningReceipts, MOST_IDS);
  },
  towerPracticeCheckpointByLevel: mergeFloors,
  storyProgress: mergeStory,
  ascensionPracticeBest: mergeClimbs,
  parentControl: mergeParentControl,
  dailyRewards: mergeRewards,
  chestTiersEarned: mergeRewards,
  cards: ({ profile, from }) => {
    profile.cards = mergeAccountCards(profile.cards, from.cards);
  },
  forge: mergeOwnForge,
  forgeRun: mergeOwnForge,
  academyRoom: mergeOwnAcademy,
  academyRun: mergeOwnAcademy,
  sudokuRun: ({ profile, from }) => {
    // Null ends the local grid. An invalid grid is ignored.
    if (from.sudokuRun === null || validateSudokuRun(from.sudokuRun)) profile.sudokuRun = from.sudokuRun;
  },
  dailyPractice: ({ profile, from }) => {
    const plan = from.dailyPractice;
    if (saysSomething(plan)) profile.dailyPractice = betterPlan(profile.dailyPractice, plan);
  },
  activityTutorials: ({ profile, from }) => mergeTutorials(profile, from),
  pendingLearningChests: mergeChests,
  claimedLearningChests: mergeChests,
};

/** Null means that the value was removed. An empty record means nothing. */
const saysSomething = (value: unknown): boolean =>
  value === null || (isStorageRecord(value) && Object.keys(value).length > 0);

/** Merges the fields whose rule `joins` says how. */
function mergePlain(target: UnknownRecord, from: UnknownRecord, table: Readonly<Record<string, FieldRule>>): void {
  for (const [name, { joins, within }] of Object.entries(table)) {
    const value = from[name];
    if (within) continue;
    if (joins === "won") target[name] = union(target[name], value, MOST_WON);
    else if (joins === "text" && isText(value)) target[name] = value.slice(0, 200);
    else if (joins === "flag" && typeof value === "boolean") target[name] = value;
    else if (joins === "volume" && isNumber(value)) target[name] = Math.min(Math.max(value, 0), 1);
    else if (joins === "largest") raise(target, from, [name]);
  }
}

/**
 * Returns a new record; `data` is not changed. `account` is the player id of the account being restored, if it differs from the
 * record's. Throws only when the experience ledger of the device is damaged.
 */
export function mergeAccountSnapshot(
  data: Readonly<SavedData>,
  snapshot: unknown,
  account: unknown = data.profile?.playerId,
): MergedRecord {
  const from = recordOf(snapshot);
  const profile: UnknownRecord = { ...data.profile };
  const stats: UnknownRecord = { ...data.stats };
  const settings: UnknownRecord = { ...data.settings };
  const ownerId = textOf(account);
  profile.playerId ||= ownerId;

  mergePlain(profile, from, PROFILE_FIELDS);
  if (isNumber(from.age)) profile.age = String(from.age);
  const hasExperience = mergeExperience(profile, stats, from);
  mergePlain(stats, from, STATS_FIELDS);
  mergePlain(settings, from, SETTINGS_FIELDS);
  if (from.lang && isText(from.lang)) settings.langChosen = true;
  for (const join of new Set(Object.values(OWN_RULES))) join({ profile, stats, settings, from, ownerId });

  const historique = mergeHistory(data.historique, from.historique);
  countJoinedGames(stats, historique);
  countJoinedDays(stats, historique);
  const merged = {
    ...data,
    profile,
    stats,
    settings,
    badges: mergeBadges(data.badges, from.badges),
    records: mergeRecords(data.records, from.records),
    historique,
    collections: { ...data.collections, ...recordOf(from.collections) },
  };
  computeCollections(merged);
  return Object.defineProperty(merged, "_xpLedgerMerged", { value: hasExperience }) as unknown as MergedRecord;
}

function mergeChallenge({ profile, from }: Sides): void {
  if (saysSomething(from.teacherChallenge)) profile.teacherChallenge = from.teacherChallenge;
}

/** True when the balance of the account was accepted. A plain total never replaces a ledger. */
function mergeExperience(profile: UnknownRecord, stats: UnknownRecord, from: UnknownRecord): boolean {
  const record = { profile, stats };
  const hadLedger = isStorageRecord(stats.xpLedger);
  if (ExperienceLedger.mergeClient(record, from.xpLedger)) return true;
  if (hadLedger || !isNumber(from.xp)) return false;
  stats.xp = Math.max(numberOf(stats.xp), from.xp);
  // The refused balance has left a ledger with the old total.
  delete stats.xpLedger;
  ExperienceLedger.ensureClient(record);
  return false;
}

function mergeCorrect({ stats, from }: Sides): void {
  const known = Math.max(numberOf(stats.totalCorrectes), numberOf(stats.totalCorrect));
  if (isNumber(from.totalCorrect)) stats.totalCorrectes = Math.max(known, from.totalCorrect);
}

function mergeFloors({ stats, from }: Sides): void {
  const floors = numbersOf(from.towerPracticeCheckpointByLevel);
  stats.towerPracticeCheckpointByLevel = {
    ...recordOf(stats.towerPracticeCheckpointByLevel),
    ...Object.fromEntries(floors.map(([level, floor]) => [level, Math.min(Math.max(Math.floor(floor), 0), 5)])),
  };
}

function mergeStory({ settings, from }: Sides): void {
  const story = { ...recordOf(settings.storyProgress) };
  for (const [id, progress] of Object.entries(recordOf(from.storyProgress)))
    if (worldOf(id) && isStorageRecord(progress) && Object.keys(progress).length)
      story[id] = mergeLearningStoryProgress(recordOf(story[id]), progress);
  settings.storyProgress = story;
}

function mergeClimbs({ settings, from }: Sides): void {
  const climbs = { ...recordOf(settings.ascensionPracticeBest) };
  raise(climbs, recordOf(from.ascensionPracticeBest), Object.keys(recordOf(from.ascensionPracticeBest)));
  settings.ascensionPracticeBest = climbs;
}

/** Limits only get stricter, because another device must not lift a restriction that a parent has set on this one. */
function mergeParentControl({ settings, from }: Sides): void {
  withAccountLimits(settings, () => joinLimits(settings, recordOf(from["parentControl"])));
}

function joinLimits(settings: UnknownRecord, from: UnknownRecord): void {
  const { parentPinHash, parentTimeLimit, parentBlockOnline } = from;
  if (!settings.parentPinHash && isText(parentPinHash)) settings.parentPinHash = parentPinHash;
  const limit = numberOf(settings.parentTimeLimit);
  if (isNumber(parentTimeLimit) && parentTimeLimit > 0 && (limit <= 0 || limit > parentTimeLimit))
    settings.parentTimeLimit = parentTimeLimit;
  if (typeof parentBlockOnline === "boolean")
    settings.parentBlockOnline = Boolean(settings.parentBlockOnline) || parentBlockOnline;
}

function mergeRewards({ settings, from }: Sides): void {
  const rewards = continueLogins(settings, recordOf(from["dailyRewards"]));
  for (const [date, count] of DATED_COUNTS) {
    const [local, remote] = [textOf(settings[date]), rewards[date]];
    if (!isText(remote) || remote < local) continue;
    settings[count] =
      remote > local ? numberOf(rewards[count]) : Math.max(numberOf(settings[count]), numberOf(rewards[count]));
    settings[date] = remote;
  }
  for (const marker of MARKERS)
    if (isText(rewards[marker]) && rewards[marker] > textOf(settings[marker])) settings[marker] = rewards[marker];
  settings.bonusGrantedHomeworks = union(settings.bonusGrantedHomeworks, rewards.bonusGrantedHomeworks, MOST_IDS);
  mergeChestTiers(settings, from.chestTiersEarned, textOf(rewards.chestTiersEarnedDate));
}

/** If the other device started a new week the day after the last reward here, it did not know of it: the week continues. */
function continueLogins(settings: UnknownRecord, rewards: UnknownRecord): UnknownRecord {
  const isNextDay = daysBetween(textOf(settings.lastDailyRewardDate), textOf(rewards.lastDailyRewardDate)) === 1;
  if (!isNextDay || rewards.dailyLoginDay !== 1) return rewards;
  return { ...rewards, dailyLoginDay: (numberOf(settings.dailyLoginDay) % 7) + 1 };
}

/** The chest tiers earned on one day. A later day starts without any. */
function mergeChestTiers(settings: UnknownRecord, from: unknown, day: string): void {
  const local = textOf(settings.chestTiersEarnedDate);
  const tiers = day > local ? {} : { ...recordOf(settings.chestTiersEarned) };
  if (day > local) settings.chestTiersEarnedDate = day;
  if (!day || day >= local)
    for (const [game, earned] of Object.entries(recordOf(from))) tiers[game] = union(tiers[game], earned, 3);
  settings.chestTiersEarned = tiers;
}

function mergeBadges(local: unknown, remote: unknown): BadgeAward[] {
  const awards = listOf(local).filter((award): award is BadgeAward => isStorageRecord(award) && isText(award["id"]));
  const known = new Map(awards.map((award) => [award.id, award]));
  for (const badge of listOf(remote)) {
    const { id, date } = isText(badge) ? { id: badge, date: "" } : recordOf(badge);
    if (isText(id) && !known.has(id)) known.set(id, { id, date: textOf(date) || new Date().toISOString() });
  }
  return [...known.values()];
}

function mergeRecords(local: SavedData["records"], remote: unknown): SavedData["records"] {
  const records = { ...local };
  const sent = repairBestGames({ ...recordOf(remote) });
  for (const [game, record] of Object.entries(sent))
    if (!records[game] || record.score > records[game].score) records[game] = record;
  return records;
}

function mergeHistory(local: SavedData["historique"], remote: unknown): SavedData["historique"] {
  const sent = repairGames(listOf(remote));
  const dateOf = (game: UnknownRecord) => game["date"] || game["timestamp"];
  const all = latestOf([...local, ...sent], (game) =>
    JSON.stringify([dateOf(game), game["activityId"], game.niveau, game.operation, game.style, game.score]),
  );
  const time = new Map(all.map((game) => [game, Date.parse(String(dateOf(game))) || 0]));
  return all.sort((a, b) => time.get(a)! - time.get(b)!).slice(-HISTORY);
}

/** Each device counts its own games, so after separate play the larger count lacks games of the other device. */
function countJoinedGames(stats: UnknownRecord, games: SavedData["historique"]): void {
  const sum = (field: "total" | "correctes") => games.reduce((all, game) => all + numberOf(game[field]), 0);
  const shown = {
    totalParties: games.length,
    totalQuestions: sum("total"),
    totalCorrectes: sum("correctes"),
  };
  raise(stats, shown, Object.keys(shown));
}

function mergeChests({ profile, from }: Sides): void {
  const claimed = union(profile.claimedLearningChests, from.claimedLearningChests, MOST_IDS);
  const known = new Set(claimed);
  const waiting = [...listOf(profile.pendingLearningChests), ...listOf(from.pendingLearningChests)]
    .filter(isPendingChest)
    .filter(({ id }) => !known.has(id));
  profile.claimedLearningChests = claimed;
  profile.pendingLearningChests = latestOf(waiting, ({ id }) => id).slice(-50);
}

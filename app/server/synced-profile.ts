// The account's copy of a player's saved data. Every synchronisation builds it anew from the stored copy and from what
// the device sent, each field by its own rule. A field that nobody names here is not kept.
import { isStorageRecord, type UnknownRecord } from "../core/record-shapes.ts";
import { ExperienceLedger, type LedgerSnapshot, type ServerLedger } from "../core/xp-ledger.ts";
import type { SyncedProfile } from "./account-records.ts";
import { mergeCardsCollections } from "./card-merge.ts";
import { getDayKey } from "./period-keys.ts";
import {
  accountIds,
  accountObject,
  distinctTexts,
  isSame,
  listsOf,
  mergeAccountCollectionProgress,
  mergeAccountFreezeClaims,
  mergeAccountHistory,
  mergeAccountProgress,
  mergeAccountRecords,
} from "./progress-merge.ts";
import { mergeAcademyRoom, mergeForge } from "./progress-mergers.ts";
import { confirmedExperienceRewards } from "./reward-markers.ts";
import { sanitizeNumber, sanitizeTeacherChallenge, sanitizeText } from "./room-utils.ts";
import type { ServerContext } from "./server-context.ts";

/** `sent` is the stored value when the device said nothing about the field. Undefined: the field is left out. */
type Rule = (sent: unknown, stored: unknown, now: number) => unknown;

/** Some of them appear in lists that everybody gets. */
const text: Rule = (sent) => sanitizeText(sent).slice(0, 200);
const flag: Rule = (sent) => Boolean(sent);
const asSent: Rule = (sent) => sent ?? null;
const objectAsSent: Rule = (sent) => accountObject(sent);
const volume: Rule = (sent) => (typeof sent === "number" ? Math.min(Math.max(sent, 0), 1) : undefined);
const larger = (sent: unknown, stored: unknown) => Math.max(sanitizeNumber(sent), sanitizeNumber(stored));
const ids: Rule = (sent, stored) => accountIds(stored, sent);
const progress: Rule = (sent, stored) => mergeAccountProgress(stored, sent);
const unlocked: Rule = (sent, stored) => [...new Set(listsOf(stored, sent))].slice(0, 50);

/** Depends on other fields too: `buildSyncedProfile` decides it. */
const jointly: Rule = () => undefined;

const RULES: Record<string, Rule> = {
  studentName: text,
  teacherName: text,
  onlinePseudo: text,
  nationality: text,
  gender: text,
  age: text,
  school: text,
  classe: text,
  className: text,
  classChallengeOptIn: flag,
  teacherChallenge: (sent) => (typeof sent === "object" && sent !== null ? sanitizeTeacherChallenge(sent) : null),
  xp: jointly,
  xpLedger: jointly,
  streakDays: jointly,
  bestStreak: larger,
  streakFreezes: jointly,
  lastPlayedDate: jointly,
  badges: ids,
  avatarId: text,
  level: jointly,
  storyProgress: progress,
  backgroundId: text,
  unlockedAvatarIds: ids,
  unlockedBackgroundIds: ids,
  darkMode: flag,
  teacherClassLevel: text,
  records: (sent, stored) => mergeAccountRecords(stored, sent),
  volume,
  musicVolume: volume,
  lang: text,
  colorblindMode: text,
  mascotHidden: flag,
  preferredMode: text,
  activeMode: text,
  activeRole: text,
  userType: text,
  defaultLevel: text,
  rgpdConsent: flag,
  rgpdConsentDate: text,
  schoolWarConsent: flag,
  schoolWarConsentDate: text,
  activeTitle: text,
  activeEffect: text,
  chestTiersEarned: jointly,
  onboardingCompleted: flag,
  lastRewardLevel: (sent) => sanitizeNumber(sent, 1),
  historique: (sent, stored) => mergeAccountHistory(stored, sent),
  activityDays: (sent, stored) => accountIds(stored, sent).sort().slice(-90),
  collections: progress,
  totalParties: larger,
  totalQuestions: larger,
  totalCorrect: larger,
  weeklyChallengesCompleted: larger,
  collectionProgress: (sent, stored) => mergeAccountCollectionProgress(stored, sent),
  streakFreezeClaims: (sent, stored) => mergeAccountFreezeClaims(stored, sent),
  unlockedTitles: unlocked,
  unlockedEffects: unlocked,
  unlockedChestAvatars: unlocked,
  unlockedChestBgs: unlocked,
  cards: (sent, stored, now) => mergeCardsCollections(stored, sent, now),
  // The last one sent: a parent must be able to lift a block.
  parentControl: objectAsSent,
  iconPack: (sent, stored) =>
    [sent, stored].find((pack) => ["kids", "teens", "adults"].includes(pack as string)) ?? "kids",
  sudokuRun: asSent,
  forge: jointly,
  forgeRun: jointly,
  academyRoom: jointly,
  academyRun: jointly,
  dailyPractice: asSent,
  activityTutorials: progress,
  learningReceipts: ids,
  towerPracticeCheckpointByLevel: objectAsSent,
  claimedLearningChests: (sent, stored) => distinctTexts([stored, sent]).slice(-500),
  pendingLearningChests: jointly,
  ascensionPracticeBest: progress,
  dailyRewards: jointly,
  familyLabel: text,
  isFamilyParent: flag,
  syncedAt: jointly,
};

/** The streak and the freezes may fall, so they follow the device that played last. */
function mergeStreak(sent: UnknownRecord, stored: UnknownRecord, deviceListsClaims: boolean, now: number) {
  // It may be tomorrow already where the player lives. Any later, and a wrong clock would hold his streak for years.
  const tomorrow = getDayKey(now + 86_400_000);
  const dateOf = ({ lastPlayedDate }: UnknownRecord) => [sanitizeText(lastPlayedDate), tomorrow].sort()[0]!;
  const [sentDate, storedDate] = [dateOf(sent), dateOf(stored)];
  const [sentDays, storedDays] = [sanitizeNumber(sent.streakDays), sanitizeNumber(stored.streakDays)];
  const latest = sentDate >= storedDate ? sent : stored;
  const known = mergeAccountFreezeClaims(stored.streakFreezeClaims);
  const claims = mergeAccountFreezeClaims(known, sent.streakFreezeClaims);
  let streakFreezes = Math.max(sanitizeNumber(latest.streakFreezes), 0);
  // Without a new claim, a day can only spend freezes: an older echo must not bring a spent one back.
  const isEcho = deviceListsClaims && Array.isArray(stored.streakFreezeClaims) && claims.length === known.length;
  if (sentDate === storedDate && isEcho)
    streakFreezes = Math.min(streakFreezes, Math.max(sanitizeNumber(stored.streakFreezes), 0));
  // A streak breaks on a new day only. On the same one, the smaller number has not heard of earlier days.
  const days = sentDate === storedDate ? Math.max(sentDays, storedDays) : sanitizeNumber(latest.streakDays);
  return { streakDays: Math.max(days, 0), streakFreezes, lastPlayedDate: latest === sent ? sentDate : storedDate };
}

function mergeChestTiers(sent: UnknownRecord, stored: UnknownRecord): UnknownRecord {
  const dateOf = (side: UnknownRecord) => sanitizeText(accountObject(side.dailyRewards).chestTiersEarnedDate);
  const [sentDate, storedDate] = [dateOf(sent), dateOf(stored)];
  if (sentDate === storedDate) return mergeAccountProgress(stored.chestTiersEarned, sent.chestTiersEarned);
  const isNewDay = sentDate > storedDate && isStorageRecord(sent.chestTiersEarned);
  return accountObject((isNewDay ? sent : stored).chestTiersEarned);
}

function mergePendingChests(sent: unknown, stored: unknown, claimed: unknown): UnknownRecord[] {
  const chests = listsOf(stored, sent).filter(isStorageRecord);
  const byId = new Map(chests.filter(({ id }) => typeof id === "string").map((chest) => [chest.id, chest]));
  // Claimed ones go first: fifty that a device has not heard of would push out those still to be opened.
  for (const id of listsOf(claimed)) byId.delete(id);
  return [...byId.values()].slice(-50);
}

/** `ledger`: the account's, after the events of this synchronisation. */
export function buildSyncedProfile(
  server: ServerContext,
  playerId: string,
  stored: SyncedProfile,
  snapshot: UnknownRecord,
  ledger?: ServerLedger,
): SyncedProfile {
  const now = server.now();
  // Copies of the table hold every field already, in order: adding them one by one takes longer than all the merging.
  const sent: UnknownRecord = { ...RULES };
  const profile: SyncedProfile = { ...RULES };
  for (const name in RULES) {
    const before = stored[name];
    let value = name in snapshot ? snapshot[name] : before;
    // Few sections change between two synchronisations. The others stay as they are, and what was sent of them can go.
    const isKept = typeof value === "object" && value !== null && isSame(value, before);
    if (isKept) value = before;
    sent[name] = value;
    profile[name] = isKept && RULES[name] !== jointly ? before : RULES[name]!(value, before, now);
  }

  const room = mergeAcademyRoom(
    server,
    playerId,
    { record: stored.academyRoom, run: stored.academyRun },
    { record: snapshot.academyRoom, run: snapshot.academyRun },
  );
  const forge = mergeForge(
    playerId,
    { record: stored.forge, run: stored.forgeRun },
    { record: snapshot.forge, run: snapshot.forgeRun },
  );
  return Object.assign(profile, mergeStreak(sent, stored, Array.isArray(snapshot.streakFreezeClaims), now), {
    xp: ledger?.xp ?? larger(sent.xp, stored.xp),
    xpLedger: ledger && ExperienceLedger.snapshotServer(ledger),
    level: ledger
      ? ExperienceLedger.levelForXp(ledger.xp)
      : Math.max(sanitizeNumber(sent.level, 1), sanitizeNumber(stored.level, 1)),
    chestTiersEarned: mergeChestTiers(sent, stored),
    forge: forge.record,
    forgeRun: forge.run,
    academyRoom: room.record,
    academyRun: room.run,
    pendingLearningChests: mergePendingChests(
      sent.pendingLearningChests,
      stored.pendingLearningChests,
      profile.claimedLearningChests,
    ),
    dailyRewards: confirmedExperienceRewards(stored.dailyRewards, sent.dailyRewards, ledger),
    syncedAt: new Date(now).toISOString(),
  });
}

/** What the synchronisation hands back, and what stands for a field that the account does not have. */
const RETURNED: Record<string, unknown> = {
  avatarId: "",
  backgroundId: "",
  activeTitle: "",
  activeEffect: "",
  teacherName: "",
  familyLabel: "",
  unlockedAvatarIds: [],
  unlockedBackgroundIds: [],
  unlockedTitles: [],
  unlockedEffects: [],
  unlockedChestAvatars: [],
  unlockedChestBgs: [],
  badges: [],
  activityDays: [],
  pendingLearningChests: [],
  claimedLearningChests: [],
  learningReceipts: [],
  streakFreezeClaims: [],
  darkMode: false,
  isFamilyParent: false,
  storyProgress: {},
  collections: {},
  chestTiersEarned: {},
  parentControl: {},
  activityTutorials: {},
  towerPracticeCheckpointByLevel: {},
  ascensionPracticeBest: {},
  dailyRewards: {},
  cards: null,
  syncedAt: null,
  sudokuRun: null,
  dailyPractice: null,
  lastRewardLevel: 1,
  iconPack: "kids",
  collectionProgress: mergeAccountCollectionProgress(),
};

const STATS: Record<string, unknown> = {
  streakDays: 0,
  bestStreak: 0,
  streakFreezes: 0,
  totalParties: 0,
  totalQuestions: 0,
  totalCorrect: 0,
};

function pick(profile: SyncedProfile, missing: Record<string, unknown>): UnknownRecord {
  const picked = { ...missing };
  for (const name in missing) picked[name] = profile[name] ?? missing[name];
  return picked;
}

export function buildSyncReply(
  profile: SyncedProfile,
  newRecoveryCode: string | null,
  xpLedger: LedgerSnapshot | undefined,
) {
  const xp = xpLedger?.confirmedXp ?? profile.xp ?? 0;
  const level = xpLedger ? ExperienceLedger.levelForXp(xp) : (profile.level ?? 1);
  const { forge, forgeRun, academyRoom, academyRun } = profile;
  return {
    ok: true,
    newRecoveryCode,
    serverStats: { xp, ...pick(profile, STATS), level },
    // Absent without such a record; a series of null says that it has ended.
    serverProfile: { xpLedger, ...pick(profile, RETURNED), forge, forgeRun, academyRoom, academyRun },
  };
}

// The account's copy of a player's saved data. Every synchronisation rebuilds it from the stored copy and the data of the
// device. Plain texts and flags follow `record-fields.ts`; every other field has its own rule below. Unknown fields are
// dropped.
import { DAY_MS } from "../../core/durations.ts";
import { joinLifetimes } from "../../core/record/lifetime.ts";
import {
  type AccountField,
  type FieldsWith,
  fieldsWith,
  MOST_WON,
  PROFILE_FIELDS,
  SETTINGS_FIELDS,
  type ToldField,
} from "../../core/record/record-fields.ts";
import { isStorageRecord, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { ExperienceLedger, type LedgerSnapshot } from "../../core/record/xp-ledger.ts";
import { getDayKey } from "../period-keys.ts";
import { sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { sanitizeTeacherChallenge } from "../rooms/room-rules.ts";
import type { ServerContext } from "../server-context.ts";
import type { SyncedProfile } from "../state/account-records.ts";
import type { AccountExperience } from "./account-experience.ts";
import { mergeCardsCollections } from "./card-merge.ts";
import {
  accountIds,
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
import { confirmedExperienceRewards, reachedRewards } from "./reward-markers.ts";

/** `sent` is undefined when the device did not send the field. The stored value then stays. */
type Rule<Value = unknown> = (sent: unknown, stored: unknown) => Value;

/** Prefers the stored text if both are equal, so that the text of the request can be freed. */
const either: Rule = (sent, stored) => (sent === undefined || sent === stored ? stored : sent);

/** Most sections have not changed since the last synchronisation. The stored object is kept and the sent one freed. */
const section =
  (merge: (stored: unknown, sent: unknown) => unknown): Rule =>
  (sent, stored) => {
    const value = either(sent, stored);
    return typeof value === "object" && value !== null && isSame(value, stored) ? stored : merge(stored, value);
  };

/** Limited, because some of these texts appear in public lists. */
const text: Rule<string> = (sent, stored) => sanitizeText(either(sent, stored)).slice(0, 200);
const flag: Rule<boolean> = (sent, stored) => Boolean(either(sent, stored));

const fieldsThat = <Joins extends "text" | "flag">(joins: Joins) =>
  [PROFILE_FIELDS, SETTINGS_FIELDS].flatMap((table) =>
    fieldsWith(table, (rule) => rule.joins === joins),
  ) as FieldsWith<{ joins: Joins }>[];
const TEXTS = fieldsThat("text");
const FLAGS = fieldsThat("flag");

function mergeEach<Name extends string, Value>(
  names: readonly Name[],
  rule: Rule<Value>,
  sent: UnknownRecord,
  stored: UnknownRecord,
): Record<Name, Value> {
  const merged = {} as Record<Name, Value>;
  for (const name of names) merged[name] = rule(sent[name], stored[name]);
  return merged;
}

const larger: Rule<number> = (sent, stored) => Math.max(sanitizeNumber(sent), sanitizeNumber(stored));
const ids = section(accountIds);
const progress = section(mergeAccountProgress);
/** When the list is full, the entries earned first are kept. */
const won = section((stored, sent) => distinctTexts([stored, sent]).slice(0, MOST_WON));
const asSent = section((_, sent) => sent ?? null);
const objectAsSent = section((_, sent) => recordOf(sent));
const records = section(mergeAccountRecords);
const history = section(mergeAccountHistory);
const days = section((stored, sent) => accountIds(stored, sent).sort().slice(-90));
const collectionProgress = section(mergeAccountCollectionProgress);
/** Null until a device has sent one. */
const lifetime = section((stored, sent) => (isStorageRecord(sent) ? joinLifetimes(stored, sent) : (stored ?? null)));
const freezeClaims = section(mergeAccountFreezeClaims);
const claimedChests = section((stored, sent) => distinctTexts([stored, sent]).slice(-500));
const teacherChallenge = section((_, sent) =>
  typeof sent === "object" && sent !== null ? sanitizeTeacherChallenge(sent) : null,
);

/** Undefined when no number was sent or stored. */
function volume(sent: unknown, stored: unknown): number | undefined {
  const value = either(sent, stored);
  return typeof value === "number" ? Math.min(Math.max(value, 0), 1) : undefined;
}

const ICON_PACKS: readonly unknown[] = ["kids", "teens", "adults"];
const iconPack: Rule = (sent, stored) => [sent, stored].find((pack) => ICON_PACKS.includes(pack)) ?? "kids";

/** Streak and freezes can get smaller, so the values of the device that played last count. */
function mergeStreak(sent: UnknownRecord, stored: UnknownRecord, now: number) {
  const today = getDayKey(now);
  const dateOf = (value: unknown) => {
    const date = sanitizeText(value);
    // The date may be one day ahead, in a time zone where tomorrow has begun. A later one comes from a wrong clock, and
    // would keep newer streaks out until that day.
    return date <= today ? date : [date, getDayKey(now + DAY_MS)].sort()[0]!;
  };
  const numberOf = (name: "streakDays" | "streakFreezes", side: UnknownRecord) =>
    Math.max(sanitizeNumber(either(side[name], stored[name])), 0);

  const [sentDate, storedDate] = [
    dateOf(either(sent.lastPlayedDate, stored.lastPlayedDate)),
    dateOf(stored.lastPlayedDate),
  ];
  const latest = sentDate >= storedDate ? sent : stored;
  const streak = {
    days: numberOf("streakDays", latest),
    freezes: numberOf("streakFreezes", latest),
    date: latest === sent ? sentDate : storedDate,
  };
  // A device whose clock is ahead considers every streak broken, so its value is not trusted alone.
  const isAhead = sanitizeText(sent.lastPlayedDate) > sentDate;
  if (sentDate !== storedDate && !isAhead) return streak;
  // A streak can only break on a new day. On the same day, the device with the smaller number has missed earlier days.
  streak.days = Math.max(streak.days, numberOf("streakDays", stored));
  // Without a new claim the number of freezes can only fall. A device that is behind must not bring back a spent one.
  if (Array.isArray(sent.streakFreezeClaims) && Array.isArray(stored.streakFreezeClaims)) {
    const known = mergeAccountFreezeClaims(stored.streakFreezeClaims);
    if (mergeAccountFreezeClaims(known, sent.streakFreezeClaims).length === known.length)
      streak.freezes = Math.min(streak.freezes, numberOf("streakFreezes", stored));
  }
  return streak;
}

/** The tiers belong to one day, whose date is in the daily rewards of the same side. */
function mergeChestTiers(sent: unknown, stored: unknown, sentDate: unknown, storedDate: unknown): UnknownRecord {
  const [after, before] = [sanitizeText(sentDate), sanitizeText(storedDate)];
  if (after === before) return mergeAccountProgress(stored, sent);
  return recordOf(after > before && isStorageRecord(sent) ? sent : stored);
}

function mergePendingChests(sent: unknown, stored: unknown, claimed: unknown): UnknownRecord[] {
  const chests = listsOf(stored, sent).filter(isStorageRecord);
  const byId = new Map(chests.filter(({ id }) => typeof id === "string").map((chest) => [chest.id, chest]));
  // Claimed chests are removed before the list is cut, or they would push out chests that are still to be opened.
  for (const id of listsOf(claimed)) byId.delete(id);
  return [...byId.values()].slice(-50);
}

/** `ledger`: the account's ledger with the events of this synchronisation. `xpLedger`: the part that the device gets. */
export function buildSyncedProfile(
  server: ServerContext,
  playerId: string,
  stored: SyncedProfile,
  sent: UnknownRecord,
  { ledger, xpLedger }: Pick<AccountExperience, "ledger" | "xpLedger"> = {},
): SyncedProfile {
  const now = server.now();
  const academy = mergeAcademyRoom(
    server,
    playerId,
    { record: stored.academyRoom, run: stored.academyRun },
    { record: sent.academyRoom, run: sent.academyRun },
  );
  const forge = mergeForge(
    playerId,
    { record: stored.forge, run: stored.forgeRun },
    { record: sent.forge, run: sent.forgeRun },
  );
  const streak = mergeStreak(sent, stored, now);
  const storedRewards = reachedRewards(stored.dailyRewards, now);
  const sentRewards = sent.dailyRewards === undefined ? storedRewards : reachedRewards(sent.dailyRewards, now);
  const claimedLearningChests = claimedChests(sent.claimedLearningChests, stored.claimedLearningChests);
  return {
    classe: text(sent.classe, stored.classe),
    teacherChallenge: teacherChallenge(sent.teacherChallenge, stored.teacherChallenge),
    xp: ledger?.xp ?? larger(sent.xp, stored.xp),
    xpLedger: xpLedger && { ...xpLedger, ackedIds: [] },
    streakDays: streak.days,
    bestStreak: larger(sent.bestStreak, stored.bestStreak),
    streakFreezes: streak.freezes,
    lastPlayedDate: streak.date,
    badges: won(sent.badges, stored.badges),
    level: xpLedger
      ? ExperienceLedger.levelForXp(xpLedger.confirmedXp)
      : Math.max(sanitizeNumber(sent.level, 1), sanitizeNumber(stored.level, 1)),
    storyProgress: progress(sent.storyProgress, stored.storyProgress),
    unlockedAvatarIds: won(sent.unlockedAvatarIds, stored.unlockedAvatarIds),
    unlockedBackgroundIds: won(sent.unlockedBackgroundIds, stored.unlockedBackgroundIds),
    records: records(sent.records, stored.records),
    volume: volume(sent.volume, stored.volume),
    musicVolume: volume(sent.musicVolume, stored.musicVolume),
    chestTiersEarned: mergeChestTiers(
      sent.chestTiersEarned,
      stored.chestTiersEarned,
      sentRewards.chestTiersEarnedDate,
      storedRewards.chestTiersEarnedDate,
    ),
    lastRewardLevel: sanitizeNumber(either(sent.lastRewardLevel, stored.lastRewardLevel), 1),
    historique: history(sent.historique, stored.historique),
    activityDays: days(sent.activityDays, stored.activityDays),
    collections: progress(sent.collections, stored.collections),
    totalParties: larger(sent.totalParties, stored.totalParties),
    totalQuestions: larger(sent.totalQuestions, stored.totalQuestions),
    totalCorrect: larger(sent.totalCorrect, stored.totalCorrect),
    meilleurCombo: larger(sent.meilleurCombo, stored.meilleurCombo),
    weeklyChallengesCompleted: larger(sent.weeklyChallengesCompleted, stored.weeklyChallengesCompleted),
    collectionProgress: collectionProgress(sent.collectionProgress, stored.collectionProgress),
    lifetime: lifetime(sent.lifetime, stored.lifetime),
    streakFreezeClaims: freezeClaims(sent.streakFreezeClaims, stored.streakFreezeClaims),
    unlockedTitles: won(sent.unlockedTitles, stored.unlockedTitles),
    unlockedEffects: won(sent.unlockedEffects, stored.unlockedEffects),
    unlockedChestAvatars: won(sent.unlockedChestAvatars, stored.unlockedChestAvatars),
    unlockedChestBgs: won(sent.unlockedChestBgs, stored.unlockedChestBgs),
    cards: section((before, after) => mergeCardsCollections(before, after, now))(sent.cards, stored.cards),
    // The latest one counts, also when it is less strict: a parent must be able to lift a block.
    parentControl: objectAsSent(sent.parentControl, stored.parentControl),
    sudokuRun: asSent(sent.sudokuRun, stored.sudokuRun),
    forge: forge.record,
    forgeRun: forge.run,
    academyRoom: academy.record,
    academyRun: academy.run,
    dailyPractice: asSent(sent.dailyPractice, stored.dailyPractice),
    activityTutorials: progress(sent.activityTutorials, stored.activityTutorials),
    learningReceipts: ids(sent.learningReceipts, stored.learningReceipts),
    towerPracticeCheckpointByLevel: objectAsSent(
      sent.towerPracticeCheckpointByLevel,
      stored.towerPracticeCheckpointByLevel,
    ),
    claimedLearningChests,
    pendingLearningChests: mergePendingChests(
      either(sent.pendingLearningChests, stored.pendingLearningChests),
      stored.pendingLearningChests,
      claimedLearningChests,
    ),
    ascensionPracticeBest: progress(sent.ascensionPracticeBest, stored.ascensionPracticeBest),
    dailyRewards: confirmedExperienceRewards(storedRewards, sentRewards, now, ledger),
    syncedAt: new Date(now).toISOString(),
    // At the end, because V8 adds fields slowly after a spread: the whole merge took eight times as long.
    ...mergeEach(TEXTS, text, sent, stored),
    ...mergeEach(FLAGS, flag, sent, stored),
    iconPack: iconPack(sent.iconPack, stored.iconPack),
  } satisfies Record<AccountField | "syncedAt", unknown>;
}

type ToldStats =
  | "xp"
  | "level"
  | "streakDays"
  | "bestStreak"
  | "streakFreezes"
  | "totalParties"
  | "totalQuestions"
  | "totalCorrect"
  | "meilleurCombo";

/** The reply to a synchronisation. Each field that the account lacks gets a neutral value. */
export function buildSyncReply(
  profile: SyncedProfile,
  newRecoveryCode: string | null,
  xpLedger: LedgerSnapshot | undefined,
  withGames = false,
) {
  const xp = xpLedger?.confirmedXp ?? profile.xp ?? 0;
  return {
    newRecoveryCode,
    serverStats: {
      xp,
      streakDays: profile.streakDays ?? 0,
      bestStreak: profile.bestStreak ?? 0,
      streakFreezes: profile.streakFreezes ?? 0,
      totalParties: profile.totalParties ?? 0,
      totalQuestions: profile.totalQuestions ?? 0,
      totalCorrect: profile.totalCorrect ?? 0,
      meilleurCombo: profile.meilleurCombo ?? 0,
      level: xpLedger ? ExperienceLedger.levelForXp(xp) : (profile.level ?? 1),
    } satisfies Record<ToldStats, unknown>,
    serverProfile: {
      ...(withGames && { historique: profile.historique ?? [], records: profile.records ?? {} }),
      xpLedger,
      // Empty names and classes are left out, so that they do not replace those of the device.
      onlinePseudo: profile.onlinePseudo || undefined,
      studentName:
        profile.studentName === PROFILE_FIELDS.studentName.usual ? undefined : profile.studentName || undefined,
      school: profile.school || undefined,
      defaultLevel: profile.defaultLevel || undefined,
      teacherClassLevel: profile.teacherClassLevel || undefined,
      avatarId: profile.avatarId ?? "",
      backgroundId: profile.backgroundId ?? "",
      activeTitle: profile.activeTitle ?? "",
      activeEffect: profile.activeEffect ?? "",
      teacherName: profile.teacherName ?? "",
      familyLabel: profile.familyLabel ?? "",
      unlockedAvatarIds: profile.unlockedAvatarIds ?? [],
      unlockedBackgroundIds: profile.unlockedBackgroundIds ?? [],
      unlockedTitles: profile.unlockedTitles ?? [],
      unlockedEffects: profile.unlockedEffects ?? [],
      unlockedChestAvatars: profile.unlockedChestAvatars ?? [],
      unlockedChestBgs: profile.unlockedChestBgs ?? [],
      badges: profile.badges ?? [],
      activityDays: profile.activityDays ?? [],
      pendingLearningChests: profile.pendingLearningChests ?? [],
      claimedLearningChests: profile.claimedLearningChests ?? [],
      learningReceipts: profile.learningReceipts ?? [],
      streakFreezeClaims: profile.streakFreezeClaims ?? [],
      darkMode: profile.darkMode ?? false,
      isFamilyParent: profile.isFamilyParent ?? false,
      storyProgress: profile.storyProgress ?? {},
      collections: profile.collections ?? {},
      chestTiersEarned: profile.chestTiersEarned ?? {},
      parentControl: profile.parentControl ?? {},
      activityTutorials: profile.activityTutorials ?? {},
      towerPracticeCheckpointByLevel: profile.towerPracticeCheckpointByLevel ?? {},
      ascensionPracticeBest: profile.ascensionPracticeBest ?? {},
      dailyRewards: profile.dailyRewards ?? {},
      cards: profile.cards ?? null,
      syncedAt: profile.syncedAt ?? null,
      sudokuRun: profile.sudokuRun ?? null,
      dailyPractice: profile.dailyPractice ?? null,
      lastRewardLevel: profile.lastRewardLevel ?? 1,
      iconPack: profile.iconPack ?? "kids",
      collectionProgress: profile.collectionProgress ?? mergeAccountCollectionProgress(),
      lifetime: profile.lifetime ?? null,
      // Missing when the account has no such record. A run of null means that it has ended.
      forge: profile.forge,
      forgeRun: profile.forgeRun,
      academyRoom: profile.academyRoom,
      academyRun: profile.academyRun,
    } satisfies Record<Exclude<ToldField, ToldStats | "historique" | "records"> | "syncedAt", unknown>,
  };
}

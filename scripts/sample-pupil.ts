// Sample data for measuring the room server: the complete snapshot that a pupil's device sends.

const many = <Item>(count: number, make: (n: number) => Item) => Array.from({ length: count }, (_, n) => make(n));

/** A placeholder for the time of the last game, which changes with every request. */
const LAST_GAME = "2026-12-31T08:00:00.000Z";

/** The snapshot of a pupil who has played `games` games. */
export function pupil(connection: number, games: number) {
  const playerId = `player_${connection}`;
  // Games are one day apart, the oldest first: with 3 games, day(0) is two days before LAST_GAME.
  // The last one gives exactly the text of LAST_GAME, so replacing the placeholder reaches it too.
  const day = (n: number) => new Date(Date.parse(LAST_GAME) - (games - 1 - n) * 86_400_000).toISOString();
  const game = (n: number) => ({
    ...{ date: day(n), niveau: "cm1", operation: "addition", style: "normal", score: 90 + n, correctes: 18, total: 20 },
    ...{ meilleurCombo: 7, tempsMoyen: 2.4, reponsesRapides: 11, rewardId: `game:${n}` },
  });
  // One calendar day per game, without the time. With no games the list is empty and `days.at(-1)`
  // is undefined, a field that JSON leaves out.
  const days = many(games, (n) => day(n).slice(0, 10));
  // Never makes more entries than games were played: `records` has 3 entries after 3 games and
  // stays at 12 from the twelfth on. For long histories, only the lists that follow `games`
  // directly still grow.
  const objectOf = <Item>(count: number, name: string, make: (n: number) => Item) =>
    Object.fromEntries(many(Math.min(count, games), (n) => [name + n, make(n)]));
  // The 40 points of the last game are not in `xp` but in the event of `xpLedger`: 5 games give
  // 160 here and 40 there. Below one game, `xp` would be negative.
  const total = { totalParties: games, totalQuestions: 20 * games, totalCorrect: 18 * games, xp: 40 * (games - 1) };
  // The spread groups merge into one flat object, so a key repeated in a later group would replace
  // the earlier value. `badges` holds half as many entries as games, rounded down: 5 games give 2.
  const profileData = {
    ...{ studentName: "Léa", onlinePseudo: `Joueur${connection}`, nationality: "FR", school: "École Jules Ferry" },
    ...{ classe: "cm1", className: "", teacherName: "", familyLabel: "", isFamilyParent: false, gender: "", age: "9" },
    ...{ classChallengeOptIn: false, teacherChallenge: null, level: 3, iconPack: "kids", lang: "fr" },
    ...{ avatarId: "fox", backgroundId: "", activeTitle: "", activeEffect: "", colorblindMode: "", darkMode: false },
    ...{ volume: 0.7, musicVolume: 0.3, mascotHidden: false, preferredMode: "solo", activeMode: "solo" },
    ...{ activeRole: "student", userType: "", defaultLevel: "cm1", teacherClassLevel: "", onboardingCompleted: true },
    ...{
      rgpdConsent: true,
      rgpdConsentDate: LAST_GAME.slice(0, 10),
      schoolWarConsent: false,
      schoolWarConsentDate: "",
    },
    ...{ sudokuRun: null, dailyPractice: null, lastRewardLevel: 3, weeklyChallengesCompleted: 0, ...total },
    ...{ streakDays: 3, bestStreak: 5, streakFreezes: 0, lastPlayedDate: days.at(-1), activityDays: days },
    ...{ streakFreezeClaims: [], learningReceipts: [], pendingLearningChests: [], claimedLearningChests: [] },
    ...{ unlockedAvatarIds: ["fox", "owl"], unlockedBackgroundIds: [], unlockedTitles: [], unlockedEffects: [] },
    ...{
      unlockedChestAvatars: [],
      unlockedChestBgs: [],
      activityTutorials: { forge: true },
      ascensionPracticeBest: {},
    },
    ...{ towerPracticeCheckpointByLevel: {}, chestTiersEarned: { cm1_addition: 2 }, collectionProgress: null },
    parentControl: { parentPinHash: "", parentTimeLimit: 0, parentBlockOnline: false },
    xpLedger: { schema: 1, ownerId: playerId, baseXp: 0, epoch: "", events: [{ id: `game:${LAST_GAME}`, delta: 40 }] },
    historique: many(games, game),
    badges: many(games >> 1, (n) => `badge_${n}`),
    records: objectOf(12, "cm1_addition_", game),
    collections: objectOf(8, "collection_", (n) => ({ count: n, tier: 1 })),
    storyProgress: objectOf(4, "world", () => ({ stages: many(8, (stage) => `s${stage}`), stars: 2 })),
    cards: {
      ...{ collection: objectOf(30, "1", () => 1), acquiredAt: objectOf(30, "1", day) },
      ...{ usedCodes: [], sentTransfers: [], dailyQuota: null },
    },
    dailyRewards: {
      lastDailyRewardDate: days.at(-1),
      dailyLoginDay: 3,
      dailyChestDate: days.at(-1),
      dailyChestCount: 1,
    },
  };
  // `playerId` must equal the `ownerId` of the ledger, and `playerName` repeats `onlinePseudo`.
  // All of them come from `connection`, so each connection number gives another player.
  return { playerId, accountToken: `token_${connection}`, playerName: `Joueur${connection}`, profileData };
}

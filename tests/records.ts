// The stored records of five players, as `tallyfox_data` contains them, for tests, pictures and measurements.

import { getOperationsForLevel } from "../app/core/catalogue/tables.ts";
import { toLocalDateString } from "../app/core/record/ids-dates.ts";
import type { BadgeAward, GameRecord, RecordEntry } from "../app/core/record/saved-data-types.ts";
import { CARD_DEFS } from "../app/game/cards/card-catalog.ts";
import { BADGE_DEFS } from "../app/game/rewards/badge-catalog.ts";

/** A Tuesday afternoon, after school. */
export const NOW = new Date("2026-03-10T16:30:00");

const HOUR = 3_600_000;

interface Player {
  name: string;
  userType: "eleve" | "enseignant" | "parent" | "adulte";
  level: string;
  avatarId: string;
  settings?: Record<string, unknown>;
  profile?: Record<string, unknown>;
}

/** A player who has just completed the first screens. */
const player = (now: Date, { name, userType, level, avatarId, settings, profile }: Player) => ({
  profile: {
    studentName: name,
    avatarId,
    teacherClassLevel: level,
    gender: "F",
    playerId: `player_${name.toLowerCase().replace(/\W/g, "").padEnd(12, "0")}`,
    accountToken: "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKL",
    recoveryCode: "ABCD2345",
    isTeacherHost: userType === "enseignant",
    isFamilyParent: userType === "parent",
    ...profile,
  },
  settings: {
    lang: "fr",
    langChosen: true,
    rgpdConsent: true,
    onboardingCompleted: true,
    userType,
    defaultLevel: level,
    offlineMode: true,
    darkMode: true,
    // Today's reward was already taken. Otherwise it would cover every home screen.
    lastDailyRewardDate: toLocalDateString(now),
    ...settings,
  },
});

/** The same games every time, with enough variety to look real. */
function games(count: number, levels: readonly string[], end: number, hoursBetween: number): GameRecord[] {
  const styles = ["calme", "normal", "endurant", "vies", "normal", "expert", "contre_montre"];
  return Array.from({ length: count }, (_, i) => {
    const niveau = levels[Math.floor((i * levels.length) / count)]!;
    const operations = getOperationsForLevel(niveau);
    const total = [10, 20, 20, 30][i % 4]!;
    const correctes = Math.round(total * (0.62 + 0.38 * Math.abs(Math.sin(i * 1.7))));
    return {
      niveau,
      operation: operations[(i * 5) % operations.length]!.id,
      style: styles[i % styles.length]!,
      schoolLevelFixed: true,
      score: correctes * 6 + ((i * 13) % 40),
      correctes,
      total,
      meilleurCombo: Math.min(correctes, 3 + ((i * 7) % 15)),
      tempsMoyen: Math.round(10 * (2.4 + 3 * Math.abs(Math.cos(i)))) / 10,
      reponsesRapides: i % 6,
      viesRestantes: i % 4,
      miroirReussies: i % 2,
      bossReussies: i % 3 ? 0 : 1,
      bonusReussies: i % 2,
      negatifs: false,
      sharedRoundId: null,
      roomName: "Salle A",
      teamName: "Équipe 1",
      studentName: "Nina",
      rewardId: `classic-${i}-0123456789abcdef`,
      streakDays: 1 + (i % 9),
      classChallengeSuccess: false,
      date: new Date(end - (count - i) * hoursBetween * HOUR).toISOString(),
    };
  });
}

function played(historique: GameRecord[], now: Date, streakDays: number, xp: number) {
  const sum = (field: "correctes" | "total" | "tempsMoyen") =>
    historique.reduce((all, game) => all + Number(game[field]), 0);
  const records: Record<string, RecordEntry> = {};
  for (const { niveau, operation, style, score, correctes, total, date = "" } of historique) {
    const key = `${niveau}_${operation}_${style}`;
    if (score > (records[key]?.score ?? 0)) records[key] = { score, date, niveau, operation, style, correctes, total };
  }
  const days = [...new Set(historique.map(({ date = "" }) => toLocalDateString(date)))];
  return {
    historique,
    records,
    stats: {
      xp,
      streakDays,
      bestStreak: streakDays + 3,
      streakFreezes: 1,
      lastPlayedDate: toLocalDateString(now),
      activityDays: [...new Set([...days, toLocalDateString(now)])].slice(-90),
      totalParties: historique.length,
      totalQuestions: sum("total"),
      totalCorrectes: sum("correctes"),
      tempsMoyenTotal: sum("tempsMoyen") / historique.length,
      meilleurCombo: Math.max(...historique.map(({ meilleurCombo = 0 }) => meilleurCombo)),
    },
  };
}

const cards = (ids: readonly string[], now: Date) => ({
  collection: Object.fromEntries(ids.map((id, i) => [id, 1 + (i % 3)])),
  acquiredAt: Object.fromEntries(ids.map((id, i) => [id, new Date(now.getTime() - i * HOUR).toISOString()])),
  usedCodes: [],
  sentTransfers: [],
});

const badges = (ids: readonly string[], now: Date): BadgeAward[] =>
  ids.map((id, i) => ({ id, date: new Date(now.getTime() - i * HOUR).toISOString() }));

/** The introductions of two games were already shown. */
const seen = { sudoku: 1, fusion: 1 };

/** A sudoku with two empty cells, and a fusion expedition before its second guardian. */
function unfinished(ownerId: string) {
  const givens = [1, 2, 3, 0, 3, 4, 1, 2, 2, 0, 4, 3, 4, 3, 2, 1];
  const empty = (count: number) => Array(count).fill(null);
  return {
    sudokuRun: {
      ...{ version: 1, id: "sudoku-1773156600000-ABCDEFGHJKLM", size: 4, difficulty: "facile", niveau: "6eme", givens },
      ...{ values: givens, notes: givens.map(() => []), selected: 3, notesMode: false, history: [], assistedCells: [] },
      ...{ mistakeCells: [], hintsUsed: 0, playedMs: 42_000, completed: false, hypothesis: null },
    },
    fusionRun: {
      ...{ schema: 1, ownerId, id: "fusion:0123456789abcdef", niveau: "6eme", difficulty: "decouverte" },
      ...{ mode: "strategie", companionId: "starter", board: [12, 5, 8, 3, 20, ...empty(11)] },
      ...{ preparedTiles: Array(16).fill(false), powers: { clear: 2, replace: 1, shield: 0 }, phase: 1, phaseHits: 0 },
      ...{ hits: 3, phaseChoice: false, movesLeft: 20, lives: 5, answeredCount: 4, correctes: 4, errors: 0, score: 80 },
      ...{ combo: 3, bestStreak: 3, target: 25, playedMs: 65_000, checkpointRevision: 2, shielded: false },
      ...{ assisted: false, targetAssisted: false },
    },
  };
}

const nina = { name: "Nina", userType: "eleve", avatarId: "avatar_a01" } as const;

/** The record of each player at the given moment. */
export const RECORDS = {
  /** A pupil before the first game. */
  fresh: (now: Date = NOW) => player(now, { ...nina, level: "cm1" }),

  /** The same pupil a week later. */
  week(now: Date = NOW) {
    const base = player(now, { ...nina, level: "cm1" });
    const some = CARD_DEFS.filter((_, i) => i % 29 === 4).map(({ id }) => id);
    const first = ["premiere_partie", "style_normal_cm1", "combo_5", "streak_3", "sans_faute_10", "speed_demon"];
    return {
      ...base,
      ...played(games(12, ["cm1"], now.getTime(), 14), now, 7, 610),
      profile: {
        ...base.profile,
        cards: cards(some, now),
        gameFavorites: ["sudoku", "tables"],
        activityTutorials: seen,
      },
      badges: badges(first, now),
    };
  },

  /** Everything that one record can contain: 200 games, every card, every badge. */
  full(now: Date = NOW) {
    const base = player(now, { ...nina, level: "6eme" });
    const all = CARD_DEFS.map(({ id }) => id);
    return {
      ...base,
      ...played(games(200, ["ce2", "cm1", "cm2", "6eme"], now.getTime(), 9), now, 41, 9_140),
      profile: {
        ...base.profile,
        ...unfinished(base.profile.playerId),
        cards: cards(all, now),
        gameFavorites: ["classic", "story", "sudoku"],
        activityTutorials: seen,
      },
      badges: badges(
        BADGE_DEFS.map(({ id }) => id),
        now,
      ),
    };
  },

  teacher: (now: Date = NOW) =>
    player(now, {
      name: "Mme Morel",
      userType: "enseignant",
      level: "cm1",
      avatarId: "avatar_f02",
      profile: { className: "CM1 A", school: "École des Tilleuls" },
      settings: { activeMode: "teacher", activeRole: "teacher" },
    }),

  parent: (now: Date = NOW) =>
    player(now, { name: "Karim", userType: "parent", level: "6eme", avatarId: "avatar_h02" }),
} satisfies Record<string, (now?: Date) => object>;

export type RecordName = keyof typeof RECORDS;

// Repeating goals: a daily challenge, a weekly challenge and three daily objectives. The daily ones change at midnight UTC, the
// weekly one on Monday in local time.

import { successOf } from "../../core/catalogue/flawless.ts";
import { creditStoredBonus, getLevelInfo } from "../../core/catalogue/levels.ts";
import { getOperationsForLevel, type Operation, type OperationDef } from "../../core/catalogue/tables.ts";
import { DAY_MS } from "../../core/durations.ts";
import {
  getIsoWeekNumber,
  getIsoWeekYear,
  getTodayKey,
  getWeekMondayKey,
  toLocalDateString,
} from "../../core/record/ids-dates.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";

/**
 * `label` and `desc` are shown to the player, and `getChallengeUiPresentation` uses the French
 * text to find the translation. A changed text therefore needs its translation changed too.
 */
interface DailyChallengeDef {
  id: string;
  label: string;
  desc: string;
  /** Whether this game completes the challenge. */
  check: (game: GameRecord) => boolean;
}

interface WeeklyChallengeDef {
  id: string;
  label: string;
  desc: string;
  icon: string;
  /** The challenge is only for players whose school level has this operation. */
  operation?: Operation;
  /**
   * In the unit that `check` returns: games, quick answers, operations, combo or points.
   */
  target: number;
  /** The progress made with the games of the week. */
  check: (games: readonly GameRecord[]) => number;
  xpReward: number;
}

/** The bonus for the objectives grows up to this level. Without a limit, it would soon be most of what a player earns. */
const LAST_RAISE = 50;

/** The function `check` is removed, because challenges are stored with the record. */
export type DailyChallengeView = Omit<DailyChallengeDef, "check"> & { dateKey: string; completed: boolean };

/**
 * `current` and `progressPct` stop at the target and at 100, while `completed` is decided from the
 * uncapped progress. `weekKey` marks the week as rewarded, and `mondayKey` identifies the bonus
 * when it is credited.
 */
export type WeeklyChallengeView = Omit<WeeklyChallengeDef, "check"> & {
  weekKey: string;
  mondayKey: string;
  current: number;
  completed: boolean;
  progressPct: number;
  /** Includes today. */
  daysLeft: number;
};

/**
 * `completed` is not decided separately: it is true exactly when `current` equals `target`.
 */
interface DailyObjective {
  id: "daily_games" | "daily_accuracy" | "daily_op";
  label: string;
  icon: string;
  target: number;
  current: number;
  completed: boolean;
  xpReward: number;
}

/**
 * The date selects an entry by its index, so adding, removing or moving one changes the challenge
 * of the current day, even for players who are halfway through it.
 */
export const DAILY_CHALLENGES: readonly DailyChallengeDef[] = [
  {
    id: "score_20",
    label: "Marquer 20 points",
    desc: "Atteindre au moins 20 points dans une partie",
    check: ({ score }) => score >= 20,
  },
  {
    id: "combo_5_daily",
    label: "Faire un combo x5",
    desc: "Réussir une série de 5 bonnes réponses",
    check: ({ meilleurCombo = 0 }) => meilleurCombo >= 5,
  },
  {
    id: "speed_5",
    label: "Jouer vite",
    desc: "Répondre 5 fois en moins de 2 secondes",
    check: ({ reponsesRapides = 0 }) => reponsesRapides >= 5,
  },
  {
    id: "mirror_1",
    label: "Réussir une question miroir",
    desc: "Répondre juste à une « question miroir », qui apparaît par surprise pendant une partie",
    // A missing value becomes NaN, which fails the comparison, so the challenge stays open.
    check: ({ miroirReussies }) => Number(miroirReussies) >= 1,
  },
  {
    id: "accuracy_80",
    label: "Atteindre 80%",
    desc: "Réussir au moins 80% d'une partie",
    check: (game) => successOf(game) >= 0.8,
  },
];

/**
 * Takes the operation first and returns the `check` function for the table below.
 */
const gamesOf = (operation: string) => (games: readonly GameRecord[]) =>
  games.filter((game) => game.operation === operation).length;

/**
 * Missing or unreadable values count as 0. Without that, one old game could turn the sum of the
 * whole week into NaN.
 */
const sumOf = (field: "reponsesRapides" | "meilleurCombo" | "score") => (games: readonly GameRecord[]) =>
  games.reduce((sum, game) => sum + (Number(game[field]) || 0), 0);

/**
 * Named because `getWeeklyChallenge` treats this challenge differently: it also counts games that
 * are excluded from the others.
 */
const ENDURANCE = "semaine_endurance";

/**
 * As with the daily challenges, the order decides which one a week gets.
 */
export const WEEKLY_CHALLENGES: readonly WeeklyChallengeDef[] = [
  {
    id: "semaine_tables",
    label: "Semaine des tables",
    desc: "Joue 10 parties de multiplication cette semaine",
    icon: "✖️",
    operation: "multiplication",
    target: 10,
    check: gamesOf("multiplication"),
    xpReward: 80,
  },
  {
    id: "semaine_fractions",
    label: "Semaine des fractions",
    desc: "Joue 8 parties de fractions cette semaine",
    icon: "½",
    operation: "fraction",
    target: 8,
    check: gamesOf("fraction"),
    xpReward: 100,
  },
  {
    id: "semaine_vitesse",
    label: "Marathon vitesse",
    desc: "Cumule 30 réponses rapides (<2s) cette semaine",
    icon: "⚡",
    target: 30,
    check: sumOf("reponsesRapides"),
    xpReward: 90,
  },
  {
    id: "semaine_precision",
    label: "Semaine de précision",
    desc: "Fais 5 parties avec 90%+ de réussite",
    icon: "🎯",
    target: 5,
    // The minimum of ten questions keeps very short games out: 9 of 10 counts, 9 of 9 does not.
    check: (games) => games.filter((game) => game.total >= 10 && successOf(game) >= 0.9).length,
    xpReward: 100,
  },
  {
    id: ENDURANCE,
    label: "Semaine endurance",
    desc: "Joue 15 parties cette semaine (n'importe quel mode)",
    icon: "💪",
    target: 15,
    check: (games) => games.length,
    xpReward: 70,
  },
  {
    id: "semaine_explorer",
    label: "Explorateur",
    desc: "Joue avec 5 opérations différentes cette semaine",
    icon: "🌍",
    target: 5,
    // The set counts each operation once, and games without an operation are dropped first, so
    // that they do not count as one more.
    check: (games) => new Set(games.map(({ operation }) => operation).filter(Boolean)).size,
    xpReward: 80,
  },
  {
    id: "semaine_combo",
    label: "Semaine combo",
    desc: "Cumule 50 de combo max sur la semaine",
    icon: "🔥",
    target: 50,
    check: sumOf("meilleurCombo"),
    xpReward: 90,
  },
  {
    id: "semaine_division",
    label: "Semaine des divisions",
    desc: "Joue 8 parties de division cette semaine",
    icon: "➗",
    operation: "division",
    target: 8,
    check: gamesOf("division"),
    xpReward: 80,
  },
  {
    id: "semaine_soustraction",
    label: "Semaine soustractions",
    desc: "Joue 10 parties de soustraction cette semaine",
    icon: "➖",
    operation: "soustraction",
    target: 10,
    check: gamesOf("soustraction"),
    xpReward: 80,
  },
  {
    id: "semaine_score",
    label: "Chasseur de points",
    desc: "Cumule 500 points sur la semaine",
    icon: "🏆",
    target: 500,
    check: sumOf("score"),
    xpReward: 100,
  },
];

/**
 * Games without this field count; only an explicit `false` excludes one.
 */
const countsForChallenges = (game: GameRecord) => game.allowChallengeProgress !== false;
/**
 * The first ten characters of an ISO date are its UTC day. A game without a date gives an empty
 * text and matches no day.
 */
const dayOf = ({ date }: GameRecord) => String(date ?? "").slice(0, 10);

/** The operations of the player's school level. */
const getLearningAllowedOperations = ({ settings, profile }: SavedData): OperationDef[] =>
  getOperationsForLevel(settings.defaultLevel || profile.teacherClassLevel);

/**
 * Adds year, month and day and takes the remainder: 2026 + 12 + 24 = 2062, and 2062 % 5 = 2 gives
 * "speed_5". No data of the player enters the choice, so it is the same for everybody.
 */
export function getDailyChallenge(record: SavedData = loadData()): DailyChallengeView {
  const dateKey = getTodayKey();
  const sum = dateKey.split("-").reduce((all, part) => all + Number(part), 0);
  const { check, ...challenge } = DAILY_CHALLENGES[sum % DAILY_CHALLENGES.length]!;
  // The stored marker is enough on its own, because the game that earned the reward can have left
  // the history.
  const completed =
    record.settings._dailyChallengeAwarded === dateKey ||
    record.historique.some((game) => countsForChallenges(game) && dayOf(game) === dateKey && check(game));
  return { ...challenge, dateKey, completed };
}

/**
 * Challenges for operations outside the school level are removed before the remainder is taken.
 * Two levels can therefore have different challenges in the same week, and changing the level can
 * change the challenge.
 */
export function getWeeklyChallenge(record: SavedData = loadData()): WeeklyChallengeView {
  const now = new Date();
  // Week and year must both follow the ISO rule: 1 January 2027 still belongs to week 53 of 2026.
  const [week, year] = [getIsoWeekNumber(now), getIsoWeekYear(now)];
  const allowed = new Set(getLearningAllowedOperations(record).map(({ id }) => id));
  const eligible = WEEKLY_CHALLENGES.filter(({ operation }) => !operation || allowed.has(operation));
  const { check, ...challenge } = eligible[(week + year) % eligible.length]!;

  const mondayKey = getWeekMondayKey(now);
  // Dates are compared as text, which works because the year comes first. A game without a date is
  // treated as one of 1970 and falls out.
  const games = record.historique.filter(
    (game) =>
      toLocalDateString(game.date ?? 0) >= mondayKey && (challenge.id === ENDURANCE || countsForChallenges(game)),
  );
  const reached = check(games);
  // `getDay` starts with Sunday as 0, so the shift makes Monday 0. A Thursday gives 7 - 3 = 4 days
  // left, a Sunday 7 - 6 = 1.
  return {
    ...challenge,
    weekKey: `${year}-W${String(week).padStart(2, "0")}`,
    mondayKey,
    current: Math.min(reached, challenge.target),
    completed: reached >= challenge.target,
    progressPct: Math.min(Math.round((reached / challenge.target) * 100), 100),
    daysLeft: 7 - ((now.getDay() + 6) % 7),
  };
}

/** Adds the experience for a completed weekly challenge. The caller saves the record. */
export function awardWeeklyChallengeXp(record: SavedData): number {
  const { completed, weekKey, mondayKey, xpReward } = getWeeklyChallenge(record);
  if (!completed || record.settings._weeklyAwarded === weekKey) return 0;
  record.settings._weeklyAwarded = weekKey;
  // The id contains the Monday, so the same week cannot be credited twice, even if the marker in
  // the settings is lost. The counter below rises only when something was credited.
  const credited = creditStoredBonus(record, xpReward, `weekly-challenge:${mondayKey}`);
  if (credited > 0) record.stats.weeklyChallengesCompleted = (record.stats.weeklyChallengesCompleted ?? 0) + 1;
  return credited;
}

/** The operation changes every day. It is the same on all devices with the same school level. */
function operationOfTheDay(dateKey: string, record: SavedData): Pick<OperationDef, "id" | "label"> {
  // Counts the days since 1970 and takes the remainder, so neighbouring days get different
  // operations if there are at least two. An empty list gives the index NaN, and the fallback is
  // used.
  const candidates = getLearningAllowedOperations(record).filter(({ id }) => id !== "melange");
  return (
    candidates[Math.floor(Date.parse(dateKey) / DAY_MS) % candidates.length] ?? {
      id: "multiplication",
      label: "Multiplication",
    }
  );
}

/** Whether the bonus for the three objectives of today was already given. */
export const areObjectivesPaid = ({ settings }: SavedData): boolean => settings._dailyObjAwarded === getTodayKey();

/**
 * Derives the objectives afresh from today's games and the player's level; only the marker of the
 * paid bonus is stored. A rise in level during the day can thus raise what is asked.
 */
export function getDailyObjectives(record: SavedData): DailyObjective[] {
  const dateKey = getTodayKey();
  const isPaid = areObjectivesPaid(record);
  const today = record.historique.filter((game) => dayOf(game) === dateKey);
  const { level } = getLevelInfo(record.stats.xp);
  // The number of games is taken from `today`, but accuracy and the operation use this smaller
  // list.
  const counted = today.filter(countsForChallenges);
  const right = counted.reduce((sum, { correctes }) => sum + (Number(correctes) || 0), 0);
  const asked = counted.reduce((sum, game) => sum + (Number(game.total) || 0), 0);

  const gamesAsked = level >= 15 ? 5 : level >= 8 ? 4 : 3;
  const accuracyAsked = level >= 20 ? 90 : level >= 10 ? 85 : 80;
  // The answers of the day are added up before dividing, so long games weigh more. Rounding helps
  // the player: 11 of 13 is 84.6 per cent and reaches 85. With no answers the objective stays
  // open.
  const accurate = asked > 0 && Math.round((right / asked) * 100) >= accuracyAsked;
  const operation = operationOfTheDay(dateKey, record);
  const played = counted.some((game) => game.operation === operation.id);
  // The base grows by 5 every five levels. Level 12 gives 10 + 5 * 2 = 20, and 5 more for
  // accuracy.
  const xpReward = 10 + 5 * Math.floor(Math.min(level, LAST_RAISE) / 5);

  const objectives: Omit<DailyObjective, "completed">[] = [
    {
      id: "daily_games",
      label: `Fais ${gamesAsked} parties aujourd’hui`,
      icon: "🎮",
      target: gamesAsked,
      current: Math.min(today.length, gamesAsked),
      xpReward,
    },
    {
      id: "daily_accuracy",
      label: `Obtiens ${accuracyAsked}%+ de réussite`,
      icon: "🎯",
      target: 1,
      current: accurate ? 1 : 0,
      xpReward: xpReward + 5,
    },
    {
      id: "daily_op",
      label: `Essaie le mode ${operation.label}`,
      icon: "🔀",
      target: 1,
      current: played ? 1 : 0,
      xpReward,
    },
  ];
  // After the bonus was given, a later game cannot undo a completed objective.
  return objectives.map((objective) => {
    const current = isPaid ? objective.target : objective.current;
    return { ...objective, current, completed: current === objective.target };
  });
}

/** Adds the experience for the three objectives once all are completed. The caller saves the record. */
export function awardDailyObjectivesXp(record: SavedData): number {
  if (areObjectivesPaid(record)) return 0;
  const dateKey = getTodayKey();
  const objectives = getDailyObjectives(record);
  if (!objectives.every(({ completed }) => completed)) return 0;
  // Must come after `getDailyObjectives`: with the marker set, that function reports all three as
  // completed, and the bonus would be given without playing.
  record.settings._dailyObjAwarded = dateKey;
  const reward = objectives.reduce((sum, { xpReward }) => sum + xpReward, 0);
  return creditStoredBonus(record, reward, `daily-objectives:${dateKey}`);
}

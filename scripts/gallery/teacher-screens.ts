// The teacher's screens, with a simulated class.

import { loadData, saveData } from "../../app/core/record/storage.ts";
import { menuHubClassroom } from "../../app/home/pages/class-page.ts";
import { menuEvaluationPeriode } from "../../app/online/teacher/assessment-screen.ts";
import { chargerBataillesEleve } from "../../app/online/teacher/battles/battle-banner.ts";
import { menuHistoriqueBatailles } from "../../app/online/teacher/battles/battle-history.ts";
import { menuBatailleDeClasses, voirRapportBataille } from "../../app/online/teacher/battles/battles-screen.ts";
import { menuDetailClasse } from "../../app/online/teacher/class-screen.ts";
import { menuCreerClasse, menuMesClasses } from "../../app/online/teacher/classes-screen.ts";
import { showHelpCode } from "../../app/online/teacher/help-code.ts";
import { menuCreerDevoir } from "../../app/online/teacher/homework-form.ts";
import { menuDevoirsClasse } from "../../app/online/teacher/homework-list.ts";
import { voirResultatsDevoir } from "../../app/online/teacher/homework-results.ts";
import { menuCreerDevoirEleve } from "../../app/online/teacher/personal-homework.ts";
import { menuProgressEleve } from "../../app/online/teacher/progress-screen.ts";
import { menuAssocierNoms } from "../../app/online/teacher/real-names-screen.ts";
import { menuRevisionNiveau, menuRevisionProgramme } from "../../app/online/teacher/revision-screens.ts";
import type { Owner } from "./owner.ts";

/**
 * The position in this list is the pupil's number everywhere: "pupil4" is Jade, at index 4. The
 * pupil homework screen below repeats that pair by hand, so a new order here must be followed
 * there.
 */
const NAMES =
  "Zoé Adam Lina Noah Jade Tom Inès Léo Mila Sacha Rose Malo Nour Gabin Alba Liam Romy Ilyes Anna Jules Lou Éden".split(
    " ",
  );
const DAY = 86_400_000;
const OPERATIONS = ["division", "multiplication", "fraction", "addition"];
/**
 * A negative number gives a moment in the future, which deadlines and the expiry of the help code
 * rely on.
 */
const ago = (days: number) => new Date(Date.now() - days * DAY).toISOString();

/**
 * All values follow from the index, so the class looks the same each time, apart from dates
 * relative to now. Indexes 6, 13 and 20 last played 15, 22 and 29 days ago, the others at most two
 * days ago.
 */
const pupil = (name: string, i: number) => ({
  ...{ playerId: `pupil${i}`, playerName: name, canHelpRecovery: i % 5 === 0, level: 2 + (i % 9), xp: 97 * i },
  lastPlayedDate: i % 7 === 6 ? ago(9 + i) : ago(i % 3),
});

/**
 * Builds the whole progress reply from the pupil's number. The rule for quiet pupils, their last
 * date, level and xp must match those in `pupil`, or the class list and the pupil's own screen
 * would contradict each other.
 */
function progress(i: number): object {
  const isQuiet = i % 7 === 6;
  // Ten games, newest first, because the days since each game grow with its index.
  const recentHistorique = Array.from({ length: 10 }, (_, game) => {
    const operation = OPERATIONS[game % OPERATIONS.length]!;
    // Every fourth pupil is weak in division, with 7 to 11 right answers of 20; all other results
    // lie between 14 and 20. For pupil 4, a division game has 7 + 4 = 11 right answers and a score
    // of 66, while game 1, a multiplication, has 14 + 13 % 7 = 20.
    const correctes = operation === "division" && i % 4 === 0 ? 7 + (i % 5) : 14 + ((i * 3 + game) % 7);
    // Quiet pupils played one game a day until 9 + i days ago. The others leave 0.3, 0.65 or 1 day
    // between games, so several games may share a date.
    const date = ago(isQuiet ? 9 + i + game : game * (0.3 + (i % 3) * 0.35));
    return { niveau: "cm1", operation, style: "normal", total: 20, correctes, score: correctes * 6, date };
  });
  // The operations repeat after four games, so the first four contain each operation once and no
  // key, such as "cm1_division_normal", occurs twice. With a longer list of operations, this slice
  // must grow too.
  const records = recentHistorique.slice(0, 4).map((game) => [`cm1_${game.operation}_normal`, game]);
  // The nine empty places of `badges` become null in JSON, so only their number carries meaning.
  return {
    ...{ studentName: NAMES[i], school: "École des Tilleuls", classe: "cm1", level: 2 + (i % 9), xp: 97 * i },
    ...{ elo: 1040, wins: 6, losses: 4, rank: 18, totalScore: 5210, gamesPlayed: 64, weeklyScore: 480 },
    ...{ streakDays: 4, bestStreak: 11, badges: Array(9), lastSyncedAt: ago(0) },
    activityDays: recentHistorique.map(({ date }) => date.slice(0, 10)),
    ...{ strongest: { opId: "addition", pct: 95 }, weakest: { opId: "division", pct: 40 } },
    played: OPERATIONS.map((operation) => ({ niveau: "cm1", operation, games: 6, total: 120, right: 92 + (i % 20) })),
    ...{ recentHistorique, games: recentHistorique, recordsByOp: Object.fromEntries(records) },
  };
}

const classOf = (id: string, className: string, names: readonly string[]) => ({
  ...{ id, className, niveau: "cm1", createdAt: ago(160), studentCount: names.length, students: names.map(pupil) },
});
/**
 * `days` counts from now to the deadline: 3 is still open, -2 ended two days ago and is expired.
 * Each homework belongs to the class "full", so none carries the id of the class "empty".
 */
const homework = (id: string, title: string, completedCount: number, days: number) => ({
  ...{ id, classId: "full", title, operation: "multiplication", niveau: "cm1", style: "normal", minParties: 3 },
  ...{ deadline: ago(-days), isExpired: days < 0, studentCount: NAMES.length, completedCount, targetStudents: [] },
});

const THEMES = [
  ["contre_montre", "Contre-la-montre", "⏱️"],
  ["multiplication", "Tables de multiplication", "×"],
  ["addition_soustraction", "Additions & Soustractions", "±"],
  ["probleme", "Problèmes", "🧩"],
  ["enchaine", "Calcul enchaîné", "⛓️"],
  ["melange", "Mélange de tout", "🎲"],
  ["fraction", "Fractions & Décimales", "½"],
].map(([id, label, icon]) => ({ id, label, icon }));

/**
 * Scores fall by 4 from one pupil to the next, starting at `best`. Nine pupils from 96 give a
 * total of 720 and an average of 80; seven from 88 give 532 and 76. `names` must not be empty,
 * because the average divides by its length.
 */
const battlingClass = (className: string, names: readonly string[], best: number) => {
  const allPlayers = names.map((playerName, i) => ({ playerName, bestScore: best - 4 * i, attempts: 1 + (i % 6) }));
  const weeklyTotal = allPlayers.reduce((sum, { bestScore }) => sum + bestScore, 0);
  const avgScore = Math.round(weeklyTotal / names.length);
  return { classId: className, className, playerCount: names.length, weeklyTotal, avgScore, allPlayers };
};
const [ahead, behind] = [battlingClass("CM1 A", NAMES.slice(0, 9), 96), battlingClass("CM1 B", NAMES.slice(9, 16), 88)];
/**
 * `leader` is written by hand while `gap` is computed, here 720 - 532 = 188. If the scores change,
 * the leader must still be the class with the larger total, or the gap becomes negative.
 */
const battle = {
  ...{ battleId: "b1", class1Name: "CM1 A", class2Name: "CM1 B", week: "2026-W11", today: THEMES[2] },
  ...{ classes: [ahead, behind], leader: "CM1 A", gap: ahead.weeklyTotal - behind.weeklyTotal },
  history: [{ week: "2026-W10", classes: [behind, ahead] }],
};
/**
 * Spreading the array into an object gives the themes the keys "0" to "6".
 */
const programme = { week: "2026-W11", today: THEMES[2], themes: { ...THEMES } };

/**
 * Maps the path of a request to its reply. The replies are functions, so that their dates are
 * computed at the time of the request. For a pupil's progress, `slice(5)` removes "pupil" from the
 * id and leaves the index.
 */
const REPLIES: Readonly<Record<string, (query: URLSearchParams) => object>> = {
  "/api/classes/list": () => ({ classes: [classOf("full", "CM1 A", NAMES), classOf("empty", "CM1 B", [])] }),
  "/api/classes/student-progress": (query) => progress(Number(query.get("playerId")?.slice(5))),
  "/api/class-battle/list": () => ({ battles: [battle], ...programme }),
  "/api/class-battle/report": () => ({ report: battle }),
  "/api/class-battle/archive/list": () => ({ entries: [{ ...battle, archivedAt: ago(2), report: battle }] }),
  "/api/class-battle/my-battles": () => ({
    battles: [{ ...battle, myClassId: "CM1 B", myClassName: "CM1 B", attemptsLeft: 2, myContribution: 64 }],
    ...programme,
  }),
  "/api/homework/list": () => ({
    homeworks: [homework("h1", "Tables × (2–9)", 15, 3), homework("h2", "Mélange CM1", NAMES.length, -2)],
  }),
  "/api/homework/results": () => ({
    homework: homework("h1", "Tables × (2–9)", 15, 3),
    students: NAMES.map((playerName, i) => {
      // Pupils have 0 to 3 games, in turn. Only those with three count as completed, which agrees
      // with `minParties` in `homework`.
      const parties = Array.from({ length: i % 4 }, (_, game) => ({
        ...{ score: 80 + game, correctes: 11 + ((i + game) % 9), total: 20, date: ago(game) },
      }));
      return { playerName, completed: parties.length > 2, bestScore: 82, partiesCount: parties.length, parties };
    }),
  }),
};

/** Unanswered requests of the previous screen. They are ended first, because the next request would wait for them. */
const unanswered: (() => void)[] = [];

/** Opens a screen with a server that answers, does not answer, or fails. */
const asked =
  (open: () => unknown, state: "answers" | "silent" | "broken" = "answers") =>
  async (): Promise<void> => {
    // `splice(0)` empties the list as it hands over the functions, so each request is rejected
    // only once.
    for (const giveUp of unanswered.splice(0)) giveUp();
    // Keeps the current fetch and settings, to put them back once the screen is open.
    const [{ fetch }, data] = [window, loadData()];
    saveData({ ...data, settings: { ...data.settings, offlineMode: false, onlineAgeConfirmed: true } });
    // The address must be absolute, because `new URL` gets no base and throws for a relative one.
    window.fetch = async (address) => {
      const { pathname, searchParams } = new URL(String(address));
      if (state === "silent")
        return new Promise<Response>((_, reject) => unanswered.push(() => reject(new TypeError("Failed to fetch"))));
      // A browser's fetch also rejects with a TypeError when the network fails, so the screen
      // takes its usual path for errors.
      if (state === "broken") throw new TypeError("Failed to fetch");
      // A path without an entry in `REPLIES` gets just `ok: true`, since spreading undefined adds
      // nothing. Each request needs a new Response, because a body can be read only once.
      return new Response(JSON.stringify({ ok: true, ...REPLIES[pathname]?.(searchParams) }));
    };
    // The promise is kept instead of awaited at once: a silent screen may wait for its reply
    // without end, so the function returns before the await and leaves the simulated fetch in
    // place.
    const opened = open();
    if (state === "silent") return;
    await opened;
    window.fetch = fetch;
    // Reads the data again, so that whatever the screen saved is kept and only the settings go
    // back.
    saveData({ ...loadData(), settings: data.settings });
  };

/**
 * Screens wrapped in `asked` get simulated replies; the others open directly, with whatever fetch
 * is in place.
 */
export const teacherScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "teacher-classes": ["teacher", asked(menuMesClasses)],
  "teacher-classes-loading": ["teacher", asked(menuMesClasses, "silent")],
  "teacher-classes-failed": ["teacher", asked(menuMesClasses, "broken")],
  "teacher-new-class": ["teacher", menuCreerClasse],
  "teacher-class": ["teacher", asked(() => menuDetailClasse("full"))],
  "teacher-class-empty": ["teacher", asked(() => menuDetailClasse("empty"))],
  "teacher-pupil": ["teacher", asked(() => menuProgressEleve("pupil4", "full"))],
  "teacher-pupil-homework": [
    "teacher",
    () => menuCreerDevoirEleve({ classId: "full", playerId: "pupil4", name: "Jade" }, "cm1", menuMesClasses),
  ],
  "teacher-homework": ["teacher", asked(() => menuDevoirsClasse("full"))],
  "teacher-homework-none": ["teacher", asked(() => menuDevoirsClasse("empty"))],
  "teacher-homework-new": ["teacher", asked(() => menuCreerDevoir("full"))],
  "teacher-homework-results": ["teacher", asked(() => voirResultatsDevoir("h1"))],
  "teacher-themes": ["teacher", () => menuRevisionProgramme("full")],
  "teacher-themes-level": ["teacher", () => menuRevisionNiveau("full", "cm1")],
  "teacher-periods": ["teacher", () => menuEvaluationPeriode("full")],
  "teacher-real-names": ["teacher", asked(() => menuAssocierNoms("full"))],
  "teacher-battles": ["teacher", asked(menuBatailleDeClasses)],
  "teacher-battle": ["teacher", asked(() => voirRapportBataille("b1"))],
  "teacher-battle-history": ["teacher", asked(menuHistoriqueBatailles)],
  "pupil-battle": [
    "week",
    asked(() => {
      // Only the second promise is returned, so `asked` keeps the simulated server until the
      // battles have loaded.
      menuHubClassroom();
      return chargerBataillesEleve();
    }),
  ],
  "teacher-help-code": [
    "teacher",
    () => {
      // The help code expires 0.04 days, about 58 minutes, from now, so it is still valid when
      // shown.
      menuCreerClasse();
      showHelpCode({ resetCode: "HKTM42QX", expiresAt: ago(-0.04), remaining: 19 }, "Jade");
    },
  ],
};

// Rankings with a simulated server.
import { page } from "../../app/core/page.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { saveProfile } from "../../app/core/record/writers.ts";
import { menuLigue } from "../../app/online/contests/league.ts";
import { menuClassementEnLigne } from "../../app/online/contests/rating-ranking.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

const NAMES = ["Nina", "Maximilien-Alexandre", "Zoé", "Tom", "Ibrahim", "Chloé", "Lou", "joueur482913"];
const COUNTRIES = ["fr", "be", "", "ca", "fr"];

/**
 * Builds the fields that several rankings share, from a row number starting at 0. The lists wrap
 * around at their own lengths, so the combinations vary. Row 7 has the name "joueur482913",
 * position 8, an empty nationality, `avatar_a02` and no title. Only rows whose number is divisible
 * by 4 have a title.
 */
const named = (i: number) => ({
  ...{ playerId: `player_${i}`, playerName: NAMES[i % NAMES.length]!, position: i + 1 },
  ...{ nationality: COUNTRIES[i % COUNTRIES.length]!, avatarId: `avatar_a0${1 + (i % 6)}` },
  activeTitle: i % 4 ? "" : "title_genie",
});
/**
 * `rowOf` receives the index from 0, so a rank has to add 1 itself. A count of 0 gives an empty
 * list.
 */
const many = <Row>(count: number, rowOf: (i: number) => Row) => Array.from({ length: count }, (_, i) => rowOf(i));
/**
 * Reads the record at each call, so a reply carries the player who is stored at the time of the
 * request.
 */
const me = () => ({ playerId: loadData().profile.playerId, playerName: loadData().profile.studentName });

/**
 * The replies are functions for two reasons: they read the player only when asked, and they may
 * use `league`, `war` and `ownSchool`, which are constants defined further down. In the solo
 * ranking, row 4 becomes the player. Its score is 5210 - 4 * 640 = 2650 with 90 - 9 * 4 = 54 games
 * at position 5, the same numbers as in `OWN`, so keep both in step.
 */
const REPLIES: Readonly<Record<string, () => object>> = {
  "/api/rankings": () => ({
    rankings: many(8, (i) => ({ ...named(i), elo: 1840 - i * 120, wins: 60 - 6 * i, losses: 8 + i })),
    totalPlayers: 214,
  }),
  "/api/solo-rankings": () => ({
    rankings: many(7, (i) => ({ ...named(i), ...(i === 4 && me()), score: 5210 - i * 640, gamesPlayed: 90 - 9 * i })),
    totalPlayers: 7,
  }),
  "/api/school-war": () => war(),
  "/api/school-war/my-school": () => ownSchool(),
  "/api/league/me": () => ({ league: league() }),
  "/api/badge-rankings": () => ({
    rankings: many(6, (i) => ({ ...named(i), gender: i % 2 ? "M" : "F", badgeCount: 74 - i * 8, level: 31 - 3 * i })),
  }),
};

/** The player is 22nd of 25, in the relegation zone. */
const league = () => ({
  ...{ tier: "silver", tierLabel: "Argent", tierIcon: "🥈", tierColor: "#C0C0C0", category: "junior", myRank: 22 },
  ...{ myXp: 80, promotionRank: 10, relegationStartRank: 21, totalPlayers: 25, timeLeftMs: 187_200_000 },
  players: many(25, (i) => ({
    ...{ rank: i + 1, playerName: i === 21 ? "Nina" : NAMES[(i + 1) % NAMES.length]!, xp: 960 - 40 * i },
    ...{ isMe: i === 21, willPromote: i < 10, willRelegate: i > 19 },
  })),
});

const THEMES: Readonly<Record<string, object>> = {
  0: { id: "contre_montre", label: "Contre-la-montre", icon: "⏱️" },
  1: { id: "multiplication", label: "Tables de multiplication", icon: "×" },
  2: { id: "addition_soustraction", label: "Additions & Soustractions", icon: "±" },
  3: { id: "probleme", label: "Problèmes", icon: "🧩" },
  4: { id: "enchaine", label: "Calcul enchaîné", icon: "⛓️" },
  5: { id: "melange", label: "Mélange de tout", icon: "🎲" },
  6: { id: "fraction", label: "Fractions & Décimales", icon: "½" },
};
/**
 * Each call creates new objects. The values run in opposite directions: the first school has 14
 * players, a total of 2140 and an average of 152, the last one 5 players, 1000 and 179. Only the
 * third is a "college".
 */
const schools = () =>
  ["École des Tilleuls", "École primaire Jean-de-La-Fontaine", "Collège Marie-Curie", "École du Port"].map(
    (school, i) => ({
      ...{ school, category: i === 2 ? "college" : "primaire", playerCount: 14 - 3 * i },
      ...{ weeklyTotal: 2140 - 380 * i, avgScore: 152 + 9 * i },
    }),
  );
/**
 * `day` and the index into `THEMES` are both 2 and must be changed together. The second week of
 * the history has no schools, which covers the empty case.
 */
const war = () => ({
  ...{ minPlayers: 3, maxAttempts: 3, questions: 10, categories: ["primaire", "college", "lycee"], week: "2026-W10" },
  ...{ today: { day: 2, ...THEMES[2] }, themes: THEMES, schools: schools(), totalSchools: 4 },
  history: [
    { week: "2026-W08", schools: schools() },
    { week: "2026-W09", schools: [] },
  ],
});
/**
 * Rank 1 fits the first entry of `schools()`, and 3 is the number of schools there with the
 * category "primaire". The fourth pupil has an empty name, to show a row without one.
 */
const ownSchool = () => ({
  ...{ registered: true, school: schools()[0], rank: 1, totalInCategory: 3, week: "2026-W10" },
  ...{ dailyAttempts: 2, maxAttempts: 3, contribution: 180 },
  myTopPlayers: NAMES.slice(0, 6).map((name, i) => ({ playerName: i === 3 ? "" : name, bestScore: 240 - 20 * i })),
});

/**
 * These keys end in a slash and are compared with the start of the path, so whatever follows the
 * slash is accepted. The plain path "/api/rankings" does not match here and is answered from
 * `REPLIES`.
 */
const OWN: Readonly<Record<string, object>> = {
  "/api/rankings/": { elo: 1012, wins: 3, losses: 2, position: 131, totalPlayers: 214, weekly: null, daily: null },
  "/api/solo-rankings/": { totalScore: 2650, weeklyScore: 0, dailyScore: 0, gamesPlayed: 54, position: 5 },
};

/** Opens a screen for a player who may go online, with a simulated server. `isNew`: the player has no results yet. */
async function withServer(open: () => unknown, isNew = false): Promise<void> {
  // Keeps the real `fetch` and the stored settings, because both are put back after the screen has
  // opened.
  const [{ fetch }, data] = [window, loadData()];
  const { settings } = data;
  saveData({ ...data, settings: { ...settings, offlineMode: false, onlineAgeConfirmed: true } });
  // `new URL` without a base accepts only absolute addresses. A relative one would make this
  // function reject, as a failed request does.
  window.fetch = async (address) => {
    const { pathname } = new URL(String(address));
    const own = Object.keys(OWN).find((start) => pathname.startsWith(start));
    // A new player gets a 404 for the own result, while the rankings themselves still answer, but
    // with an empty list.
    if (own && isNew) return new Response('{"ok":false,"error":"Player not found"}', { status: 404 });
    // The own result comes first, then the empty list for a new player, then the table. For an
    // unknown path the reply is undefined, and spreading it adds nothing, so the answer is just
    // `ok: true`.
    const reply = own ? { ...me(), ...OWN[own] } : isNew ? { rankings: [], totalPlayers: 0 } : REPLIES[pathname]?.();
    return new Response(JSON.stringify({ ok: true, ...reply }));
  };
  // Must be awaited. Otherwise the real `fetch` would be back before the screen has made its
  // requests. Requests that start after `open` has finished no longer reach the simulated server.
  await open();
  window.fetch = fetch;
  // Loads the record again instead of saving `data`, so that anything the screen stored meanwhile
  // is kept. Only the settings return to their earlier state.
  saveData({ ...loadData(), settings });
}

async function withSchool(open: () => unknown): Promise<void> {
  // The school is saved before `open` runs, so `withServer` inside it already loads a record with
  // a school. It is not removed afterwards.
  saveProfile({ school: "École des Tilleuls" });
  await open();
}

export const contestScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "ranking-duels": ["week", () => withServer(() => menuClassementEnLigne())],
  "ranking-solo": ["week", () => withServer(() => page.menuClassementSolo!())],
  "ranking-badges": ["week", () => withServer(() => page.menuClassementBadges!())],
  league: ["week", () => withServer(() => menuLigue())],
  "school-war": ["week", () => withSchool(() => withServer(() => page.menuGuerreDesEcoles!()))],
  "school-war-consent": [
    "week",
    () =>
      withSchool(async () => {
        // Here `withServer` ends before the button is pressed. The press therefore happens with
        // the player's own settings again, and not with `onlineAgeConfirmed` switched on.
        await withServer(() => page.menuGuerreDesEcoles!());
        press("#app .validate-btn");
      }),
  ],
  "ranking-new": ["fresh", () => withServer(() => menuClassementEnLigne("weekly"), true)],
};

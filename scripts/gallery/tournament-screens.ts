// A class tournament in its second round, with a simulated server.
import { page } from "../../app/core/page.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import type { Owner } from "./owner.ts";

const NAMES = ["Nina", "Maximilien-Alexandre", "Zoé", "Tom", "joueur482913"];
const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
/**
 * Index 0 is the player of this device, read from the profile at each call, so that the screens
 * recognise their own player.
 */
const idOf = (i: number) => (i === 0 ? loadData().profile.playerId : `player_${i}`);

/**
 * Without `b`, the match is a bye: it is finished at once and `a` wins. Otherwise it needs both
 * scores; [2, 3] with 96 and 121 makes player 3 the winner. Equal scores would go to `b`.
 */
function match(roundNum: number, [a, b]: readonly [number, number?], scores: readonly number[] = []) {
  const isOver = b === undefined || scores.length === 2;
  // Without scores this picks `b`, which has no effect, because `winnerId` stays null until the
  // match is over.
  const winner = b === undefined || scores[0]! > scores[1]! ? a : b;
  return {
    ...{ matchId: `r${roundNum}p${a}`, roundNum, playerA: idOf(a), playerB: b === undefined ? null : idOf(b) },
    ...{ nameA: NAMES[a], nameB: b === undefined ? "(bye)" : NAMES[b] },
    ...{ scoreA: scores[0] ?? null, scoreB: scores[1] ?? null, submittedA: scores.length > 0, submittedB: isOver },
    ...{ status: isOver ? "finished" : "pending", winnerId: isOver ? idOf(winner) : null, seedQuestions: 7 },
  };
}

/**
 * Five players need three rounds: three byes and one match, two semifinals, then the final of 0
 * against 3. The final exists only if `isOver`, so `currentRound` is 1 or 2. The winners must
 * agree with the pairs of the next round.
 */
const tournament = (isOver = false) => {
  const semis = [match(1, [0, 1], isOver ? [182, 140] : []), match(1, [2, 3], [96, 121])];
  const rounds = [
    [match(0, [0]), match(0, [1]), match(0, [2]), match(0, [3, 4], [88, 64])],
    semis,
    ...(isOver ? [[match(2, [0, 3], [164, 150])]] : []),
  ].map((matches, roundNum) => ({ roundNum, totalRounds: 3, deadline: inHours(5), matches }));
  return {
    ...{ id: isOver ? "t2" : "t1", className: isOver ? "CM1 B" : "CM1 A", niveau: "cm1", operation: "melange" },
    ...{ status: isOver ? "finished" : "active", style: "normal", currentRound: rounds.length - 1, rounds },
    ...{ players: NAMES.map((playerName, i) => ({ playerId: idOf(i), playerName, seed: i })), teacherId: "roy" },
    ...(isOver && { winner: idOf(0), winnerName: NAMES[0], endedAt: inHours(-1) }),
    myMatch: isOver ? null : semis[0],
  };
};

const asked =
  (list: () => object[], open: () => unknown, ...presses: RegExp[]) =>
  async (): Promise<void> => {
    const [{ fetch }, data] = [window, loadData()];
    saveData({ ...data, settings: { ...data.settings, offlineMode: false, onlineAgeConfirmed: true } });
    const classes = [{ id: "a", className: "CM1 A", niveau: "cm1", studentCount: 22, students: [] }];
    window.fetch = async (address) => {
      const { pathname } = new URL(String(address));
      // Requests for a single tournament get the last one of the list. For an empty list it is
      // undefined, and JSON leaves the field out.
      const one = list().at(-1);
      const reply = pathname.endsWith("/tournament/list") ? { tournaments: list() } : { tournament: one, classes };
      return new Response(JSON.stringify({ ok: true, ...reply }));
    };
    await open();
    for (const press of presses) {
      // The buttons are searched again before each press, because the press before may have
      // replaced them. Without a match, nothing is pressed.
      const buttons = [...document.querySelectorAll<HTMLElement>("dialog button, #app button")];
      buttons.find(({ textContent }) => press.test(textContent ?? ""))?.click();
      // Gives the screen time to react and to send its requests while the simulated fetch is still
      // in place.
      await new Promise((resolve) => setTimeout(resolve, 300));
    }
    window.fetch = fetch;
    saveData({ ...loadData(), settings: data.settings });
  };

/**
 * Looks the function up when the screen opens, so the table `page` may be filled after this module
 * loads.
 */
const home = () => page.menuAccueilEnLigne!();
const desk = () => page.menuTournoisProf!();

export const tournamentScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "tournament-notice": ["week", asked(() => [tournament()], home)],
  "tournament-champion": ["week", asked(() => [tournament(true)], home)],
  "tournament-banner": ["week", asked(() => [tournament()], home, /Plus tard/)],
  "tournament-my-match": ["week", asked(() => [tournament()], home, /Plus tard/, /Voir le tableau/)],
  "tournament-bracket": ["week", asked(() => [tournament(true)], home, /Voir le tableau/)],
  "tournament-desk": ["teacher", asked(() => [tournament(), tournament(true)], desk)],
  "tournament-new": ["teacher", asked(() => [], desk, /Nouveau tournoi/)],
};

// Duels and co-operative fights with a simulated server.
import { endActivity, runningActivity } from "../../app/core/activity.ts";
import { state } from "../../app/core/game-state.ts";
import { runtimeUi } from "../../app/core/language/runtime-texts.ts";
import { page } from "../../app/core/page.ts";
import { loadData } from "../../app/core/record/storage.ts";
import { saveProfile, saveSettings } from "../../app/core/record/writers.ts";
import { enterCoopRoom } from "../../app/online/matches/coop-room.ts";
import { coopSession, meterStage } from "../../app/online/matches/coop-session.ts";
import { finishDuel, loseDuel } from "../../app/online/matches/duel-follow.ts";
import { duelSession } from "../../app/online/matches/duel-session.ts";
import { showWait } from "../../app/online/matches/duel-wait.ts";
import type { CoopRoomView, CoopTeamwork, DuelView } from "../../app/rules/replies/live-replies.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/**
 * Wraps an opener without running it: the record changes only when the screen is really opened.
 * `settings` holds the exceptions of a single screen.
 */
const online =
  (open: () => unknown, settings = {}) =>
  async () => {
    // The exceptions are spread last, so they win over the two defaults. That is how
    // "online-locked" sets `parentBlockOnline`, which is reset after the screen has opened.
    saveSettings({ offlineMode: false, onlineAgeConfirmed: true, ...settings });
    saveProfile({ onlinePseudo: "Nina7" });
    // Waiting matters because the device goes offline again right after. An opener that needs more
    // time online must return a promise, as "coop-bosses" does with its 300 ms.
    await open();
    // The next screen may belong to another player.
    saveSettings({ offlineMode: true, parentBlockOnline: false });
  };

/**
 * The seed and the opponent are fixed. The id "player_tom" is used again in the duel results and
 * in the co-operative room, so it must stay the same in all of them.
 */
const match = (friendly = false) => ({
  ...{ roomCode: "AB23CD", seed: 7, level: "cm1", startsAt: "", friendly },
  opponent: { playerId: "player_tom", playerName: "Renarde26", elo: 1040 },
});

/** Opens a duel and stops its countdown, so that the screen does not change. */
function meet(friendly = false) {
  page.demarrerDuel!(match(friendly));
  // The countdown can be stopped only after the launch, which creates the duel in `duelSession`.
  // The callers then work on that same object, not on a copy.
  clearTimeout(duelSession.duel!.countdown);
  return duelSession.duel!;
}

async function playDuel(): Promise<void> {
  page.demarrerDuel!(match());
  // Unlike `meet`, this lets the countdown run for a while before it is stopped, and the answer
  // field must exist by the end of the pause.
  await wait(1500);
  const duel = duelSession.duel!;
  clearTimeout(duel.countdown);
  // The opponent's progress is written by hand, as no server sends it, and before the next
  // question is asked for.
  duel.opponentProgress = { score: 46, question: 5, total: 999 };
  document.querySelector<HTMLInputElement>("#answerInput")!.value = "1";
  page.validerReponse!();
  page.questionSuivante!();
}

/** This player has finished the duel, the opponent has not. */
function waitInDuel(score: number, friendly = false) {
  const duel = meet(friendly);
  // The finished game is written into the duel instead of being played. Only the score varies; 14
  // right out of 17 is about 82 percent, the accuracy that `endDuel` reports.
  Object.assign(duel, { phase: "over", game: { score, correct: 14, answers: 17, combo: 8 } });
  duel.opponentProgress = { score: 131, question: 12, total: 999 };
  // The running activity is ended before the waiting screen takes its place.
  endActivity(runningActivity());
  showWait(duel);
  return duel;
}

/**
 * Goes through the waiting state first and then hands `finishDuel` a reply built from the two
 * scores. `card` has an effect only when this player wins.
 */
function endDuel(mine: number, theirs: number, card: string | null = null, friendly = false): void {
  const duel = waitInDuel(mine, friendly);
  const { playerId } = duel.me;
  // The sign of the difference gives the direction: 184 against 131 makes +16, 96 against 131
  // makes -16, and a draw at 131 makes 0.
  const change = Math.sign(mine - theirs) * 16;
  const result = (id: string, score: number) => ({ playerId: id, score, accuracy: 82 });
  const rank = { label: "Argent", icon: "🥈", color: "", min: 1100, elo: 1124 };
  // After a defeat or a draw the spread of `false` adds nothing, so the reply has no `cardReward`.
  // A win without a card still has one, with a null rarity and the reason "duel_won_capped".
  const end: DuelView = {
    ...{ player1: playerId, player2: "player_tom", seed: 7, level: "cm1", status: "finished", friendly },
    ...{ rematchSupported: true, startsAt: "", eloChanges: { [playerId]: change } },
    results: { [playerId]: result(playerId, mine), player_tom: result("player_tom", theirs) },
    ...(mine > theirs && {
      cardReward: { winnerId: playerId, rarity: card, reason: card ? "duel_won" : "duel_won_capped", accuracy: 82 },
    }),
  };
  finishDuel(duel, end, { [playerId]: { elo: 1124, rank, wins: 12, losses: 9 } });
}

/**
 * Score and damage follow from the right answers: 7 give 63 points and 91 damage, 5 give 45 points
 * and 65 damage.
 */
const stats = (correct: number, wrong: number) => ({ score: correct * 9, correct, wrong, damageDealt: correct * 13 });

/**
 * Builds a complete room and enters it. `changes` is spread last, so a screen names only what
 * differs, such as a null guest for the lobby.
 */
function fight(changes: Partial<CoopRoomView>, iAmHost = true): void {
  const { playerId } = loadData().profile;
  // Ids and names are swapped together, so each name stays with its player. The statistics are
  // keyed by player id and do not depend on who is the host.
  const [hostId, guestId] = iAmHost ? [playerId, "player_tom"] : ["player_tom", playerId];
  const [hostName, guestName] = iAmHost ? ["Nina7", "Renarde26"] : ["Renarde26", "Nina7"];
  enterCoopRoom(
    {
      ...{
        code: "K7MP2X",
        bossId: "tessaly",
        bossName: "Tessaly",
        bossIcon: "🌹",
        bossImage: "assets/bosses/tessaly.webp",
      },
      ...{ bossBadgeId: "coop_tessaly", bossHp: 280, bossMaxHp: 280, sharedLives: 4, sharedLivesMax: 4 },
      ...{ niveau: "cm1", operation: "multiplication", hostId, hostName, guestId, guestName },
      ...{ status: "waiting", winner: null, startedAt: null, finishedAt: null, revision: 1 },
      playerStats: { [playerId]: stats(7, 1), player_tom: stats(5, 1) },
      ...changes,
    },
    iAmHost,
  );
  // There is no server, so the next screen must not send requests for this room.
  coopSession.now?.unfollow?.();
}

/**
 * The gauge is full at 6: `teamwork(3)` is half full, `teamwork(6)` is full, and `teamwork(0, 1)`
 * is empty again in the following cycle.
 */
const teamwork = (charge: number, cycle = 0): CoopTeamwork => ({
  ...{ schema: 1, enabled: true, cycle, guard: false, perPlayer: 3, contributions: {}, charge, target: 6 },
  ...{ votes: {}, used: { guard: 0, attack: 0 } },
});

/**
 * These values agree with the statistics in `fight`: damage of 91 and 65 takes the boss from 280
 * to 124, and two wrong answers take the lives from 4 to 2. `as const` keeps the status a literal,
 * as the room type needs.
 */
const playing = { status: "playing", startedAt: "2026-03-10T16:30:00Z", bossHp: 124, sharedLives: 2 } as const;

/**
 * Spread after `playing`, this changes the boss and the maximums but keeps the current 124 health
 * points and 2 lives.
 */
const dragon = {
  ...{ bossId: "dragon", bossName: "Dragon des Chiffres", bossIcon: "🐉", bossImage: "assets/bosses/dragon.webp" },
  ...{ bossMaxHp: 200, sharedLivesMax: 5, operation: "melange" },
};

/** The gauge is full after many right answers. `said` is the message about this player's choice. */
function decide(said = "", votes: CoopTeamwork["votes"] = { player_tom: "attack" }): void {
  fight({ ...playing, ...dragon, teamwork: { ...teamwork(6), votes } });
  // The session is read after `fight`, which enters the room. The notice is stored with the meter
  // stage of that same room.
  const session = coopSession.now!;
  session.powerNotice = { text: runtimeUi(said), stage: meterStage(session.room) };
  state.combo = 11;
  // The question is drawn again once the notice and the combo are set, so both are there when the
  // screen is built.
  page.questionSuivante!();
}

function waitForPartner(): void {
  // The room still has the status "playing" when the results are asked for, so this player is done
  // while the fight goes on.
  fight({ ...playing, teamwork: teamwork(6) });
  page.afficherResultats!();
}

/**
 * `online` is called while this table is built, but the openers inside it run later. The player id
 * in "coop-chosen" is therefore read from the record in use when the screen opens.
 */
export const matchScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  online: ["week", online(() => page.menuAccueilEnLigne!())],
  "online-notice": [
    "fresh",
    online(() => page.menuAccueilEnLigne!({ notice: runtimeUi("La recherche a expiré. Relance une recherche.") })),
  ],
  "online-locked": ["week", online(() => page.menuAccueilEnLigne!(), { parentBlockOnline: true })],
  "duel-setup": ["week", online(() => page.menuDuel1v1!())],
  "duel-met": ["week", online(() => meet())],
  "duel-question": ["week", online(playDuel)],
  "duel-waiting": [
    "week",
    online(() => {
      waitInDuel(184);
      press("#duelWait .mini-action-btn");
    }),
  ],
  "duel-won": ["week", online(() => endDuel(184, 131, "rare"))],
  "duel-won-again": ["week", online(() => endDuel(184, 131))],
  "duel-lost": ["week", online(() => endDuel(96, 131))],
  "duel-friendly": ["week", online(() => endDuel(131, 131, null, true))],
  "duel-interrupted": ["week", online(() => loseDuel(waitInDuel(184)))],
  coop: ["week", online(() => page.menuCoop!())],
  "coop-bosses": [
    "parent",
    online(() => {
      page.menuCoop!();
      // Without a text, `press` takes the first match, so this is the first card of the menu.
      press("#app .card");
      return wait(300);
    }),
  ],
  "coop-join": [
    "week",
    online(() => {
      page.menuCoop!();
      press("#app .card:nth-child(2)");
    }),
  ],
  "coop-lobby": ["week", online(() => fight({ guestId: null, guestName: null }))],
  "coop-guest": ["week", online(() => fight({}, false))],
  "coop-question": ["week", online(() => fight({ ...playing, teamwork: teamwork(3) }))],
  "coop-ready": ["week", online(() => decide())],
  "coop-chosen": [
    "week",
    online(() =>
      decide("Ton choix est prêt. Ton partenaire doit choisir la même action.", {
        [loadData().profile.playerId]: "attack",
      }),
    ),
  ],
  "coop-refused": ["week", online(() => decide("Le choix n’a pas été confirmé. Réessaie."))],
  "coop-fired": ["week", online(() => fight({ ...playing, bossHp: 60, teamwork: teamwork(0, 1) }))],
  "coop-waiting": ["week", online(waitForPartner)],
  "coop-won": ["week", online(() => fight({ ...playing, bossHp: 0, status: "finished", winner: "team" }))],
  "coop-lost": ["week", online(() => fight({ ...playing, sharedLives: 0, status: "finished", winner: "boss" }))],
};

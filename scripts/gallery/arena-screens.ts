// Salons and arenas with a simulated server.
import { loadData } from "../../app/core/record/storage.ts";
import { saveProfile, saveSettings } from "../../app/core/record/writers.ts";
import { menuBattleRoyale } from "../../app/online/arena/arena-menu.ts";
import { afficherLobbyBR } from "../../app/online/arena/arena-room.ts";
import { arenaSession } from "../../app/online/arena/arena-session.ts";
import { showInterrupted } from "../../app/online/arena/arena-views.ts";
import { afficherSalonPermanent } from "../../app/online/permanent-rooms/permanent-room.ts";
import { menuSalonsPermanents } from "../../app/online/permanent-rooms/permanent-room-list.ts";
import type { ArenaLobby, LevelRoom } from "../../app/rules/replies/live-replies.ts";
import type { Owner } from "./owner.ts";

const NAMES = ["Nina7", "Renarde26", "Maximilien-Alexandre", "Zoé", "joueur482913", "Ibrahim"];
/**
 * The first name belongs to the player of the record, the others are player_1 to player_5. This is
 * a function because the record can belong to a different player for each screen.
 */
const players = () =>
  NAMES.map((playerName, i) => ({ playerId: i ? `player_${i}` : loadData().profile.playerId, playerName }));

/**
 * The changes come last and win over the defaults. Without changes, the room holds the five other
 * players but not the player himself, and joining closes 18 seconds after the call.
 */
const room = (level: string, changes: Partial<LevelRoom> = {}): LevelRoom => ({
  ...{ level, phase: "joining", roundNum: 12, operation: "multiplication", style: "contre_montre", seed: 7 },
  ...{ joinDeadline: new Date(Date.now() + 18_000).toISOString(), roundEndsAt: null, playerCount: 5 },
  ...{ players: players().slice(1), submittedPlayerIds: [], submittedCount: 0, lastResults: null },
  ...changes,
});

const PHASES = ["joining", "playing", "results"] as const;
/**
 * The phases repeat every three levels: cp is joining, ce1 playing, ce2 showing results, cm1
 * joining again. The player counts run from 0 for cp to 5 for 6eme.
 */
const rooms = () =>
  ["cp", "ce1", "ce2", "cm1", "cm2", "6eme"].map((level, i) => room(level, { phase: PHASES[i % 3]!, playerCount: i }));

/**
 * Both values fall evenly with the rank, so the order is never in doubt: the scores go from 214
 * over 183 down to 59, the accuracy from 96 down to 61.
 */
const results = (): LevelRoom["lastResults"] => ({
  ...{ roundNum: 12, operation: "multiplication", style: "contre_montre" },
  players: players().map((player, i) => ({ ...player, rank: i + 1, score: 214 - 31 * i, accuracy: 96 - 7 * i })),
});

/** Opens a screen with these answers of the server. Event streams send nothing. */
const online = (replies: Readonly<Record<string, () => object>>, open: () => unknown) => async () => {
  // Both originals are kept, because the replacements below act on the whole page and would
  // otherwise also serve the screens that follow.
  const { fetch, EventSource } = window;
  saveSettings({ offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ onlinePseudo: "Nina7" });
  // Creating a stream fails at once, so no live event can alter the picture and the screens depend
  // on the fetched replies alone.
  window.EventSource = class {
    constructor() {
      throw new Error("No streams here");
    }
  } as unknown as typeof EventSource;
  // Each reply is a function that is called again for every request, so a deadline such as the 18
  // seconds of room() counts from the request. Unlisted paths receive only `ok: true`.
  window.fetch = async (address) =>
    new Response(JSON.stringify({ ok: true, ...replies[new URL(String(address)).pathname]?.() }));
  await open();
  // Some openers return before their requests are answered; the one in arena() returns nothing to
  // wait for. The replacements therefore stay for another 400 milliseconds, while the replies
  // arrive and are drawn.
  await new Promise((resolve) => setTimeout(resolve, 400));
  Object.assign(window, { fetch, EventSource });
  // The next screen may belong to another player.
  saveSettings({ offlineMode: true });
};

/**
 * The changes are given as a function because some of them call players(), which reads the record.
 * They must be worked out when the request comes and not while the table is built. The level of
 * the room has to match the one that is opened.
 */
const salon = (changes: () => Partial<LevelRoom>) =>
  online({ "/api/permanent-rooms/list": () => ({ rooms: [room("cm1", changes())] }) }, () =>
    afficherSalonPermanent("cm1"),
  );

/**
 * The player of the record is the host unless the changes say otherwise, as in "arena-guest". The
 * ratings fall by 45 per player, from 1240 to 1015.
 */
const lobby = (changes: Partial<ArenaLobby> = {}): ArenaLobby => ({
  ...{ id: "XK72MP", host: loadData().profile.playerId, status: "waiting", visibility: "private", startMode: "manual" },
  ...{ players: players().map((player, i) => ({ ...player, elo: 1240 - 45 * i })), eliminatedIds: [], roundNum: 0 },
  ...{ currentRound: null, level: "cm1", shownLevel: "cm1", operation: "melange", createdAt: "" },
  ...changes,
});

/**
 * The code in the path, the id of the lobby and the code passed to the screen have to be the same,
 * or the request gets a reply without a lobby.
 */
const arena = (changes: () => Partial<ArenaLobby>) =>
  online({ "/api/battle-royale/XK72MP/status": () => ({ lobby: lobby(changes()) }) }, () => {
    afficherLobbyBR("XK72MP");
    // The session exists only once the lobby has been opened, so this comes second. It still runs
    // before the first reply is handled, because a fetched reply arrives later than the code that
    // follows directly. The round number 2 matches the replies of the playing screens.
    Object.assign(arenaSession.now!, {
      startedRound: 2,
      played: { score: 148, correct: 21, answers: 24, combo: 9 },
    });
  });

/**
 * Two of the six players have handed in their result, one of them the player of the record.
 */
const round = (): ArenaLobby["currentRound"] => ({
  ...{ id: "br_round_2", seed: 7, level: "cm1", operation: "melange", style: "contre_montre", startsAt: "" },
  ...{ status: "active", results: {}, submittedPlayerIds: [loadData().profile.playerId, "player_3"] },
});

/**
 * The eliminated players decide how an arena ends. In "arena-won" player_1 to player_5 are out,
 * which leaves the player of the record. In "arena-lost" that player is third in the list, and
 * player_1 is the one left.
 */
export const arenaScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "salon-list": [
    "week",
    online({ "/api/permanent-rooms/list": () => ({ rooms: rooms() }) }, () => menuSalonsPermanents()),
  ],
  "salon-open": ["week", salon(() => ({}))],
  "salon-joined": ["week", salon(() => ({ players: players(), playerCount: 6 }))],
  "salon-playing": ["week", salon(() => ({ phase: "playing", submittedCount: 2 }))],
  "salon-results": ["week", salon(() => ({ phase: "results", lastResults: results() }))],
  "arena-menu": [
    "week",
    online({ "/api/battle-royale/list": () => ({ lobbies: [lobby({ id: "AB23CD" }), lobby({ id: "QR78ST" })] }) }, () =>
      menuBattleRoyale(),
    ),
  ],
  "arena-host": ["week", arena(() => ({}))],
  "arena-guest": [
    "week",
    arena(() => ({ host: "player_1", visibility: "public", players: lobby().players.slice(0, 2) })),
  ],
  "arena-sent": ["week", arena(() => ({ status: "playing", roundNum: 2, currentRound: round() }))],
  "arena-next": [
    "week",
    arena(() => ({ status: "playing", roundNum: 2, currentRound: { ...round()!, status: "finished" } })),
  ],
  "arena-out": [
    "week",
    arena(() => ({ status: "playing", roundNum: 2, currentRound: round(), eliminatedIds: [players()[0]!.playerId] })),
  ],
  "arena-won": [
    "week",
    arena(() => ({ status: "finished", roundNum: 5, eliminatedIds: [5, 4, 3, 2, 1].map((i) => `player_${i}`) })),
  ],
  "arena-lost": [
    "week",
    arena(() => ({
      ...{ status: "finished", roundNum: 5 },
      eliminatedIds: ["player_5", "player_4", players()[0]!.playerId, "player_2", "player_3"],
    })),
  ],
  "arena-interrupted": ["week", () => showInterrupted(148)],
};

// The conquest: two camps, one board, six rounds. Clients send moves, and the server checks and decides everything.
import type { ConquestReplies } from "../../rules/replies/conquest-replies.ts";
import { recordServerError } from "../operator/error-journal.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { isProblem, problem } from "../request/problem.ts";
import { noteLook } from "../rooms/network-share.ts";
import type { ConquestService, ConquestTransport, Exchange } from "../server-context.ts";
import { COMMANDS } from "./commands.ts";
import {
  type ConquestHall,
  type ConquestOptions,
  type ConquestPlayer,
  type ConquestRoom,
  leaveOutAbsent,
} from "./conquest-room.ts";
import { snapshot } from "./conquest-view.ts";
import {
  createRoom,
  freeSeats,
  getRoom,
  type Identity,
  joinRoom,
  leaveRoom,
  ownRoom,
  removePlayer,
  returnToSeat,
} from "./entering.ts";
import { endRoundEarly, schedule, sweep } from "./timeline.ts";

const USUAL: Omit<ConquestOptions, "now"> = {
  roundMs: 45_000,
  revealMs: 4000,
  roomTtlMs: 7_200_000,
  maxRooms: 250,
  maxRoomsPerAddress: 60,
  timers: true,
};

const SWEEP_MS = 60_000;
const RATE_WINDOW_MS = 10_000;
const MAX_ACTIONS = 100;
const MAX_RATES = 5000;

const PREFIX = "/api/conquest/";
const OTHER_ACTIONS = new Set(["create", "join", "state", "leave"]);

/**
 * Each player has a window that starts with the first action and lasts ten seconds. Actions 1 to
 * 100 pass, and the 101st raises the count to 101 and throws. Refused actions raise the count too,
 * but they do not move `start`, so a player who keeps trying is free again ten seconds after the
 * window began.
 */
function enforceRate({ rates, now }: ConquestHall, playerId: string): void {
  const known = rates.get(playerId);
  const rate = known && now() - known.start < RATE_WINDOW_MS ? known : { start: now(), count: 0 };
  if (rate !== known) {
    // Added at the end, because `sweep` stops at the first entry that is still in use.
    rates.delete(playerId);
    rates.set(playerId, rate);
    // A Map keeps the order of insertion, so the first key belongs to the window that began
    // earliest. The new entry itself stays.
    if (rates.size > MAX_RATES) rates.delete(rates.keys().next().value!);
  }
  if (++rate.count > MAX_ACTIONS) throw problem(429, "Trop d’actions rapprochées. Réessaie dans un instant.");
}

/** Also notes that the player is present. */
function getMember(hall: ConquestHall, room: ConquestRoom, playerId: string): ConquestPlayer {
  const player = room.players.get(playerId);
  if (!player || player.left) throw problem(403, "Tu ne fais pas partie de cette salle.");
  // The room counts as used again, but `revision` stays the same, because a sign of life is no
  // change that a page must draw.
  player.lastSeen = room.updatedAt = hall.now();
  return player;
}

type Answer = ConquestReplies[keyof ConquestReplies];

function act(hall: ConquestHall, action: string, identity: Identity, exchange: Exchange): Answer {
  const { request, body, query } = exchange;
  const code = action === "state" ? query.get("code") : body["code"];
  const room =
    action === "create"
      ? createRoom(hall, identity, body, networkKey(getClientIp(request)))
      : action === "state" && !code
        ? ownRoom(hall, identity.id)
        : getRoom(hall, code);
  if (action !== "create") noteLook(hall, room);
  freeSeats(hall, room, identity.id);
  returnToSeat(hall, room, identity.id);
  if (action === "join") joinRoom(hall, room, identity, body);
  // This must run before `getMember`, which sets `lastSeen` to the present. In the other order a
  // player who returns after a long silence would look as if they had never been silent, and could
  // shut out the partner.
  leaveOutAbsent(hall, room, identity.id);
  // A join has to be complete by now, because a player without a seat is refused here with 403.
  const player = getMember(hall, room, identity.id);
  if (action === "leave") {
    // A late request from an earlier match must not take the player out of the current one.
    if (body["matchId"] !== room.matchId) throw problem(409, "La partie a changé. Actualise le plateau.");
    leaveRoom(hall, room, identity.id);
    return { left: true };
  }
  // Actions without an entry in `COMMANDS` change nothing here, but they still go through the
  // round check, the scheduling and the snapshot below. So a plain read can also move the match
  // on.
  COMMANDS.get(action)?.(hall, room, player, body);
  endRoundEarly(hall, room);
  schedule(hall, room);
  return { room: snapshot(hall, room, player) };
}

export function createConquestService({
  authenticate,
  ...options
}: ConquestTransport & Partial<ConquestOptions>): ConquestService {
  // The order of the spreads matters: options replace the usual values, and the tables come last,
  // so each service starts with its own empty ones.
  const hall: ConquestHall = {
    now: Date.now,
    ...USUAL,
    ...options,
    rooms: new Map(),
    memberships: new Map(),
    rates: new Map(),
    isClosed: false,
  };
  // `unref` lets the process end although the interval is still set.
  const sweeping = hall.timers ? setInterval(() => sweep(hall), SWEEP_MS).unref() : undefined;

  async function answer(exchange: Exchange<Answer>): Promise<true> {
    const { path, method, refuse, reply } = exchange;
    const action = path.slice(PREFIX.length);
    if (hall.isClosed) return refuse(503, "Le serveur de jeu redémarre.");
    if (!COMMANDS.has(action) && !OTHER_ACTIONS.has(action)) return refuse(404, "Action de jeu inconnue.");
    const isCommand = action !== "state";
    if (method !== (isCommand ? "POST" : "GET")) return refuse(405, "Méthode indisponible.");
    sweep(hall);
    if (isCommand && !(await exchange.readBody())) return true;
    // The server may have closed while the body was being received.
    if (hall.isClosed) return refuse(503, "Le serveur de jeu redémarre.");
    // Without an identity the exchange ends here, before the rate is counted or a room is touched.
    const identity = authenticate(exchange);
    if (!identity) return true;
    // Only commands count towards the limit. Polling with `state` does not use it up.
    if (isCommand) enforceRate(hall, identity.id);
    return reply(act(hall, action, identity, exchange));
  }

  return {
    async handle(exchange) {
      if (!exchange.path.startsWith(PREFIX)) return false;
      exchange.response.setHeader("Cache-Control", "no-store");
      try {
        // The `await` is needed: without it a rejected promise would leave this function without
        // passing through the catch below.
        return await answer(exchange);
      } catch (error) {
        if (isProblem(error)) return exchange.refuse(error.status, error.message);
        recordServerError(exchange.server, "conquest", error, `${exchange.method} ${exchange.path}`);
        return exchange.refuse(500, "Le serveur de jeu est temporairement indisponible.");
      }
    },
    removePlayer: (playerId) => removePlayer(hall, playerId),
    close() {
      // Set before the tables are emptied, so that a request still waiting for its body is refused
      // and does not create a room in a closed hall.
      hall.isClosed = true;
      clearInterval(sweeping);
      for (const { timer } of hall.rooms.values()) clearTimeout(timer);
      for (const table of [hall.rooms, hall.memberships, hall.rates]) table.clear();
    },
  };
}

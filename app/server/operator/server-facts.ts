// Public information about the server. Pages also request it to find a teacher's server on the local network.
import { hostname } from "node:os";
import { routes } from "../request/routes.ts";
import { holdsAdminKey } from "../rooms/room-access.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { computeTotalOnline, getListeningPort, getLocalUrls, type OnlineCount } from "./online-counts.ts";

const HOST_PRESENT_MS = 300_000;

/** Clients check these names before they use a feature that a server may lack. */
const COMPATIBILITY = {
  legacy046: true,
  experienceLedger: 1,
  academyWorkshop: true,
  academyMarket: true,
  academyClassroom: true,
  academyLife: true,
  academyGuilds: true,
  academyGrandProjects: true,
  academyLivingSchool: true,
};
const FEATURES = { conquest: true, academyBeta: true, coopTeamwork: true, friendlyDuelRematch: true };

function hostSeenAt({ participants, updatedAt, createdAt }: SharedRoom): number {
  const host = [...participants.values()].find(({ isTeacher, status }) => isTeacher || status === "host");
  return Date.parse(host?.updatedAt || updatedAt || createdAt);
}

/** The rooms whose admin key was sent with the request. */
function ownRooms(exchange: Exchange) {
  const { server } = exchange;
  return [...server.sharedRooms.values()]
    .filter((room) => room.mode !== "duel" && holdsAdminKey(exchange, room))
    .filter((room) => server.now() - hostSeenAt(room) < HOST_PRESENT_MS)
    .map(({ roomCode, teacherName, roomName, className, players, createdAt }) => ({
      roomCode,
      teacherName,
      roomName,
      className,
      playerCount: players.size,
      createdAt,
    }));
}

const meta = (exchange: Exchange<"GET /api/meta">): true =>
  exchange.reply({
    port: getListeningPort(exchange.server),
    hostname: hostname(),
    urls: getLocalUrls(exchange.server),
    rooms: ownRooms(exchange),
    compatibility: COMPATIBILITY,
    features: FEATURES,
  });

const MANY_ACCOUNTS = 20_000;
const lastCounts = new WeakMap<ServerContext, { countedAt: number; online: OnlineCount }>();

/** Every page requests this every few seconds. If there are many accounts, the count is reused for a second. */
function countOnline(server: ServerContext): OnlineCount {
  const last = lastCounts.get(server);
  const now = server.now();
  if (last && server.rankings.size > MANY_ACCOUNTS && Math.abs(now - last.countedAt) < 1000) return last.online;
  const online = computeTotalOnline(server);
  lastCounts.set(server, { countedAt: now, online });
  return online;
}

function stats({ server, reply }: Exchange<"GET /api/stats">): true {
  const online = countOnline(server);
  return reply({
    totalOnline: online.total,
    matchmaking: online.matchmakingCount,
    matchmakingByLevel: online.matchmakingByLevel,
    duels: online.duelCount,
    battleRoyale: online.brCount,
    salons: online.salonCount,
    classroom: online.classroomCount,
    totalAccounts: server.rankings.size,
  });
}

export const serverFacts = routes({ "GET /api/meta": meta, "GET /api/stats": stats });

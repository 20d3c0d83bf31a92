/*
 * Provides the academy tests with rooms full of finished objects and with a way to act as a
 * player. `fullRoom` extends `stockedRoom` by the specialised recipes, and `enrol` synchronises
 * such a room with an account before it returns the function that sends requests.
 */
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { SchoolReply } from "../../rules/academy/school/school-view.ts";
import { idsOf, mapOf } from "../../rules/academy/values.ts";
import type { JsonBody } from "../server-context.ts";

const { WORKSHOP } = AcademyRules;

/** `made`: quantity made of every recipe. */
export function fullRoom(playerId: string, made: number): AcademyRoom {
  const room = stockedRoom(playerId, made);
  const crafted = mapOf(idsOf(WORKSHOP.SPECIALIZED_RECIPES), () => made);
  return { ...room, workshop: { ...room.workshop!, specialized: { ...WORKSHOP.createSpecialized(), crafted } } };
}

/** `made`: quantity made of each base recipe. */
export function stockedRoom(playerId: string, made: number): AcademyRoom {
  const crafted = mapOf(idsOf(WORKSHOP.BASE_RECIPES), () => made);
  return { ...AcademyRules.create(playerId), workshop: { ...WORKSHOP.create(), crafted } };
}

type Post = (path: string, body: unknown) => Promise<{ status: number; body: JsonBody }>;

/** Registers a player and returns a function that sends this player's requests to the academy. */
export async function enrol(post: Post, playerId: string, academyRoom?: AcademyRoom) {
  // The token follows from the id, and the same pair goes with the synchronisation and with each
  // later request.
  const account = { playerId, accountToken: `token-of-${playerId}` };
  await post("/api/account/sync", { ...account, playerName: playerId, profileData: { academyRoom } });
  return async (action: string, body: object = {}) => {
    const reply = await post(`/api/academy/${action}`, { ...account, ...body });
    // Puts the HTTP status beside the fields of the reply, so that a test can compare both in one
    // object.
    return { status: reply.status, ...(reply.body as unknown as SchoolReply & { error?: string }) };
  };
}

import { vi } from "vitest";
import { getOrCreateRanking } from "../accounts/accounts.ts";
import type { RoomServerOptions } from "../room-server.ts";
import { startTimedServer } from "../testing.ts";

export type Fields = Record<string, unknown>;

/** Starts a server with these accounts. With an existing data folder, they may already be there. */
export async function startSchool(people: readonly string[], options: RoomServerOptions = {}) {
  const server = await startTimedServer(options);
  for (const id of people) getOrCreateRanking(server.context, id, `Nom ${id}`, `token-${id}`);

  /** Sends a request with the player's id in every field that routes may expect it in. */
  const send = (id: string, path: string, more: Fields = {}) =>
    server.post(`/api/${path}`, { teacherId: id, parentId: id, playerId: id, accountToken: `token-${id}`, ...more });
  const read = (id: string, path: string, more: Record<string, string> = {}, token = `token-${id}`) => {
    const query = new URLSearchParams({ teacherId: id, parentId: id, playerId: id, ...more });
    return server.ask(`/api/${path}?${query}`, { headers: { authorization: `Bearer ${token}` } });
  };
  const codeOf = async (id: string, scope: "class" | "family") =>
    (await send(id, "account/pairing-code", { scope })).body["pairingCode"];
  const openClass = async (teacher: string, pupils: readonly string[]) => {
    const { classId } = (await send(teacher, "classes/create", { className: "CM2 A", niveau: "cm2" })).body;
    for (const id of pupils)
      await send(teacher, "classes/add-student", { classId, pairingCode: await codeOf(id, "class") });
    return String(classId);
  };
  const openFamily = async (parent: string, children: readonly string[]) => {
    const { familyId, inviteCode } = (await send(parent, "family/create", { parentLabel: "Maman" })).body;
    for (const id of children) await send(parent, "family/add-child", { pairingCode: await codeOf(id, "family") });
    return { familyId: String(familyId), inviteCode: String(inviteCode) };
  };
  /** Changes the clock only. Running all timers of a month would take a minute. */
  const skip = (ms: number) => vi.setSystemTime(Date.now() + ms);
  return { ...server, skip, send, read, codeOf, openClass, openFamily };
}

export const errorOf = ({ status, body }: { status: number; body: Fields }) => `${status} ${body["error"]}`;

import { expect, test } from "vitest";
import { getOrCreateRanking } from "../accounts/accounts.ts";
import type { PermanentRoom } from "../state/room-records.ts";
import { listen, startTimedServer } from "../testing.ts";

type View = Omit<PermanentRoom, "players"> & { players: { playerId: string }[] };

async function open() {
  const server = await startTimedServer();
  for (const id of ["a", "b", "c"]) getOrCreateRanking(server.context, id, `Nom${id}`, `token-${id}`);
  const send = async (level: string, action: string, playerId: string, more: object = {}) => {
    const sent = { playerId, playerName: `Nom${playerId}`, accountToken: `token-${playerId}`, ...more };
    const { body } = await server.post(`/api/permanent-rooms/${level}/${action}`, sent);
    return body as { room: View; error?: string };
  };
  const look = async (level: string) => {
    const { rooms } = (await server.ask("/api/permanent-rooms/list")).body as { rooms: View[] };
    return rooms.find((room) => room.level === level)!;
  };
  return { ...server, send, look };
}

test("plays on from round to round, with whoever has come in", async () => {
  const { send, look, pass, url } = await open();
  const { seed } = await look("cm1");
  await pass(30_000);
  expect(await look("cm1")).toMatchObject({ phase: "joining", roundNum: 0 });
  expect((await look("cm1")).seed).not.toBe(seed);

  expect((await send("cm1", "join", "a", { playerName: "x" })).error).toBe(
    "Le pseudo doit faire au moins 2 caractères",
  );
  await send("cm1", "join", "a");
  await send("cm2", "join", "b");
  await send("cm1", "join", "b");
  expect((await look("cm2")).players).toEqual([]);
  expect((await send("cm1", "submit", "a")).error).toBe("No active round");
  const screen = await listen(`${url}/api/permanent-rooms/cm1/events`);
  await pass(30_000);
  expect(await screen.next(({ room }) => (room as View).phase === "playing")).toMatchObject({ room: { roundNum: 1 } });
  expect((await send("cm1", "join", "c")).error).toBe("La manche a déjà commencé, attendez la prochaine");

  expect((await send("cm1", "submit", "a", { score: 50 })).error).toBe("Score invalide");
  await pass(10_000);
  // Somebody who never came in: the round goes on until the two who did have played.
  await send("cm1", "submit", "c", { score: 50, accuracy: 80, playerName: "Usurpateur" });
  expect((await send("cm1", "submit", "a", { score: 50, accuracy: 90 })).room.phase).toBe("playing");
  await send("cm1", "leave", "b");
  expect(await look("cm1")).toMatchObject({ phase: "results" });
  await pass(3000);
  const { lastResults } = (await send("cm1", "submit", "b", { score: 90 })).room;
  expect(lastResults!.players.map(({ rank, playerName }) => `${rank} ${playerName}`)).toEqual([
    "1 Nomb",
    "2 Noma",
    "3 Nomc",
  ]);
  await pass(7000);
  expect(await look("cm1")).toMatchObject({ phase: "joining", players: [], submittedPlayerIds: [], lastResults });
});

test("ends a round by the clock when somebody never answers", async () => {
  const { send, look, pass } = await open();
  await send("ce1", "join", "a");
  await pass(30_000 + 239_999);
  expect(await look("ce1")).toMatchObject({ phase: "playing" });
  await pass(1);
  expect(await look("ce1")).toMatchObject({ phase: "results", lastResults: { players: [] } });
});

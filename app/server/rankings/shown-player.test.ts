import { expect, test } from "vitest";
import { startSchool } from "../classes/testing.ts";

const LISTS = ["rankings", "solo-rankings", "badge-rankings", "ascension/rankings"];

test("in every ranking an older page finds its player, at his address alone, and a newer one names nobody there", async () => {
  const { send, post, ask, pass } = await startSchool(["lea", "tom", "zoe"]);
  const at = (network: string) => ({ "x-real-ip": network });
  const [home, school] = ["203.0.113.9", "198.51.100.7"];
  const play = async (id: string, network: string, more: object = {}) => {
    const profileData = { badges: ["premiere_partie"], ...more };
    const sync = { playerId: id, accountToken: `token-${id}`, playerName: `Nom${id}`, profileData };
    expect((await post("/api/account/sync", sync, at(network))).status).toBe(200);
    await send(id, "solo-rankings/submit", { playerName: `Nom${id}`, score: 20, level: "cm1" });
    await pass(10_000);
    await send(id, "ascension/submit", { playerName: `Nom${id}`, score: 30 });
    await pass(10_000);
  };
  await play("lea", home);
  await play("tom", school);
  await play("zoe", home, { lifetime: null });

  const named = async (path: string, network: string) => {
    const { rankings } = (await ask(`/api/${path}`, { headers: at(network) })).body;
    const ids = (rankings as { playerId: string }[]).map(({ playerId }) => playerId);
    expect(ids, path).toHaveLength(3);
    return ids.filter((id) => !id.startsWith("place_"));
  };
  for (const list of LISTS) {
    expect(await named(list, home), list).toEqual(["lea"]);
    expect(await named(`${list}?playerId=zoe`, home), list).toEqual(["zoe"]);
    expect(await named(list, "192.0.2.1"), list).toEqual([]);
  }
});

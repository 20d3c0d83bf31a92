/*
 * Two players enter the solo and ascension rankings and sync a profile with a badge. Each of four
 * lists is then asked once with tom's id and once with none. An id that starts with `place_`
 * counts as hidden, so only tom's may remain, and only when tom asks.
 */
import { expect, test } from "vitest";
import { startSchool } from "../classes/testing.ts";

test("in every ranking the reader finds only the own player id", async () => {
  const { send, post, ask, pass } = await startSchool(["lea", "tom"]);
  for (const id of ["lea", "tom"]) {
    const sync = { playerId: id, accountToken: `token-${id}`, playerName: `Nom${id}` };
    await post("/api/account/sync", { ...sync, profileData: { badges: ["premiere_partie"] } });
    await send(id, "solo-rankings/submit", { playerName: `Nom${id}`, score: 20, level: "cm1" });
    await pass(10_000);
    await send(id, "ascension/submit", { playerName: `Nom${id}`, score: 30 });
    await pass(10_000);
  }
  for (const list of ["rankings", "solo-rankings", "badge-rankings", "ascension/rankings"])
    for (const [query, named] of [
      ["?playerId=tom", ["tom"]],
      ["", []],
    ] as const) {
      const { rankings } = (await ask(`/api/${list}${query}`)).body;
      const ids = (rankings as { playerId: string }[]).map(({ playerId }) => playerId);
      // Checked first, because an empty list would also satisfy the case that expects no readable
      // id.
      expect(ids, list).toHaveLength(2);
      expect(
        ids.filter((id) => !id.startsWith("place_")),
        list,
      ).toEqual(named);
    }
});

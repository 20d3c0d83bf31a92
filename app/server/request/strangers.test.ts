import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { startSchool } from "../classes/testing.ts";
import { listen } from "../testing.ts";

// Every address that the server's own code answers to a question, so that a new one is asked without being listed here.
const serverDir = join(import.meta.dirname, "..");
const lines = readdirSync(serverDir, { recursive: true, encoding: "utf8" })
  .filter((name) => name.endsWith(".ts") && !name.includes(".test."))
  .flatMap((name) => [...readFileSync(join(serverDir, name), "utf8").matchAll(/"GET (\/api\/[^"]+)": /g)]);
const paths = [...new Set(lines.map((match) => match[1]!)), "/api/conquest/state"];

const PUPILS = Array.from({ length: 16 }, (_, i) => `pupil-${i}`);

test("tells a stranger nobody's id, wherever he follows what he is told", async () => {
  const { send, openClass, openFamily, url, pass, context } = await startSchool(["roy", ...PUPILS]);
  const sent: Record<string, unknown> = {};
  const play = async (pupil: number, path: string, more: object = {}) => {
    const named = { playerName: `Nom${pupil}`, level: "cm1", alias: `Nom${pupil}`, ...more };
    const { status, body } = await send(PUPILS[pupil]!, path, named);
    expect([path, status, body["error"]]).toEqual([path, 200, undefined]);
    return Object.assign(sent, body) as { lobby: { id: string }; room: { code: string }; school: { code: string } };
  };
  await play(0, "matchmaking/join");
  await play(1, "matchmaking/join");
  const { lobby } = await play(2, "battle-royale/create");
  await play(3, `battle-royale/${lobby.id}/join`);
  await play(4, "permanent-rooms/cm1/join");
  await play(5, "permanent-rooms/cm1/join");
  await play(6, "coop/join", { code: (await play(7, "coop/create")).room.code });
  await play(8, "conquest/join", { code: (await play(9, "conquest/create", { mode: "1v1" })).room.code });
  await play(11, "academy/join", { code: (await play(10, "academy/create", { name: "Étoiles" })).school.code });
  await pass(10_000);
  await play(10, "solo-rankings/submit", { score: 20 });
  await play(11, "ascension/submit", { correctes: 3, maxLevelIdx: 1 });
  const classId = await openClass("roy", PUPILS.slice(12, 14));
  await openFamily("roy", [PUPILS[14]!]);
  await send("roy", "tournament/create", { classId });
  expect(context.tournaments.size).toBe(1);

  const asked = new Set<string>();
  const words = new Set(["all", "cm1"]);
  const ask = async (path: string) => {
    asked.add(path);
    const stream = await listen(url + path, { "x-real-ip": "203.0.113.9" });
    if (/events|wait/.test(path) && stream.status === 200) {
      const first = JSON.stringify(await stream.next());
      stream.leave();
      return first;
    }
    stream.leave();
    return (await fetch(url + path, { headers: { "x-real-ip": "203.0.113.9" } })).text();
  };
  for (let found = -1; found !== asked.size; ) {
    found = asked.size;
    const next = paths.flatMap((path) => [...words].map((word) => path.replace(/:\w+/g, encodeURIComponent(word))));
    for (const path of new Set(next)) {
      if (asked.has(path)) continue;
      const told = await ask(path);
      expect(`${path} ${told}`).not.toMatch(/"pupil-\d/);
      for (const [, word] of told.matchAll(/"(?:\w*[iI]d|\w*[cC]ode|host)":"([^"]+)"/g)) words.add(word!);
    }
  }
  expect(asked).toContain(`/api/battle-royale/${lobby.id}/events`);
});

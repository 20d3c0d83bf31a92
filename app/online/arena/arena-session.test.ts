import { expect, test } from "vitest";
import type { ArenaLobby } from "../../rules/replies/live-replies.ts";
import { isOlderView } from "./arena-session.ts";

const lobby = (roundNum: number, submitted: string[], status = "active", eliminatedIds: string[] = []) =>
  ({
    status: "playing",
    roundNum,
    eliminatedIds,
    currentRound: { status, submittedPlayerIds: submitted },
  }) as unknown as ArenaLobby;

test("the answer to one's own score takes nothing back of what the others have done since", () => {
  const known = lobby(1, ["a", "b", "c"], "finished", ["c"]);
  expect(isOlderView(lobby(1, ["a", "b"]), known)).toBe(true);
  expect(isOlderView(lobby(1, ["a"]), lobby(1, ["a", "b"]))).toBe(true);
  for (const newer of [known, lobby(2, []), { ...known, status: "finished" } as ArenaLobby])
    expect(isOlderView(newer, known)).toBe(false);
  expect(isOlderView(known, null)).toBe(false);
});

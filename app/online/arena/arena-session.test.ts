/*
 * Checks how two views of an arena are put in order of age, and which badges a player earns from a
 * view. The tests build bare lobbies with just the fields that both functions read, so no page or
 * server is needed.
 */
import { expect, test } from "vitest";
import type { ArenaLobby } from "../../rules/replies/live-replies.ts";
import { arenaBadges, isOlderView } from "./arena-session.ts";

const lobby = (roundNum: number, submitted: string[], status = "active", eliminatedIds: string[] = []) =>
  ({
    status: "playing",
    roundNum,
    eliminatedIds,
    currentRound: { status, submittedPlayerIds: submitted },
  }) as unknown as ArenaLobby;

test("the reply to one's own score does not undo newer updates about the others", () => {
  const known = lobby(1, ["a", "b", "c"], "finished", ["c"]);
  // The progress of `known` is [1, 1, 1, 1, 3] and that of the reply is [1, 1, 0, 0, 2]. The third
  // value differs first, 0 against 1, so the reply is older.
  expect(isOlderView(lobby(1, ["a", "b"]), known)).toBe(true);
  expect(isOlderView(lobby(1, ["a"]), lobby(1, ["a", "b"]))).toBe(true);
  for (const newer of [known, lobby(2, []), { ...known, status: "finished" } as ArenaLobby])
    expect(isOlderView(newer, known)).toBe(false);
  expect(isOlderView(known, null)).toBe(false);
});

test.each([
  ["in the first round", lobby(1, []), ""],
  ["after the first round", lobby(1, [], "finished", ["c"]), "br_premier"],
  ["out of the fourth round", lobby(4, [], "finished", ["me"]), "br_premier"],
  ["in the third round", lobby(3, []), "br_premier"],
  ["after the third round", lobby(3, [], "finished"), "br_premier br_survie_3"],
  [
    "the last one after two rounds",
    { ...lobby(3, [], "finished", ["b", "c"]), status: "finished" } as ArenaLobby,
    "br_premier br_victoire",
  ],
])("a player %s has the badges of the rounds survived", (_, seen, expected) => {
  expect(arenaBadges(seen, "me").join(" ")).toBe(expected);
});

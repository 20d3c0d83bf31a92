/*
 * Plays matches against a running server through its HTTP routes and checks what each player is
 * told. `open` starts the server and hands out players, and each player remembers the last room
 * view received and sends its code, match, round and calculation version with the next command. So
 * a player has to look again after somebody else has changed the round or the camp's calculation,
 * or the command is refused as outdated. Looks also count as signs of life: their order and the
 * time passed between them decide who is silent, who is left out and which room gives way.
 */
import { expect, test } from "vitest";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import type { RoomServerOptions } from "../room-server.ts";
import { startTimedServer } from "../testing.ts";
import { findSteps } from "./testing.ts";

type Fields = Record<string, unknown>;
/**
 * A refusal carries no room, although the type promises one. Tests that expect an error read
 * `error` or `status` only.
 */
type Answer = { status: number; error?: string; left?: boolean; room: ConquestRoomView };

async function open(options?: RoomServerOptions) {
  const server = await startTimedServer(options);

  /** A player with an account. Each command names the state that the player has seen last. */
  async function player(playerId: string) {
    const accountToken = `token-${playerId}`;
    await server.post("/api/matchmaking/join", { playerId, playerName: playerId, accountToken, level: "cm2" });
    await server.ask(`/api/matchmaking/cancel/${playerId}`, {
      ...{ method: "DELETE", headers: { authorization: `Bearer ${accountToken}` } },
    });
    let seen: ConquestRoomView | undefined;
    const note = ({ status, body }: { status: number; body: Fields }) => {
      // A reply without a room keeps the last view, so a refused command does not disturb the next
      // one.
      seen = (body["room"] as ConquestRoomView | undefined) ?? seen;
      return { status, ...body } as unknown as Answer;
    };
    const send = async (action: string, more: Fields = {}) => {
      const { code, matchId, round, me } = seen ?? {};
      const scope = { code, matchId, round, calculationVersion: me?.calculationVersion };
      // The fields in `more` come last and can replace any part of the scope, which lets a test
      // send a wrong round, match or version.
      return note(await server.post(`/api/conquest/${action}`, { ...scope, playerId, accountToken, ...more }));
    };
    // The default applies only if the argument is left out. An empty string is sent as it is and
    // asks for the player's own room.
    const look = async (code = seen?.code) => {
      const headers = { authorization: `Bearer ${accountToken}` };
      return note(await server.ask(`/api/conquest/state?code=${code}&playerId=${playerId}`, { headers })).room;
    };
    const create = async (more: Fields = {}) => (await send("create", { level: "cm2", mode: "1v1", ...more })).room;
    /** Chooses a cell, solves its calculation and confirms it. */
    const conquer = async (cell: number) => {
      await send("select", { cell });
      // `send` stores each reply, so every step carries the version that the step before it
      // produced.
      for (const step of findSteps(seen!.me.puzzle!)) await send("step", { ...step });
      return send("commit");
    };
    return { playerId, send, look, create, conquer };
  }

  const pair = async (more?: Fields) => {
    const [lea, tom] = [await player("lea"), await player("tom")];
    const { code } = await lea.create(more);
    // Lower case and spaces around the code must not keep a player out.
    await tom.send("join", { code: ` ${code.toLowerCase()} ` });
    return { lea, tom, code };
  };
  return { ...server, player, pair };
}

/** The names of all fields, at any depth. */
const fieldsOf = (value: unknown): string[] =>
  typeof value === "object" && value !== null
    ? Object.entries(value).flatMap(([name, inner]) => [name, ...fieldsOf(inner)])
    : [];

test("two camps play six rounds without seeing each other's moves", async () => {
  const { pass, pair } = await open();
  const { lea, tom } = await pair();
  expect((await tom.send("start")).error).toBe("Seul l’hôte peut lancer cette action.");
  await lea.send("start");

  // Both camps take the cells of their own edge one after the other, and the last two in the middle.
  const ways = { lea: [1, 2, 3, 4, 9, 8], tom: [23, 22, 21, 20, 15, 16] };
  for (let round = 1; round <= 6; round++) {
    const [cell, other] = [ways.lea[round - 1]!, ways.tom[round - 1]!];
    // Tom's last view is from before this round, and his commands would name the old round number.
    await tom.look();
    expect((await lea.conquer(cell)).room.me).toMatchObject({ committed: true, selectedCell: cell });

    const before = await tom.look();
    expect(before.teams).toEqual({ red: { committed: true }, blue: { committed: false } });
    expect(before.me).toMatchObject({ selectedCell: null, puzzle: null, calculation: null, calculationVersion: 0 });
    // The last round is taken out because its solutions are public once the round is over. Even
    // "numbers" must be missing, since Tom has not chosen a cell yet and so has no puzzle.
    const told = fieldsOf({ ...before, lastRound: null });
    for (const secret of ["solution", "solutionSteps", "contributors", "numbers"]) expect(told).not.toContain(secret);

    await pass(10_000);
    const { room } = await tom.conquer(other);
    // The second commit ends the round at about ten seconds, long before the limit of 45 seconds.
    expect(room).toMatchObject({ status: "reveal", lastRound: { round, captures: { red: cell, blue: other } } });
    expect(room.lastRound!.solutions.red!.expression).toMatch(/^\(.+\)$/);
    // The reveal lasts 4000 ms, so Lea's look finds the next round and gives her its number.
    await pass(4000);
    await lea.look();
  }

  const { status, result, scores, alignmentBonus } = await tom.look();
  expect({ status, alignmentBonus }).toEqual({ status: "finished", alignmentBonus: { red: true, blue: true } });
  // Three numbers are joined in two steps, so six rounds give 12 steps.
  const all = { total: 6, correct: 6, steps: 12, captures: 6 };
  expect(result).toMatchObject({ reason: "completed", scores, playerStats: { lea: all, tom: all } });
  // The cells of both camps are opposite each other, so the scores are equal.
  expect(result).toMatchObject({ winner: null, scores: { red: scores.blue } });

  // Leaving another match has no effect on this room.
  await tom.send("leave", { matchId: "another" });
  const { room } = await lea.send("rematch");
  // The offset of 1 swaps the camps: Lea has seat 0, and (0 + 1) % 2 is 1, which is blue. Before,
  // it was 0, which is red.
  expect(room).toMatchObject({ status: "lobby", round: 0, teamOffset: 1, me: { team: "blue" }, result: null });
  // The host counts as ready at once, but Tom has to confirm, which is why the start below is
  // refused.
  expect(room.players.map(({ ready }) => ready)).toEqual([true, false]);
  expect(room.previousMatch).toMatchObject({ result: { scores }, teams: { lea: "red", tom: "blue" } });
  expect((await lea.send("start")).error).toBe("Chaque joueur doit être prêt.");
});

test("accepts a result only if the steps lead to it", async () => {
  const { pair } = await open();
  const { lea } = await pair();
  const refused = async (action: string, more?: Fields) => (await lea.send(action, more)).error;
  expect(await refused("select", { cell: 1 })).toBe("Cette manche n’est plus en cours.");
  await lea.send("start");
  expect(await refused("commit")).toBe("Choisis d’abord une case à conquérir.");
  expect(await refused("select", { cell: 12 })).toBe("Choisis une case voisine disponible.");
  // The round is compared without conversion, so the string "1" does not stand for round 1.
  expect(await refused("select", { cell: 1, round: "1" })).toBe("La manche a changé. Actualise le plateau.");
  const { me } = (await lea.send("select", { cell: 1 })).room;
  // A forged result: the target as the only token, without any step. The server must ignore it and
  // judge the steps that it has recorded itself.
  const claim = { value: me.puzzle!.target, calculation: { steps: [], tokens: [{ id: 0, value: me.puzzle!.target }] } };
  expect(await refused("commit", claim)).toBe("Utilise les trois nombres pour atteindre la cible.");
  // Selecting cell 1 has raised the version, so 0 names an older state.
  expect(await refused("select", { cell: 5, calculationVersion: 0 })).toBe(
    "Le calcul de ton camp a changé. Actualise avant de jouer.",
  );

  // These steps are valid, but they miss the target, as the refused commit after both of them
  // shows.
  const [first, second] = findSteps(me.puzzle!, false);
  expect(await refused("step", { ...first, right: first!.left })).toBe(
    "Choisissez deux nombres disponibles différents.",
  );
  await lea.send("step", { ...first });
  // One step is enough to lock the cell.
  expect(await refused("select", { cell: 5 })).toBe("Efface d’abord le calcul avant de changer de case.");
  await lea.send("step", { ...second });
  expect(await refused("commit", claim)).toBe("Utilise les trois nombres pour atteindre la cible.");
  expect(await refused("step", { ...second })).toBe("Valide le résultat ou efface le calcul.");
  await lea.send("reset");
  // After the reset the cell can change again. Lea is alone in her camp, so the turn is hers: (1 -
  // 1 + 0) % 1 is 0.
  expect((await lea.send("select", { cell: 5 })).room.me).toMatchObject({ selectedCell: 5, canStep: true });
});

test("partners take turns, and a camp goes on with the players who stay", async () => {
  const { player, pass } = await open();
  const [lea, tom, eve, max] = [await player("lea"), await player("tom"), await player("eve"), await player("max")];
  const { code } = await lea.create({ mode: "2v2", level: "ce1" });
  for (const one of [tom, eve]) await one.send("join", { code });
  await tom.send("leave");
  expect((await lea.send("start")).error).toBe("Attends que les deux camps soient complets.");
  // Max gets seat 1, which Tom left, and therefore Tom's camp. Tom comes back on seat 3, so the
  // list in order of seats ends with him.
  expect((await max.send("join", { code })).room.me.team).toBe("blue");
  expect((await tom.send("join", { code })).room.players.map(({ id }) => id)).toEqual(["lea", "max", "eve", "tom"]);
  await lea.send("start");
  // 45 seconds of play and 4 seconds of reveal lead exactly to the second round.
  await pass(49_000);

  // In the second round the other partner begins.
  for (const one of [lea, tom, eve, max]) await one.look();
  const { me } = (await lea.send("select", { cell: 1 })).room;
  const [first, second] = findSteps(me.puzzle!);
  // The red members are Lea and Eve in order of seats, and (2 - 1 + 0) % 2 is 1, which is Eve.
  // After her step the sum is 2, and 2 % 2 is 0, which is Lea.
  expect((await lea.send("step", { ...first })).error).toBe("C’est au tour de ton partenaire de calculer.");
  // Lea's selection has raised the version of the camp, and Eve needs it for her step.
  await eve.look();
  expect((await eve.send("step", { ...first })).room.me.actorId).toBe("lea");
  await lea.send("leave");
  await eve.look();
  // Eve's first step is still there after Lea has left. She is now the only member, so any number
  // modulo 1 gives her the turn.
  await eve.send("step", { ...second });
  // The host's role passes to Max on seat 1. The round goes on because blue has not committed.
  expect((await eve.send("commit")).room).toMatchObject({ hostId: "max", status: "playing", me: { committed: true } });
  // Red has no players left, so the match ends at once in favour of blue.
  await eve.send("leave");
  expect((await tom.look()).result).toMatchObject({ winner: "blue", reason: "forfeit", completed: false });
  expect((await lea.send("join", { code })).error).toBe("La partie a déjà commencé.");
});

test("a player whose page is gone is left out until the next round", async () => {
  const { player, pass } = await open();
  const [lea, tom, eve, max] = [await player("lea"), await player("tom"), await player("eve"), await player("max")];
  const { code } = await lea.create({ mode: "2v2" });
  for (const one of [tom, eve, max]) await one.send("join", { code });
  await lea.send("start");
  const { me } = (await lea.send("select", { cell: 1 })).room;
  const [first, second] = findSteps(me.puzzle!);
  await lea.send("step", { ...first });
  await pass(6000);
  await lea.look();
  // After a network error Eve's page waits for nearly ten seconds.
  await pass(5000);
  // Eve has been silent for 11 seconds, which is still within the limit of 12.
  expect((await lea.look()).me.actorId).toBe("eve");
  // Now it is 13 seconds for Eve but only 2 for Lea, so Lea's look marks Eve as away and the turn
  // comes back to Lea.
  await pass(2000);
  const alone = await lea.look();
  expect(alone).toMatchObject({ me: { actorId: "lea", canStep: true }, players: { 2: { id: "eve", away: true } } });
  // Looking again is not enough to return during the round.
  expect((await eve.look(code)).me).toMatchObject({ canStep: false, canSelect: false });
  expect((await eve.send("reset")).error).toBe("Tu rejoins ton camp à la prochaine manche.");
  await lea.send("step", { ...second });
  expect((await lea.send("commit")).room.me.committed).toBe(true);

  // 53 seconds after the start the second round is running, and Eve belongs to the camp again.
  // With no steps yet the index is 1, so she begins.
  await pass(40_000);
  for (const one of [eve, lea]) await one.look();
  expect((await lea.send("select", { cell: 2 })).room.me.actorId).toBe("eve");
  // This makes 303 seconds in all, and six rounds of 49 seconds end after 294.
  await pass(250_000);
  // The round that Eve missed does not count for her.
  expect((await lea.look()).result?.playerStats).toMatchObject({ lea: { total: 6, correct: 1 }, eve: { total: 5 } });
});

test("a lobby goes on without a closed page, which gets its seat back if the seat is still free", async () => {
  const { player, pair, pass } = await open();
  const { lea, tom, code } = await pair();
  const eve = await player("eve");
  const seatsOf = ({ players }: ConquestRoomView) => players.filter(({ left }) => !left).map(({ id }) => id);
  /** Tom's page stays open. */
  const watch = async (one: typeof tom, seconds: number) => {
    // Ten seconds between looks keep Tom below the limits for silence.
    for (let second = 0; second < seconds; second += 10) {
      await pass(10_000);
      await one.look();
    }
    return one.look();
  };
  expect((await watch(tom, 60)).hostId).toBe("lea");
  // After 60 seconds Lea still had her seat. After 80 it is free, and the host's role has gone to
  // Tom.
  const alone = await watch(tom, 20);
  expect([alone.hostId, seatsOf(alone)]).toEqual(["tom", ["tom"]]);
  expect(seatsOf(await lea.look())).toEqual(["lea", "tom"]);
  // Lea has her seat back but not the role of host, and she has to confirm again that she is
  // ready.
  expect((await tom.send("start")).error).toBe("Chaque joueur doit être prêt.");
  await watch(tom, 80);
  expect(seatsOf((await eve.send("join", { code })).room)).toEqual(["eve", "tom"]);
  // Eve has taken the seat, so Lea's look is answered without a room.
  expect(await lea.look()).toBeUndefined();
  expect((await lea.send("join", { code })).error).toBe("Cette salle est complète.");

  // An empty camp does not delay the round, and a rematch needs all players.
  await tom.look();
  await tom.send("start");
  await pass(20_000);
  // Eve's last request is 20 seconds old, so she still counts as present and the round waits for
  // her.
  expect((await tom.conquer(19)).room.status).toBe("playing");
  // After 31 seconds she is past the limit of 30 for being present, and the round ends before its
  // deadline.
  await pass(11_000);
  expect((await tom.look()).status).toBe("reveal");
  await pass(4000);
  await tom.look();
  // Eve is still absent, so Tom's commit alone ends this round.
  expect((await tom.conquer(18)).room.status).toBe("reveal");
  await eve.look();
  await eve.send("leave");
  await tom.look();
  expect((await tom.send("rematch")).error).toBe("Tous les joueurs doivent être présents pour la revanche.");
});

test("keeps the deadlines of a match while nobody reads it", async () => {
  const clock = { time: Date.UTC(2026, 2, 4, 12) };
  const { pair } = await open({ now: () => clock.time });
  const { lea, tom } = await pair();
  const { room } = await lea.send("start");
  const start = clock.time;
  expect(room.deadline).toBe(start + 45_000);
  clock.time += 180_000;
  // Three full rounds take 3 × 49 = 147 seconds, so the fourth runs from 147 to 192, and 180 lies
  // within it. Its deadline follows from the earlier deadlines, not from the moment of this look.
  expect(await tom.look()).toMatchObject({ status: "playing", round: 4, deadline: start + 3 * 49_000 + 45_000 });
  // 6 × 49 seconds is the exact end of the match. It counts as completed although nobody made a
  // move.
  clock.time = start + 294_000;
  expect(await tom.look()).toMatchObject({ status: "finished", result: { winner: null, completed: true } });
});

test("a player can be in one room only, and a full server accepts no more rooms", async () => {
  const { player, pair, pass, context } = await open({ conquestOptions: { maxRooms: 2 } });
  const { lea, tom, code } = await pair();
  const eve = await player("eve");
  // The same level and mode lead back to the room that Lea already has. A different level is
  // refused.
  expect((await lea.create()).code).toBe(code);
  expect((await lea.send("create", { level: "ce1", mode: "1v1" })).error).toBe(
    "Quitte d’abord ton autre salle de Conquête.",
  );
  // Another device of the player does not know the code.
  expect((await tom.look("")).code).toBe(code);
  expect((await eve.send("join", { code })).error).toBe("Cette salle est complète.");
  // A code of the wrong length is refused for its form, while a well-formed code that no room has
  // gives 404.
  expect((await eve.send("join", { code: "ABCD" })).error).toBe("Le code comporte six lettres ou chiffres.");
  expect(await eve.send("join", { code: "ZZZZZZ" })).toMatchObject({ status: 404 });
  expect((await eve.send("state", { code })).error).toBe("Méthode indisponible.");

  await lea.send("start");
  await tom.look();
  await tom.send("leave");
  // After the end of a match the player can open another room.
  const other = await tom.create({ level: "ce1" });
  expect(other.code).not.toBe(code);
  const busy = "Toutes les salles sont occupées. Réessaie dans un instant.";
  // The finished match still takes up a place, so with Tom's new room the limit of two is reached.
  expect((await eve.send("create", { level: "ce1", mode: "1v1" })).error).toBe(busy);
  await pass(601_000);
  expect((await eve.create()).status).toBe("lobby");

  context.conquest!.removePlayer("eve");
  // Tom's second room no longer exists, so its code is unknown.
  expect((await eve.send("join", { code: other.code })).status).toBe(404);
});

test("one address cannot use up all rooms, and replaces only its own least used one", async () => {
  const { player, post, pass } = await open({ conquestOptions: { maxRoomsPerAddress: 3 } });
  const [lea, tom, bob] = [await player("lea"), await player("tom"), await player("bob")];
  const create = async (playerId: string, address = "127.0.0.1") => {
    await player(playerId);
    const sent = { playerId, accountToken: `token-${playerId}`, level: "cm2", mode: "1v1" };
    return (await post("/api/conquest/create", sent, { "x-real-ip": address })).status;
  };
  for (const host of [lea, tom, bob]) {
    await host.create();
    // Looking matters here, because a room that was created but never read is among the first to
    // give way.
    await host.look();
  }
  // The fourth room of the address is refused while the other three are in fresh use. Another
  // address is not affected.
  expect([await create("eve"), await create("ann", "203.0.113.9")]).toEqual([503, 200]);
  await pass(1000);
  await bob.look();
  await pass(10_001);
  // Lea's room has just been read, Bob's about 10 seconds ago and Tom's about 11 seconds ago, so
  // Tom's is the least used.
  await lea.look();
  // Tom's room is closed first, then the rooms that nobody has read. Bob's page is silent while he tells a friend the code.
  for (const name of ["eve", "dan", "kim"]) expect(await create(name)).toBe(200);
  expect((await tom.send("join", { code: (await bob.look()).code })).status).toBe(200);
  expect((await lea.look()).status).toBe("lobby");
});

test("forgets a deleted player, and limits the number of requests", async () => {
  const { pair, pass, context, url } = await open();
  const { lea, tom, code } = await pair();
  await lea.send("start");
  await pass(300_000);
  await lea.look();
  await lea.send("rematch");
  context.conquest!.removePlayer("tom");
  const room = await lea.look(code);
  // The quotes make the search match the whole id, as a key or as a value, at any depth of the
  // view.
  expect(JSON.stringify(room)).not.toContain('"tom"');
  expect(room.previousMatch!.teams).toEqual({ lea: "red" });

  const answers = [];
  for (let action = 0; action < 101; action++) answers.push((await tom.send("ready")).status);
  // Index 100 is the 101st action. The hundred before it were refused for another reason, but they
  // count all the same.
  expect(answers.indexOf(429)).toBe(100);
  // A window ends at exactly 10,000 ms, so this action opens a new one and gets as far as the
  // check for membership.
  await pass(10_000);
  expect((await tom.send("ready")).status).toBe(403);
  context.conquest!.close();
  // The action does not exist, but the check for a closed server comes first, so the answer is 503
  // and not 404. The header is set before either check.
  const closed = await fetch(`${url}/api/conquest/delete`);
  expect([closed.status, closed.headers.get("cache-control")]).toEqual([503, "no-store"]);
});

// Two children in a permanent room: they enter, get the same questions, share one ranking, and play the next round.
import { expect, test } from "vitest";
import { permanentRoomTransition } from "../app/server/matches/permanent-rooms.ts";
import { PHONE } from "./hands.ts";
import { openTogether, type PlayerOptions } from "./together.ts";

test.each<PlayerOptions>([{}, { withoutStreams: "held back" }, { withoutStreams: "closed" }])(
  "a round in a permanent room, with the options %o",
  async (options) => {
    const { server, join, errors } = await openTogether();
    const room = server.context.permanentRooms.get("ce1")!;
    // The test ends each phase itself, so it lasts as long as the browsers need.
    const { permanentPhaseTimers: timers } = server.context;
    timers.set = (_, timer) => {
      clearTimeout(timer);
      return timers;
    };
    const next = () => permanentRoomTransition(server.context, room);
    next();
    Object.assign(room, { style: "contre_montre", operation: "addition" });
    const lea = await join("Léa", options);
    const tom = await join("Tom", { ...options, ...PHONE });
    const zoe = await join("Zoé", options);
    for (const { press } of [lea, tom, zoe]) {
      await press("Jouer en ligne");
      await press(/^Salons permanents/);
      await press(/^CE1/);
    }
    await lea.press("Rejoindre cette manche");
    await tom.press("Rejoindre cette manche");
    await zoe.says(/2 joueurs inscrits/);
    next();
    const questions = await Promise.all([lea.answer(), tom.answer(false)]);
    expect(questions[0]).toBe(questions[1]);
    // Zoé came too late for this round and watches.
    await zoe.says("0/2 joueurs ont terminé");

    // The server refuses scores that are not yet possible, so the round must be as old there as on the players' clocks.
    room.roundEndsAt = new Date(Date.parse(room.roundEndsAt!) - 125_000).toISOString();
    await lea.page.clock.fastForward(125_000);
    await lea.says("Score envoyé");
    await zoe.says("1/2 joueurs ont terminé");
    // Messages about the other players do not change a running game. The time for its question may be over.
    expect(await tom.page.locator("#app :is(.question-text, .verdict)").count()).toBe(1);
    await tom.page.clock.fastForward(125_000);
    for (const { page } of [lea, tom, zoe]) {
      const rows = page.locator(".ranking-table tbody tr");
      await rows.first().waitFor();
      expect(await rows.allInnerTexts()).toEqual([expect.stringContaining("Léa"), expect.stringContaining("Tom")]);
    }

    next();
    await zoe.press("Rejoindre cette manche");
    await lea.says(/1 joueur inscrit/);
    await zoe.press("Retour");
    await lea.says(/0 joueur inscrit/);
    expect(errors).toEqual([]);
  },
);

// Two friends fight a boss. The guest's stream delivers nothing, so the guest's page has to ask the server.
import type { Route } from "playwright-core";
import { expect, test } from "vitest";
import { goFrom } from "../app/server/matches/coop-rooms.ts";
import { openEar } from "./ear.ts";
import { PHONE } from "./hands.ts";
import { openTogether } from "./together.ts";

/**
 * Leaves both players in one room before the battle starts. The returned room is the server's own
 * object, so a test can read the state of the fight without going through a page.
 */
async function meetInLobby() {
  const { server, join, errors } = await openTogether();
  const lea = await join("Léa");
  const tom = await join("Tom", { ...PHONE, withoutStreams: "held back" });
  for (const { press } of [lea, tom]) {
    await press("Jouer en ligne");
    await press(/^Coop contre Boss/);
  }
  await lea.press(/^Créer une salle/);
  await lea.press(/^Dragon des Chiffres/);
  const code = await lea.page.locator(".coop-code strong").innerText();
  // The ear has to be open before Tom joins, or his arrival could be announced before anyone
  // listens.
  const ear = await openEar(lea.page);
  await tom.press(/^Rejoindre avec un code/);
  // The code is typed in lower case on purpose: a guest need not copy its capitals.
  await tom.page.locator("#coopJoinCode").fill(code.toLowerCase());
  await tom.press("Rejoindre");
  await ear.hear(/^Tom est là\.$/);
  const [room] = [...server.context.coopRooms.values()];
  return { lea, tom, room: room!, server, errors };
}

async function meet() {
  const friends = await meetInLobby();
  // Only the host starts the battle. Tom's page gets no stream, so his answer field appears once
  // his page has asked the server and learnt of the start.
  await friends.lea.press("Lancer la bataille !");
  await friends.tom.page.locator("#answerInput").waitFor();
  return friends;
}

/**
 * Reads the badges from the page's stored data, not from the screen. They may be saved a little
 * after the victory message, so callers poll.
 */
const badgesOf = ({ page }: Awaited<ReturnType<typeof meet>>["lea"]) =>
  page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!).badges.map(({ id }: { id: string }) => id));

test("both players fill the meter, use the team action and beat the boss", async () => {
  const { lea, tom, room, errors } = await meet();
  // Three rounds with a right answer from each player, six in all, make the team action available.
  for (let i = 0; i < 3; i++) await Promise.all([lea.answer(), tom.answer()]);
  // The keypad is visible without scrolling.
  await expect.poll(() => tom.page.evaluate(() => document.documentElement.scrollHeight - innerHeight)).toBe(0);
  // On a phone the details of the team are closed until the player opens them, so that the question comes first.
  const details = ({ page }: typeof lea) => page.locator("#coopMissionHud > details");
  const isOpen = (player: typeof lea) => details(player).evaluate((one) => (one as HTMLDetailsElement).open);
  expect([await isOpen(lea), await isOpen(tom)]).toEqual([true, false]);
  await tom.press(/^Attaque combinée/);
  // The 1 in the label shows that Tom's press has reached Léa's page. Her own press then completes
  // the action that needs both of them.
  await lea.press(/^Attaque combinée · 1/);
  // The message is visible, not only announced, on the phone too.
  for (const { page } of [lea, tom])
    await page.locator("#coopTeamworkStatus", { hasText: "Action d’équipe activée !" }).waitFor();
  await lea.answer();
  await expect.poll(() => tom.page.locator("#coopTeamworkStatus").innerText()).toBe("");
  // Each hit may end the fight, so the next answer waits until the server has counted it.
  for (let blows = 4; ; blows++) {
    // Léa has given three right answers in the rounds above and one after the team action, so the
    // count starts at 4. If the fight goes on, she answers again and the next turn waits for 5.
    await expect.poll(() => room.playerStats.get(lea.account.playerId)!.correct).toBe(blows);
    if (room.status === "finished") break;
    await lea.answer();
  }
  await lea.says("VICTOIRE COOPÉRATIVE !");
  await tom.says("VICTOIRE COOPÉRATIVE !");
  for (const player of [lea, tom]) await expect.poll(() => badgesOf(player)).toContain("coop_dragon");
  expect(errors).toEqual([]);
});

test("both players share their lives and lose together", async () => {
  const { lea, tom, errors } = await meet();
  // Four wrong answers, two from each player, bring the shared count down to 1. One more from
  // either player ends the battle for both.
  for (let i = 0; i < 2; i++) await Promise.all([lea.answer(false), tom.answer(false)]);
  await lea.page.locator("#coopSharedLives [data-lives-remaining='1']").waitFor();
  // The answer arrives although the network fails for a moment.
  const lose = (route: Route) => route.abort();
  await lea.page.route("**/api/coop/submit", lose);
  // The wait is set up before the answer is sent, because a request that failed earlier would go
  // unnoticed.
  const lost = lea.page.waitForEvent("requestfailed", (request) => request.url().endsWith("/api/coop/submit"));
  await lea.answer(false);
  await lost;
  // The network is restored only after the failure was seen. Léa does not answer again, so the
  // defeat can only come from the page sending the same answer once more.
  await lea.page.unroute("**/api/coop/submit", lose);
  for (const { says } of [lea, tom]) await says("DÉFAITE COLLECTIVE");
  expect(errors).toEqual([]);
});

test("a host who was away for too long reads why the room is closed", async () => {
  const { lea, tom, room, server, errors } = await meetInLobby();
  await lea.page.context().setOffline(true);
  // Removes the host directly on the server, so the test need not wait for her absence to be
  // noticed. She is offline at this moment and can learn the reason only after she reconnects.
  goFrom(server.context, room, room.hostId);
  await tom.says("L’hôte a fermé la salle coopérative.");
  await lea.page.context().setOffline(false);
  await lea.says("Sans son hôte, elle ne reste ouverte que quelques minutes.");
  expect(errors).toEqual([]);
});

test("a player who closes the page loses to the other", async () => {
  const { lea, tom, errors } = await meet();
  await Promise.all([lea.answer(), tom.answer()]);
  // Going to another address of the same server unloads the game but keeps Léa's browser open, as
  // when a player leaves the page.
  await lea.page.goto(new URL("/api/meta", lea.page.url()).href);
  await tom.says("Léa a quitté la partie : la victoire te revient !");
  await tom.press("Rejouer");
  await tom.says("Unis vos forces");
  expect(errors).toEqual([]);
});

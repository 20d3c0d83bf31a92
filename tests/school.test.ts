// A school of four players from its foundation until the founder leaves, on computers and phones, with a good
// connection and with one that loses every third reply. Every action must count once.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Locator, Page } from "playwright-core";
import { expect, test } from "vitest";
import { AcademyRules } from "../app/rules/academy/room/academy-rules.ts";
import type { SchoolReply } from "../app/rules/academy/school/school-view.ts";
import { checkState } from "../app/server/academy/school-check.ts";
import type { AcademyState } from "../app/server/academy/school-record.ts";
import { fullRoom } from "../app/server/academy/testing.ts";
import { PHONE } from "./hands.ts";
import { type OnlinePlayer, openTogether } from "./together.ts";

const MADE = 9;

/**
 * The first request of the school page can be lost as well, so the retry button is pressed until
 * the welcome heading appears.
 */
async function enterSchool(player: OnlinePlayer): Promise<void> {
  const { page, press } = player;
  await press("S’entraîner");
  await press(/^L’Académie des Savoirs/);
  await page.locator("[data-academy-dock=school]").click();
  const welcome = page.getByRole("heading", { name: "Votre guilde devient une école" });
  await does(player, page.getByRole("button", { name: "Réessayer" }), welcome);
}

/**
 * Presses `button` until `done` is visible: again after a refusal, since other players act too, and after a lost reply.
 * `agrees`: text of the button that confirms the page's question.
 */
async function does({ page }: OnlinePlayer, button: Locator, done: Locator, agrees?: string): Promise<void> {
  // A repeat of an unconfirmed action goes through this button. The pattern needs l’ after the
  // verb, so “Confirmer le choix collectif” does not match it.
  const confirm = page.getByRole("button", { name: /^Confirmer l’(opération|action)/ }).first();
  // While the page waits for a reply its buttons are disabled.
  const free = confirm.or(button).and(page.locator(":enabled"));
  while (true) {
    // Hidden matches are filtered out first, as one of them could otherwise stand before the
    // visible one and block the wait.
    await done.or(free).filter({ visible: true }).first().waitFor();
    // Checked before each press, so that an action whose result is already on the page is not
    // started again.
    if (await done.isVisible()) return;
    const press = async () => {
      // An action that awaits confirmation comes before a new press, which could start a second
      // action.
      if (await confirm.isVisible()) return confirm.click();
      await button.click();
      // Only a press of the action's own button opens the question, so the confirming branch above
      // returns before this step.
      if (agrees) await page.getByRole("button", { name: agrees }).click();
    };
    // The page may have refreshed by itself, so that the button is gone.
    await press().catch(() => {});
  }
}

/** Opens the panel unless it is already open. */
async function unfold(page: Page, key: string): Promise<void> {
  // An open panel has the attribute with an empty text, so only null means closed. A click on an
  // open panel would close it.
  const panel = page.locator(`[data-academy-panel=${key}]`);
  if ((await panel.getAttribute("open")) === null) await panel.locator("summary").first().click();
}

test.each([
  ["with a good connection", 0],
  ["when every third reply is lost", 3],
])("four friends found and lead a school %s", async (_, every) => {
  const { server, join: open, errors } = await openTogether();
  // Each player starts with a room of their own, which the comparison of deposits at the end
  // relies on.
  const options = { profile: (playerId: string) => ({ academyRoom: fullRoom(playerId, MADE) }) };
  const players = [
    await open("Léa", options),
    await open("Tom", { ...options, ...PHONE }),
    await open("Nour", options),
    await open("Max", options),
  ] as const;
  const [lea, tom, nour, max] = players;
  // With 0 no route is installed, and the replies arrive untouched.
  if (every)
    for (const { page } of players) {
      // Each player has a separate counter, so the losses of one do not shift those of another.
      let answers = 0;
      await page.context().route(/\/api\/academy\//, async (route) => {
        const response = await route.fetch().catch(() => null);
        // A request that failed by itself is aborted without being counted, because the left side
        // already decides.
        if (!response || ++answers % every === 0) await route.abort();
        else await route.fulfill({ response });
      });
    }
  const stored = (): AcademyState =>
    JSON.parse(readFileSync(join(server.dataDir, "academy-schools.json"), "utf8")) as AcademyState;
  const button = ({ page }: OnlinePlayer, name: string | RegExp) => page.getByRole("button", { name }).first();
  const heading = ({ page }: OnlinePlayer, name: string | RegExp) => page.getByRole("heading", { name }).first();
  const text = ({ page }: OnlinePlayer, words: string | RegExp) => page.getByText(words).first();
  // A player's page may still show the state before another player's action, so it is reloaded
  // until the wanted element appears.
  const refresh = (player: OnlinePlayer, wanted: Locator) => does(player, button(player, "Actualiser"), wanted);

  // Léa founds the school and opens it for applications.
  await Promise.all(players.map(enterSchool));
  await lea.page.getByLabel("Votre pseudo dans l’école").fill("Comète");
  await lea.page.getByLabel("Nom de l’école").fill("Les Chouettes");
  await does(lea, button(lea, "Créer mon école"), heading(lea, "Les Chouettes"));
  await unfold(lea.page, "guild");
  // The code is taken from the page, as a founder would read it out to friends.
  const code = await lea.page.locator(".school-invite strong").innerText();
  await unfold(lea.page, "guildHub");
  await lea.page.getByLabel("Afficher cette guilde").check();
  await lea.page.getByLabel("Recrutement des joueurs").selectOption("approval");
  await does(lea, button(lea, "Enregistrer la guilde"), text(lea, "Gestion de guilde enregistrée."));

  // Two friends join with the code, the third one finds the school and applies.
  for (const [player, alias] of [
    [tom, "Pixel"],
    [max, "Racine"],
  ] as const) {
    await player.page.getByLabel("Votre pseudo dans l’école").fill(alias);
    // Typed in lower case, so the school must accept the code whatever its case.
    await player.page.getByLabel("Code d’invitation").fill(code.toLowerCase());
    // The joins run one after the other. This fixes the order of members expected at the end:
    // Pixel, Racine, then Boréale.
    await does(player, button(player, "Rejoindre"), heading(player, "Les Chouettes"));
  }
  await nour.page.getByLabel("Votre pseudo dans l’école").fill("Boréale");
  await unfold(nour.page, "guildDiscovery");
  await does(nour, button(nour, "Parcourir les guildes"), button(nour, "Demander à rejoindre"));
  await does(nour, button(nour, "Demander à rejoindre"), text(nour, "Demande en attente"));
  // Nour applied from another page, so Léa must refresh before the button for welcoming her
  // exists.
  await refresh(lea, button(lea, "Accueillir"));
  await does(lea, button(lea, "Accueillir"), text(lea, "Aucune candidature en attente."));
  // Nour's page refreshes every 15 seconds, and one refresh in three can fail.
  await nour.page.clock.fastForward(15_000);
  await heading(nour, "Les Chouettes").waitFor();

  // The building and the guardian need only one more contribution, which is made in the page.
  const solutions = ({ account }: OnlinePlayer): string[] => {
    // A player can have several challenges, first for the library and then for the guardian, and
    // the newest one is the last.
    const own = stored().challenges.findLast(({ playerId }) => playerId === account.playerId)!;
    return own.questions.map(({ answer }) => String(answer));
  };
  const contributeAlone = async (player: OnlinePlayer, action: string, aim: object) => {
    // Sent to the server directly, past the routes of the pages, so these replies are not dropped.
    const send = (path: string, body: object) => server.post(`/api/academy/${path}`, { ...player.account, ...body });
    const { challenge } = (await send(action, { ...aim, level: "ce1" })).body as unknown as SchoolReply;
    // The solutions can be read only after the challenge has been created, because they come from
    // the server's file.
    for (const [index, answer] of solutions(player).entries())
      await send("answer", { challengeId: challenge!.id, index, answer, requestId: `${action}${index}` });
  };
  const contribute = async (player: OnlinePlayer, card: string, outcome: RegExp) => {
    const { page } = player;
    await unfold(page, "schoolProjects");
    const field = page.locator("#academyAnswer");
    // Once the field is visible the challenge is stored, which `solutions` below depends on.
    await does(player, page.locator(`${card} button`), field);
    // After the last answer the outcome heading appears instead of the button for the next
    // exercise.
    const [next, end] = [page.locator(".exercise-next"), heading(player, outcome)];
    for (const answer of solutions(player)) {
      // Decimals are typed the French way, so 2.5 becomes 2,5.
      await field.fill(answer.replace(".", ","));
      await does(player, button(player, "Valider"), next.or(end));
      if (await next.isVisible()) await next.click();
    }
    await player.press("Retour à l’école");
  };
  // Two contributions to the library, and Max's third one completes it: level 1 with progress 0 in
  // the final state.
  for (const player of [tom, nour]) await contributeAlone(player, "challenge", { projectId: "library" });
  // Three contributions against the guardian, and Max's fourth one wins: one victory with progress
  // 0.
  for (const player of [lea, tom, nour]) await contributeAlone(player, "raid-challenge", { raidId: "bramble" });
  await contribute(max, "[data-academy-project=library]", /contribution enregistrée/);
  await contribute(max, "[data-academy-raid=bramble]", /une victoire pour votre école/);

  // Léa deposits things, Tom sells them, and Léa buys and wears a lamp.
  await lea.page.getByLabel("Quantité à déposer : Boussole des nombres").selectOption("3");
  await does(lea, button(lea, "Déposer Boussole des nombres"), text(lea, "Commande prête"));
  // A second Enter right after the deposit must not sell the things.
  expect(await lea.page.locator("[data-academy-market-sell]:focus").count()).toBe(0);
  await refresh(tom, text(tom, "Commande prête"));
  // This heading appears once the order is sold. Later steps wait for it to know that a page shows
  // the state after the sale.
  await does(tom, button(tom, "Vendre la commande"), heading(tom, "La bibliothèque des reflets"));
  await refresh(lea, heading(lea, "La bibliothèque des reflets"));
  await unfold(lea.page, "rewards");
  await does(lea, button(lea, /^Obtenir · 12 jetons Lampe/), button(lea, "Voir dans ma salle"));
  await lea.press("Continuer");
  // The new lamp is already worn after the purchase, so it is taken off first and then put on
  // again.
  await does(lea, button(lea, /^Retirer Lampe/), button(lea, /^Équiper Lampe/));
  await does(lea, button(lea, /^Équiper Lampe/), button(lea, /^Retirer Lampe/));

  // The grand exhibition: deposits from two rooms, three votes and one decision.
  const quest = ({ page }: OnlinePlayer) => page.locator("[data-academy-quest=exhibition]");
  const brings = async (player: OnlinePlayer, recipeId: string, amount: number) => {
    // The search stays within one need, because several needs can show a button with the same
    // name.
    const need = quest(player).locator(`[data-academy-quest-need=${recipeId}]`);
    await need.locator("select").selectOption(String(amount));
    await does(player, need.getByRole("button", { name: "Apporter au projet" }), need.getByText("Créations réunies"));
  };
  await refresh(nour, heading(nour, "La bibliothèque des reflets"));
  await brings(nour, "compass", 2);
  // Max must see that the compasses are complete. Until then more than one button could match, and
  // a click on several matches fails.
  await refresh(max, quest(max).getByText("Créations réunies"));
  await does(max, quest(max).getByRole("button", { name: "Apporter au projet" }), quest(max).getByText("0/4 membres"));
  // The index equals the number of earlier votes, so the pages must show 0/4, 1/4 and 2/4 in turn.
  for (const [votes, player] of [tom, nour, max].entries()) {
    await refresh(player, quest(player).getByText(`${votes}/4 membres`));
    // Tom and Max choose the garden and Nour the stars, so the garden leads by two votes to one.
    const proposal = quest(player).locator(`[data-academy-proposal=${player === nour ? "stars" : "garden"}] button`);
    await does(player, proposal, quest(player).getByText("Votre choix est enregistré"));
  }
  // Léa does not vote herself, and three of four votes are enough for her decision.
  await refresh(lea, quest(lea).getByText("3/4 membres"));
  const decision = quest(lea).getByText("Choix de l’école : Le jardin des idées");
  // The page asks a question here, hence the extra text of the agreeing button.
  await does(lea, button(lea, "Confirmer le choix collectif"), decision, "Valider le choix collectif");

  await tom.page.locator("[data-place=north]", { hasText: "Comète" }).tap();
  await heading(tom, "Chez Comète").waitFor();
  await tom.press("Retour à mon école");

  // The master must name a successor before leaving.
  expect(await button(lea, "Quitter l’école").isEnabled()).toBe(false);
  const confirmed = text(lea, "Gestion de guilde enregistrée.");
  await does(lea, button(lea, "Transmettre la maîtrise"), confirmed, "Transférer la direction");
  const leaves = async (player: OnlinePlayer, words = "Quitter la guilde") => {
    await unfold(player.page, "guild");
    // Someone without a school sees the welcome heading again, which proves that the departure was
    // accepted.
    await does(player, button(player, "Quitter l’école"), heading(player, "Votre guilde devient une école"), words);
  };
  await leaves(lea);

  const { schools, marketAccounts } = checkState(stored());
  // Léa is no longer a member, yet her 12 spent tokens stay on record. The three compasses she
  // deposited were sold, so the stock is 0.
  expect(schools).toMatchObject([
    {
      ownerId: tom.account.playerId,
      members: [{ alias: "Pixel" }, { alias: "Racine" }, { alias: "Boréale" }],
      projects: { library: { level: 1, progress: 0 } },
      raids: { bramble: { victories: 1, progress: 0 } },
      market: { completed: 1, treasury: 12, stock: { compass: 0 }, spent: { [lea.account.playerId]: 12 } },
      grandQuests: { quests: { exhibition: { opening: { compass: 2, abacus: 1 }, choice: "garden" } } },
    },
  ]);
  // Things given to the market and to the exhibition count together. Tom only sold, so he has
  // given nothing.
  const given = { [lea.name]: { compass: 3 }, [tom.name]: {}, [nour.name]: { compass: 2 }, [max.name]: { abacus: 1 } };
  for (const { name, account, page } of players) {
    const room = await page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!).profile.academyRoom);
    // The server may hold no market account for a player. The page's own room is then compared in
    // its place.
    const kept = marketAccounts.find(({ playerId }) => playerId === account.playerId)?.room;
    for (const known of [room, kept ?? room]) {
      // Recipes with a count of zero are left out, so that Tom's result is an empty object.
      const deposits = Object.entries(AcademyRules.WORKSHOP.deposits(known)).filter(([, count]) => count);
      // The name stands on both sides only to show whose room differs when the test fails.
      expect([name, Object.fromEntries(deposits)]).toEqual([name, given[name]]);
    }
  }

  // Nour and Max go first, so that Tom is the last member and his departure closes the guild.
  for (const player of [nour, max]) await leaves(player);
  await tom.press("Actualiser");
  await tom.page.getByText("1 classe", { exact: true }).waitFor();
  await leaves(tom, "Fermer la guilde");
  expect(errors).toEqual([]);
});

// A class tournament, from the teacher's desk over two matches to its champion.
import { expect, test } from "vitest";
import { getOrCreateRanking } from "../app/server/accounts/accounts.ts";
import { openTogether } from "./together.ts";

test("three pupils, two rounds, one champion", async () => {
  const { server, join, errors } = await openTogether();
  const desk = await join("Roy");
  await desk.page.evaluate(() => {
    const record = JSON.parse(localStorage.getItem("tallyfox_data")!);
    Object.assign(record.settings, { userType: "enseignant", activeMode: "teacher", activeRole: "teacher" });
    localStorage.setItem("tallyfox_data", JSON.stringify(record));
  });
  // The page keeps its token where nobody reads it in passing.
  const [teacherId, accountToken] = ["player_roy000000000", "roy".padEnd(48, "x")];
  getOrCreateRanking(server.context, teacherId, "Roy", accountToken);
  const { body } = await server.post("/api/classes/create", {
    ...{ teacherId, accountToken, className: "CM1 <b>A</b>", niveau: "ce1" },
  });
  const { students } = server.context.teacherClasses.get(String(body["classId"]))!;
  const pupils = [await join("Lea"), await join("Tom"), await join("Max")];
  const ids = ["lea", "tom", "max"].map((letters) => `player_${letters.padEnd(12, "0")}`);
  // A class keeps only pupils whom the server knows.
  for (const [i, name] of ["lea", "tom", "max"].entries())
    getOrCreateRanking(server.context, ids[i]!, name, name.padEnd(48, "x"));
  students.push(...ids.map((playerId) => ({ playerId, playerName: "", addedAt: "" })));

  await desk.page.reload();
  await desk.press(/^Compétitions/);
  await desk.press(/^Tournois/);
  await desk.press("Nouveau tournoi");
  await desk.page.getByLabel("Style de jeu").selectOption("contre_montre");
  await desk.press("Lancer le tournoi");
  await desk.says("Demi-finales : 0/1 matchs joués (0 %)");

  const [tournament] = [...server.context.tournaments.values()];
  const [waiting, first, second] = tournament!.players.map(({ playerId }) => pupils[ids.indexOf(playerId)]!);
  for (const { press, says } of pupils) {
    await press("Jouer en ligne");
    await says("Un tournoi commence !");
    await press("Plus tard");
  }
  await waiting!.says("Pas de match pour le moment");

  await first!.press("Jouer mon match");
  await second!.press(/^Voir le tableau/);
  await second!.page.locator(".bracket .is-mine").getByText("Jouer mon match").click();
  expect(await first!.answer()).toBe(await second!.answer(false));
  await second!.press("Abandonner le match tournoi");
  await second!.page.locator(".quit-modal-confirm").click();
  await second!.press("Jouer mon match");
  await second!.says("Ton score est envoyé.");
  // Without a network at the end, nothing of what was played is lost.
  await first!.page.context().setOffline(true);
  await first!.page.clock.fastForward(125_000);
  await first!.page.getByRole("heading", { name: "Résultats", exact: true }).waitFor();
  expect(tournament!.currentRound).toBe(0);
  await first!.page.context().setOffline(false);
  await first!.page.clock.fastForward(7000);
  await expect.poll(() => tournament!.currentRound).toBe(1);
  // The teacher has not touched anything since.
  await desk.says("Finale : 0/1 matchs joués (0 %)");
  await second!.page.reload();
  await second!.press("Jouer en ligne");
  await second!.says(`${first!.name} a gagné le match.`);

  // The other finalist hears of the final, and loses it; the champion is away when it is decided.
  await first!.page.reload();
  await first!.press("Jouer en ligne");
  await first!.press("Jouer mon match");
  await first!.answer();
  await first!.press("Abandonner le match tournoi");
  await first!.page.locator(".quit-modal-confirm").click();
  await first!.says("toi contre");
  await waiting!.page.reload();
  await waiting!.press("Jouer en ligne");
  await waiting!.press("Jouer mon match");
  await waiting!.answer(false);
  await waiting!.press("Abandonner le match tournoi");
  await waiting!.page.locator(".quit-modal-confirm").click();
  await waiting!.says("Te voilà en finale !");

  await first!.page.reload();
  await first!.press("Jouer en ligne");
  await first!.says("Tu as gagné le tournoi !");
  await first!.press("Voir le tableau final");
  await first!.says(`Vainqueur : ${first!.name}`);
  const { badges, settings } = await first!.page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!));
  const earned = badges.map(({ id }: { id: string }) => id).filter((id: string) => id.startsWith("tournoi"));
  expect(earned).toEqual(["tournoi_participant", "tournoi_finaliste", "tournoi_champion"]);
  expect(settings.championClasses).toEqual([expect.stringMatching(/^CM1 .* - \d{4}-\d\d$/)]);

  await desk.page.reload();
  await desk.press(/^Compétitions/);
  await desk.press(/^Tournois/);
  await desk.press("Supprimer");
  await desk.page.locator(".quit-modal-confirm").click();
  await desk.says("Aucun tournoi pour l'instant.");
  expect(errors).toEqual([]);
});

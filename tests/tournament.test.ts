// A class tournament, from the teacher's setup over two rounds to its winner.
import { expect, test } from "vitest";
import { getOrCreateRanking } from "../app/server/accounts/accounts.ts";
import { PHONE } from "./hands.ts";
import { openTogether } from "./together.ts";

// The pupils and the teacher act through their pages, while the test also reads and changes the
// server's own state, to fill the class and to learn who plays whom.
test("four pupils play two rounds until one has won", async () => {
  const { server, join, errors } = await openTogether();
  const desk = await join("Roy");
  // Only the stored record changes here. The page takes on the teacher's role when it is reloaded
  // below.
  await desk.page.evaluate(() => {
    const record = JSON.parse(localStorage.getItem("tallyfox_data")!);
    Object.assign(record.settings, { userType: "enseignant", activeMode: "teacher", activeRole: "teacher" });
    localStorage.setItem("tallyfox_data", JSON.stringify(record));
  });
  // The id and the token that `join` gives to Roy.
  const [teacherId, accountToken] = ["player_roy000000000", "roy".padEnd(48, "x")];
  // The account is created first, because the request for the class names its id and token.
  getOrCreateRanking(server.context, teacherId, "Roy", accountToken);
  const { body } = await server.post("/api/classes/create", {
    ...{ teacherId, accountToken, className: "CM1 <b>A</b>", niveau: "ce1" },
  });
  // This is the server's own list, so pushing to it below enrols the pupils without any request.
  const { students } = server.context.teacherClasses.get(String(body["classId"]))!;
  const pupils = [await join("Lea"), await join("Tom", PHONE), await join("Max"), await join("Zoe")];
  // Has the same order as `pupils`, so that an index found here also finds the pupil.
  const ids = pupils.map(({ account }) => account.playerId);
  // A class only keeps pupils who have an account on the server.
  for (const { name, account } of pupils)
    getOrCreateRanking(server.context, account.playerId, name, account.accountToken);
  students.push(...ids.map((playerId) => ({ playerId, playerName: "", addedAt: "" })));
  for (const { press, says } of pupils) {
    await press("Jouer en ligne");
    await says("Conquête des nombres");
  }
  /** Answers one question and leaves. */
  const play = async ({ press, answer, page }: (typeof pupils)[0], isRight: boolean) => {
    // Leaving after one question ends the match with that single answer, so a right answer beats a
    // wrong one.
    await press("Jouer mon match");
    await answer(isRight);
    await press("Abandonner le match tournoi");
    await page.locator(".quit-modal-confirm").click();
  };
  // Leaves the online screen and opens it again, so that it shows the current state of the
  // tournament.
  const lookAgain = async ({ press }: (typeof pupils)[0]) => {
    await press("Accueil");
    await press("Jouer en ligne");
  };

  await desk.page.reload();
  await desk.press(/^Compétitions/);
  await desk.press(/^Tournois/);
  await desk.press("Nouveau tournoi");
  await desk.page.getByLabel("Opération").selectOption("multiplication");
  await desk.page.getByLabel("Style de jeu").selectOption("contre_montre");
  await desk.press("Lancer le tournoi");
  // Four players make two semi-finals, so the count starts at 0/2 and reaches 50 % after the first
  // result.
  await desk.says("Demi-finales : 0/2 matchs joués (0 %)");
  await desk.says(/CE1.*Multiplication/);

  const [tournament] = [...server.context.tournaments.values()];
  // The tournament has its own order of players, which need not be the order of joining. The first
  // two meet in one semi-final and the last two in the other, and everything below relies on these
  // pairs.
  const [first, second, third, fourth] = tournament!.players.map(({ playerId }) => pupils[ids.indexOf(playerId)]!);
  for (const pupil of pupils) {
    await lookAgain(pupil);
    await pupil.says("Un tournoi commence !");
    await pupil.press("Plus tard");
  }

  // The time for a question starts when the player opens the match.
  await second!.press(/^Voir le tableau/);
  await first!.press("Jouer mon match");
  const question = await first!.answer();
  await first!.says("CE1 • Multiplication");
  // When the network fails at the end of a match, its result is sent later.
  await first!.page.context().setOffline(true);
  await second!.page.locator(".bracket .is-mine").getByText("Jouer mon match").click();
  // Both opponents must get the same question, or their scores could not be compared.
  expect(await second!.answer(false)).toBe(question);
  // No number in the question may have two digits.
  expect(question).not.toMatch(/\d\d/);
  await second!.press("Abandonner le match tournoi");
  await second!.page.locator(".quit-modal-confirm").click();
  await second!.says("Ton score est envoyé.");
  // A match can be played only once.
  await second!.press("Jouer mon match");
  // Moves only this page's clock, past the end of the timed match. The server's clock is not
  // touched.
  await first!.page.clock.fastForward(125_000);
  await first!.page.getByRole("heading", { name: "Résultats", exact: true }).waitFor();
  // The second player's score has arrived, but the match stays open until the first player's
  // result does too.
  expect(tournament!.rounds[0]!.matches[0]!.status).toBe("pending");
  await first!.page.context().setOffline(false);
  // Gives the page time to send the result again now that the network is back. The server receives
  // it in real time, hence the polling below.
  await first!.page.clock.fastForward(7000);
  await expect.poll(() => tournament!.rounds[0]!.matches[0]!.status).toBe("finished");
  await desk.press("Retour");
  await desk.press(/^Tournois/);
  await desk.says("Demi-finales : 1/2 matchs joués (50 %)");
  await lookAgain(second!);
  await second!.says(`${first!.name} a gagné le match.`);
  await first!.press(/^Voir le tableau/);
  await first!.says("Demi-finales");
  await first!.press("Retour");
  await first!.says("Reviens voir ici : ton prochain match t’y attend dès qu’il est prêt.");

  // One right answer against none sends the third player to the final.
  await play(third!, true);
  await play(fourth!, false);
  await fourth!.says(`${third!.name} a gagné le match.`);

  // Only the two winners of the semi-finals have another match to open.
  for (const pupil of [first!, third!]) await lookAgain(pupil);
  await third!.says(`Finale : toi contre ${first!.name}`);
  // The third player loses on purpose, so the first one is the winner in all the checks that
  // follow.
  await play(third!, false);
  await play(first!, true);
  await first!.says("Tu as gagné le tournoi !");
  for (const pupil of [second!, third!, fourth!]) await lookAgain(pupil);
  await third!.says("Te voilà en finale !");
  for (const { says } of [second!, fourth!]) await says(`${first!.name} remporte le tournoi.`);

  await first!.press("Voir le tableau final");
  await first!.says(`Vainqueur : ${first!.name}`);
  const { badges, settings } = await first!.page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!));
  // Other badges may have been earned on the way, so only those of the tournament are compared, in
  // the order in which they were stored.
  const earned = badges.map(({ id }: { id: string }) => id).filter((id: string) => id.startsWith("tournoi"));
  expect(earned).toEqual(["tournoi_participant", "tournoi_finaliste", "tournoi_champion"]);
  // The entry joins the class name and a year and month, in the form "CM1 … - 2025-01".
  expect(settings.championClasses).toEqual([expect.stringMatching(/^CM1 .* - \d{4}-\d\d$/)]);

  await desk.page.reload();
  await desk.press(/^Compétitions/);
  await desk.press(/^Tournois/);
  await desk.press("Supprimer");
  await desk.page.locator(".quit-modal-confirm").click();
  await desk.says("Aucun tournoi pour l'instant.");
  // Collects the uncaught errors of all five pages, each with its player's name in front.
  expect(errors).toEqual([]);
});

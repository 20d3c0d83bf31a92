// A pupil who has never played sees her place in the league, the rankings and her school's team.
import { expect, test } from "vitest";
import { submitXpToLeague } from "../app/server/rankings/leagues.ts";
import { openTogether } from "./together.ts";

test("league, rankings, and an abandoned attempt for the school", async () => {
  const { server, join, errors } = await openTogether();
  const { page, press, says } = await join("Léa");
  await press("Jouer en ligne");
  await press(/^Ma ligue/);
  await says("Ton rang : 1 sur 1");
  // Rivals 1 to 21 get 499 down to 479 XP, and rivals 22 to 24 get 1 XP each. Léa's 50 XP
  // therefore put her behind 21 players and ahead of three: rank 22 of 25.
  for (let i = 1; i < 25; i++) submitXpToLeague(server.context, `rival${i}`, i < 22 ? 500 - i : 1, `Rival ${i}`);
  // This goes straight to the server, so the page shows the new ranking only after it has been
  // refreshed.
  submitXpToLeague(server.context, "player_la0000000000", 50);
  await press("Rafraîchir");
  await says("Ton rang : 22 sur 25");
  // The 25 players and one dividing row make 26. The divider comes after the first ten players, at
  // index 10, which moves Léa from index 21 to 22. A second divider would make 27 rows.
  const rows = await page.locator(".ranking-table tbody tr").allInnerTexts();
  // Nobody is relegated from the lowest league.
  expect([rows.length, rows[10], rows[22]]).toEqual([
    ...[26, expect.stringContaining("Zone de promotion")],
    expect.stringMatching(/^22\s+Léa TOI\s+50 XP/),
  ]);
  await press("Retour");
  await press(/^Classement/);
  await press("Semaine");
  await says("Aucun duel cette semaine");
  await press("Badges");
  await says("Joue en ligne pour apparaître");

  await press("Ma classe");
  await press(/^Guerre des Écoles/);
  await press("Renseigne ton école");
  // The keyboard types into whatever has the focus, so the text would be lost if the field did not
  // have it yet.
  await page.locator("#schoolSearch:focus").waitFor();
  await page.keyboard.type("École des Tilleuls");
  await press("Enregistrer");
  await press("Ma classe");
  await press(/^Guerre des Écoles/);
  await says("3 tentatives restantes");
  await press("Jouer l’épreuve !");
  await says("Protection de tes données");
  // The school is already entered and the contest opened, but the server must hold no score before
  // the pupil consents.
  expect(server.context.schoolWarData.scores.size).toBe(0);
  await press("Accepter et participer");
  await press("Abandonner la Guerre des Écoles");
  await says("Il te restera 2 tentatives");
  await page.locator(".quit-modal-confirm").click();
  await says("2 tentatives restantes");
  await says("Il en faut 3 pour entrer dans la Guerre");
  expect([...server.context.schoolWarData.scores.keys()]).toEqual(["École des Tilleuls"]);

  await press("Collège");
  await says("Aucune école qualifiée dans cette catégorie");
  expect(await page.locator(":focus").innerText()).toContain("Collège");

  // Each call reads the server's state again, so the polls can follow the consent from true to
  // false as the page sends its profile.
  const consent = () => [...server.context.rankings.values()][0]!._syncedProfile!.schoolWarConsent;
  await expect.poll(consent).toBe(true);
  await press("Ne plus participer");
  await says("tu ne participes plus");
  await expect.poll(consent).toBe(false);
  expect(errors).toEqual([]);
});

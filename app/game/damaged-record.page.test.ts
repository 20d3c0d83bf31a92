/*
 * Fills a realistic record with invalid entries, opens the screens that read it and then saves two
 * games. `spoil` works on the whole record before it is written to the storage, so each screen
 * loads the damaged data itself. A screen fails the test if it throws or if a broken value appears
 * in its text.
 */
import { expect, test, vi } from "vitest";
import "../core/area.ts";
import "./area.ts";
import { RECORDS } from "../../tests/records.ts";
import { page } from "../core/page.ts";
import { isStorageRecord } from "../core/record/record-shapes.ts";
import { loadData } from "../core/record/storage.ts";
import { menuAlbumCartes, menuAlbumsCartes } from "./cards/card-album-screens.ts";
import { menuCollection, menuDetailCarte } from "./cards/card-screens.ts";
import { menuHistoriqueEnvoisCartes } from "./cards/card-sending.ts";
import { sauvegarderPartie } from "./progress/game-save.ts";
import { recordSpecialGameResult } from "./progress/learning-results.ts";
import { game } from "./progress/saved-games.fixture.ts";
import { menuCompetences } from "./progress/skills-screen.ts";
import { menuRevisionIntelligente } from "./progress/smart-review.ts";
import { menuRapportProgression } from "./progress/weekly-report.ts";
import { renderAllBadges, renderBadgePopup } from "./rewards/badge-screens.ts";
import { computeDailyLoginReward } from "./rewards/daily-login.ts";
import { menuRecompensesApprentissage } from "./rewards/learning-rewards.ts";

/**
 * One value of each wrong kind: nothing, a text, an empty object, an empty list and a negative
 * number.
 */
const RUBBISH = [null, "x", {}, [], -1];

/** Adds invalid entries to every list and table of the record. */
function spoil(value: unknown): unknown {
  // The invalid entries come first, so code that looks only at the first entry meets them too. [3]
  // becomes [null, "x", {}, [], -1, 3], and an empty list is no longer empty.
  if (Array.isArray(value)) return [...RUBBISH, ...value.map(spoil)];
  if (!isStorageRecord(value)) return value;
  const spoilt = Object.entries(value).map(([name, part]) => [name, spoil(part)]);
  // The real fields keep their names, and five more are added, from `rubbish0` to `rubbish4`.
  // These are not spoilt in turn, so the recursion ends with the record's own values.
  return { ...Object.fromEntries(spoilt), ...Object.fromEntries(RUBBISH.map((part, i) => [`rubbish${i}`, part])) };
}

test("with invalid entries in the record, all screens still open and games still count", () => {
  vi.spyOn(console, "warn").mockReturnValue();
  document.body.innerHTML = '<main id="app"></main>';
  const record = RECORDS.week(new Date());
  // Both lists are emptied before `spoil`, so they contain nothing but invalid entries.
  const profile = { ...record.profile, pendingLearningChests: [], claimedLearningChests: [] };
  // The number of games is stored as text. If it were not read as a number, adding a game would
  // give "121" instead of 13.
  const stats = { ...record.stats, totalParties: "12" };
  localStorage.setItem("tallyfox_data", JSON.stringify(spoil({ ...record, profile, stats })));

  for (const open of [
    ...[() => page.menuStats!(), menuCompetences, menuRevisionIntelligente, menuRapportProgression],
    ...[renderAllBadges, () => renderBadgePopup("combo_5"), menuRecompensesApprentissage],
    ...[menuCollection, () => menuDetailCarte("05"), menuAlbumsCartes, () => menuAlbumCartes("album_1")],
    ...[menuHistoriqueEnvoisCartes, computeDailyLoginReward],
  ]) {
    expect(() => open()).not.toThrow();
    // These are the traces that a missing value, an object or a failed calculation leaves in a
    // text.
    expect(document.body.textContent).not.toMatch(/undefined|\[object|NaN/);
  }
  expect(sauvegarderPartie(game()).persisted).toBe(true);
  expect(recordSpecialGameResult({}, { operation: "sudoku", total: 12 })).toMatchObject({ persisted: true });
  // 12 from the record, one game from sauvegarderPartie and one from recordSpecialGameResult.
  expect(loadData().stats.totalParties).toBe(14);
});

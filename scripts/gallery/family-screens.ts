// The family of a parent, and a pupil's homework.
import { page } from "../../app/core/page.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { menuHubClassroom } from "../../app/home/pages/class-page.ts";
import { menuChoixRole } from "../../app/home/pages/homes.ts";
import { donnerDevoirEnfantFamilleParId } from "../../app/online/family/child-homework.ts";
import { donnerDevoirEnfantFamille } from "../../app/online/family/children.ts";
import { menuFamille } from "../../app/online/family/family-screen.ts";
import { editerLabelParent } from "../../app/online/family/membership.ts";
import { ouvrirDemandeExercice } from "../../app/online/homework/asking.ts";
import { checkPendingHomeworks } from "../../app/online/homework/polling.ts";
import { hydraterDemandesExercice } from "../../app/online/homework/requests-banner.ts";
import type { Family, StudentHomework } from "../../app/rules/replies/class-replies.ts";
import type { Owner } from "./owner.ts";

const DAY = 86_400_000;
/**
 * A negative number gives a moment in the past: `inDays(-30)` is thirty days ago.
 */
const inDays = (days: number) => new Date(Date.now() + days * DAY).toISOString();

/**
 * `lastPlayed` counts days back, and 0 stands for a child who has never played, with an empty
 * date. The experience follows from the level, so level 8 has 1120.
 */
const child = (playerId: string, playerName: string, level: number, lastPlayed: number) => ({
  ...{ playerId, playerName, level, xp: level * 140, canHelpRecovery: false, gamesPlayed: 12, addedAt: inDays(-30) },
  lastPlayedDate: lastPlayed ? inDays(-lastPlayed) : "",
  schoolLevel: "5eme",
});
/**
 * A function, because the id of the player is read from the record at the time of the request.
 * That id appears in both `parentIds` and `parentLabels`, which makes the player the parent
 * "Maman" beside the second parent "b".
 */
const family = (): Family => ({
  ...{ id: "family", familyName: "Les Renards", inviteCode: "HKT-42Q", createdAt: inDays(-30) },
  ...{
    parentIds: [loadData().profile.playerId, "b"],
    parentLabels: { [loadData().profile.playerId]: "Maman", b: "Papa" },
  },
  students: [child("lea", "Léa", 8, 1), child("tom", "Tom", 3, 4), child("zoe", "Zoé", 1, 0)],
});

/**
 * Shared by the homework a parent has given and the homework a pupil has received. The date is
 * calculated once, when the module loads.
 */
const game = { operation: "multiplication", niveau: "cm1", style: "normal", createdAt: inDays(-1), minParties: 3 };
/**
 * With `studentCount` fixed at 1, a `completedCount` of 0 or 1 decides whether the homework is
 * still open or done. It is created by "b", the other parent, and not by the player.
 */
const given = (id: string, targets: string[], completedCount: number) => ({
  ...{ ...game, id, classId: "family", className: "Les Renards", title: "Devoir", deadline: inDays(3) },
  ...{ targetStudents: targets, completedCount, studentCount: 1, isExpired: false, createdBy: "b" },
});
/**
 * `change` is spread last, so it overrides every default, including those from `game`. The first
 * homework below has 1 of 3 games played, the second 0 of 5.
 */
const received = (change: Partial<StudentHomework>): StudentHomework => ({
  ...{ ...game, id: "hw", className: "CM1 B", title: "Devoir", deadline: inDays(3), sourceType: "school" },
  ...{ sourceLabel: "", completed: false, partiesCount: 0, bestScore: 0, ...change },
});

/**
 * Functions again, so that the family and all deadlines are created when a request arrives.
 */
const REPLIES: Readonly<Record<string, () => object>> = {
  "/api/family/mine": () => ({ family: family() }),
  "/api/homework/list": () => ({ homeworks: [given("1", ["lea"], 0), given("2", ["tom"], 1)] }),
  "/api/homework/student": () => ({
    homeworks: [
      received({ id: "1", partiesCount: 1, sourceType: "family", sourceLabel: "Maman" }),
      received({ id: "2", title: "Révision tables semaine 12", operation: "problemes", minParties: 5 }),
    ],
  }),
  "/api/family/where-am-i": () => ({
    families: [
      {
        id: "family",
        familyName: "Les Renards",
        parents: [
          { parentId: "a", label: "Maman" },
          { parentId: "b", label: "Papa" },
        ],
      },
    ],
    classes: [],
  }),
  "/api/homework-request/list": () => ({
    requests: [
      {
        id: "r",
        studentId: "lea",
        studentName: "Léa",
        recipientType: "family",
        classId: "family",
        createdAt: Date.now(),
      },
    ],
  }),
};

/** Opens a screen for a player who may go online, with a simulated server. */
async function withServer(open: () => unknown, replies = REPLIES): Promise<void> {
  // The real `fetch` and the settings are kept here and put back at the end.
  const [{ fetch }, data] = [window, loadData()];
  const { settings } = data;
  saveData({ ...data, settings: { ...settings, offlineMode: false, onlineAgeConfirmed: true } });
  // Only the path is compared, so a query in the address makes no difference. Passing `replies`
  // replaces the whole table: with only "/api/family/mine" given, every other path answers with
  // just `ok: true`.
  window.fetch = async (address) =>
    new Response(JSON.stringify({ ok: true, ...replies[new URL(String(address)).pathname]?.() }));
  // Awaited, so that requests made while the screen opens still get simulated replies.
  await open();
  window.fetch = fetch;
  // Takes the current record and resets only its settings, so other data saved by the screen
  // survives.
  saveData({ ...loadData(), settings });
}

/**
 * "family-offline" and "family-homework" open without `withServer`. They keep the stored settings
 * and the page's own `fetch`, while the other screens are switched to online first.
 */
export const familyScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  family: [
    "parent",
    () =>
      withServer(async () => {
        await menuFamille();
        // Runs after the family page is complete and still inside `withServer`, because it needs a
        // simulated reply as well.
        await hydraterDemandesExercice();
      }),
  ],
  "family-new": ["parent", () => withServer(menuFamille, { "/api/family/mine": () => ({ family: null }) })],
  "family-label": [
    "parent",
    () =>
      withServer(async () => {
        await menuFamille();
        // The label can be edited only once the family has been loaded, hence the `await` before
        // it.
        editerLabelParent();
      }),
  ],
  "family-homework-all": ["parent", () => withServer(donnerDevoirEnfantFamille)],
  "family-homework": ["parent", () => donnerDevoirEnfantFamilleParId("family", "lea", "Léa")],
  "family-offline": ["parent", menuFamille],

  "homework-home": [
    "week",
    () =>
      withServer(async () => {
        // Awaited before the home screen is drawn, so the homework has already arrived when the
        // home looks for it.
        await checkPendingHomeworks();
        menuChoixRole();
      }),
  ],
  "homework-class": [
    "week",
    () =>
      withServer(async () => {
        await checkPendingHomeworks();
        menuHubClassroom();
        // A second check, now that the class page is on the screen. The optional call does nothing
        // if `page` has no such function.
        await page.checkPendingHomeworks?.();
      }),
  ],
  "homework-ask": ["week", () => withServer(ouvrirDemandeExercice)],
  "homework-ask-nobody": [
    "week",
    () => withServer(ouvrirDemandeExercice, { "/api/family/where-am-i": () => ({ families: [], classes: [] }) }),
  ],
};

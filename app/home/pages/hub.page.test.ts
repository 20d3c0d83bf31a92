/*
 * Draws the pages of the home area in a real document and checks them as a user meets them: by
 * their texts, their buttons and the focus. Most tests follow one path: `offer` decides which
 * functions of other areas exist, `seat` saves a player, a menu function draws into #app, and the
 * test reads the page or the stored record. The saved record and the prototype of `page` are
 * shared state, so `offer` and `seat` come before the drawing. A second `seat` in the same test
 * changes the record that is already there and does not start a new one.
 */
import axe from "axe-core";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Family, TeacherClassView } from "../../rules/replies/class-replies.ts";
import "../../core/screen/page-listeners.ts";
import "../../core/language/saved-language.ts";
import { type Page, page } from "../../core/page.ts";
import { getWeekMondayKey } from "../../core/record/ids-dates.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../style.css";
import { hubToggleFavorite, menuHubTraining } from "./catalogue.ts";
import { menuHubChallenges, menuHubCollection } from "./challenge-pages.ts";
import { menuHubClassroom } from "./class-page.ts";
import { menuHubFamilyAssignment, menuHubFamilyProgress } from "./family-pages.ts";
import { hubGameLibrary } from "./game-library.ts";
import { offer, seat } from "./home.fixture.ts";
import { menuChoixRole, menuHubPlay, renderApplicationHome } from "./homes.ts";
import "../../texts/area.ts";
import "../shell/shell.ts";
import { choisirRoleDemarrage } from "../start/role-start.ts";
import { menuHubTeacherCompetitions, menuHubTeacherSessions } from "./teacher-pages.ts";
import { menuWeeklyGameMission } from "./weekly-mission-page.ts";

// The storage is emptied so that no player of an earlier test remains. The theme is set because
// menuChoixRole saves the theme it finds on the page.
beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
  document.documentElement.dataset["theme"] = "dark";
});
// Also gives the storage its real setItem back if a test fails before its own mockRestore.
afterEach(() => {
  vi.restoreAllMocks();
});

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const textOf = (selector: string) => all(selector).map((element) => element.textContent!.trim());
/**
 * Finds a button by its whole visible text. If there is none, the click throws and the test fails
 * at this point.
 */
const press = (label: string) =>
  all("#app button")
    .find((button) => button.textContent!.trim() === label)!
    .click();
/**
 * Waits long enough for the replies of the fake RoomClient, which are ready at once, to be drawn.
 */
const settle = () => new Promise((done) => setTimeout(done, 20));

/**
 * Replaces the server. `null` stands for a user without a family, and an empty list for a family
 * without children.
 */
const family = (students: object[] | null): Partial<Page> => ({
  RoomClient: {
    fetchMyFamily: async () => ({ family: students && ({ id: "f", students } as unknown as Family) }),
    // The first class has no name, and one class has no pupils. The counts add up to 12 + 0 + 30 +
    // 1 = 43, which the teacher's home has to show.
    fetchTeacherClasses: async () => ({
      classes: [12, 0, 30, 1].map(
        (studentCount, i) => ({ className: i ? `C${i}` : "", studentCount }) as TeacherClassView,
      ),
    }),
  },
});

/**
 * Unfinished games, so that the pages are also checked with something to resume.
 */
const TO_RESUME = {
  profile: { gender: "F", sudokuRun: { completed: false } },
  stats: { towerPracticeCheckpointByLevel: { cm1: 5 } },
};

// Each row is a kind of user, a theme and the function that opens the page. The language is
// Chinese, so a French text that was not translated stands out.
test.each([
  ["eleve", "light", menuChoixRole],
  ["eleve", "dark", menuHubTraining],
  ["eleve", "light", () => menuHubTraining("favorites")],
  ["eleve", "dark", menuHubChallenges],
  ["eleve", "dark", menuWeeklyGameMission],
  ["eleve", "light", menuHubClassroom],
  ["adulte", "light", menuHubCollection],
  ["enseignant", "dark", menuChoixRole],
  ["enseignant", "light", menuHubPlay],
  ["enseignant", "light", menuHubTeacherSessions],
  ["enseignant", "dark", menuHubTeacherCompetitions],
  ["parent", "light", menuChoixRole],
  ["parent", "dark", menuHubFamilyAssignment],
])("everybody can use every page and read it in their language: %s, %s, %o", async (userType, theme, open) => {
  offer({
    ...family([{ playerId: "a", level: 3, xp: 250, lastPlayedDate: "2026-02-01T10:00:00Z" }]),
    validateSudokuRun: () => ({ completed: false }),
  });
  document.documentElement.dataset["theme"] = theme;
  seat({ ...TO_RESUME, settings: { userType, lang: "zh", lanOnlyMode: false } });
  open();
  await settle();
  // A text that is still fading in has weaker colours, and axe would report its contrast.
  for (const animation of document.getAnimations()) animation.finish();
  const { violations } = await axe.run(document.body);
  // Reduced to the rule and the elements, so that a failure shows what to correct.
  expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);

  // Names of levels, operations and styles are tested elsewhere. Any other text that looks French lacks a translation.
  for (const element of all("select, .spotlight p, .hero-mode-pill")) element.remove();
  // Looks for accented letters, the curved apostrophe and common short French words.
  expect(all("#app")[0]!.textContent).not.toMatch(/[à-ÿ’]|\b(le|la|les|de|des|un|une|mes|vos)\b/i);
});

test("a game is offered to players who can play it, once it is loaded", () => {
  offer();
  // Settings of earlier calls stay in the record unless `seat` or the call sets them again. So
  // parentBlockOnline is still true in the third call, and the last one resets it and offlineMode
  // itself.
  const ids = (settings: object) => {
    const offered = hubGameLibrary(seat({ settings: { ...settings } })).map(({ id }) => id);
    // Filters a fixed list, so the expected order is the order of this list and not that of the
    // library.
    return ["longdivision", "equations", "chain", "timer", "online"].filter((id) => offered.includes(id));
  };
  // At ce2, online play is the one game of the five on offer. At cm1 the long division is added,
  // while the parent's block removes online play. At 6eme the other three follow.
  expect(ids({ defaultLevel: "ce2" })).toEqual(["online"]);
  expect(ids({ defaultLevel: "cm1", parentBlockOnline: true })).toEqual(["longdivision"]);
  expect(ids({ defaultLevel: "6eme", offlineMode: true })).toEqual(["longdivision", "equations", "chain", "timer"]);
  // A parent is offered all five, although the level is ce1.
  expect(ids({ defaultLevel: "ce1", userType: "parent", offlineMode: false, parentBlockOnline: false })).toHaveLength(
    5,
  );

  // Replaces what `offer` had set up, so Sudoku is the one game whose screen can be opened. The
  // multiplayer filter is asked for without such a game, and the page still has cards to show.
  Object.setPrototypeOf(page, { menuSudoku: () => {} });
  menuHubTraining("multiplayer");
  expect(textOf(".card-title")).toEqual(["Nouvelle partie", "Révision intelligente", "Sudoku"]);
  expect(textOf("[data-hub-game-filter]")).toEqual([
    "Tous les jeux",
    "Favoris",
    "Calcul et méthodes",
    "Énigmes et logique",
  ]);
});

test("a favourite is saved for the player who pressed the star, and the star keeps the focus", () => {
  offer();
  seat({ profile: { gameFavorites: ["online", "forge"] } });
  menuHubTraining("all");
  // Looks the star up each time, because a redraw can put a new element in its place.
  const star = (id: string) => all(`[data-hub-favorite="${id}"]`)[0]!;
  star("sudoku").click();
  expect(loadData().profile.gameFavorites).toEqual(["online", "forge", "sudoku"]);
  expect(document.activeElement).toBe(star("sudoku"));
  expect(star("sudoku").ariaPressed).toBe("true");

  menuHubTraining("favorites");
  // The order of the cards is not the order in which the favourites were saved, which is online,
  // forge, sudoku.
  expect(textOf(".card-title")).toEqual(["La Forge aux nombres", "Sudoku", "Jouer en ligne"]);
  star("forge").click();
  expect(textOf(".card-title")).toEqual(["Sudoku", "Jouer en ligne"]);
  // The pressed star disappeared with its card, so the focus moves to the filter "Favoris" and is
  // not lost.
  expect(document.activeElement!.textContent).toBe("Favoris");

  vi.spyOn(console, "warn").mockImplementation(() => {});
  // Each write fails as if the storage were full. The favourite then stays in the list, with a
  // message.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  star("sudoku").click();
  expect([textOf("#hubGameSaveStatus"), textOf(".card-title")]).toEqual([
    ["Le favori n’a pas pu être enregistré."],
    ["Sudoku", "Jouer en ligne"],
  ]);
  full.mockRestore();

  // The player changes while the page of the former one is still open. Pressing a star there must
  // leave the favourites of the new player as they are.
  const data = loadData();
  data.profile.playerId = "player_another";
  saveData(data);
  star("sudoku").click();
  expect(loadData().profile.gameFavorites).toEqual(["online", "sudoku"]);
  // The owner is right here, but no game has this id, so nothing is changed.
  expect(hubToggleFavorite("unknown", "all", "id:player_another")).toBe(false);
});

test("the home screen shows errors in the player's language, and a failed save only once", () => {
  offer();
  // The mode and role are those that hubSetMode would store, so it does not save while the home is
  // drawn. The empty userType brings up the question about the profile.
  seat({
    settings: { lang: "en", userType: "", activeMode: "solo", activeRole: "student", onboardingCompleted: true },
  });
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  // This save fails and leaves the warning that the next home screen shows.
  saveData(loadData());
  full.mockRestore();
  // The tags have to appear as text. The sign at the start is not part of the text that is shown.
  renderApplicationHome({ notice: "⚠️ <b>Partie</b> perdue" });
  const notices = () => textOf(".notice p");
  expect(notices()).toEqual([
    "<b>Partie</b> perdue",
    "There is not enough storage space. Some data could not be saved.",
    "Choose your profile to make this home page yours.",
  ]);
  // The home is drawn again without `notice`, the warning was used up by the first drawing, and
  // the question is now dismissed.
  press("Later");
  expect(notices()).toEqual([]);
});

test("only pupils see their homework first", () => {
  // The first homework is finished with 2 of 2 games, so the second is shown. It has no
  // minParties, which counts as 1: "0/1 partie".
  const _pendingHomeworks = () => [
    { title: "fini", partiesCount: 2, minParties: 2 },
    // The title was filled in by the form and says nothing about the homework.
    { sourceType: "family", partiesCount: 0, title: "Devoir", operation: "multiplication", niveau: "cm1" },
  ];
  offer({ _pendingHomeworks: _pendingHomeworks as unknown as Page["_pendingHomeworks"] });
  seat();
  menuChoixRole();
  expect(textOf(".spotlight :is(h2, p)")).toEqual(["Multiplication • CM1", "Famille · 0/1 partie"]);
  // The same homework is still pending, but an adult is invited to play again, with the game that
  // `seat` put into the history.
  seat({ settings: { userType: "adulte" } });
  menuChoixRole();
  expect(textOf(".spotlight :is(h2, p)")).toEqual(["On rejoue ?", "CM1 · Multiplication · Normal"]);
});

test("a teacher can play and then return to the teacher's home", async () => {
  const stored = () => [loadData().settings.activeMode, loadData().settings.activeRole];
  offer(family(null));
  seat({ settings: { userType: "enseignant" } });
  menuChoixRole();
  expect(stored()).toEqual(["teacher", "teacher"]);
  // The classes arrive after the home was drawn, so the text is read until it matches. Three
  // classes are named and the fourth is counted as "+1 autre".
  await expect
    .poll(() => textOf("#teacherClassesPreview"))
    .toEqual(["4 classes synchronisées — 43 élèves au totalClasse (12) • C1 (0) • C2 (30) • +1 autre"]);
  press("Jouer pour moi →");
  expect([stored(), textOf(".hero-badge"), textOf("h1")]).toEqual([
    ["solo", "student"],
    ["Jouer pour moi"],
    ["Bonjour Nina !"],
  ]);
  // userType was "enseignant" all along, so the own home comes back and stores the teacher's mode
  // again.
  press("Retour à mon espace");
  expect([stored(), textOf("h1")]).toEqual([["teacher", "teacher"], ["Bonjour Nina."]]);
});

test("the operations of a session follow the level", () => {
  offer();
  seat({ settings: { userType: "enseignant" }, profile: { teacherClassLevel: "terminale", _lastQuickOp: "trigo" } });
  menuHubTeacherSessions();
  const operation = all("#quickOperation")[0] as HTMLSelectElement;
  const level = all("#teacherClassLevel")[0] as HTMLSelectElement;
  // Setting the value from code sends no change event, so it is sent by hand.
  const choose = (value: string) => {
    level.value = value;
    level.dispatchEvent(new Event("change"));
    return operation.value;
  };
  // "1ere" has trigo too and keeps it. "ce1" does not, so the choice falls back to "melange".
  expect([operation.value, choose("1ere"), choose("ce1")]).toEqual(["trigo", "trigo", "melange"]);
  expect([...operation.options].map(({ value }) => value)).not.toContain("trigo");
  // With the arrow keys, the player passes levels that do not have the operation.
  expect(choose("terminale")).toBe("trigo");
});

const FROM_FIFTEEN =
  "Un enfant peut rejoindre la famille à partir de 15 ans. Avant, suivez ses progrès sur son appareil : Paramètres, puis « Mode Parent ».";

// Level 0 is shown as player level 1, and a name with tags appears as text. An empty family, no
// family and a failed request each have their own message.
test.each([
  [
    [{ playerId: "a", playerName: "<i>Lou</i>", level: 0, lastPlayedDate: "2026-02-01T10:00:00Z" }],
    "<i>Lou</i>Niveau de joueur 1 · 0 XP · Dernière partie : 01/02/2026",
  ],
  [[], `Aucun enfant associé pour le moment. Ajoutez un enfant depuis votre famille.${FROM_FIFTEEN}Ouvrir ma famille`],
  [null, `Créez ou rejoignez votre famille pour y associer vos enfants.${FROM_FIFTEEN}Ouvrir ma famille`],
  ["down", "Impossible de charger la famille pour le moment. Réessayez depuis votre espace famille.Ouvrir ma famille"],
])("a parent sees the family or how to create one: %o", async (students, expected) => {
  offer({
    ...family(students === "down" ? null : (students as object[] | null)),
    ...(students === "down" && { withReauthRetry: () => Promise.reject(new Error("réseau")) }),
  });
  seat({ settings: { userType: "parent" } });
  menuHubFamilyProgress();
  await expect.poll(() => textOf("#hubFamilyPage")).toEqual([expected]);
});

test("a family that arrives after the player changed is not shown", async () => {
  const voirDevoirsFamille = vi.fn();
  offer({ ...family([{ playerId: "a" }]), voirDevoirsFamille });
  seat({ settings: { userType: "parent" } });
  menuHubFamilyProgress();
  // A pupil takes the parent's place before the reply arrives. The page must keep its loading text
  // and not show the children to someone else.
  seat();
  await settle();
  expect(textOf("#hubFamilyPage")).toEqual(["Chargement de votre famille…"]);
  menuHubFamilyProgress();
  expect(textOf("h1"), "a pupil gets the own home").toEqual(["Bonjour Nina !"]);
});

// The columns after the mode are the expected preferredMode, isTeacherHost, classChallengeOptIn
// and the screen that opens. A teacher is stored with "classroom" as preferredMode.
test.each([
  ["solo", "solo", false, false, "menuPrincipal"],
  ["classroom", "classroom", false, true, "menuPrincipal"],
  ["schoolwar", "schoolwar", false, true, "menuGuerreDesEcoles"],
  ["teacher", "classroom", true, false, "menuPrincipal"],
])(
  "choosing %s stores a way to use the page and opens it",
  (mode, preferredMode, isTeacherHost, classChallengeOptIn, screen) => {
    const opened = offer();
    // Starts from false, so a true in the result must come from the choice.
    seat({ profile: { classChallengeOptIn: false } });
    choisirRoleDemarrage(mode);
    const { settings, profile } = loadData();
    expect(settings).toMatchObject({ activeMode: mode, preferredMode });
    expect(profile).toMatchObject({ isTeacherHost, classChallengeOptIn });
    expect(opened).toEqual([screen]);
  },
);

test("the last step of the mission counts for the player and the week that began it", () => {
  // Receives the function that the activity calls at its end. The test can then finish the step
  // late, after the record has changed.
  let complete = () => false;
  offer({
    openAcademyInventionExperience: (_, { onComplete }) => {
      complete = onComplete;
      return true;
    },
  });
  const { profile } = seat();
  const own = { playerId: profile.playerId, accountToken: profile.accountToken };
  const mission = { week: getWeekMondayKey(), owner: profile.playerId, steps: 2 };
  const steps = () => (loadData().profile.weeklyGameMission as typeof mission).steps;
  seat({ profile: { weeklyGameMission: mission } });
  menuWeeklyGameMission();
  expect(textOf(".mission-steps button")).toEqual(["Commencer"]);
  press("Commencer");

  // Same playerId, but another accountToken: the step is refused and the count stays at 2. The
  // next case has the right player, but the saved mission belongs to another week.
  seat({ profile: { accountToken: "another" } });
  expect([complete(), steps()]).toEqual([false, 2]);
  seat({ profile: { ...own, weeklyGameMission: { ...mission, week: "2020-01-06" } } });
  expect([complete(), steps()]).toEqual([false, 2]);
  seat({ profile: { ...own, weeklyGameMission: mission } });
  // The list is evaluated from left to right, so the count is read after the first success: 2
  // becomes 3. Finishing the same step a second time still returns true.
  expect([complete(), steps(), complete()]).toEqual([true, 3, true]);
});

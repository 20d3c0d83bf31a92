// All screens of the page and the functions that open them. Runs in the page. Add a line for each new screen: `npm run shots`
// then takes pictures of it, and the tests check its accessibility.

import { state } from "../../app/core/game-state.ts";
import { runtimeUi } from "../../app/core/language/runtime-texts.ts";
import { page } from "../../app/core/page.ts";
import type { Question } from "../../app/core/question.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { showMessage } from "../../app/core/screen/modal.ts";
import { showQuitConfirmModal } from "../../app/core/screen/quit-modal.ts";
import { menuAlbumCartes, menuAlbumsCartes } from "../../app/game/cards/card-album-screens.ts";
import { CARD_ALBUM_DEFS, CARD_DEFS } from "../../app/game/cards/card-catalog.ts";
import { afficherDropCartes } from "../../app/game/cards/card-delivery.ts";
import { openCardLearningQuestion } from "../../app/game/cards/card-question-dialog.ts";
import { menuRecevoirCarte } from "../../app/game/cards/card-receiving.ts";
import { menuCollection, menuDetailCarte } from "../../app/game/cards/card-screens.ts";
import { envoyerCarte, menuHistoriqueEnvoisCartes } from "../../app/game/cards/card-sending.ts";
import { menuCompetences } from "../../app/game/progress/skills-screen.ts";
import { menuRevisionIntelligente } from "../../app/game/progress/smart-review.ts";
import { menuRapportProgression } from "../../app/game/progress/weekly-report.ts";
import { afficherEchecSauvegardeResultats } from "../../app/game/results/ending.ts";
import { renderAllBadges, renderBadgePopup } from "../../app/game/rewards/badge-screens.ts";
import { showChestReward } from "../../app/game/rewards/chest-overlay.ts";
import { afficherModalDailyReward } from "../../app/game/rewards/daily-login-modal.ts";
import { menuRecompensesApprentissage } from "../../app/game/rewards/learning-rewards.ts";
import { lancerDefiDuJour } from "../../app/game/setup/challenge-launch.ts";
import { menuConfigExamen } from "../../app/game/setup/exam-form.ts";
import { afficherNiveauVerrouille } from "../../app/game/setup/level-map.ts";
import { demarrerRevisionQuestions } from "../../app/game/setup/revision.ts";
import { menuNegatifs, menuNiveau, menuStyle } from "../../app/game/setup/solo-setup.ts";
import { menuBibliothequeMusicale } from "../../app/game/sound/music-screen.ts";
import { afficherBannereReleaseNotice } from "../../app/home/notices/release-notice.ts";
import { afficherBannerMiseAJour } from "../../app/home/notices/updates.ts";
import { menuHubTraining } from "../../app/home/pages/catalogue.ts";
import { menuHubChallenges, menuHubCollection } from "../../app/home/pages/challenge-pages.ts";
import { menuHubClassroom } from "../../app/home/pages/class-page.ts";
import { menuHubFamilyPage } from "../../app/home/pages/family-pages.ts";
import { menuChoixRole, menuHubPlay } from "../../app/home/pages/homes.ts";
import { menuHubParentalControl } from "../../app/home/pages/parent-home.ts";
import { menuHubTeacherCompetitions, menuHubTeacherSessions } from "../../app/home/pages/teacher-pages.ts";
import { menuWeeklyGameMission } from "../../app/home/pages/weekly-mission-page.ts";
import { menuChoixLangue } from "../../app/home/start/language-choice.ts";
import { takeLinkedChallenge } from "../../app/home/start/linked-challenge.ts";
import {
  menuOnboarding,
  menuOnboardingProfil,
  menuPremiereDecouverte,
  setOnboardProfile,
} from "../../app/home/start/onboarding.ts";
import { menuRgpdConsent } from "../../app/home/start/privacy-consent.ts";
import {
  filtrerFondsPersonnalisation,
  menuPersonnalisation,
  previsualiserFond,
} from "../../app/online/personalization/personalization.ts";
import { menuProfilClasse } from "../../app/online/profile/class-profiles.ts";
import { academyScreens } from "./academy-screens.ts";
import { academyTabScreens } from "./academy-tab-screens.ts";
import { accountScreens } from "./account-screens.ts";
import { arenaScreens } from "./arena-screens.ts";
import { calculationPuzzleScreens } from "./calculation-puzzle-screens.ts";
import { classroomScreens } from "./classroom-screens.ts";
import { conquestScreens } from "./conquest-screens.ts";
import { contestScreens } from "./contest-screens.ts";
import { counterScreens } from "./counter-screens.ts";
import { exerciseScreens } from "./exercise-screens.ts";
import { factScreens } from "./fact-screens.ts";
import { familyScreens } from "./family-screens.ts";
import { forgeScreens } from "./forge-screens.ts";
import { learningScreens } from "./learning-screens.ts";
import { matchScreens } from "./match-screens.ts";
import { methodScreens } from "./method-screens.ts";
import { openMusicLibrary } from "./music-library.ts";

import { numberGameScreens } from "./number-game-screens.ts";
import type { Owner } from "./owner.ts";
import { privateRoomScreens } from "./private-room-screens.ts";
import { puzzleScreens } from "./puzzle-screens.ts";
import { schoolCounterScreens } from "./school-counter-screens.ts";
import { schoolExerciseScreens } from "./school-exercise-screens.ts";
import { schoolQuestScreens } from "./school-quest-screens.ts";
import { schoolTabScreens } from "./school-tab-screens.ts";
import { shortGameScreens } from "./short-game-screens.ts";
import { teacherScreens } from "./teacher-screens.ts";
import { tournamentScreens } from "./tournament-screens.ts";

/**
 * A screen is a pair: whose saved data it needs, and the function that opens it. The result is
 * unknown because some functions return a promise and others return nothing, so a caller should
 * await it in either case.
 */
type Screen = readonly [owner: Owner, open: () => unknown];

/**
 * Starts a game by the same page function for each style. Level and operation must be in the state
 * before that call, and negative numbers are switched off so that an earlier screen cannot leave
 * them on.
 */
function start(niveau: string, operation: string, style = "normal", combo = 0): void {
  Object.assign(state, { niveau, operation, negatifs: false });
  page.choisirStyle!(style);
  // Set after the style is chosen, so that these values win over whatever the start of the game
  // puts there. The score follows the combo: a combo of 11 gives 132 points, and no combo gives 0.
  Object.assign(state, { combo, score: combo * 12 });
}

/** Shows this question in the middle of a game. */
function ask(question: Partial<Question>, niveau = "cm1", operation = "multiplication", combo = 0): void {
  // The game is started first and then moved on to its middle, since starting it afterwards could
  // reset the question number and the powers set below.
  start(niveau, operation, "normal", combo);
  Object.assign(state, { questionNum: 6, powerups: { timeBonus: 1, shield: 0, reveal: 2 } });
  // The drawn question supplies the fields that the caller leaves out. Its special marks and its
  // html are emptied, so that a random draw cannot change the picture, and the caller's fields
  // come last: a question given with special "boss" keeps it.
  const adapt = (drawn: Question) => ({ ...drawn, special: "", specialLabel: "", html: "", ...question }) as Question;
  // The activity must be in place before the next question is asked, because its adapt function is
  // what exchanges the drawn question for the wanted one. Its leave function always agrees, so
  // this activity does not hold back a change of screen.
  state.activity = { name: "gallery", leave: () => true, game: { adapt } };
  page.questionSuivante!();
}

/**
 * Answers 7 × 8 through the real input and the real check, so the feedback is what a player would
 * see. The combo is the one before the answer: with 9, the score stands at 108 when the answer is
 * given.
 */
function answer(right: boolean, combo = 0): void {
  ask({ texte: "7 × 8", reponse: 56 }, "cm1", "multiplication", combo);
  // The field exists only after the question has been drawn, which is why ask has to come first
  // and has to finish synchronously.
  document.querySelector<HTMLInputElement>("#answerInput")!.value = right ? "56" : "54";
  page.validerReponse!();
}

/** Finishes a game of 20 questions. A chest that it may earn stays closed. */
function finish(wrong: readonly number[], style = "normal"): void {
  // Starting a real game first gives the state its level, operation and style; the results of the
  // 20 questions are then written in without playing them.
  start("cm1", "multiplication", style);
  state.resultats = Array.from({ length: 20 }, (_, i) => {
    // The list of wrong answers counts from 0, while the questions are numbered from 1: finish([3,
    // 8]) makes questions 4 and 9 wrong. The first factor runs from 2 to 9 and the second from 3
    // to 9, all derived from the index, so the same list always gives the same results.
    const [a, b, correct] = [2 + (i % 8), 3 + ((i * 5) % 7), !wrong.includes(i)];
    // A wrong answer is one multiple too low. For index 3 the question is 5 × 4, so the answer is
    // 15 instead of 20. As the first factor is at least 2, a wrong answer can never equal the
    // right one.
    return {
      ...{ num: i + 1, question: `${a} × ${b}`, questionHtml: "", operation: "multiplication", questionMode: "normal" },
      ...{ reponseFracDen: null, reponseAccept: null, isDecimal: false, timeout: false, multiplier: 1, combo: 0 },
      ...{ reponseCorrecte: a * b, reponseJoueur: correct ? a * b : a * b - a, correct, miroirBonus: 0, bossBonus: 0 },
      ...{ temps: 1.5 + (i % 5), points: correct ? 7 : 0 },
    };
  });
  // The total has to match the points of the single results: two wrong answers leave 18 right
  // ones, so 7 × 18 = 126. This holds as long as the indexes are different and lie between 0 and
  // 19. The chest is marked as shown, which keeps it from covering the results.
  Object.assign(state, { score: 7 * (20 - wrong.length), meilleurCombo: 9, reponsesRapides: 4, _chestShown: true });
  page.afficherResultats!();
}

/**
 * Saves three titles and wears one of them; the one worn has to be in the list. The other settings
 * are copied along, because the settings object is replaced as a whole. Call it before the profile
 * is drawn, since the change goes to the saved data and not to the page.
 */
function wearTitles(): void {
  const unlockedTitles = ["title_genie", "title_eclair", "title_roi_chiffres"];
  saveData(
    Object.assign(loadData(), { settings: { ...loadData().settings, unlockedTitles, activeTitle: "title_genie" } }),
  );
}

/**
 * Takes the first card of this rarity in the catalogue, so repeated calls give the same card. A
 * rarity that no card has gives undefined in spite of the exclamation mark.
 */
const card = (rarity: string) => CARD_DEFS.find((def) => def.rarity === rarity)!;

/**
 * The key is the name of the screen and has to be unique across all the tables spread in here:
 * with a repeated key the later entry silently replaces the earlier one. Functions of page are
 * wrapped in an arrow function, so that they are looked up when the screen opens and not while
 * this table is being built.
 */
export const SCREENS: Readonly<Record<string, Screen>> = {
  "first-language": ["nobody", menuChoixLangue],
  "first-consent": ["nobody", menuRgpdConsent],
  "consent-again": ["week", menuRgpdConsent],
  "first-name": ["nobody", menuOnboarding],
  "first-profile": ["nobody", menuOnboardingProfil],
  "first-level": ["nobody", () => setOnboardProfile("eleve")],
  "first-game": ["fresh", menuPremiereDecouverte],

  "home-fresh": ["fresh", menuChoixRole],
  "home-week": ["week", menuChoixRole],
  "home-full": ["full", menuChoixRole],
  "home-teacher": ["teacher", menuChoixRole],
  "home-teacher-plays": ["teacher", menuHubPlay],
  "home-parent": ["parent", menuChoixRole],
  "home-notices": [
    "week",
    () => {
      // The home page is drawn first, because drawing it after the notices could remove them.
      menuChoixRole();
      afficherBannerMiseAJour("0.9.1");
      afficherBannereReleaseNotice({ title: "Tallyfox 0.9", message: "Les albums de cartes sont arrivés." });
    },
  ],

  catalogue: ["week", () => menuHubTraining()],
  "catalogue-favorites": ["fresh", () => menuHubTraining("favorites")],
  challenges: ["week", menuHubChallenges],
  "challenge-not-won": [
    "fresh",
    () => {
      // The challenge is launched twice on purpose: the second call meets the state that the first
      // one left behind.
      lancerDefiDuJour();
      lancerDefiDuJour();
    },
  ],
  "challenge-done": [
    "week",
    () => {
      // A game without mistakes is finished before the same two calls, so here the challenge is
      // launched with that result already there.
      finish([]);
      lancerDefiDuJour();
      lancerDefiDuJour();
    },
  ],
  "weekly-mission": ["week", menuWeeklyGameMission],
  "class-page": ["week", menuHubClassroom],
  "teacher-competitions": ["teacher", menuHubTeacherCompetitions],
  "teacher-sessions": ["teacher", menuHubTeacherSessions],
  "family-homeworks": ["parent", () => menuHubFamilyPage("homeworks")],
  "family-progress": ["parent", () => menuHubFamilyPage("children")],
  "parental-control": ["parent", menuHubParentalControl],

  "setup-operation": ["week", menuNiveau],
  "setup-style": [
    "full",
    () => {
      menuNiveau();
      menuStyle();
    },
  ],
  "setup-negatives": ["full", menuNegatifs],
  "setup-exam": ["week", menuConfigExamen],
  "level-locked": ["fresh", () => afficherNiveauVerrouille("4eme")],

  question: ["week", () => ask({ texte: "7  ×  8", reponse: 56 })],
  "question-combo": ["week", () => ask({ texte: "63  ÷  9", reponse: 7 }, "cm1", "division", 11)],
  "question-special": [
    "week",
    () =>
      ask({
        ...{ texte: "?  ×  6  =  54", reponse: 9, special: "boss" },
        ...{ specialLabel: "👑 Boss bonus", specialHint: "Un défi dans ton niveau et sur le même objectif." },
      }),
  ],
  "question-fraction": ["full", () => start("6eme", "fraction")],
  "question-long": ["full", () => start("4eme", "pythagore")],
  "question-lives": ["week", () => start("cm1", "soustraction", "vies")],
  "question-calm": ["week", () => start("cm1", "addition", "calme")],
  "question-friend": [
    "week",
    () => {
      // The state is set directly instead of through start, because the style needs a second
      // argument with the friend's round, which start does not pass on. Its fixed seed and target
      // score belong to the round and not to the state.
      Object.assign(state, { niveau: "cm1", operation: "multiplication", negatifs: false });
      page.choisirStyle!("normal", { round: { id: "friend-challenge", seed: 7, targetScore: 84 } });
    },
  ],
  "question-practice": [
    "week",
    () => {
      Object.assign(state, { niveau: "cm1", operation: "multiplication" });
      // Gives three questions, 7 × 8, 8 × 8 and 9 × 8, with the answers 56, 64 and 72. The answer
      // is computed from the same number as the text, so the two cannot drift apart.
      demarrerRevisionQuestions([7, 8, 9].map((n) => ({ texte: `${n}  ×  8`, reponse: n * 8 })));
    },
  ],
  "question-quit": [
    "week",
    () => {
      // The dialog asks about leaving a game, so a question has to be running beneath it.
      ask({ texte: "7  ×  8", reponse: 56 });
      showQuitConfirmModal();
    },
  ],
  "answer-right": ["week", () => answer(true)],
  "answer-combo": ["week", () => answer(true, 9)],
  "answer-wrong": ["week", () => answer(false)],

  "results-fresh": ["fresh", () => finish([3, 8])],
  "results-perfect": ["week", () => finish([])],
  "results-weak": ["full", () => finish([1, 2, 4, 5, 7, 8, 10, 12, 13, 15, 18])],
  "results-exam": [
    "week",
    () => {
      // The exam's settings have to be in the state before finish is called, because finish draws
      // the results as its last step. The 20 questions match the number of results that finish
      // writes.
      state._examConfig = { questions: 20, timePerQ: 10, examName: "Nina", date: new Date().toISOString() };
      finish([3, 8], "examen");
    },
  ],
  "results-practice": [
    "week",
    () => {
      // The results are drawn twice. The first time is an ordinary game, which fills the state;
      // the flags are then added and the same 20 results are drawn again as practice. Setting the
      // flags earlier would expose them to the start of a new game inside finish.
      finish([3, 8]);
      Object.assign(state, { _retryMode: true, _learningReviewPractice: { kind: "steady" } });
      // Clears the key that the first drawing may have left, so that the second call does not take
      // these results for ones already on the page.
      state._lastResultsRenderKey = "";
      page.afficherResultats!();
    },
  ],
  "results-not-saved": ["week", () => afficherEchecSauvegardeResultats()],

  ...exerciseScreens,
  ...numberGameScreens,
  ...shortGameScreens,
  ...forgeScreens,
  ...academyScreens,
  ...academyTabScreens,
  ...schoolCounterScreens,
  ...counterScreens,
  ...puzzleScreens,
  ...calculationPuzzleScreens,
  ...conquestScreens,
  ...contestScreens,
  ...learningScreens,
  ...matchScreens,
  ...arenaScreens,
  ...privateRoomScreens,
  ...methodScreens,
  ...factScreens,
  ...classroomScreens,

  "stats-fresh": ["fresh", () => page.menuStats!()],
  "stats-week": ["week", () => page.menuStats!()],
  stats: ["full", () => page.menuStats!()],
  "weekly-report": ["full", menuRapportProgression],
  skills: ["full", menuCompetences],
  review: ["full", menuRevisionIntelligente],

  collection: ["week", menuHubCollection],
  badges: ["week", renderAllBadges],
  "badges-full": ["full", renderAllBadges],
  "badge-popup": [
    "week",
    () => {
      // The popup is opened on top of the page of badges, so that page has to be there first.
      renderAllBadges();
      renderBadgePopup("premiere_partie");
    },
  ],
  cards: ["week", () => menuCollection()],
  "cards-full": ["full", () => menuCollection()],
  "cards-duplicates": ["full", () => menuCollection({ filter: "duplicates" })],
  card: ["full", () => menuDetailCarte(card("legendaire").id)],
  "card-question": [
    "full",
    () => {
      // Both calls look up the first epic card and so get the same id: the question belongs to the
      // card whose details lie beneath it.
      menuDetailCarte(card("epique").id);
      openCardLearningQuestion(card("epique").id);
    },
  ],
  "card-send": ["full", () => envoyerCarte(CARD_DEFS[1]!.id)],
  "card-receive": ["week", menuRecevoirCarte],
  "card-sent": ["week", menuHistoriqueEnvoisCartes],
  albums: ["full", menuAlbumsCartes],
  album: ["week", () => menuAlbumCartes(CARD_ALBUM_DEFS[0]!.id)],
  chests: ["week", menuRecompensesApprentissage],

  profile: [
    "week",
    () => {
      // The titles are saved before the profile is drawn, because it can only show what is stored
      // by then.
      wearTitles();
      page.menuProfil!();
    },
  ],
  "profile-open": [
    "full",
    () => {
      wearTitles();
      // Functions that are only offered with online play and a server account.
      const before = { ...page };
      // Empty functions are enough here, since the profile is only drawn and neither of them has
      // to do anything.
      Object.assign(page, { menuAccueilEnLigne: () => {}, syncAccountInBackground: () => {} });
      page.menuProfil!();
      Object.assign(page, { menuAccueilEnLigne: undefined, syncAccountInBackground: undefined, ...before });
      // Opens every fold in the document, so this has to follow the drawing of the profile.
      for (const fold of document.querySelectorAll("details")) fold.open = true;
    },
  ],
  "profile-teacher": ["teacher", () => page.menuProfil!()],
  "profile-class": ["week", menuProfilClasse],
  personalization: ["week", menuPersonnalisation],
  "personalization-locked": [
    "week",
    () => {
      // The steps follow the player's path: the page, then the filter for all backgrounds, then
      // the preview of one of them.
      menuPersonnalisation();
      filtrerFondsPersonnalisation("all");
      previsualiserFond("bg_10");
    },
  ],

  ...familyScreens,
  ...accountScreens,
  ...schoolQuestScreens,
  ...schoolTabScreens,
  ...schoolExerciseScreens,
  ...teacherScreens,
  ...tournamentScreens,

  music: ["week", openMusicLibrary],
  "music-offline": ["week", menuBibliothequeMusicale],

  settings: ["week", () => page.menuParametres!()],
  "settings-changed": [
    "week",
    () => {
      page.menuParametres!();
      // The event is sent by hand because setting or reading a field from a script fires none. It
      // bubbles, so a listener on a parent element hears it too. The toggle itself keeps its
      // value; only the reaction to a change is wanted.
      document.querySelector("#mascotToggle")!.dispatchEvent(new Event("input", { bubbles: true }));
    },
  ],
  "settings-parent": [
    "parent",
    () => page.menuParametres!({ notice: runtimeUi("📋 Informations de support copiées dans le presse-papiers.") }),
  ],

  "chest-opening": [
    "week",
    () => {
      menuChoixRole();
      const reward = { type: "avatar", id: "avatar_chest_robot", label: "Robot Math", icon: "🤖" } as const;
      // The promise is not awaited, so opening the screen does not depend on when the overlay is
      // done. The cast turns off the type check for the reward, so its fields have to be kept
      // right by hand.
      void showChestReward({ tier: "gold", reward: reward as never });
    },
  ],
  "cards-won": [
    "full",
    () => {
      menuChoixRole();
      // The common and the epic card count as new and the rare one does not, so one picture shows
      // both cases. Each card is copied, which keeps the isNew mark out of the shared catalogue.
      const drawn = ["commune", "rare", "epique"].map((rarity) => ({ ...card(rarity), isNew: rarity !== "rare" }));
      void afficherDropCartes(drawn);
    },
  ],
  "challenge-link": [
    "week",
    () => {
      menuChoixRole();
      // Changes the address without loading the page again, which would lose the screen. It has to
      // happen before the next line, so that the challenge is already in the address when it is
      // looked for.
      history.replaceState(null, "", "?defi=D221-21I3V9-52");
      takeLinkedChallenge();
    },
  ],
  "daily-reward": [
    "week",
    () => {
      menuChoixRole();
      // The day is given twice, once for the dialog and once inside the reward, and the two have
      // to agree. The label likewise repeats the 25 points of bonusXp.
      afficherModalDailyReward({ day: 3, reward: { day: 3, type: "xp", bonusXp: 25, label: "+25 XP" } });
    },
  ],
  message: [
    "week",
    () => {
      menuChoixRole();
      // The text is cut after 300 characters to keep the message short. It may end in the middle
      // of a setting, which does no harm because it is only displayed and never parsed.
      showMessage(
        runtimeUi("Copie les informations ci-dessous :"),
        JSON.stringify(loadData().settings, null, 2).slice(0, 300),
      );
    },
  ],
};

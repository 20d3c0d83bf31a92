// Ends a classic game: saves it once, reports it to rankings, rooms and homework, and shows the results and the chest. The last
// Enter, the clock and the button after a failed save can all end the same game, and only the first of them counts.

import { endActivity } from "../../core/activity.ts";
import { isNiveau, SOLO_LEVEL_MULTIPLIER } from "../../core/catalogue/tables.ts";
import { clearTimer } from "../../core/clocks.ts";
import { gameRules, live, type SentAttempt, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { createExperienceRewardId } from "../../core/record/ids-dates.ts";
import { DEFAULT_NAMES } from "../../core/record/saved-data.ts";
import type { GameRecord, SavedData, SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import { html } from "../../core/screen/markup.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { stopVoiceAnswerCapture } from "../../core/screen/voice.ts";
import { deliverChestCards } from "../cards/card-delivery.ts";
import { cardRewardOwnerMatches, type RewardOwner } from "../cards/card-state.ts";
import { classicGameSessionOwned } from "../play/game-owner.ts";
import { _supprimerGardesPartie } from "../play/guards.ts";
import { soloGame } from "../play/leave-replay.ts";
import { type GameEarnings, sauvegarderPartie } from "../progress/game-save.ts";
import { showChestReward } from "../rewards/chest-overlay.ts";
import { sendRoomPresence } from "../stand-ins.ts";
import { afficherResultatsPage } from "./results.ts";
import { showAttemptAnswer } from "./results-panels.ts";
import { forgetUnsavedGame, keepUnsavedGame } from "./unsaved-games.ts";

export function afficherResultats(): void {
  clearTimer();
  // The clock may end the game while the player is speaking. An answer recognised later would replace the results.
  stopVoiceAnswerCapture({ silent: true });
  removeKeyHandler();
  _supprimerGardesPartie();
  if (playerChanged()) return;
  page.enregistrerTempsPartieClassiqueParental?.();
  if (endElsewhere()) return;
  submitOnce();
  // The game was already ended elsewhere, or this is a revision. There is nothing to save or to show.
  if (state._resultsPersisted && state._classicRewardSource !== state.resultats) return;

  const { profile } = loadData();
  const game = describeGame(profile);
  if (state._retryMode) {
    state._resultsPersisted = true;
    showResults(loadData(), game);
    return;
  }
  const saved = saveOnce(game, profile);
  if (!saved) return;
  reportGame(game, profile);
  showResults(saved.data, saved.game);
  if (state._earned) openChest(state._earned).catch((error) => console.error("[results] chest", error));
}

const leave = (notice: string): void => page.menuPrincipal?.({ notice });

/** Returns true if the game belongs to another player than the current one. Then nothing is saved. */
function playerChanged(): boolean {
  if (!classicGameSessionOwned()) {
    state._parentTimeRecorded = true;
    leave(runtimeUi("Le profil a changé. La partie précédente n’a pas été enregistrée sur ce profil."));
    return true;
  }
  if (gameRules().isOwned?.(loadData()) !== false) return false;
  state._parentTimeRecorded = state._resultsPersisted = true;
  state.activity = null;
  forgetUnsavedGame();
  leave(runtimeUi("Le profil a changé. Le parcours précédent n’a pas été enregistré sur ce profil."));
  return true;
}

/** Some activities have a last screen of their own, which also saves the result. */
function endElsewhere(): boolean {
  const { end } = gameRules();
  if (!end) return false;
  state._resultsPersisted = true;
  // Removed first, so that a late key press cannot end the activity twice.
  state.activity = null;
  end();
  return true;
}

const rightAnswers = (): number => state.resultats.filter(({ correct }) => correct).length;

/** The results do not wait for the network, and errors are only logged. */
async function inBackground(name: string, send: () => unknown): Promise<void> {
  try {
    await send();
  } catch (error) {
    console.warn(`[results] ${name}`, error);
  }
}

/** The number of attempts per day is limited, so an attempt is sent only once, even if the game is ended several times. */
function submitOnce(): void {
  const answers = state.resultats;
  const { attempt, submit } = gameRules();
  if (state._submittedFor === answers) return;
  state._submittedFor = answers;
  if (submit) void inBackground("match", submit);
  if (!attempt) return;
  const sent: SentAttempt = { answers, attempt };
  state._attempt = sent;
  void inBackground("attempt", async () => {
    sent.reply = await attempt.send();
  }).then(() => {
    if (state.resultats === answers) showAttemptAnswer();
  });
}

function describeGame(profile: SavedProfile): GameRecord {
  const { resultats, style, sharedRoundId } = state;
  const seconds = resultats.reduce((sum, { temps }) => sum + temps, 0);
  // In these games, the questions may exceed the chosen level.
  const rises = style === "ascension" || (style === "expert" && sharedRoundId);
  return {
    niveau: state.niveau ?? "",
    operation: state.operation ?? "",
    style: style ?? "",
    schoolLevelFixed: !rises,
    score: state.score,
    correctes: rightAnswers(),
    total: resultats.length,
    meilleurCombo: state.meilleurCombo,
    tempsMoyen: resultats.length && Math.round((10 * seconds) / resultats.length) / 10,
    reponsesRapides: state.reponsesRapides,
    viesRestantes: state.vies,
    miroirReussies: state.miroirReussies,
    bossReussies: state.bossReussies,
    bonusReussies: state.bonusReussies,
    negatifs: state.negatifs,
    sharedRoundId,
    roomName: profile.roomName || runtimeUi(DEFAULT_NAMES.roomName),
    teamName: profile.teamName || runtimeUi(DEFAULT_NAMES.teamName),
    studentName: profile.studentName || runtimeUi(DEFAULT_NAMES.studentName),
    ...gameRules().facts?.(),
  };
}

interface Outcome {
  data: SavedData;
  game: GameRecord;
}

/** Returns undefined if another screen was opened in the meantime. */
function saveOnce(game: GameRecord, profile: SavedProfile): Outcome | undefined {
  let data: SavedData | undefined;
  try {
    if (state._resultsPersisted) return readAgain(game);
    data = save(game);
    if (data) {
      gameRules().saved?.(game);
      if (!classicGameSessionOwned()) {
        leave(runtimeUi("Le profil a changé après l’enregistrement de la partie."));
        return;
      }
      if (!gameRules().isPrivate) publish(game, profile);
      void inBackground("synchronisation", () => page.syncAccountInBackground?.());
    }
  } catch (error) {
    console.error("[results] save", error);
  }
  if (!state._resultsPersisted) {
    afficherEchecSauvegardeResultats();
    return;
  }
  return { data: data ?? loadData(), game };
}

/** The stored game also has the fields that the save has added, such as the date. */
function readAgain(game: GameRecord): Outcome {
  const data = loadData();
  return { data, game: data.historique.findLast(({ rewardId }) => rewardId === state._classicRewardId) ?? game };
}

/** The game, the story's progress and the daily practice are stored by the same save, so either all or none of them. */
function save(game: GameRecord): SavedData | undefined {
  if (!state._classicRewardId || state._classicRewardSource !== state.resultats) {
    state._classicRewardId = createExperienceRewardId("classic");
    state._classicRewardSource = state.resultats;
  }
  state._earned = undefined;
  const earned = sauvegarderPartie(game, {
    rewardId: state._classicRewardId,
    beforeSave(snapshot) {
      if (!classicGameSessionOwned(snapshot)) throw new Error("Le profil a changé.");
      gameRules().beforeSave?.(snapshot, game);
    },
  });
  if (!earned.persisted) return;
  state._resultsPersisted = true;
  state._earned = earned;
  return earned.savedData;
}

function publish(game: GameRecord, profile: SavedProfile): void {
  const { niveau, score } = game;
  void inBackground("shared score", () => page.submitSharedScore?.(profile, game));
  sendRoomPresence(profile, state.sharedRoundId ? "finished_round" : "finished", score);
  if (state.sharedRoundId && state.sharedRoundId !== "friend-challenge") return;
  const points = Math.round(score * (isNiveau(niveau) ? SOLO_LEVEL_MULTIPLIER[niveau] : 0.5));
  void inBackground("solo score", () => page.submitSoloScore?.(profile, points, niveau));
}

function reportGame(game: GameRecord, profile: SavedProfile): void {
  const { operation, niveau, style, score, correctes, total } = game;
  if (!gameRules().isPrivate)
    void inBackground("homework", () =>
      page.soumettreResultatDevoir?.(operation, niveau, style, score, correctes, total),
    );
  if (state.sharedRoundId) live._classroomSubmittedRoundId = `${profile.playerId || ""}::${state.sharedRoundId}`;
}

function showResults(data: SavedData, game: GameRecord): void {
  forgetUnsavedGame();
  endActivity(state.activity ?? soloGame);
  try {
    afficherResultatsPage(data, game);
  } catch (error) {
    console.error("[results] page", error);
    page.menuPrincipal?.();
  }
}

/** Shows the chest of a saved game once. The save has already given its content to the player. */
export async function openChest({ chest, savedData: { profile } }: GameEarnings): Promise<void> {
  if (!chest || state._chestShown) return;
  const owner: RewardOwner = { playerId: profile.playerId, accountToken: profile.accountToken };
  state._chestShown = true;
  await showChestReward(chest);
  // Another player may have taken over the device in the meantime.
  if (cardRewardOwnerMatches(owner, loadData()))
    await deliverChestCards(chest.tier, { owner, drawn: chest.cards ?? [] });
}

/** The game is kept in memory until it can be saved. */
export function afficherEchecSauvegardeResultats(): void {
  state._resultsPersisted = false;
  state._lastResultsRenderKey = "";
  keepUnsavedGame();
  renderScreen({
    title: runtimeUi("Enregistrement à réessayer"),
    heroBadge: runtimeUi("Résultat conservé dans cette session"),
    navSection: "home",
    compact: true,
    homeAction: async () => (await leaveRunningActivity()) && page.menuPrincipal?.(),
    content: html`<section class="notice is-error animate-pop" role="alert">${renderUiIcon("save")}<div>
<h2>${runtimeUi("La sauvegarde sur cet appareil a échoué.")}</h2>
<p>${runtimeUi("Libérez de l’espace puis réessayez avant de fermer l’application.")} ${runtimeUi("Les points, les cartes et la progression Histoire n’ont pas été attribués.")}</p></div></section>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(afficherResultats)}>${renderUiIcon("refresh")}${runtimeUi("Réessayer l’enregistrement")}</button></div>`,
  });
}

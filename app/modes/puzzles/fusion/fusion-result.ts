/*
 * Closes an expedition: it ends the session, records the result and draws the result screen. The
 * order matters, because the panel and the reward markup are given the same session object that
 * was handed to the recording before. A session that no longer passes the ownership check is
 * neither recorded nor shown. The reward markup gets this same function as its retry, so a second
 * run with a finished session has to work.
 */
import { endActivity, runningActivity } from "../../../core/activity.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html } from "../../../core/screen/markup.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { recordSpecialGameResult } from "../../../game/progress/learning-results.ts";
import { renderSpecialProgressionMarkup } from "../../../game/rewards/learning-rewards.ts";
import { menuHubTraining } from "../../../home/pages/catalogue.ts";
import { fusionMode } from "../../../rules/puzzles/fusion-rules.ts";
import { resultPanel, sayResult } from "../../session/result-panel.ts";
import { finishSpecialModeSession, specialModeSessionOwned } from "../../session/session.ts";
import type { FusionExpedition } from "./fusion-session.ts";

/**
 * The two ways on from the result screen, passed in by the caller so that this module need not
 * know how an expedition is started.
 */
interface AfterFusion {
  /** Starts the same expedition again. */
  again: () => unknown;
  menu: () => unknown;
}

/**
 * One heading for each way an expedition can end. A session without an end reason gets the heading
 * for used-up moves.
 */
const HEADINGS = {
  victoire: () => runtimeUi("Expédition réussie !"),
  vies: () => runtimeUi("Vos vies sont épuisées."),
  coups: () => runtimeUi("Tous les coups ont été utilisés."),
};

/** Saves the result and deletes the stored expedition in one write, so that both happen or neither. */
export function finishFusionGame(session: FusionExpedition, after: AfterFusion): void {
  // On a retry the session is already finished, so ending it and the running activity is skipped
  // and only the recording and the drawing are repeated.
  if (!session._finished) {
    finishSpecialModeSession(session);
    endActivity(runningActivity());
  }
  // Checked after the session has ended, so the activity is closed even when nothing may be
  // recorded.
  if (!specialModeSessionOwned(session)) return;
  const { id, niveau, answeredCount, correctes, score, bestStreak, hits, difficulty, companionId, assisted } = session;
  // Only the third hit on the last guardian sets this reason. An expedition that was lost is still
  // recorded as completed, with `won` false; 7 hits then count as 2 beaten guardians, since 7 / 3
  // is rounded down.
  const won = session.endReason === "victoire";
  recordSpecialGameResult(
    session,
    {
      operation: "fusion_glimmerkins",
      resultId: id,
      niveau,
      style: "calme",
      total: answeredCount,
      correctes,
      score,
      bestStreak,
      completed: true,
      allowChallengeProgress: false,
      metadata: {
        difficulty,
        companionId,
        mode: fusionMode(session),
        assisted,
        won,
        guardiansDefeated: Math.floor(hits / 3),
      },
    },
    {
      beforeSave({ profile }) {
        // The stored expedition may be a different one, for example started in another window, and
        // must then survive. `Object()` turns a missing run into an empty object, so reading its
        // id gives undefined instead of throwing.
        if (Object(profile.fusionRun).id === id) delete profile.fusionRun;
      },
    },
  );

  const title = runtimeUi("Fusion Glimmerkins — Résultats");
  renderScreen({
    kind: "results",
    title,
    subtitle: won
      ? runtimeUi("Les trois gardiens sont vaincus !")
      : runtimeUi("Votre prochaine expédition peut aller plus loin."),
    heroBadge: runtimeUi("Expédition terminée"),
    accent: won ? "hero-success" : "hero-series",
    navSection: "home",
    backAction: () => menuHubTraining(),
    content: html`${resultPanel({
      label: title,
      heading: HEADINGS[session.endReason ?? "coups"](),
      content: html`<p class="num">${runtimeUi("{points} {points|point|points} · {targets} {targets|cible atteinte|cibles atteintes} · meilleur combo ×{combo}", { points: score, targets: hits, combo: Math.max(1, bestStreak) })}</p>
<p class="num">${runtimeUi("{correct} {correct|calcul réussi|calculs réussis} sur {total} {total|réponse|réponses}.", { correct: correctes, total: answeredCount })} ${assisted ? runtimeUi("Vous avez utilisé au moins une piste.") : runtimeUi("Vous avez cherché les combinaisons sans piste.")}</p>`,
      earned: session,
      buttons: [
        ["replay", runtimeUi("Rejouer l’expédition"), after.again],
        ["settings", runtimeUi("Changer d’expédition"), after.menu],
        ["grid", runtimeUi("Choisir un autre jeu"), () => menuHubTraining()],
      ],
      face: won ? "celebrate" : "happy",
    })}
${renderSpecialProgressionMarkup(session, { retry: () => finishFusionGame(session, after) })}`,
  });
  // Has to follow the drawing, since the heading does not exist before. Keyboard and screen reader
  // users then continue at the result, and `preventScroll` keeps the page from jumping.
  document.querySelector<HTMLElement>(".tfx-play-results h2")!.focus({ preventScroll: true });
  sayResult();
}

/*
 * Closes a tower game: settles the outcome, records it, then shows the results. The results screen
 * offers the same entry function as its retry, so the whole path may run more than once for one
 * session. `won`, `endTime` and `submitted` are kept on the session for that reason and carry over
 * what an earlier run settled. Only the path `defi` unlocks badges here and is sent to the
 * ranking.
 */
import { endActivity, runningActivity } from "../../../core/activity.ts";
import { t } from "../../../core/language/legacy-text.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { page } from "../../../core/page.ts";
import { playClock } from "../../../core/play-clock.ts";
import { loadData } from "../../../core/record/storage.ts";
import { announce } from "../../../core/screen/announcer.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { recordSpecialGameResult } from "../../../game/progress/learning-results.ts";
import { renderSpecialProgressionMarkup } from "../../../game/rewards/learning-rewards.ts";
import { menuPrincipal } from "../../../home/pages/main-menu.ts";
import { unlockCustomModeBadges } from "../../session/mode-badge-awards.ts";
import { resultPanel } from "../../session/result-panel.ts";
import { soloScore } from "../../session/results.ts";
import { finishSpecialModeSession, specialModeSessionOwned } from "../../session/session.ts";
import { noteTowerCheckpoint } from "./tower-checkpoint.ts";
import { buildTowerHtml } from "./tower-drawing.ts";
import { TOUR_PARCOURS } from "./tower-paths.ts";
import { towerTitle } from "./tower-question-view.ts";
import type { TowerSession } from "./tower-session.ts";

const ID = "tour_calcul";

/** Ends the game. After a failed save, another call keeps the first outcome and sends nothing twice. */
export function afficherResultatsTour(session: TowerSession, won: boolean): void {
  // `??=` replaces only a missing value, so a stored `false` stays as well: a lost game cannot
  // turn into a won one.
  session.won ??= won;
  // Taken at the first call, so that time spent on the results screen before a retry does not
  // count as playing time.
  session.endTime ??= playClock();
  finishSpecialModeSession(session);
  endActivity(runningActivity());
  // A session that is no longer owned is neither recorded nor shown.
  if (!specialModeSessionOwned(session)) return;
  record(session);
  // During the save another player may have been found in the record.
  if (specialModeSessionOwned(session)) show(session);
}

/**
 * Needs `session.won`, which the caller has set. It can run again after a failed save.
 */
function record(session: TowerSession): void {
  const { niveau, parcours, style, correctes, erreurs, score } = session;
  const completed = session.won!;
  // Read before the save, so the score is sent later for the profile that was current at this
  // point.
  const { profile } = loadData();
  // `total` counts the answers that were judged, not the questions shown: 12 right and 3 wrong
  // make 15. Every path but `defi` is marked as practice.
  const result = recordSpecialGameResult(
    session,
    {
      operation: ID,
      niveau,
      style,
      total: correctes + erreurs,
      correctes,
      score,
      completed,
      metadata: { parcours, practice: parcours !== "defi" },
    },
    {
      // After a victory the next game starts at the bottom. The result and the checkpoint are saved together.
      beforeSave(data) {
        // A lost game does not touch the checkpoint here, so a floor saved earlier remains the
        // next start.
        if (parcours === "initiation" && completed) noteTowerCheckpoint(data, niveau, 0);
        // `perfect` looks at mistakes alone and can be true in a game that was not completed,
        // which is why `completed` is passed beside it.
        if (parcours === "defi") unlockCustomModeBadges(data, ID, { niveau, score, completed, perfect: erreurs === 0 });
      },
    },
  );
  // Leaves `submitted` unset after a failed save, so a later successful retry still counts as the
  // first and does the sending.
  if (!result || result.persisted === false) return;
  const isFirst = !session.submitted;
  session.submitted = true;
  if (isFirst) page.syncAccountInBackground?.();
  // Not awaited: the results appear without waiting for the ranking.
  if (parcours === "defi" && isFirst) void submit(() => page.submitSoloScore?.(profile, soloScore(session), niveau));
}

/** If the ranking cannot be reached, the player must not notice it. */
async function submit(send: () => unknown): Promise<void> {
  try {
    // `send` is called inside the `try`, so an error thrown at once is caught just like a rejected
    // promise.
    await send();
  } catch (error) {
    console.warn("[tower]", error);
  }
}

function show(session: TowerSession): void {
  const { target, bestFloors, correctes, erreurs, questionNum, startTime, endTime, again } = session;
  const won = session.won!;
  // Both times are in milliseconds. 125400 ms become 125 seconds, shown as `2:05`.
  const seconds = Math.floor((endTime! - startTime) / 1000);
  const time = `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
  const backToMenu = () => menuPrincipal();
  // The drawing and the heading use `bestFloors`, the highest floor reached, so floors lost near
  // the end do not lower the result. The retry goes through `afficherResultatsTour` again, which
  // saves once more and redraws this screen.
  renderScreen({
    kind: "results",
    title: html`${towerTitle()} — ${won && renderUiIcon("trophy")} ${won ? t("sm_won") : t("sm_finished")}`,
    subtitle: `${questionNum} ${runtimeUi("{n|question|questions}", { n: questionNum })} • ${time}`,
    heroBadge: won ? t("sm_won") : t("sm_finished"),
    accent: won ? "hero-success" : "hero-home",
    navSection: "home",
    backAction: backToMenu,
    content: html`<div class="tower-end">${buildTowerHtml(bestFloors, target)}
${resultPanel({
  label: runtimeUi("Résultats de la tour"),
  heading: html`${renderUiIcon(won ? "trophy" : "school")} ${won ? t("sm_towerComplete") : `${t("sm_floor")} ${bestFloors}/${target}`}`,
  content: figures(session),
  earned: session,
  buttons: [
    ["replay", t("replay"), again],
    ["home", t("backToMenu"), backToMenu],
  ],
  face: won ? "celebrate" : "happy",
})}</div>
${renderSpecialProgressionMarkup(session, { retry: () => afficherResultatsTour(session, won) })}`,
  });
  // The heading exists only after the screen is drawn. Focus moves there without scrolling the
  // page.
  document.querySelector<HTMLElement>(".tfx-play-results h2")!.focus({ preventScroll: true });
  announce(
    won
      ? runtimeUi("Bravo ! Tour complète. {v0} {v0|bonne réponse|bonnes réponses}, {v1} {v1|erreur|erreurs}.", {
          v0: correctes,
          v1: erreurs,
        })
      : runtimeUi(
          "Partie terminée. Tu as atteint l'étage {v0} sur {v1}. {v2} {v2|bonne réponse|bonnes réponses}, {v3} {v3|erreur|erreurs}.",
          { v0: bestFloors, v1: target, v2: correctes, v3: erreurs },
        ),
  );
}

function figures(session: TowerSession): Markup {
  const { parcours, score, correctes, erreurs, submitted } = session;
  const figure = (label: string, value: number) =>
    html`<span>${runtimeUi("{label} : {value}", { label, value })}</span>`;
  const path = parcours !== "defi" && ` · ${TOUR_PARCOURS[parcours].label()}`;
  // `submitted` is set once the save has succeeded. Until then the points are 0 and their text is
  // left out, as on the paths outside the ranking.
  const points = parcours === "defi" && submitted ? soloScore(session) : 0;
  return html`<p class="num">${figure(t("score"), score)}${path} • ${figure(t("correctAnswers"), correctes)} • ${figure(t("wrongAnswers"), erreurs)}${
    points > 0 && ` • ${runtimeUi("+{v0} pts {v1}", { v0: points, v1: t("rankings") })}`
  }</p>`;
}

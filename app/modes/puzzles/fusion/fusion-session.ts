// The running fusion expedition, and its storage on the device between two guardians.

import { startActivity, stopActivity } from "../../../core/activity.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { playClock } from "../../../core/play-clock.ts";
import { loadData, saveData, viewData } from "../../../core/record/storage.ts";
import { type FusionSession, fusionMode, fusionRules } from "../../../rules/puzzles/fusion-rules.ts";
import {
  finishSpecialModeSession,
  prepareSpecialModeSession,
  type SpecialModeSession,
  specialModeSessionOwned,
} from "../../session/session.ts";
import { type FusionSavedRun, getFusionSavedRun, LONGEST_EXPEDITION, normalizeFusionSavedRun } from "./fusion-run.ts";

/** The effect of the last move, used only for the next drawing. */
export interface FusionEffect {
  kind: "attack" | "error" | "fusion" | "power";
  /** The two tiles of an attack, or the new tile. */
  cells: readonly number[];
  /** The points earned by an attack. */
  points: number;
}

type FusionEnd = "victoire" | "vies" | "coups";

export type FusionExpedition = FusionSession &
  SpecialModeSession & {
    effect?: FusionEffect | undefined;
    /** Undefined before the first save. */
    checkpointRevision?: number;
    /** The next guardian only appears after a successful save. */
    checkpointSaveFailed?: boolean;
    endReason?: FusionEnd;
  };

/** Tells what is kept when the player leaves. */
const fusionQuitMessage = ({ id }: FusionExpedition): string =>
  getFusionSavedRun()?.id === id
    ? runtimeUi(
        "Quitter cette expédition ? Vous pourrez reprendre au dernier gardien sauvegardé sur cet appareil ; les actions suivantes seront perdues.",
      )
    : runtimeUi("Quitter cette expédition ? La partie en cours ne sera pas sauvegardée.");

export function startFusionSession(session: FusionExpedition): void {
  session.startTime ??= playClock();
  prepareSpecialModeSession(session);
  startActivity({
    name: "fusion_glimmerkins",
    quitQuestion: () => ({ message: fusionQuitMessage(session), warning: "" }),
    leave() {
      stopActivity();
      return true;
    },
    stop: () => finishSpecialModeSession(session),
  });
}

export function resumedSession(run: FusionSavedRun): FusionExpedition {
  const { schema: _, ownerId: __, playedMs, ...kept } = run;
  return {
    ...kept,
    _learningProgressId: run.id,
    rules: fusionRules(run.niveau, run.difficulty),
    style: "calme",
    selected: [],
    operation: "+",
    startTime: playClock() - playedMs,
    message: runtimeUi("Expédition reprise au dernier gardien sauvegardé sur cet appareil."),
  };
}

/**
 * Saves the expedition, or `candidate`, the state that it is about to get. If another window has saved a newer state, it is not
 * overwritten.
 */
export function saveFusionCheckpoint(session: FusionExpedition, candidate: FusionExpedition = session): boolean {
  if (session._finished || !specialModeSessionOwned(session)) return false;
  const refuse = (message: string) => {
    Object.assign(session, { checkpointSaveFailed: true, message });
    return false;
  };
  const data = loadData();
  const stored = getFusionSavedRun(data);
  if (stored && (stored.id !== session.id || stored.checkpointRevision !== session.checkpointRevision))
    return refuse(runtimeUi("Une sauvegarde plus récente existe sur cet appareil. Revenez au menu pour la reprendre."));

  const checkpointRevision = (stored?.checkpointRevision ?? 0) + 1;
  const { playerId: ownerId } = data.profile;
  const playedMs = Math.min(Math.max(playClock() - candidate.startTime!, 0), LONGEST_EXPEDITION);
  const mode = fusionMode(candidate);
  const run = normalizeFusionSavedRun(
    { ...candidate, schema: 1, ownerId, mode, playedMs, checkpointRevision },
    ownerId,
  );
  data.profile.fusionRun = run;
  if (!run || !saveData(data))
    return refuse(
      runtimeUi(
        "La reprise locale n’a pas pu être enregistrée. Libérez de l’espace, puis réessayez avant de continuer.",
      ),
    );
  for (const kept of [session, candidate]) Object.assign(kept, { checkpointRevision, checkpointSaveFailed: false });
  return true;
}

/** Deletes the stored expedition before a new one. */
export function forgetFusionRun(): boolean {
  if (!viewData().profile.fusionRun) return true;
  const data = loadData();
  delete data.profile.fusionRun;
  return saveData(data);
}

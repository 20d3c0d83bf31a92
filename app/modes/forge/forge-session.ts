// The forge that is open: whose it is, what the screen shows, and how the player's record is kept. Other windows and the
// account write the same record, so every save looks first: what others changed is taken over, never overwritten.

import type { Niveau } from "../../core/catalogue/tables.ts";
import { WEEK_MS } from "../../core/durations.ts";
import { runtimeMessage, runtimeUi } from "../../core/language/runtime-texts.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import type { ProgressionResult } from "../../game/progress/learning-results.ts";
import { type ForgeApplyResult, type ForgeStats, stats } from "../../rules/forge/actions.ts";
import { type ForgeEconomy, normalize } from "../../rules/forge/economy.ts";
import { ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import { type ForgeRun, normalizeRun } from "../../rules/forge/run.ts";
import { collectSpecialModeCheckpointTime, commitSpecialModeCheckpointTime } from "../session/play-time.ts";
import { type SpecialModeSession, specialModeSessionOwned } from "../session/session.ts";

export const FORGE_TABS = ["workshop", "recipes", "equipment", "upgrades", "expeditions"] as const;
export type ForgeTab = (typeof FORGE_TABS)[number];

/** What the last challenge brought. */
export interface ForgeResult extends ForgeApplyResult {
  run: ForgeRun;
  /** Exercises right at the first try. */
  correct: number;
  progression: ProgressionResult;
}

export interface ForgeSession extends SpecialModeSession {
  tab: ForgeTab;
  /** The unfinished challenge. It changes only with the stored one. */
  run: ForgeRun | null;
  /** Level of the next challenge. */
  niveau: Niveau;
  /** Answers the last step. */
  message: string;
  isError: boolean;
  challengeOpen: boolean;
  /** Stands in the answer field when the exercise is drawn again. */
  typed: string;
  result: ForgeResult | null;
  /** Forge and run as this session last read or wrote them. */
  seen: string;
}

export const forgeEconomy = ({ profile }: Readonly<SavedData> = viewData()): ForgeEconomy =>
  normalize(profile["forge"], profile.playerId);

export const forgeStats = (economy: ForgeEconomy): ForgeStats => stats(economy);

/** The stored challenge, if it is whole, genuine and began on this very state of the forge. */
export function storedRun({ profile }: Readonly<SavedData>, economy: ForgeEconomy): ForgeRun | null {
  const run = normalizeRun(profile["forgeRun"], economy.ownerId, economy.revision);
  return run?.questions.every(ForgeQuestions.valid) ? run : null;
}

/** What the record holds of the forge. Clocks do not count: another window that only tells the time changes nothing. */
export function forgeStamp({ profile }: Readonly<SavedData>): string {
  const economy = normalize(profile["forge"], profile.playerId);
  const run = normalizeRun(profile["forgeRun"], economy.ownerId, economy.revision);
  return JSON.stringify([{ ...economy, updatedAt: 0 }, run && { ...run, elapsedMs: 0 }]);
}

export function forgeMessage(session: ForgeSession, message = "", isError = false): void {
  session.message = message;
  session.isError = isError;
}

/** "changed": somebody else wrote the forge, and the session now shows what they left. */
export type Kept = "saved" | "changed" | "refused";

/** Stores the challenge and, where `act` is given, what an action makes of the forge: all of it or nothing. */
export function forgeCheckpoint(
  session: ForgeSession,
  run: ForgeRun | null = session.run,
  act: (economy: ForgeEconomy) => ForgeEconomy = (economy) => economy,
): Kept {
  const data = loadData();
  if (!specialModeSessionOwned(session, data)) return "refused";
  const played = collectSpecialModeCheckpointTime(session, data);
  const stored = forgeEconomy(data);
  if (session.seen && session.seen !== forgeStamp(data)) {
    adopt(session, data, stored);
    return "changed";
  }

  const economy = act(stored);
  economy.updatedAt = Math.max(Date.now(), stored.updatedAt + 1);
  const kept = run && { ...run, elapsedMs: Math.min(WEEK_MS, run.elapsedMs + played) };
  data.profile["forge"] = economy;
  data.profile["forgeRun"] = kept;
  if (!saveData(data)) return "refused";
  commitSpecialModeCheckpointTime(session);
  session.seen = forgeStamp(data);
  session.run = kept;
  return "saved";
}

function adopt(session: ForgeSession, data: SavedData, economy: ForgeEconomy): void {
  const run = storedRun(data, economy);
  // The time belongs to the challenge that is gone; its minutes still count for the day.
  session._pendingPlayedMs = 0;
  Object.assign(session, { run, seen: forgeStamp(data), challengeOpen: false, result: null });
  if (run) session.niveau = run.level;
  forgeMessage(
    session,
    runtimeUi(
      "Votre atelier a été modifié dans une autre fenêtre ou par la synchronisation. La dernière sauvegarde est chargée ; choisissez votre prochaine action.",
    ),
  );
}

/** Texts of the rules come in French, their values inside them. */
export const forgeText = (text: string): string => runtimeMessage(text);

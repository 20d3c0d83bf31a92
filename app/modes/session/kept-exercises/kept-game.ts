// A game with a state in the player's record, for example a workshop or a room, that is changed by actions. Free actions happen
// at once. Others require a series of exercises, which is saved and can be continued later; the price is only paid at its end.
// A game describes its own part with the types below, and the files in this folder do the rest.

import type { QuitQuestion } from "../../../core/activity.ts";
import type { Niveau } from "../../../core/catalogue/tables.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import type { ProgressionResult } from "../../../game/progress/learning-results.ts";
import type { ExerciseContent, KeptRun } from "../../../rules/stored-exercises.ts";
import type { SpecialModeSession } from "../session.ts";
import type { KeptFields } from "./waiting-run.ts";

interface KeptState {
  ownerId: string;
  /** Increases by one with each action. */
  revision: number;
  updatedAt: number;
}

interface KeptAction {
  type: string;
  target: string;
}

/** The result of applying an action. */
interface Outcome {
  ok: boolean;
  /** The reason in French, or "" when the action is allowed. */
  error: string;
  state: KeptState;
}

export interface KeptTypes {
  state: KeptState;
  run: KeptRun;
  action: KeptAction;
  outcome: Outcome;
}

/** Messages. Those about a failed save also tell what is not lost. */
interface KeptTexts {
  /** Another window or device has changed the state or the series. */
  changed: string;
  notOpened: string;
  notDone: string;
  notBegun: string;
  mistake: (explanation: string) => string;
  rightNotKept: string;
  wrongNotKept: string;
  notGoneOn: string;
  paused: string;
  notPaused: string;
  cancels: QuitQuestion;
  cancelled: string;
  notCancelled: string;
  notFinished: string;
  /** The exercises are solved, but the rules refuse the action. */
  notEarned: (error: string) => string;
  /** The question before leaving the game during a series. */
  leaves: string;
}

export interface KeptGame<T extends KeptTypes = KeptTypes> {
  /** The name of the activity, and of the operation in the history. */
  name: string;
  /** The first part of the receipts. */
  prefix: string;
  fields: KeptFields;
  texts(): KeptTexts;
  /** Translates a text of the rules, which are in French. */
  errorText(french: string): string;

  stateIn(data?: Readonly<SavedData>): T["state"];
  /** Returns the series if it is complete and was started with that revision, otherwise null. */
  readRun(stored: unknown, ownerId: string, revision: number): T["run"] | null;
  canAction(state: T["state"], action: T["action"]): { ok: boolean; error: string; questions: number };
  apply(
    state: T["state"],
    action: T["action"],
    receipt: { receiptId: string; baseRevision: number; quality?: number },
  ): T["outcome"];

  exercises: {
    /** Whether the rules could have created exactly this exercise. */
    valid(exercise: unknown): boolean;
    parseAnswer(typed: unknown): number;
    isAskedAgain(exercise: ExerciseContent, typed: unknown): boolean;
    matches(exercise: unknown, typed: unknown): boolean;
  };
  makeExercises(level: Niveau, action: T["action"], count: number): T["run"]["questions"];
  /** The exercise in the player's language. A hint is the clue, or the explanation if there is no clue. */
  present(exercise: T["run"]["questions"][number]): { prompt: string; explanation: string; clue?: string };
  /** The number of hints in a series. */
  hints(state: T["state"]): number;

  /** The data about the state that is added to the history after a series. */
  facts(state: T["state"], isPerfect: boolean): Record<string, unknown>;
  /** Further changes that belong to the save of an action. */
  beforeSave?(data: SavedData, state: T["state"], action: T["action"]): void;
  /** Called after an action was saved. */
  acted?(session: KeptSession<T>, before: T["state"], action: T["action"], receiptId: string): void;
  /** `showDone` shows the result of an action without exercises, `showEarned` the result of a series. */
  showDone(session: KeptSession<T>, action: T["action"], outcome: T["outcome"]): void;
  showEarned(session: KeptSession<T>, end: SeriesEnd<T>): void;

  /** Must draw with `activity: session.game.name`, so that any other screen ends the game. */
  draw(session: KeptSession<T>): void;
  /** Called before anything is saved or drawn. */
  opened?(session: KeptSession<T>): void;
  /** Called every few seconds while the page is visible. */
  passed?(session: KeptSession<T>): void;
  /** Called before the last save. */
  closes?(session: KeptSession<T>): void;
  /** Returns true when leaving must be confirmed although no series is running. */
  isExercising?(session: KeptSession<T>): boolean;
  /** Called after the session has taken over the stored data. */
  adopted?(session: KeptSession<T>): void;
  /** Returns true while no action is possible. The player has been told why. */
  isHeldBack?(session: KeptSession<T>): boolean;
  /** Returns true while the stored state and series must not change. */
  holdsStill?(session: KeptSession<T>): boolean;
  /** Called when the player starts something else, so that a running request for the player is cancelled. */
  givesWay?(session: KeptSession<T>): void;
}

export interface SeriesEnd<T extends KeptTypes> {
  run: T["run"];
  outcome: T["outcome"];
  /** The number of exercises that were right at the first try. */
  correct: number;
  progression: ProgressionResult;
}

export interface KeptSession<T extends KeptTypes = KeptTypes> extends SpecialModeSession {
  game: KeptGame<T>;
  /** The unfinished series. It is always the same as the stored one. */
  run: T["run"] | null;
  /** The level of the next series. */
  niveau: Niveau;
  /** The reply to the last step. */
  message: string;
  isError: boolean;
  /** Counts the messages, to tell apart two with the same text. */
  messages: number;
  /** True while the series is shown. */
  seriesOpen: boolean;
  /** The text for the answer field when the exercise is redrawn. */
  typed: string;
  /** The result of the last series, while it is shown. */
  result: object | null;
  /** Identifies the state and the series as this session last read or saved them. */
  seen: string;
}

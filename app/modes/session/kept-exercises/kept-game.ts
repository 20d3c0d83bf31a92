// A game that keeps a state of its own in the player's record, such as a workshop or a room, and changes it by actions. What
// is free happens at once; what is earned opens a series of exercises that outlives its screen, and nothing is paid before
// its end. Such a game says here what is its own; the files beside this one do the rest, for all of them alike.

import type { QuitQuestion } from "../../../core/activity.ts";
import type { Niveau } from "../../../core/catalogue/tables.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import type { ProgressionResult } from "../../../game/progress/learning-results.ts";
import type { ExerciseContent, KeptRun } from "../../../rules/stored-exercises.ts";
import type { SpecialModeSession } from "../session.ts";
import type { KeptFields } from "./waiting-run.ts";

interface KeptState {
  ownerId: string;
  /** One more with each action. */
  revision: number;
  updatedAt: number;
}

interface KeptAction {
  type: string;
  target: string;
}

/** What the rules make of an action. */
interface Outcome {
  ok: boolean;
  /** In French; empty when it is allowed. */
  error: string;
  state: KeptState;
}

export interface KeptTypes {
  state: KeptState;
  run: KeptRun;
  action: KeptAction;
  outcome: Outcome;
}

/** What is said on the way. Where a save has failed, also what is not lost. */
interface KeptTexts {
  /** Another window or the account has changed state or series. */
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
  /** The rules refuse what the exercises were solved for. */
  notEarned: (error: string) => string;
  /** Asked before a series is left with the game. */
  leaves: string;
}

export interface KeptGame<T extends KeptTypes = KeptTypes> {
  /** Of its activity, and of its operation in the history. */
  name: string;
  /** What its receipts begin with. */
  prefix: string;
  fields: KeptFields;
  texts(): KeptTexts;
  /** Texts of the rules come in French. */
  errorText(french: string): string;

  stateIn(data?: Readonly<SavedData>): T["state"];
  /** A series that is whole and began on that revision, else null. */
  readRun(stored: unknown, ownerId: string, revision: number): T["run"] | null;
  canAction(state: T["state"], action: T["action"]): { ok: boolean; error: string; questions: number };
  apply(
    state: T["state"],
    action: T["action"],
    receipt: { receiptId: string; baseRevision: number; quality?: number },
  ): T["outcome"];

  exercises: {
    /** Whether the rules themselves would make exactly this exercise. */
    valid(exercise: unknown): boolean;
    parseAnswer(typed: unknown): number;
    isAskedAgain(exercise: ExerciseContent, typed: unknown): boolean;
    matches(exercise: unknown, typed: unknown): boolean;
  };
  makeExercises(level: Niveau, action: T["action"], count: number): T["run"]["questions"];
  /** In the player's language. A hint is the clue, or else the explanation. */
  present(exercise: T["run"]["questions"][number]): { prompt: string; explanation: string; clue?: string };
  /** How many a series has. */
  hints(state: T["state"]): number;

  /** What the history tells of the state after a series. */
  facts(state: T["state"], isPerfect: boolean): Record<string, unknown>;
  /** Joins the save of an action: all of it is stored or nothing. */
  beforeSave?(data: SavedData, state: T["state"], action: T["action"]): void;
  /** An action is stored. */
  acted?(session: KeptSession<T>, before: T["state"], action: T["action"], receiptId: string): void;
  /** Shows what an action without exercises has brought, and what a series has. */
  showDone(session: KeptSession<T>, action: T["action"], outcome: T["outcome"]): void;
  showEarned(session: KeptSession<T>, end: SeriesEnd<T>): void;

  /** With `activity: session.game.name`: any other screen, such as the end of the parents' time, ends the game. */
  draw(session: KeptSession<T>): void;
  /** Before anything is stored or drawn. */
  opened?(session: KeptSession<T>): void;
  /** Every few seconds, while somebody looks. */
  passed?(session: KeptSession<T>): void;
  /** Before the last save. */
  closes?(session: KeptSession<T>): void;
  /** Leaving asks first, though no series has begun. */
  isExercising?(session: KeptSession<T>): boolean;
  /** The session goes on with what the record holds by now. */
  adopted?(session: KeptSession<T>): void;
  /** Nothing may be done yet; the player has been told why. */
  isHeldBack?(session: KeptSession<T>): boolean;
  /** State and series stay as they are stored, to the letter. */
  holdsStill?(session: KeptSession<T>): boolean;
  /** The player goes on by himself: what is only being fetched for him would come too late. */
  givesWay?(session: KeptSession<T>): void;
}

export interface SeriesEnd<T extends KeptTypes> {
  run: T["run"];
  outcome: T["outcome"];
  /** Exercises right at the first try. */
  correct: number;
  progression: ProgressionResult;
}

export interface KeptSession<T extends KeptTypes = KeptTypes> extends SpecialModeSession {
  game: KeptGame<T>;
  /** The unfinished series. It changes only with the stored one. */
  run: T["run"] | null;
  /** Level of the next series. */
  niveau: Niveau;
  /** Answers the last step. */
  message: string;
  isError: boolean;
  /** Tells two messages with the same words apart. */
  messages: number;
  /** The series is on the screen. */
  seriesOpen: boolean;
  /** Stands in the answer field when the exercise is drawn again. */
  typed: string;
  /** What the last series has brought, while it is shown. */
  result: object | null;
  /** State and series as this session last read or wrote them. */
  seen: string;
}

// The activity that the player is in. Its launcher says here how the activity is left and ended, and what differs in a classic
// game that is played for it. The navigation, the guards and the classic game read only this record and know no activity by
// name.

import { restPlayClock, windPlayClock } from "./play-clock.ts";
import type { AnswerResult, Question } from "./question.ts";
import type { GameRecord, SavedData } from "./record/saved-data-types.ts";
import type { Fragment } from "./screen/markup.ts";

export interface Activity {
  readonly name: string;
  /**
   * Does the same as the activity's own quit button: it may ask, submit, save or tell the server. Returns true when the player
   * left.
   */
  leave: () => unknown;
  /** The question asked before `leave` while a game is on screen. An activity without it asks in `leave`, if at all. */
  quitQuestion?: () => QuitQuestion;
  /** The activity continues while no game is on screen, as in a lobby or a workshop. */
  lasting?: boolean;
  /** The activity ends with the first screen that does not name it in `RenderOptions.activity`. */
  ownScreensOnly?: boolean;
  /** Ends the activity without a question and without drawing a screen, because something else begins. */
  stop?: () => void;
  game?: GameRules;
}

/** The texts are already translated. Missing ones take the default texts about the running game. */
export interface QuitQuestion {
  title?: string;
  message?: string;
  /** An empty text hides the warning. */
  warning?: string;
  confirmLabel?: string;
  cancelLabel?: string;
}

/** What differs in a classic game, in the order in which it is used. Every part is optional. */
export interface GameRules {
  /** Returning false refuses the start. */
  mayStart?: (data: SavedData) => boolean;
  /** Called just before the first question. A resumed game restores its progress here. */
  begin?: () => void;
  /** Title of the quit button, and its accessible name where that says more. False hides the button. */
  quitButton?: { title: string; label?: string } | false;
  /** Escape and closing the page ask first, as in an ordinary game. */
  guarded?: boolean;
  /** The results may suggest what to practise next. */
  reviewed?: boolean;
  /** Other players answer the same questions at the same time, so no method is shown after a mistake. */
  competes?: boolean;
  /** All players get the same difficulty and no special questions. */
  evenQuestions?: boolean;
  /** There are no special questions. */
  plainQuestions?: boolean;
  /** The result is not sent to rankings, homework or classrooms. */
  isPrivate?: boolean;
  /** Makes the questions instead of the usual generators. */
  question?: () => Question;
  /** Changes a question made by the usual generators. */
  adapt?: (question: Question) => Question;
  /** Markup at the top of the question screen. */
  above?: () => Fragment;
  /** The goal of the game, shown below the line with level and operation. */
  goal?: () => Fragment;
  /** Called when the question is on screen. */
  asked?: () => void;
  /** The factor by which the points of an answer are multiplied. */
  factor?: () => number;
  answered?: (answer: AnswerResult, milliseconds: number) => void;
  /** Returning true ends the game early. */
  isOver?: () => boolean;
  /** False when the activity no longer belongs to the current player. */
  isOwned?: (data: SavedData) => boolean;
  /** Draws the activity's own last screen in place of the results page, and saves the result. */
  end?: () => unknown;
  /**
   * The game is one of a limited number of attempts in a competition. The server's reply may arrive after the results are
   * shown.
   */
  attempt?: Attempt;
  /** Sends the result to the server or the other players. Called once. */
  submit?: () => unknown;
  /** Fields added to the game's record. */
  facts?: () => Partial<GameRecord>;
  /** Changes the record that is saved with the game, so that both are stored or neither. */
  beforeSave?: (data: SavedData, game: GameRecord) => void;
  /** Called when the game is stored. */
  saved?: (game: GameRecord) => void;
  /** Shown on the results page above its buttons. If it contains a main button, that button is the page's next step. */
  outcome?: () => Fragment;
  /** The longer plan of which the game was one step. Shown at the end of the results page. */
  path?: () => Fragment;
  /** An additional button on the results page. */
  onwards?: () => { icon: string; label: string; open: () => unknown } | undefined;
  /** Starts the same game again. */
  replay?: () => unknown;
}

export interface Attempt {
  competition: "schools" | "classes";
  /** Resolves to undefined when the server did not reply. */
  send: () => Promise<AttemptReply | undefined>;
  /** Opens the screen of the competition. */
  back: () => unknown;
}

/** The server's reply to an attempt. Missing numbers count as 0. */
export interface AttemptReply {
  ok?: boolean;
  error?: string;
  newBest?: boolean;
  bestScore?: number;
  attemptsLeft?: number;
  schoolTotal?: number;
  classTotal?: number;
  rank?: number;
  totalInCategory?: number;
  topSchools?: { school: string; playerCount: number; weeklyTotal: number }[];
}

const now: { activity: Activity | null } = { activity: null };

export const runningActivity = (): Activity | null => now.activity;

/** Only one activity runs at a time, so the previous one is stopped. */
export function startActivity(activity: Activity): void {
  stopActivity(activity);
  now.activity = activity;
  windPlayClock();
}

/** Stops the running activity, unless it is `except`. */
export function stopActivity(except?: Activity): void {
  const { activity } = now;
  if (!activity || activity === except) return;
  // Set first, because `stop` may call functions that read the running activity.
  now.activity = null;
  restPlayClock();
  activity.stop?.();
}

/** For an activity that has reached its end by itself. The player can then leave its results without a question. */
export function endActivity(activity: Activity | null): void {
  if (now.activity !== activity) return;
  now.activity = null;
  restPlayClock();
}

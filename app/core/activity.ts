// What the player is doing. Whoever starts an activity says here how it is left and ended, and what differs in a classic
// game that is played for it. Shell, guards and the classic game ask only this record: they know no activity by name.

import { restPlayClock, windPlayClock } from "./play-clock.ts";
import type { AnswerResult, Question } from "./question.ts";
import type { GameRecord, SavedData } from "./record/saved-data-types.ts";
import type { Fragment } from "./screen/markup.ts";

export interface Activity {
  readonly name: string;
  /** As its own quit button does: it may ask, submits, saves, tells the server. True when the player left. */
  leave: () => unknown;
  /** What is asked before `leave` while its game is on screen. Without it the activity asks by itself. */
  quitQuestion?: () => QuitQuestion;
  /** It goes on while no game is on screen: a lobby, a workshop. */
  lasting?: boolean;
  /** It ends with the first screen that does not name it (`RenderOptions.activity`). */
  ownScreensOnly?: boolean;
  /** Ends it without a word and without a screen, because something else begins. */
  stop?: () => void;
  game?: GameRules;
}

/** Texts come translated; what is left out asks about the running game. */
export interface QuitQuestion {
  title?: string;
  message?: string;
  /** An empty text shows none. */
  warning?: string;
  confirmLabel?: string;
  cancelLabel?: string;
}

/** What differs in a classic game, in the order in which it is asked. Everything may be left out. */
export interface GameRules {
  /** False refuses the start. */
  mayStart?: (data: SavedData) => boolean;
  /** The first question comes next. A game that was interrupted takes up here what it had reached. */
  begin?: () => void;
  /** Title of the quit button, and what is read aloud where that says more. False: there is no button. */
  quitButton?: { title: string; label?: string } | false;
  /** Escape and closing the page ask first, as in a game played for its own sake. */
  guarded?: boolean;
  /** The results may suggest what to practise next. */
  reviewed?: boolean;
  /** Others play the same at the same moment: no method is shown after a mistake. */
  competes?: boolean;
  /** The same difficulty for everybody, and nothing special. */
  evenQuestions?: boolean;
  /** Nothing special among the questions. */
  plainQuestions?: boolean;
  /** For the player alone: no ranking, homework or classroom hears of it. */
  isPrivate?: boolean;
  /** Makes the questions. */
  question?: () => Question;
  /** Changes a question that was made as usual. */
  adapt?: (question: Question) => Question;
  /** Stands above everything else of the question screen. */
  above?: () => Fragment;
  /** What the game is to reach: below the line with level and operation. */
  goal?: () => Fragment;
  /** The question is on screen. */
  asked?: () => void;
  /** Multiplies the points of an answer. */
  factor?: () => number;
  answered?: (answer: AnswerResult, milliseconds: number) => void;
  /** Ends the game before its time. */
  isOver?: () => boolean;
  /** False when the activity is another player's by now. */
  isOwned?: (data: SavedData) => boolean;
  /** The last screen is the activity's own, which also saves what there is to save. */
  end?: () => unknown;
  /** One of a few tries in a competition. The answer may come after the results. */
  attempt?: Attempt;
  /** Tells others, once, that the game is over. */
  submit?: () => unknown;
  /** Joins the game's record. */
  facts?: () => Partial<GameRecord>;
  /** Writes into the record that is about to be saved with the game: all of it is stored or nothing. */
  beforeSave?: (data: SavedData, game: GameRecord) => void;
  /** The game is stored. */
  saved?: (game: GameRecord) => void;
  /** Stands on the results page above its buttons. Where it has a main button, that is the page's next step. */
  outcome?: () => Fragment;
  /** The way of which the game was a step. It stands below all that the results page says about the game. */
  path?: () => Fragment;
  /** One more button of the results page. */
  onwards?: () => { icon: string; label: string; open: () => unknown } | undefined;
  /** Plays the same again. */
  replay?: () => unknown;
}

export interface Attempt {
  competition: "schools" | "classes";
  /** Undefined when no answer came. */
  send: () => Promise<AttemptReply | undefined>;
  /** Back to the competition. */
  back: () => unknown;
}

/** What the server says about an attempt. Fields it leaves out count as 0. */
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

/** One at a time: the activity before is stopped. */
export function startActivity(activity: Activity): void {
  stopActivity(activity);
  now.activity = activity;
  windPlayClock();
}

/** Stops what runs, unless it is the one that goes on. */
export function stopActivity(except?: Activity): void {
  const { activity } = now;
  if (!activity || activity === except) return;
  // First: what it calls while it stops may look here.
  now.activity = null;
  restPlayClock();
  activity.stop?.();
}

/** The activity came to its end by itself. Its results may be left at any time. */
export function endActivity(activity: Activity | null): void {
  if (now.activity !== activity) return;
  now.activity = null;
  restPlayClock();
}

// Where the files of the academy meet. A tab is a file of its own that says here what it is called and how it is drawn; what
// a file adds to a screen that is not its own goes into one of the places below.

import type { UiIconName } from "../../core/look/icons.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import type { Fragment, Markup } from "../../core/screen/markup.ts";
import type { KeptView } from "../../modes/session/kept-exercises/exercise-screen.ts";
import type { AcademyAction } from "../../rules/academy/action.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import type { AcademyRoom, RoomStats } from "../../rules/academy/room/room-record.ts";
import { type AcademyResult, type AcademySession, TAB_IDS, type TabId } from "./academy-session.ts";

/** What a screen is drawn from. */
export interface AcademyView extends KeptView<AcademySession> {
  room: AcademyRoom;
  stats: RoomStats;
}

export type AcademyStep = (session: AcademySession) => unknown;

interface AcademyTab {
  icon: UiIconName;
  /** Short, for the dock. */
  label: () => string;
  /** More of it, for whoever hears the name. */
  fullLabel?: () => string;
  /** Drawn anew after every step, in place: elements stay where they are, with focus and scrolling. */
  content: (view: AcademyView) => Markup;
  /** It stands on the screen. Called after each drawing. */
  drawn?: (element: HTMLElement, view: AcademyView) => void;
  /** Another tab or another screen takes its place, or the academy closes. */
  left?: (session: AcademySession) => void;
}

const tabs = new Map<TabId, AcademyTab>();

/** Until a file adds it, a tab is not there. */
export function addAcademyTab(id: TabId, tab: AcademyTab): void {
  tabs.set(id, tab);
}

export const academyTab = (id: TabId): AcademyTab | undefined => tabs.get(id);

/** Those that are there, in the order of the dock. */
export const academyTabs = (): TabId[] => TAB_IDS.filter((id) => tabs.has(id));

// ------------------------------------------------------------------ places in the screens of others

/** Each place with what its fillings are drawn from. */
interface Places {
  /** Above every tab: what waits for the player elsewhere. */
  signal: [view: AcademyView];
  /** Above the room's picture, where it is seen without scrolling. */
  aboveRoom: [view: AcademyView];
  /** In "Aménager ma salle", below furniture and colours. */
  furnishing: [view: AcademyView];
  /** In "Personnaliser la salle", below the specialties. */
  keepsakes: [view: AcademyView];
  /** Below the missions. */
  missions: [view: AcademyView];
  /** Beside the exercise: whom or what it is for. */
  series: [view: AcademyView, run: AcademyRun];
  /** The picture of a result, instead of the usual one. */
  resultPicture: [view: AcademyView, result: AcademyResult];
  /** The story of a result. */
  resultStory: [view: AcademyView, result: AcademyResult];
}

type Fillings = { [Place in keyof Places]: ((...from: Places[Place]) => Fragment)[] };

const fillings: Fillings = {
  signal: [],
  aboveRoom: [],
  furnishing: [],
  keepsakes: [],
  missions: [],
  series: [],
  resultPicture: [],
  resultStory: [],
};

/** What returns nothing takes no room. Several fillings stand in the order in which they were added. */
export function fillPlace<Place extends keyof Places>(place: Place, draw: (...from: Places[Place]) => Fragment): void {
  fillings[place].push(draw);
}

export const placed = <Place extends keyof Places>(place: Place, ...from: Places[Place]): Fragment[] =>
  fillings[place].map((draw) => draw(...from)).filter(Boolean);

// ------------------------------------------------------------------ actions

interface ActionWitness {
  /** Writes into the record that is about to be saved with the action: all of it is stored or nothing. */
  beforeSave?: (data: SavedData, room: AcademyRoom, action: AcademyAction) => void;
  /** The action is stored. `receipt` is the one that the room keeps. */
  saved?: (session: AcademySession, room: AcademyRoom, action: AcademyAction, receipt: string) => void;
}

const witnesses: ActionWitness[] = [];

export function watchActions(witness: ActionWitness): void {
  witnesses.push(witness);
}

export const actionWitnesses = (): readonly ActionWitness[] => witnesses;

const forgotten: ((session: AcademySession) => void)[] = [];

/** For what a player has begun on the screen and not saved, such as a chair half-way across the room. */
export function forgetWithRoom(forget: (session: AcademySession) => void): void {
  forgotten.push(forget);
}

/** The room is another one by now. */
export function forgetBegun(session: AcademySession): void {
  for (const forget of forgotten) forget(session);
}

// ------------------------------------------------------------------ screens and moments

/** Takes the place of the tabs while it is on, and is led like a series or like its results. */
interface AcademyScreen {
  like: "series" | "results";
  isOn: (session: AcademySession) => boolean;
  content: (view: AcademyView) => Markup;
}

const screens: AcademyScreen[] = [];

export function addAcademyScreen(screen: AcademyScreen): void {
  screens.push(screen);
}

export const academyScreen = (session: AcademySession): AcademyScreen | undefined =>
  screens.find(({ isOn }) => isOn(session));

/** What the school that players share is told and asked by the academy it stands on. */
interface SharedSchool {
  /** Before the first drawing. `record` is as the academy found it. */
  opened: (session: AcademySession, record: Readonly<SavedData>) => void;
  /** Every few seconds, while somebody looks. */
  passed: (session: AcademySession) => void;
  /** Before the last save. */
  closes: (session: AcademySession) => void;
  /** Room and series stay as they are stored, to the letter: they were sent to the service so. */
  isHandingOver: (session: AcademySession) => boolean;
  /** The player's room may not change until an operation is through. */
  isAwaited: (session: AcademySession) => boolean;
  /** The player goes on by himself: whatever is only being read would come too late. */
  givesWay: (session: AcademySession) => void;
  /** Leaving asks first. */
  isExercising: (session: AcademySession) => boolean;
}

const joined: Partial<SharedSchool> = {};

/** Empty until the school joins. */
export const sharedSchool: Readonly<Partial<SharedSchool>> = joined;

export function joinAcademy(school: SharedSchool): void {
  Object.assign(joined, school);
}

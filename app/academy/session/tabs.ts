// Registration of the academy's parts. Each tab registers itself here. Other files can add content to the places of
// existing screens, watch actions, and add screens of their own.

import type { UiIconName } from "../../core/look/icons.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import type { Fragment, Markup } from "../../core/screen/markup.ts";
import type { KeptView } from "../../modes/session/kept-exercises/exercise-screen.ts";
import type { AcademyAction } from "../../rules/academy/action.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import type { AcademyRoom, RoomStats } from "../../rules/academy/room/room-record.ts";
import { type AcademyResult, type AcademySession, TAB_IDS, type TabId } from "./academy-session.ts";

/** The data for drawing a screen. */
export interface AcademyView extends KeptView<AcademySession> {
  room: AcademyRoom;
  stats: RoomStats;
}

export type AcademyStep = (session: AcademySession) => unknown;

interface AcademyTab {
  icon: UiIconName;
  /** Short name for the dock. */
  label: () => string;
  /** Further text for screen readers. */
  fullLabel?: () => string;
  /** Called after every step. The screen is updated in place, which keeps focus and scroll position. */
  content: (view: AcademyView) => Markup;
  /** Called after each drawing, with the element on the screen. */
  drawn?: (element: HTMLElement, view: AcademyView) => void;
  /** Called before another tab or screen replaces this one, and when the academy closes. */
  left?: (session: AcademySession) => void;
}

const tabs = new Map<TabId, AcademyTab>();

/** Tabs that are not registered do not appear. */
export function addAcademyTab(id: TabId, tab: AcademyTab): void {
  tabs.set(id, tab);
}

export const academyTab = (id: TabId): AcademyTab | undefined => tabs.get(id);

/** The registered tabs in the order of the dock. */
export const academyTabs = (): TabId[] => TAB_IDS.filter((id) => tabs.has(id));

// ------------------------------------------------------------------ places for content of other files

/** The places with the arguments of their drawing functions. */
interface Places {
  /** Above every tab: news from other tabs. */
  signal: [view: AcademyView];
  /** Above the room, visible without scrolling. */
  aboveRoom: [view: AcademyView];
  /** In "Aménager ma salle", below furniture and colours. */
  furnishing: [view: AcademyView];
  /** In "Personnaliser la salle", below the specialties. */
  keepsakes: [view: AcademyView];
  /** Below the missions. */
  missions: [view: AcademyView];
  /** Beside the exercise: its purpose. */
  series: [view: AcademyView, run: AcademyRun];
  /** Replaces the default picture of a result. */
  resultPicture: [view: AcademyView, result: AcademyResult];
  /** Further text of a result. */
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

/** Content appears in the order of registration. An empty result takes no space. */
export function fillPlace<Place extends keyof Places>(place: Place, draw: (...from: Places[Place]) => Fragment): void {
  fillings[place].push(draw);
}

export const placed = <Place extends keyof Places>(place: Place, ...from: Places[Place]): Fragment[] =>
  fillings[place].map((draw) => draw(...from)).filter(Boolean);

// ------------------------------------------------------------------ actions

interface ActionWitness {
  /** Adds data to the record that is saved together with the action. Either all of it is stored or nothing. */
  beforeSave?: (data: SavedData, room: AcademyRoom, action: AcademyAction) => void;
  /** Called after the action is stored. `receipt`: its id in the room's list of receipts. */
  saved?: (session: AcademySession, room: AcademyRoom, action: AcademyAction, receipt: string) => void;
}

const witnesses: ActionWitness[] = [];

export function watchActions(witness: ActionWitness): void {
  witnesses.push(witness);
}

export const actionWitnesses = (): readonly ActionWitness[] => witnesses;

const forgotten: ((session: AcademySession) => void)[] = [];

/** Registers a function that discards unsaved changes of the screen, such as the draft of a new place for furniture. */
export function forgetWithRoom(forget: (session: AcademySession) => void): void {
  forgotten.push(forget);
}

/** Call when the room was changed from elsewhere. */
export function forgetBegun(session: AcademySession): void {
  for (const forget of forgotten) forget(session);
}

// ------------------------------------------------------------------ screens and moments

/** A screen that replaces the tabs while `isOn` holds. It behaves like a series of exercises or like its results. */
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

/** The functions that the school offers to the academy. */
interface SharedSchool {
  /** Called before the first drawing. `record`: the record at the opening of the academy. */
  opened: (session: AcademySession, record: Readonly<SavedData>) => void;
  /** Called every few seconds while the page is visible. */
  passed: (session: AcademySession) => void;
  /** Called before the last save. */
  closes: (session: AcademySession) => void;
  /** Whether room and series must stay exactly as stored, since they were sent to the service. */
  isHandingOver: (session: AcademySession) => boolean;
  /** Whether an operation in progress blocks changes of the room. */
  isAwaited: (session: AcademySession) => boolean;
  /** Cancels a background refresh, because the player continues. */
  givesWay: (session: AcademySession) => void;
  /** Whether leaving needs a confirmation. */
  isExercising: (session: AcademySession) => boolean;
}

const joined: Partial<SharedSchool> = {};

/** Empty until the school's files are loaded. */
export const sharedSchool: Readonly<Partial<SharedSchool>> = joined;

export function joinAcademy(school: SharedSchool): void {
  Object.assign(joined, school);
}

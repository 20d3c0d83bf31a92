// What the open academy knows of the player's school, as the service last told it, and what is under way towards it.

import type { AcademyPayload } from "../../online/client/academy-operations.ts";
import type { DirectoryPage } from "../../rules/academy/school/guild-directory.ts";
import type { GuildIdentity } from "../../rules/academy/school/guild-identity.ts";
import type {
  ApplicationView,
  ChallengeView,
  PersonalCosmetics,
  RaidId,
  SchoolFeatures,
  SchoolView,
} from "../../rules/academy/school/school-view.ts";
import type { AcademyActionName } from "../../rules/replies/academy-replies.ts";
import type { AcademySession } from "../session/academy-session.ts";

export type Family = "market" | "guild" | "quest";

/** Sent again as it is, until the service has answered: it counts once. */
export interface PendingOperation {
  family: Family;
  action: AcademyActionName;
  payload: AcademyPayload;
}

interface PendingAnswer {
  challengeId: string;
  index: number;
  answer: string;
  requestId: string;
}

/** What the counter celebrates, each id once. */
export interface SchoolEvent {
  id: string;
  kind: "sale" | "upgrade" | "deposit" | "quest";
}

/** What the player's five exercises have brought his school. */
export interface Contribution {
  summary: string;
  note: string;
  raidId?: RaidId | undefined;
}

export type DirectoryKind = "search" | "ranking";

export interface SchoolState {
  school: SchoolView | null;
  /** Until the service has answered, nobody knows whether there is a school. */
  isLoaded: boolean;
  /** A request is on its way. No second one starts. */
  isBusy: boolean;
  /** A look in the background. It gives way to whatever the player does: who no longer finds his own object here drops his reply. */
  quietRead: object | null;
  features: SchoolFeatures;
  application: ApplicationView | null;
  personal: PersonalCosmetics;
  /** The player's share of a common work, and whether its exercises are on the screen. */
  challenge: ChallengeView | null;
  challengeOpen: boolean;
  pendingAnswer: PendingAnswer | null;
  /** What the last answer brought. */
  feedback: { explanation: string } | null;
  /** The last exercise is solved, and its result is on the screen. */
  contributed: Contribution | null;
  /** One at a time, whatever it is for. */
  pending: PendingOperation | null;
  /** The room is being synchronised before something leaves it. */
  isPreparing: boolean;
  event: SchoolEvent | null;
  /** Whose room is visited. */
  memberView: string | null;
  directory: {
    kind: DirectoryKind;
    query: string;
    search: DirectoryPage | null;
    ranking: DirectoryPage | null;
    isBusy: boolean;
    error: string;
  };
  /** The crest in the editor, not saved. */
  identityDraft: GuildIdentity | null;
  /** The name that the player has typed, in whichever field, so that he need not do it again. */
  alias: string;
}

const states = new WeakMap<AcademySession, SchoolState>();

export const noRewards = (): PersonalCosmetics => ({
  owned: [],
  equipped: { decor: "", outfit: "", effect: "" },
  revision: 0,
});

export function schoolState(session: AcademySession): SchoolState {
  const state = states.get(session) ?? {
    school: null,
    isLoaded: false,
    isBusy: false,
    quietRead: null,
    features: {},
    application: null,
    personal: noRewards(),
    challenge: null,
    challengeOpen: false,
    pendingAnswer: null,
    feedback: null,
    contributed: null,
    pending: null,
    isPreparing: false,
    event: null,
    memberView: null,
    identityDraft: null,
    alias: "",
    directory: { kind: "search" as const, query: "", search: null, ranking: null, isBusy: false, error: "" },
  };
  states.set(session, state);
  return state;
}

/** Nothing of the school can be changed now. */
export function isSchoolBusy(session: AcademySession): boolean {
  const { isBusy, directory, pending } = schoolState(session);
  return isBusy || directory.isBusy || pending !== null || session.run !== null;
}

// The state of the player's school in the open academy: the last reply of the service, and pending requests.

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

/** An operation without a reply. It is repeated unchanged, so that it counts once. */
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

/** An event that the counter celebrates once for each id. */
export interface SchoolEvent {
  id: string;
  kind: "sale" | "upgrade" | "deposit" | "quest";
}

/** The result of a contribution. */
export interface Contribution {
  summary: string;
  note: string;
  raidId?: RaidId | undefined;
}

export type DirectoryKind = "search" | "ranking";

export interface SchoolState {
  school: SchoolView | null;
  /** False until the first reply of the service; `school` is meaningless until then. */
  isLoaded: boolean;
  /** A request is in progress, and no other one can start. */
  isBusy: boolean;
  /**
   * The current background refresh. An action of the player clears it, and a refresh that no longer finds its own
   * object here drops its reply.
   */
  quietRead: object | null;
  features: SchoolFeatures;
  application: ApplicationView | null;
  personal: PersonalCosmetics;
  /** The player's contribution. `challengeOpen`: its exercises are on the screen. */
  challenge: ChallengeView | null;
  challengeOpen: boolean;
  pendingAnswer: PendingAnswer | null;
  /** The explanation after a right answer. */
  feedback: { explanation: string } | null;
  /** The result on the screen after the last exercise. */
  contributed: Contribution | null;
  /** The unconfirmed operation. There is at most one. */
  pending: PendingOperation | null;
  /** The room is being synchronised before a deposit. */
  isPreparing: boolean;
  event: SchoolEvent | null;
  /** Id of the member whose room is visited. */
  memberView: string | null;
  directory: {
    kind: DirectoryKind;
    query: string;
    search: DirectoryPage | null;
    ranking: DirectoryPage | null;
    isBusy: boolean;
    error: string;
  };
  /** The unsaved crest in the editor. */
  identityDraft: GuildIdentity | null;
  /** The player name typed in one of the forms, which the other forms also use. */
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

/** Whether changes of the school are blocked. */
export function isSchoolBusy(session: AcademySession): boolean {
  const { isBusy, directory, pending } = schoolState(session);
  return isBusy || directory.isBusy || pending !== null || session.run !== null;
}

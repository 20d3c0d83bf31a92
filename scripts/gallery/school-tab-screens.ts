// The academy's school: joining it, the courtyard, common projects, and the management of the guild.

import { type SampleSchool, sampleReply } from "../../app/academy/school/school.fixture.ts";
import { schoolState } from "../../app/academy/school/school-state.ts";
import type { AcademySession } from "../../app/academy/session/academy-session.ts";
import { type AcademyView, fillPlace } from "../../app/academy/session/tabs.ts";
import { page } from "../../app/core/page.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { AcademyRules } from "../../app/rules/academy/room/academy-rules.ts";
import { ranking } from "../../app/rules/academy/school/guild-directory.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/**
 * The fields declared here steer the visit itself; whatever is inherited from SampleSchool is
 * passed on untouched to build the reply.
 */
interface Visit extends SampleSchool {
  /** The player has no school yet. */
  isNew?: boolean;
  offline?: boolean;
  /** The panels that are open. */
  panels?: string[];
  /**
   * Runs last, after the school and the panels are set, so it can override any of them.
   */
  change?: (session: AcademySession) => void;
}

/**
 * Holds the work for the next drawing and also shows whether the listener exists: it is undefined
 * only until the first visit, and a function from then on.
 */
let prepare: ((view: AcademyView) => void) | undefined;

/** Replaces the state of the service before the tab is drawn. */
function listenForSession(): void {
  // The place is filled on the first visit only; later visits just exchange the function that the
  // listener calls.
  if (prepare) return;
  fillPlace("signal", (view) => {
    const prepareOnce = prepare;
    // Swapped for an empty function before the call, so that each visit prepares the state once
    // and a redraw keeps later changes. It must not become undefined, or the next visit would
    // register a second listener.
    prepare = () => {};
    prepareOnce?.(view);
    return null;
  });
}

/**
 * Returns an opener, so nothing is saved or drawn until the screen is wanted. Without arguments it
 * shows the sample school with all defaults.
 */
export const visitSchool =
  ({ isNew = false, offline = false, panels = [], change, ...sample }: Visit = {}) =>
  async (): Promise<void> => {
    const data = loadData();
    Object.assign(data.settings, { offlineMode: offline });
    // A new room replaces the saved one, so no visit inherits the room of an earlier screen.
    data.profile.academyRoom = Object.assign(AcademyRules.create(data.profile.playerId), {
      specialty: "potions",
      upgrades: { desks: 2, board: 2, library: 1, decor: 1 },
    });
    saveData(data);
    // Has to come before the assignment below: the listener is only registered while prepare is
    // undefined, so on a first visit the other order would leave the place unfilled and the state
    // unprepared.
    listenForSession();
    prepare = ({ session, room }) => {
      const { school, features } = sampleReply(room, sample);
      const state = schoolState(session);
      // A player without a school still gets the features from the reply; only the school itself
      // becomes null. Marking the state as loaded goes with having put the data there by hand.
      Object.assign(state, { school: isNew ? null : school, features, isLoaded: true });
      for (const panel of panels) session.panels[panel] = true;
      change?.(session);
    };
    page.menuAcademieSavoirs!();
    await press("[data-academy-dock=school]");
  };

/**
 * Three guilds that differ in size, recruitment and progress. For the indexes 0, 1 and 2 they have
 * 30, 21 and 12 members, and a library of level 2, 1 and 0. The middle one asks for approval and
 * has no description, which shows how an entry looks without it. The members are one shared empty
 * object, so only their number is of use.
 */
const guilds = ["Les Comètes", "Atelier des Racines", "Les Chouettes de minuit"].map((name, i) => ({
  ...{ id: `guild-${i}`, name, createdAt: i, members: Array(30 - 9 * i).fill({}) },
  management: {
    ...{ format: 1, discoverable: true, recruitment: i % 2 ? "approval" : "open" },
    description: i === 1 ? "" : "On avance ensemble, chacun à son rythme.",
    identity: { emblem: ["moon", "tree", "book"][i], color: ["violet", "emerald", "gold"][i] },
  },
  projects: { library: { level: 2 - i, progress: 1 } },
}));

export const schoolTabScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "school-offline": ["week", visitSchool({ offline: true })],
  "school-founding": ["week", visitSchool({ isNew: true })],
  "school-directory": [
    "week",
    visitSchool({
      ...{ isNew: true, panels: ["guildDiscovery"] },
      // The guilds go through the game's own ranking function, so the directory shows the order
      // and the form that it produces. Object.assign leaves the directory's other fields in place.
      change: (session) => Object.assign(schoolState(session).directory, { kind: "ranking", ranking: ranking(guilds) }),
    }),
  ],
  "school-applied": [
    "week",
    visitSchool({
      ...{ isNew: true, panels: ["guildDiscovery"] },
      change: (session) => {
        // The id and the name belong to the second guild in the list above; they are written out
        // twice and have to agree.
        const sent = { id: "asks", schoolId: "guild-1", createdAt: Date.now(), expiresAt: Date.now() };
        schoolState(session).application = { ...sent, schoolName: "Atelier des Racines" };
      },
    }),
  ],
  "school-unconfirmed": [
    "week",
    visitSchool({
      change: (session) => {
        // Only the pending action is added. The school, its stock and its order stay as in the
        // sample, because no answer to the action has been applied.
        schoolState(session).pending = { family: "market", action: "market-fulfill", payload: {} };
      },
    }),
  ],
  "school-campus": ["week", visitSchool()],
  "school-alone": ["week", visitSchool({ members: 1, sales: 0 })],
  "school-works": ["week", visitSchool({ panels: ["schoolProjects"] })],
  "school-guild": ["week", visitSchool({ panels: ["guild", "guildHub"] })],
  "school-full": ["week", visitSchool({ members: 30, applications: 12, panels: ["guild", "guildHub"] })],
  "school-visit": [
    "week",
    visitSchool({
      change: (session) => {
        // The member is chosen by id in the state before the tab is drawn, so no press on the list
        // of members is needed.
        schoolState(session).memberView = "friend-1";
      },
    }),
  ],
};

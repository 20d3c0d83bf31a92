// A school's counter: the first day, an order that is ready, the time after the campaign, and the shop.

import { celebratePurchase } from "../../app/academy/school/counter/purchase.ts";
import { type SampleSchool, sampleReply } from "../../app/academy/school/school.fixture.ts";
import { schoolState } from "../../app/academy/school/school-state.ts";
import type { AcademySession } from "../../app/academy/session/academy-session.ts";
import { fillPlace } from "../../app/academy/session/tabs.ts";
import { page } from "../../app/core/page.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { AcademyRules } from "../../app/rules/academy/room/academy-rules.ts";
import type { PersonalCosmetics, SchoolReply } from "../../app/rules/academy/school/school-view.ts";
import type { Owner } from "./owner.ts";
import { press, settle } from "./press.ts";

/**
 * What a screen asks of the simulated service. All fields are optional, so an empty object gives
 * the plain sample reply. They take effect in the order they are declared: the reply is drawn from
 * the sample, edited in place, stored together with the cosmetics, and only then is the follow-up
 * scheduled.
 */
interface Shown {
  sample?: SampleSchool;
  change?: (reply: SchoolReply) => void;
  personal?: PersonalCosmetics;
  after?: (session: AcademySession) => void;
}

/** The state of the simulated service, set before the tab is drawn. */
const told: { now: Shown | null } = { now: null };
// Registered once, when this module loads, and shared by all the screens here. It acts only while
// a request waits in told.now; in all other cases it leaves the session's state as it is.
fillPlace("signal", ({ session, room }) => {
  if (!told.now) return;
  const { sample, change, personal, after } = told.now;
  // The request is cleared before it is used, so a later drawing of the same tab cannot put the
  // first state back over what has happened since.
  told.now = null;
  const reply = sampleReply(room, sample);
  change?.(reply);
  const { school, features } = reply;
  // Without personal cosmetics the last spread adds no key, so the value that the state already
  // holds is kept instead of being replaced by undefined.
  Object.assign(schoolState(session), { school, features, isLoaded: true, ...(personal && { personal }) });
  // The timeout lets the current drawing finish first, so the follow-up meets a tab that exists.
  // The session is handed over as the timer's third argument.
  if (after) setTimeout(after, 0, session);
});

/** Creates a room with items that can be given away. */
function craft(): void {
  const data = loadData();
  // Object.assign replaces resources and upgrades as whole objects, so the room holds just the
  // amounts listed here when crafting starts.
  let room = Object.assign(AcademyRules.create(data.profile.playerId), {
    resources: { knowledge: 400, wood: 300, crystal: 90 },
    upgrades: { desks: 3, board: 2, library: 2, decor: 1 },
  });
  // Each craft works on the room that the one before it returned, so the costs and items add up.
  // The receipts run from r0 to r4, a different one for each of the five crafts.
  for (const [i, target] of ["compass", "compass", "compass", "prism", "clock"].entries())
    room = AcademyRules.apply(room, { type: "craft", target }, { receiptId: `r${i}` }).state;
  Object.assign(data.profile, { academyRoom: room, academyRun: null });
  Object.assign(data.settings, { offlineMode: false });
  saveData(data);
}

/**
 * Returns an opener instead of running at once, so the table below can be built without touching
 * the page. The request must be in told.now before the menu opens, because drawing the tab
 * consumes it.
 */
const counter = (shown: Shown) => async (): Promise<void> => {
  craft();
  told.now = shown;
  page.menuAcademieSavoirs!();
  await press("[data-academy-dock=school]");
};

/**
 * The uniform is owned but not worn, as it is just after a purchase.
 */
const REWARDS: PersonalCosmetics = {
  owned: ["starlamp", "astral-uniform"],
  equipped: { decor: "starlamp", outfit: "", effect: "" },
  revision: 3,
};

/**
 * Everything worn here is also in the owned list; keep the two in step when changing either.
 */
const WORN: PersonalCosmetics = {
  owned: ["starlamp", "botanist-uniform", "delivery-ribbon"],
  equipped: { decor: "starlamp", outfit: "botanist-uniform", effect: "delivery-ribbon" },
  revision: 6,
};

/** Opens the room with the last state that the device received from the service. */
const room = (picture: boolean) => async (): Promise<void> => {
  craft();
  const data = loadData();
  data.profile.academyRewards = WORN;
  saveData(data);
  const { getContext } = HTMLCanvasElement.prototype;
  // The method is replaced on the prototype, so every canvas gets no context while the room opens
  // and the picture has to stand in for the drawn room.
  if (picture) HTMLCanvasElement.prototype.getContext = () => null;
  page.menuAcademieSavoirs!();
  const look = picture ? "fallback" : "ready";
  // Waits for the look that belongs to this case, for at most 300 turns. If it does not appear,
  // the loop ends without an error and the screen is shown as it is.
  for (let i = 0; i < 300 && !document.querySelector(`.academy-viewport[data-look=${look}]`); i++) await settle();
  // The prototype is shared by the whole page, so the real method has to come back before another
  // screen draws on a canvas.
  HTMLCanvasElement.prototype.getContext = getContext;
};

/**
 * Makes the next order deliverable by raising or lowering the stock to the exact amounts required:
 * with a requirement of 2 compasses, the stock of compasses becomes 2, whatever it was, and other
 * items keep their count. The flags are set by hand because nothing recalculates them here.
 */
const readyOrder = ({ school }: SchoolReply): void => {
  const { nextOrder, stock } = school!.market;
  Object.assign(stock, nextOrder!.requirements);
  Object.assign(nextOrder!, { ready: true, missing: {} });
};

export const schoolCounterScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "school-counter-first": ["week", counter({ sample: { sales: 0, upgrades: 0, members: 1 } })],
  "school-counter": ["week", counter({ change: readyOrder })],
  "school-counter-renewed": ["week", counter({ sample: { sales: 15, upgrades: 5, role: "member" } })],
  "school-bought": [
    "week",
    counter({ personal: REWARDS, after: (session) => celebratePurchase(session, "astral-uniform") }),
  ],
  "school-rewards-worn": ["week", room(false)],
  "school-rewards-picture": ["full", room(true)],
  "school-shop": [
    "week",
    async () => {
      // The opener is called on the spot, since the panels can only be pressed once the tab is
      // there.
      await counter({ sample: { sales: 8 }, personal: REWARDS })();
      await press("[data-academy-panel=rewards] > summary");
      await press("[data-academy-panel=commerceHelp] > summary");
      await press("[data-academy-panel=marketLedger] > summary");
    },
  ],
};

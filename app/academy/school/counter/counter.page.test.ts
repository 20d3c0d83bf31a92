/*
 * Plays through the school's counter in the whole page, against a simulated service in place of
 * fetch. visitSchool prepares the room, opens the school and returns the list of request bodies,
 * which goes on growing while the test runs. The tests then press what the player sees and read
 * the document, the focus or that list. The session, the storage and the document are shared by
 * the whole file, so they are emptied after each test, and a test that visits twice must call
 * cleanupSpecialModes in between.
 */
import { afterEach, expect, test, vi } from "vitest";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import type { SchoolReply } from "../../../rules/academy/school/school-view.ts";
import { enter, press, shown, solve, stored } from "../../session/academy.fixture.ts";
import { type SampleSchool, sampleReply } from "../school.fixture.ts";

// The simulated service reads the stored room, so storage left over from one test would change the
// replies of the next.
afterEach(() => {
  vi.restoreAllMocks();
  cleanupSpecialModes();
  localStorage.clear();
  document.body.innerHTML = "";
});

type Sent = Record<string, unknown>;
type Market = NonNullable<SchoolReply["school"]>["market"];

/**
 * All parts are optional: with an empty setting, the player has nothing to deposit and the sample
 * reply is sent unchanged.
 */
interface Setting {
  /** Things in the player's room, by recipe. */
  own?: Record<string, number>;
  sample?: SampleSchool;
  /** Changes the reply of the simulated service. */
  tells?: (reply: SchoolReply, sent: Sent[]) => void;
  /** Numbers of the requests whose reply is lost. */
  loses?: readonly number[];
}

/**
 * The simulated fetch must be in place before enter, and the wait for the counter's title ensures
 * that the school has been drawn before a test goes on.
 */
async function visitSchool({ own = {}, sample = {}, tells, loses = [] }: Setting): Promise<Sent[]> {
  const sent: Sent[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address, init) => {
    if (!String(address).includes("/api/academy/")) return Response.json({ ok: true });
    // The body is recorded before the loss is decided, so a request whose reply is lost is still
    // in the list. Numbers in loses therefore start at 1, and requests without a body are neither
    // counted nor lost.
    if (init?.body) sent.push(JSON.parse(String(init.body)));
    if (init?.body && loses.includes(sent.length)) throw new TypeError("Failed to fetch");
    // The reply is built from the room as stored at this moment. tells then changes it in place
    // and can use the number of requests sent so far.
    const reply = sampleReply(stored().academyRoom, sample);
    tells?.(reply, sent);
    return Response.json(reply);
  });
  const workshop = AcademyRules.WORKSHOP.create();
  // The first visitor's order is complete.
  const crafted = { ...workshop.crafted, ...own, compass: 1 + (own["compass"] ?? 0) };
  const deliveries = { ...workshop.deliveries, "greenhouse-path": 1 };
  enter({ workshop: { ...workshop, crafted, deliveries }, upgrades: { desks: 1, board: 0, library: 0, decor: 0 } });
  await press("École");
  await vi.waitFor(() => expect(shown()).toContain("Comptoir des découvertes"));
  return sent;
}

/**
 * The prefix applies to the first selector of a comma list only, so pass a single one.
 */
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];
const isOff = (selector: string) => all(selector).map((element) => (element as HTMLButtonElement).disabled);

// The two rows are opposites. Without a compass but with 100 coins, only the upgrades are open.
// With a compass and no coins, only the reserve is.
test.each([
  [0, 100, [false, true]],
  [1, 0, [true, false]],
])("with %i compass and %i coins, the panels with a possible action are open", async (compass, treasury, open) => {
  // Room for 9 compasses, so that the player's own stock alone decides whether a deposit is
  // possible.
  const hasRoom = { depositCapacity: { compass: 9 } };
  await visitSchool({
    own: { compass },
    tells: ({ school }) => {
      Object.assign(school!.market, hasRoom);
      for (const next of Object.values(school!.market.upgrades)) next!.available = treasury >= next!.cost;
    },
  });
  const folds = ["marketReserve", "marketUpgrades"].flatMap((panel) => all(`[data-academy-panel=${panel}]`));
  expect(folds.map((fold) => (fold as HTMLDetailsElement).open)).toEqual(open);
});

test("the player can deposit at most ten things, limited by the stock and by the reserve", async () => {
  const capacity = { compass: 7, prism: 30, bridge: 9 };
  const change = (market: Partial<Market>) => (reply: SchoolReply) => Object.assign(reply.school!.market, market);
  const own = { compass: 3, prism: 12, clock: 5 };
  // Each pair holds whether the field is disabled and how many options it has.
  const offered = () =>
    all("[data-academy-market-reserve] select").map((field) => [
      (field as HTMLSelectElement).disabled,
      (field as HTMLSelectElement).length,
    ]);
  // Without a capacity for the clock, the page computes it from `remainingDemand` and the stock.
  const demand = { ...capacity, clock: 4 };
  await visitSchool({
    own,
    tells: change({ depositCapacity: capacity, remainingDemand: demand, stock: { clock: 2 } }),
  });
  // In order: 3 compasses, all accepted; 12 prisms, cut to 10; no bridge owned, so the field is
  // disabled with one option; and 5 clocks, of which demand 4 less stock 2 leaves 2.
  expect(offered()).toEqual([
    [false, 3],
    [false, 10],
    [true, 1],
    [false, 2],
  ]);
  cleanupSpecialModes();
  // The player still owns things, but with no capacity, no demand and no next order, all four
  // fields must be disabled.
  await visitSchool({
    own,
    tells: change({ depositCapacity: {}, remainingDemand: {}, nextOrder: null, complete: true }),
  });
  expect(offered()).toEqual(Array(4).fill([true, 1]));
  expect(shown()).toContain("Une école qui rayonne !");
});

test("a reward is bought once despite lost replies, and appears in the room", async () => {
  // The first two requests reach the service and lose their reply, and a third is answered.
  const sent = await visitSchool({
    sample: { sales: 8 },
    loses: [1, 2],
    // Once a request has been sent, replies include the purchase: the service made it, although
    // the page was not told.
    tells: (reply, { length }) => {
      if (length)
        reply.personal = {
          owned: ["starlamp"],
          equipped: { decor: "starlamp", outfit: "", effect: "" },
          revision: 1,
        };
    },
  });
  await press("La boutique des découvertes");
  expect(isOff("[data-academy-reward] button")).toEqual([false, false, false, false, false, true]);
  await press("[data-academy-reward=starlamp] button");
  await vi.waitFor(() => expect(shown()).toContain("Une opération attend la confirmation du serveur."));
  // While the purchase is unconfirmed, no other reward can be bought, so a second operation cannot
  // replace the pending one.
  expect(isOff("[data-academy-reward] button")).toEqual(Array(6).fill(true));

  // Leaving the counter must not lose the operation: the room offers a way back, and the focus
  // lands on the button that confirms it.
  await press("Ma salle");
  await press("Retrouver l’opération");
  expect(document.activeElement!.textContent).toContain("Confirmer l’opération en attente");
  await press("Confirmer l’opération en attente");
  await vi.waitFor(() => expect(sent).toHaveLength(2));
  // The second request has been sent, but its failure must be handled before the button works
  // again. Pressing earlier would do nothing.
  await vi.waitFor(() => expect(isOff("[data-academy-pending=market] button")).toEqual([false]));
  await press("Confirmer l’opération en attente");
  await vi.waitFor(() => press("Voir dans ma salle"));
  // The repeats all carry one id, by which the service can tell that they are the same purchase.
  expect(new Set(sent.map(({ requestId }) => requestId)).size).toBe(1);
  expect(document.querySelector("#app [data-academy-tab=room]")).not.toBeNull();
  await vi.waitFor(() => expect(all(".rewards-worn [data-kind=decor]")).toHaveLength(1));
});

// The same member is tried twice. With roles, the upgrade is disabled. Without the
// guildManagementBeta feature, roles do not apply and the button works.
test("only leaders spend the school's tokens, if the service has roles", async () => {
  const building = "[data-academy-market-upgrade=counter] button";
  await visitSchool({ sample: { upgrades: 0, role: "member" } });
  expect(isOff(building)).toEqual([true]);
  cleanupSpecialModes();
  await visitSchool({
    sample: { upgrades: 0, role: "member" },
    tells: ({ features }) => delete features!.guildManagementBeta,
  });
  expect(isOff(building)).toEqual([false]);
});

test("the ledger lists the last five sales, including renewable orders", async () => {
  await visitSchool({
    sample: { sales: 15 },
    // The added sale has an order id that the page does not know. It must be listed under a
    // general name and not break the list.
    tells: (reply) =>
      reply.school!.market.sales.push({ ...reply.school!.market.sales[0]!, orderId: "repeat-1-unknown" }),
  });
  await press("Le carnet des ventes et des contributions");
  // The added sale was pushed last and is shown first, so the newest comes first and the list
  // stops at five.
  expect(all(".market-sales li").map(({ innerText }) => innerText.trim())).toEqual([
    "Commande collective",
    "L’heure des voyageurs",
    "Les reflets de la lecture",
    "Le rendez-vous de la serre",
    "L’exposition sous les étoiles",
  ]);
  expect(shown()).toContain("Commande renouvelable n° 4");
});

test.each<[way: string, leadsTo: string, Setting]>([
  ["Voir le dépôt à préparer", "Déposer Pont des fractions", { own: { bridge: 1, clock: 1 } }],
  [
    "Voir la commande",
    "Vendre la commande",
    {
      // The stock and ready are both set, because tells edits the finished reply and nothing
      // recomputes one from the other.
      tells: ({ school }) => {
        Object.assign(school!.market.stock, school!.market.nextOrder!.requirements);
        school!.market.nextOrder!.ready = true;
      },
    },
  ],
])("in the room, “%s” opens “%s”", async (way, leadsTo, setting) => {
  await visitSchool(setting);
  await press("Ma salle");
  await press(way);
  // The focus must be on the button itself, ready to be used, and not just on its panel.
  expect(document.activeElement!.textContent).toBe(leadsTo);
});

// The player starts with no compass to give. The path goes from the order to the recipe, through
// three exercises, and the result then offers the deposit because the next order still lacks a
// compass.
test("a missing thing leads from the order to its recipe, and then to the deposit", async () => {
  await visitSchool({ sample: { sales: 0 } });
  await press("Retrouver la recette");
  await press("[data-academy-action=craft][data-academy-target=compass]");
  await solve(3);
  await press("[data-academy] .exercise-next");
  await press("Voir le dépôt à préparer");
  expect(document.activeElement!.textContent).toBe("Déposer Boussole des nombres");
});

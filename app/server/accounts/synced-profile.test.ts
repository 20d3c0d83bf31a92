/*
 * Checks how the account's copy of a player's data is rebuilt from the stored copy and what a
 * device sends. Random histories on three devices test that synchronisations in different orders,
 * some of them lost, end in the same state; tables and single cases then fix the rules of
 * individual fields, rewards and experience. Tests of experience go through `synchronise`, which
 * changes the account it is given, while tests of plain fields call `profileOf` without a ledger.
 * All of them share one fixed clock, on which the expected dates depend.
 */
import fc from "fast-check";
import { describe, expect, it } from "vitest";
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { ExperienceLedger as ledger } from "../../core/record/xp-ledger.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import { ForgeRules } from "../../rules/forge/forge-rules.ts";
import type { ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { acceptExperience } from "./account-experience.ts";
import { buildSyncedProfile } from "./synced-profile.ts";

const playerId = "player_abc";
/**
 * Months count from zero, so this is 10 April 2026, and the latest date a streak may have is 11
 * April. The cast hides that only these two members of the context exist here.
 */
const server = { now: () => Date.UTC(2026, 3, 10), academy: null } as ServerContext;

type Account = Pick<AccountEntry, "_xpLedger" | "_syncedProfile">;

/** Does the same as the route. Returns the ledger that the device receives. */
function synchronise(account: Account, snapshot: UnknownRecord) {
  // Experience is accepted first, while the account still has its previous profile and ledger. The
  // new profile then takes its total from the result.
  const experience = acceptExperience(playerId, account, snapshot, server.now());
  account._xpLedger = experience.ledger;
  account._syncedProfile = buildSyncedProfile(server, playerId, account._syncedProfile ?? {}, snapshot, experience);
  return experience.xpLedger;
}

/** Sorts lists, whose order depends on the order of the devices and has no meaning. */
const sorted = (value: unknown): unknown =>
  Array.isArray(value)
    ? value.map((item) => JSON.stringify(item)).sort()
    : isStorageRecord(value)
      ? Object.fromEntries(Object.entries(value).map(([key, item]) => [key, sorted(item)]))
      : value;

/**
 * Without a ledger, the experience in the result is simply the larger of the two totals.
 */
const profileOf = (stored: UnknownRecord, sent: UnknownRecord) => buildSyncedProfile(server, playerId, stored, sent);

describe("several devices", () => {
  // With n from 0 to 5 this gives 1 to 6 April. All these days are before the fixed clock, so no
  // date is cut or dropped in the random histories.
  const day = (n: number) => `2026-04-0${n + 1}`;
  // Built anew for each device, because `perform` changes the nested lists and objects in place.
  // `profile` and `stats` serve the ledger; only `sent` and the ledger's payload are uploaded.
  const newDevice = () => ({
    profile: { playerId },
    stats: { xp: 0 },
    sent: {
      badges: [] as string[],
      historique: [] as object[],
      records: {} as Record<string, object>,
      storyProgress: { w1: { stages: [] as number[], stars: 0 } },
      cards: { collection: {} as Record<string, number>, sentTransfers: [] as object[] },
      dailyRewards: {} as Record<string, string>,
      lastPlayedDate: "",
      streakDays: 0,
      totalParties: 0,
    },
  });
  type Device = ReturnType<typeof newDevice>;

  // The upper bounds are inclusive: three devices, six days and scores from 0 to 50. The small
  // ranges make devices collide often on the same day, card or badge.
  const deed = fc.record({
    who: fc.nat(2),
    what: fc.constantFrom("plays", "takes the bonus of the day", "draws a card", "sends a card"),
    day: fc.nat(5),
    score: fc.nat(50),
  });
  type Deed = { who: number; what: string; day: number; score: number };

  function perform(device: Device, { who, what, day: n, score }: Deed, id: string): void {
    const { sent } = device;
    const { collection, sentTransfers } = sent.cards;
    // An even score picks card `01`, an odd one `02`: 7 gives 1 + 1, so `02`.
    const card = `0${1 + (score % 2)}`;
    if (what === "draws a card") collection[card] = (collection[card] ?? 0) + 1;
    // A device sends only cards it has drawn itself, so a count never falls below zero.
    if (what === "sends a card" && collection[card]) {
      collection[card]--;
      // The code must differ for each transfer. It combines the device and the number of its
      // earlier transfers: the third one of device 1, with card `02`, gets `02BCAA`. Each transfer
      // needs a draw, so forty deeds allow at most twenty and the letters never wrap.
      const letters = String.fromCharCode(65 + who, 65 + (sentTransfers.length % 26), 65, 65);
      sentTransfers.push({ cardId: card, code: card + letters, sentAt: day(n) });
    }
    if (what === "takes the bonus of the day") {
      // The id differs for each deed, but the bonus key is the same on every device for one day.
      // That key lets the bonus count once.
      ledger.credit(device, 20, { id, bonusKey: `daily-login:${day(n)}` });
      if (day(n) > (sent.dailyRewards.lastDailyRewardDate ?? "")) sent.dailyRewards.lastDailyRewardDate = day(n);
    }
    if (what !== "plays") return;
    ledger.credit(device, score, { id });
    // Not a real time, but unique and sortable as text, so two games of one day remain separate
    // entries in the history.
    const date = `${day(n)}T${id}`;
    sent.historique.push({ date, score });
    // The default of -1 lets a first score of 0 become the record. An equal score later on the
    // same device does not replace it.
    if (score > ((sent.records.best as { score: number })?.score ?? -1)) sent.records.best = { score, date };
    sent.badges.push(`badge${score % 5}`);
    sent.storyProgress.w1.stages.push(score % 7);
    sent.storyProgress.w1.stars = Math.max(sent.storyProgress.w1.stars, score % 4);
    // These three lines need the old date, so it is updated last. On a newer day the streak
    // restarts and is then raised: a score of 5 gives 2, then 3. A second game that day gives 4,
    // and an older day changes nothing.
    if (day(n) > sent.lastPlayedDate) sent.streakDays = score % 3;
    if (day(n) >= sent.lastPlayedDate) sent.streakDays++;
    if (day(n) > sent.lastPlayedDate) sent.lastPlayedDate = day(n);
    sent.totalParties++;
  }

  /** Each step is a change on one device and its synchronisation, whose request or answer may be lost. */
  const schedule = fc.array(fc.record({ who: fc.nat(2), net: fc.constantFrom("ok", "request lost", "reply lost") }));

  // Plays the deeds on three devices with one shared account, then synchronises without losses
  // until all agree. `syncs[i]` follows deed i; missing ones mean no synchronisation, and surplus
  // ones are ignored.
  function live(deeds: Deed[], syncs: { who: number; net: string }[], lastOrder: number[]) {
    const account: Account = {};
    const devices = [newDevice(), newDevice(), newDevice()];
    const send = (who: number, net = "ok") => {
      const device = devices[who]!;
      if (net === "request lost") return;
      // A copy, as a real request would be. Otherwise the account could hold the device's own
      // lists, and later deeds would change it without a synchronisation.
      const snapshot = structuredClone({ ...device.sent, xpLedger: ledger.payload(device) });
      const answer = synchronise(account, snapshot as unknown as UnknownRecord);
      // When the reply is lost, the account already has the events but the device does not know it
      // and may send them again. Only the ledger flows back to the device; the other fields are
      // merged on the account alone.
      if (net === "ok") ledger.mergeClient(device, answer);
    };
    // The padding keeps the text order of the ids equal to the order of the deeds: `d002` comes
    // before `d010`.
    deeds.forEach((deed, i) => {
      perform(devices[deed.who]!, deed, `d${String(i).padStart(3, "0")}`);
      if (syncs[i]) send(syncs[i].who, syncs[i].net);
    });
    // The first round brings the data of every device to the account. The second is needed because
    // the device that went first has not yet received the experience of the others.
    for (const who of [...lastOrder, ...lastOrder]) send(who);
    // The ledger is left out of the comparison, because details such as its revision can depend on
    // how many synchronisations there were. The experience is compared through the totals of the
    // devices.
    const { xpLedger, ...profile } = account._syncedProfile!;
    return { profile: sorted(profile) as UnknownRecord, xp: devices.map(({ stats }) => stats.xp) };
  }

  it("reach the same state, whatever the order of synchronisations and whatever is lost", () => {
    const orders = [
      [0, 1, 2],
      [2, 1, 0],
      [1, 2, 0],
    ];
    fc.assert(
      fc.property(fc.array(deed, { maxLength: 40 }), schedule, fc.constantFrom(...orders), (deeds, syncs, order) => {
        // The reference: the same deeds with no synchronisation until the end, in a fixed order.
        const quiet = live(deeds, [], [0, 1, 2]);
        expect(live(deeds, syncs, order)).toEqual(quiet);

        const played = deeds.filter(({ what }) => what === "plays");
        // A day counts once, however many devices take its bonus. If two devices take that of day
        // 3 and one that of day 4, the sum starts at 40.
        const bonusDays = new Set(deeds.filter(({ what }) => what.startsWith("takes")).map(({ day }) => day));
        const total = played.reduce((sum, { score }) => sum + score, 20 * bonusDays.size);
        expect(quiet.xp).toEqual([total, total, total]);
        expect(quiet.profile.xp ?? 0).toBe(total);
        expect(quiet.profile.historique).toHaveLength(played.length);
      }),
      { numRuns: 500 },
    );
  });
});

// Each row holds a title, the stored data, the sent data and the expected part of the result.
describe("the copy kept for a player", () => {
  // Where a row has no dates, both sides count as the same day. So the spent freeze stays spent:
  // the sent 3 is limited to the stored 1, as the claims are equal. With a new claim that limit is
  // not applied, and the sent 2 counts. The date in 2099 becomes 11 April, and the streak is then
  // the larger of 3 and 2.
  it.each([
    ["a missing field keeps its value", { school: "Jules Ferry" }, {}, { school: "Jules Ferry", lang: "" }],
    [
      "a streak can break",
      { streakDays: 9, lastPlayedDate: "2026-04-08" },
      { streakDays: 0, lastPlayedDate: "2026-04-09" },
      { streakDays: 0 },
    ],
    [
      "an older day does not change the streak",
      { streakDays: 2, lastPlayedDate: "2026-04-08" },
      { streakDays: 9, streakFreezes: 3, lastPlayedDate: "2026-04-07" },
      { streakDays: 2, streakFreezes: 0, lastPlayedDate: "2026-04-08" },
    ],
    [
      "a date in the future is limited to tomorrow",
      { streakDays: 2, lastPlayedDate: "2026-04-08" },
      { streakDays: 3, lastPlayedDate: "2099-01-01" },
      { streakDays: 3, lastPlayedDate: "2026-04-11" },
    ],
    [
      "a device that has missed days does not shorten the streak",
      { streakDays: 9, lastPlayedDate: "2026-04-08" },
      { streakDays: 1, lastPlayedDate: "2026-04-08" },
      { streakDays: 9 },
    ],
    [
      "an old value does not restore a spent freeze",
      { streakFreezes: 1, streakFreezeClaims: ["2026-04-01"] },
      { streakFreezes: 3, streakFreezeClaims: ["2026-04-01"] },
      { streakFreezes: 1 },
    ],
    [
      "a new claim adds a freeze",
      { streakFreezes: 1, streakFreezeClaims: ["2026-04-01"] },
      { streakFreezes: 2, streakFreezeClaims: ["2026-04-08"] },
      { streakFreezes: 2, streakFreezeClaims: ["2026-04-01", "2026-04-08"] },
    ],
    [
      "volumes are numbers from 0 to 1",
      { musicVolume: 0.3 },
      { volume: 1.5, musicVolume: "1" },
      { volume: 1, musicVolume: undefined },
    ],
    ["an unknown icon pack", { iconPack: "teens" }, { iconPack: "cats" }, { iconPack: "teens" }],
    [
      "a parent may lift a block",
      { parentControl: { parentBlockOnline: true } },
      { parentControl: { parentBlockOnline: false } },
      { parentControl: { parentBlockOnline: false } },
    ],
    [
      "a class challenge",
      {},
      { teacherChallenge: { targetScore: 2 } },
      {
        teacherChallenge: {
          title: "Défi de classe",
          operation: "melange",
          style: "normal",
          targetScore: 5,
          active: false,
        },
      },
    ],
    [
      "the chest tiers of an older day",
      { chestTiersEarned: { cm1: ["gold"] }, dailyRewards: { chestTiersEarnedDate: "2026-04-08" } },
      { chestTiersEarned: { cm2: ["gold"] }, dailyRewards: { chestTiersEarnedDate: "2026-04-07" } },
      { chestTiersEarned: { cm1: ["gold"] } },
    ],
    [
      "the chest tiers of the same day",
      { chestTiersEarned: { cm1: ["gold"] } },
      { chestTiersEarned: { cm1: ["silver"] } },
      { chestTiersEarned: { cm1: ["gold", "silver"] } },
    ],
  ])("%s", (_, stored, sent, expected) => {
    // Only the fields named in the row are compared; all others may take their defaults.
    expect(profileOf(stored, sent)).toMatchObject(expected);
  });

  it("contains known fields only", () => {
    // Neither side can carry an unknown field along, so one that is already stored disappears with
    // the next synchronisation.
    expect(profileOf({ old: 1 }, { admin: true })).not.toHaveProperty("admin");
    expect(profileOf({ old: 1 }, { admin: true })).not.toHaveProperty("old");
  });

  it("keeps earned badges when a device sends thousands of names", () => {
    const names = (from: number, to: number) => Array.from({ length: to - from }, (_, i) => `n${from + i}`);
    // The 542 stored badges come first and the sent ones fill the remaining 1458 places. With the
    // order reversed, or the end of the list kept, earned badges would be lost.
    const profile = profileOf({ badges: names(0, 542) }, { badges: names(542, 9000) });
    expect(profile.badges).toEqual(names(0, 2000));
  });

  it("never loses an unopened chest because of fifty chests opened on another device", () => {
    // Together with `mine` there are 51 chests with a text id, one more than the list holds.
    // Cutting before removing the opened ones would drop `mine`, which comes first. The entries
    // with a numeric id and null are ignored.
    const opened = Array.from({ length: 50 }, (_, i) => `chest${i}`);
    const stored = { claimedLearningChests: opened, pendingLearningChests: [{ id: "mine" }] };
    const sent = { pendingLearningChests: [...opened.map((id) => ({ id })), { id: 7 }, null] };
    expect(profileOf(stored, sent).pendingLearningChests).toEqual([{ id: "mine" }]);
  });

  it("keeps the forge with the most progress, with the challenge started in it", () => {
    // Builds a forge and a run that starts from exactly its revision. The coins only tell the
    // sides apart: the older side has the most, to show that the revision decides and not the
    // wealth.
    const side = (revision: number, coins: number) => {
      const forge = { ...ForgeRules.create(playerId), revision };
      forge.resources.coins = coins;
      const action = { type: "mine", target: "copper" };
      const questions = [0, 1, 2].map((i) => ForgeQuestions.create("ce1", "mine", i));
      const begun = { schema: 1, id: `run${coins}`, ownerId: playerId, baseRevision: revision, action, level: "ce1" };
      const run = { ...begun, questions, index: 0, firstTry: [], errors: 0, startedAt: 1, elapsedMs: 1 };
      // Normalised here, so that the expected run has the same form as the one in the merged
      // profile.
      return { forge, forgeRun: ForgeRules.normalizeRun(run, playerId, revision) };
    };
    const [older, stored, newer] = [side(3, 9), side(4, 1), side(5, 2)];
    expect(profileOf(stored, older)).toMatchObject(stored);
    expect(profileOf(stored, newer)).toMatchObject(newer);
    // The stored run began at revision 4 and cannot continue in a forge at revision 5. The next
    // check ends a run at an equal revision, when the device sends null for it.
    expect(profileOf(stored, { forge: newer.forge }).forgeRun).toBeNull();
    expect(profileOf(stored, { ...stored, forgeRun: null }).forgeRun).toBeNull();
    // A higher revision is not enough: this forge has no valid resources, so the stored forge and
    // its run both stay.
    expect(profileOf(stored, { forge: { ...stored.forge, revision: 9, wood: 1, resources: {} } })).toMatchObject(
      stored,
    );
    // With no forge on either side the field stays undefined; none is created.
    expect(profileOf({}, {}).forge).toBeUndefined();
  });

  it("keeps the academy room with the most progress, with the series started in it", () => {
    // The counterpart for the academy, with wood as the distinguishing mark. It works although
    // `server.academy` is null in these tests.
    const side = (revision: number, wood: number) => {
      const academyRoom = { ...AcademyRules.create(playerId), revision };
      academyRoom.resources.wood = wood;
      const action = { type: "mission", target: "study" };
      const begun = { schema: 1, id: `run${wood}`, ownerId: playerId, baseRevision: revision, action, level: "ce1" };
      const questions = AcademyQuestions.series("ce1", "mission", "study");
      const run = { ...begun, questions, index: 0, firstTry: [], errors: 0, startedAt: 1, elapsedMs: 1 };
      return { academyRoom, academyRun: AcademyRules.normalizeRun(run, playerId, revision) };
    };
    const [older, stored, newer] = [side(3, 9), side(4, 1), side(5, 2)];
    expect(profileOf(stored, older)).toMatchObject(stored);
    expect(profileOf(stored, newer)).toMatchObject(newer);
    expect(profileOf(stored, { academyRoom: newer.academyRoom }).academyRun).toBeNull();
    expect(profileOf(stored, { ...stored, academyRun: null }).academyRun).toBeNull();
    // The revision is higher, but the room belongs to another player, so it must not replace the
    // stored one.
    const foreign = { ...newer.academyRoom, ownerId: "player_other" };
    expect(profileOf(stored, { academyRoom: foreign })).toMatchObject(stored);
    expect(profileOf({}, {}).academyRoom).toBeUndefined();
  });
});

it("a clock that is ahead claims no reward for a future day", () => {
  const device = { profile: { playerId }, stats: { xp: 0 } };
  // The bonus is also in the ledger, so the future day arrives by two ways: as a marker and as a
  // bonus key. Neither may move the stored date.
  ledger.credit(device, 20, { bonusKey: "daily-login:2026-05-01" });
  // The chest date is one day ahead of the clock and must survive, since tomorrow may have begun
  // in another time zone.
  const today = {
    lastDailyRewardDate: "2026-04-10",
    dailyLoginDay: 4,
    _weeklyAwarded: "2026-W15",
    dailyChestDate: "2026-04-11",
    dailyChestCount: 2,
    chestTiersEarnedDate: "2026-04-10",
  };
  // The numbers are those of a fresh day. If the dates were accepted, the login cycle would fall
  // from 4 to 1 and the opened chests from 2 to 0.
  const someday = {
    lastDailyRewardDate: "2026-05-01",
    dailyLoginDay: 1,
    _weeklyAwarded: "2026-W18",
    dailyChestDate: "2026-05-01",
    dailyChestCount: 0,
    chestTiersEarnedDate: "2026-05-01",
  };
  const account: Account = { _syncedProfile: { chestTiersEarned: { cm1: ["gold"] }, dailyRewards: today } };
  // The sent tiers are empty and carry a later date. Once that date is dropped, the stored side is
  // the later one and keeps its gold tier.
  synchronise(account, { chestTiersEarned: {}, dailyRewards: someday, xpLedger: ledger.payload(device) });
  expect(account._syncedProfile).toMatchObject({ chestTiersEarned: { cm1: ["gold"] }, dailyRewards: today });
});

describe("the account's experience", () => {
  // An upload written by hand, with no events unless a test passes some. `gain` leaves the bonus
  // key out entirely when there is none.
  const upload = (more: object = {}) => ({ schema: 1, ownerId: playerId, baseXp: 0, epoch: "", events: [], ...more });
  const gain = (id: string, bonusKey?: string) => ({ id, delta: 20, ...(bonusKey && { bonusKey }) });

  it("recognises the bonuses that an old total already contains", () => {
    // The marker shows that the 300 points already include the bonus of 9 April. Of three events
    // worth 20 each, only `b` and `c` are added, which gives 340. All three are acknowledged, also
    // the one that adds nothing.
    const account: Account = { _syncedProfile: { xp: 300, dailyRewards: { lastDailyRewardDate: "2026-04-09" } } };
    const events = [gain("a", "daily-login:2026-04-09"), gain("b", "daily-login:2026-04-10"), gain("c")];
    expect(synchronise(account, { xpLedger: upload({ events }) })).toMatchObject({
      confirmedXp: 340,
      ackedIds: ["a", "b", "c"],
    });
    // The bonus in event `b` also moves the reward date forward, although the device sent no daily
    // rewards.
    expect(account._syncedProfile).toMatchObject({ xp: 340, dailyRewards: { lastDailyRewardDate: "2026-04-10" } });
  });

  it("never falls below the total of a device without a ledger, and does not count its bonus again", () => {
    const account: Account = {};
    synchronise(account, { xpLedger: upload({ baseXp: 100 }) });
    // This device sends a plain total. As 130 is more than 100, the account rises to it, and the
    // revision changes.
    synchronise(account, { xp: 130, dailyRewards: { _dailyObjAwarded: "2026-04-10" } });
    expect(account._syncedProfile).toMatchObject({ xp: 130, xpLedger: { revision: 2 } });
    // A lower total changes neither the experience nor the revision.
    synchronise(account, { xp: 90 });
    expect(account._syncedProfile).toMatchObject({ xp: 130, xpLedger: { revision: 2 } });
    // The marker sent with the 130 points says that this bonus is already in them, so the total
    // does not become 150.
    synchronise(account, { xpLedger: upload({ events: [gain("a", "daily-objectives:2026-04-10")] }) });
    expect(account._syncedProfile?.xp).toBe(130);
  });
});

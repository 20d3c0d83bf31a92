/*
 * Checks the rights inside a school, its score, and the search and ranking of many schools. The
 * cases build on `school`, whose record is varied by a second argument.
 */
import { expect, it } from "vitest";
import { AcademyGuildRules as rules } from "./guild-rules.ts";

/**
 * `change` is spread last, so it replaces whole fields such as `management` and does not merge
 * them. The master is listed with the plain role "member", and "queen" stands for an unknown role,
 * so the tests show how both are treated.
 */
const school = (id: string, change: object = {}) => ({
  ...{ id, name: `École ${id}`, ownerId: "master", createdAt: 5 },
  members: [
    { playerId: "master", role: "member" },
    { playerId: "officer", role: "officer" },
    { playerId: "other", role: "officer" },
    { playerId: "member", role: "queen" },
  ],
  management: { ...rules.createManagement(), discoverable: true },
  ...change,
});

it("lets only members of a higher rank exclude others", () => {
  const everybody = ["master", "officer", "other", "member", "stranger"];
  const excludable = (actor: string) => everybody.filter((target) => rules.canModerate(school("a"), actor, target));
  // One row per actor, in the order of `everybody`: officers cannot exclude each other, and nobody
  // can exclude the owner.
  expect(everybody.map(excludable)).toEqual([["officer", "other", "member"], ["member"], ["member"], [], []]);
  expect(everybody.map((id) => rules.permissions(school("a"), id).spendTreasury)).toEqual([
    true,
    true,
    true,
    false,
    false,
  ]);
  expect(everybody.map((id) => rules.permissions(school("a"), id).transfer)).toEqual([
    true,
    false,
    false,
    false,
    false,
  ]);
});

it("counts the common work of a school", () => {
  const done = { projects: { library: { level: 2, progress: 4 } }, raids: { bramble: { victories: 1, progress: 1 } } };
  // 180 for the project and the raid, plus 25 for each of the 12 + 3 orders, gives 555.
  expect(rules.score({ ...done, market: { completed: 12, repeatCompleted: 3 } })).toBe(555);
  // With 11 campaign orders the five renewable ones add nothing.
  expect(rules.score({ ...done, market: { completed: 11, repeatCompleted: 5 } })).toBe(180 + 11 * 25);
  expect(rules.score({ projects: { library: { level: 0, progress: 3 } }, raids: null, market: "?" })).toBe(0);
});

it("finds schools without accents and ranks them among all", () => {
  const market = { completed: 2 };
  const schools = [
    school("b"),
    school("c", { createdAt: 4 }),
    school("d", { name: "Le Cœur", market }),
    school("a"),
    school("e", { market, management: rules.createManagement() }),
    school("f", { management: { ...rules.createManagement(), discoverable: true, description: " à l’écart" } }),
  ];
  const found = (query: string, options = {}) =>
    rules.search(schools, query, options).entries.map(({ id, rank }) => `${rank} ${id}`);
  // The two orders of d put it first, then c leads as the oldest. Hidden e is left out despite its
  // score, and f is absent too: its description begins with a space.
  expect(found("")).toEqual(["1 d", "2 c", "3 a", "4 b"]);
  // The rank is the place among all listed schools, so it does not restart at 1 for the hits.
  expect(found("ECOLE ")).toEqual(["2 c", "3 a", "4 b"]);
  expect(found("coeur")).toEqual(["1 d"]);
  // The x is the 49th character and no longer affects the search.
  expect(found(`coeur${" ".repeat(43)}x`)).toEqual(["1 d"]);
  // Pages count from 0, so four schools at three a page end on page 1, and page 7 falls back to
  // it.
  expect(rules.ranking(schools, { page: 7, pageSize: 3 })).toMatchObject({
    page: 1,
    pages: 2,
    total: 4,
    entries: [{ id: "b" }],
  });
  expect(rules.search(schools, "zzz", { page: 7 })).toMatchObject({ page: 0, pages: 0, entries: [] });
  expect(JSON.stringify(rules.ranking(schools))).not.toMatch(/master|officer/);
});

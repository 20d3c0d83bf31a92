/*
 * Tests the limit on name checks with an adjustable clock, and the comparison of names that look
 * alike.
 */
import { expect, test } from "vitest";
import type { ServerContext } from "../server-context.ts";
import { createServerTables } from "../server-state.ts";
import { isCheckPseudoRateLimited, isPseudoAvailableForPlayer } from "./player-names.ts";

test("limits name checks to sixty a minute for each address", () => {
  let time = 1;
  const server = { ...createServerTables(), now: () => time } as ServerContext;
  const ask = () => isCheckPseudoRateLimited(server, "1.2.3.4");
  // Sixty pass, the 61st and 62nd are refused.
  expect(Array.from({ length: 62 }, ask).filter(Boolean)).toHaveLength(2);
  time += 60_001;
  expect(ask()).toBe(false);
});

test("a name that looks like a taken one is taken too", () => {
  const taken = new Map([["lea", { playerName: "Léna 77" }]]);
  const isFree = (name: string) => isPseudoAvailableForPlayer(name, "tom", taken);
  // Differ in case, spacing, accent encoding, invisible characters, script or letter width.
  const same = ["LÉNA  77", "Le\u0301na 77", "Léna\u200b 77", "Léna 77\u3164", "Lénа 77", "ＬÉΝＡ 77", "Léna\u280077"];
  expect(same.filter(isFree)).toEqual([]);
  // Accents and the presence of a space still distinguish names.
  expect(["Lena 77", "Léna77", "Нина", "李娜"].filter((name) => !isFree(name))).toEqual([]);
});

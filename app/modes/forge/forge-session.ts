// The state of the open forge, and its data in the player's record.

import { runtimeMessage } from "../../core/language/runtime-texts.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { type ForgeAction, type ForgeApplyResult, type ForgeStats, stats } from "../../rules/forge/actions.ts";
import { type ForgeEconomy, normalize } from "../../rules/forge/economy.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import type { KeptSession, SeriesEnd } from "../session/kept-exercises/kept-game.ts";

/**
 * The type of the tabs is derived from this list, so a tab added here is known to `ForgeTab` at
 * once.
 */
export const FORGE_TABS = ["workshop", "recipes", "equipment", "upgrades", "expeditions"] as const;
export type ForgeTab = (typeof FORGE_TABS)[number];

/**
 * Fills the open places in the shared types: `KeptGame`, `KeptSession` and `SeriesEnd` all take
 * this one bundle.
 */
export interface ForgeTypes {
  state: ForgeEconomy;
  run: ForgeRun;
  action: ForgeAction;
  outcome: ForgeApplyResult;
}

export interface ForgeSession extends KeptSession<ForgeTypes> {
  tab: ForgeTab;
  /**
   * Null until a series has been paid out, and again after the player leaves the results.
   */
  result: SeriesEnd<ForgeTypes> | null;
}

/**
 * Without an argument it reads the current record. Code that already holds data passes it in, and
 * gets the economy of exactly that data.
 */
export const forgeEconomy = ({ profile }: Readonly<SavedData> = viewData()): ForgeEconomy =>
  normalize(profile.forge, profile.playerId);

export const forgeStats = (economy: ForgeEconomy): ForgeStats => stats(economy);

/** The rules return French texts that already contain their values. */
export const forgeText = (text: string): string => runtimeMessage(text);

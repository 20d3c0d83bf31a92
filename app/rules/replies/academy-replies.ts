/*
 * Derives the reply types of the academy's POST routes from one list of action names, so a name
 * added there gets its route and `SchoolReply` at once; the GET routes are written out by hand.
 */
import type { DirectoryPage } from "../academy/school/guild-directory.ts";
import type { SchoolReply } from "../academy/school/school-view.ts";

/** The actions of a school's members and visitors. */
export const SCHOOL_ACTIONS = [
  "create",
  "join",
  "leave",
  "challenge",
  "raid-challenge",
  "answer",
  "market-deposit",
  "market-fulfill",
  "market-upgrade",
  "market-buy",
  "market-equip",
  "guild-settings",
  "guild-role",
  "guild-transfer",
  "guild-kick",
  "join-public",
  "guild-review",
  "guild-cancel",
  "quest-contribute",
  "quest-vote",
  "quest-resolve",
] as const;

/**
 * Needs the list's `as const`; without it this would be plain `string`.
 */
export type AcademyActionName = (typeof SCHOOL_ACTIONS)[number];

/**
 * Renames each key, so "join" becomes "POST /api/academy/join".
 */
type ActionReplies = { [Action in AcademyActionName as `POST /api/academy/${Action}`]: SchoolReply };

export interface AcademyReplies extends ActionReplies {
  "GET /api/academy/mine": SchoolReply;
  "GET /api/academy/search": DirectoryPage;
  "GET /api/academy/leaderboards": DirectoryPage;
  /** Everything that the academy's schools have stored about the player. */
  "GET /api/academy/export": Record<string, unknown>;
}

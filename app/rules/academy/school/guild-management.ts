/*
 * Reads a school's settings and decides what its members may do. `settings` accepts the stored
 * block only if it is valid as a whole and otherwise gives the defaults. Rights start at `role`,
 * which finds a player's rank from the member list and the owner id; `permissions` and
 * `canModerate` both build on it. The functions that take a school only read it.
 */
import { isPrintable } from "../player-ids.ts";
import { frozenOnFirstUse } from "../rule-module.ts";
import { hasExactly, partOf } from "../values.ts";
import { type GuildIdentity, identity, validIdentity } from "./guild-identity.ts";

/** Settings of a school: its presentation and its rules for joining. */
export interface GuildManagement {
  format: 1;
  /** Whether the public directory lists the school. */
  discoverable: boolean;
  recruitment: "open" | "approval";
  description: string;
  /**
   * Missing while the school has no crest of its own.
   */
  identity?: GuildIdentity;
}

export type GuildRoleId = "master" | "officer" | "member";

interface GuildRole {
  readonly id: GuildRoleId;
  readonly name: string;
  readonly description: string;
}

/** Maximum lengths of members' texts, in characters. */
export const MAX_SCHOOL_NAME = 48;
export const MAX_DESCRIPTION = 180;
export const MAX_ALIAS = 24;

export const guildRoles = frozenOnFirstUse((): readonly GuildRole[] => [
  {
    id: "master",
    name: "Maître de guilde",
    description: "Gère la guilde, ses officiers et la transmission du rôle de maître.",
  },
  {
    id: "officer",
    name: "Officier",
    description: "Accueille les candidats, encadre les membres et finance les projets communs.",
  },
  { id: "member", name: "Membre", description: "Participe aux commandes et aux projets de la guilde." },
]);

/**
 * The empty string passes, so a caller that needs a text must check for it, as the directory does
 * for names. Blanks at either end make a text invalid; they are not trimmed here.
 */
export const isCleanText = (value: unknown, most: number): value is string =>
  typeof value === "string" && value.length <= most && value === value.trim() && isPrintable(value);

export const createManagement = (): GuildManagement => ({
  format: 1,
  discoverable: false,
  recruitment: "open",
  description: "",
});

export function validManagement(value: unknown): value is GuildManagement {
  const names = ["format", "discoverable", "recruitment", "description"];
  // The crest is optional but the list of fields is exact, so its name joins the list only when
  // there is one.
  const crest = partOf(value, "identity");
  return (
    hasExactly(value, crest === undefined ? names : [...names, "identity"]) &&
    value.format === 1 &&
    typeof value.discoverable === "boolean" &&
    (value.recruitment === "open" || value.recruitment === "approval") &&
    isCleanText(value.description, MAX_DESCRIPTION) &&
    (crest === undefined || validIdentity(crest))
  );
}

/**
 * All or nothing: one bad field, such as a description of 181 characters, resets the other
 * settings too and takes the school out of the directory.
 */
export function normalizeManagement(value: unknown): GuildManagement {
  if (!validManagement(value)) return createManagement();
  const { format, discoverable, recruitment, description } = value;
  const settings = { format, discoverable, recruitment, description };
  // Without a crest the field is left out and not set to undefined, in keeping with the exact list
  // of fields in `validManagement`.
  return value.identity ? { ...settings, identity: identity(value.identity) } : settings;
}

export const settings = (school: unknown): GuildManagement => normalizeManagement(partOf(school, "management"));

const memberOf = (school: unknown, playerId: unknown): unknown => {
  const members = partOf(school, "members");
  return Array.isArray(members) ? members.find((member) => partOf(member, "playerId") === playerId) : undefined;
};

/** Null for a player outside the school. The owner is always master, whatever `role` the member record has. */
export function role(school: unknown, playerId: unknown): GuildRoleId | null {
  // Membership comes first: an owner who is missing from the member list has no role.
  const member = memberOf(school, playerId);
  if (!member) return null;
  if (partOf(school, "ownerId") === playerId) return "master";
  // Any stored role other than "officer" counts as member, even "master". Mastership comes from
  // `ownerId` alone.
  return partOf(member, "role") === "officer" ? "officer" : "member";
}

/**
 * A player outside the school has the rank null and gets false for every right.
 */
export function permissions(school: unknown, playerId: unknown) {
  const rank = role(school, playerId);
  const leads = rank === "master";
  const helps = leads || rank === "officer";
  return {
    manageSettings: leads,
    manageRoles: leads,
    transfer: leads,
    moderateMembers: helps,
    reviewApplications: helps,
    spendTreasury: helps,
  };
}

/** Whether `actorId` may exclude `targetId`. */
export function canModerate(school: unknown, actorId: unknown, targetId: unknown): boolean {
  const [actor, target] = [role(school, actorId), role(school, targetId)];
  // Nobody can exclude themselves, so the master cannot leave the school without one by this way.
  if (!target || actorId === targetId) return false;
  // The master may exclude officers and members, an officer only plain members. An officer's
  // attempt on the master or on another officer gives false.
  return actor === "master" || (actor === "officer" && target === "member");
}

// Checks the names that select models. They come from stored records, from the server and from other players.
import { isCount, isStorageRecord, listOf } from "../../core/record/record-shapes.ts";
import { KINDS, reward } from "../../rules/academy/classroom/rewards.ts";
import type { SpecialtyId } from "../../rules/academy/resources.ts";
import { emblems, type GuildIdentity, guildColors } from "../../rules/academy/school/guild-identity.ts";
import { recipeIds } from "../../rules/academy/school/market-record.ts";
import { type Counts, idsOf, mapOf, partOf } from "../../rules/academy/values.ts";
import { type ApprenticeStyle, apprenticeStyles } from "./apprentice-styles.ts";
import { PALETTES, specialtyOf } from "./palettes.ts";

/** The rewards that the player wears or shows; "" where there is none. */
export type Cosmetics = Record<(typeof KINDS)[number], string>;

export interface Monument {
  id: string;
  questId: string;
  choice: string;
}

export type Appearance = ApprenticeStyle & { readonly specialty: SpecialtyId; readonly specialtyAccent: number };

const QUEST_CHOICES = { exhibition: ["garden", "stars"], observatory: ["precision", "wonder"] };

export function cosmeticSettings(value: unknown): Cosmetics {
  const equipped = KINDS.map((kind) => {
    const item = reward(partOf(value, kind));
    return [kind, item?.kind === kind ? item.id : ""];
  });
  return Object.fromEntries(equipped);
}

export function guildIdentitySettings(value: unknown): GuildIdentity {
  const known = (ids: readonly string[], name: string) => ids.find((id) => id === partOf(value, name)) ?? ids[0]!;
  return { emblem: known(idsOf(emblems()), "emblem"), color: known(idsOf(guildColors()), "color") };
}

export interface MarketLook {
  /** From 0 to 3. */
  level: number;
  /** From 0 to 2. */
  monumentLevel: number;
  /** Visible quantity by recipe, from 0 to 3. */
  stock: Counts;
}

const MOST = 1_000_000_000_000;

export function marketSettings(value: unknown): MarketLook {
  const count = (number: unknown, most: number) => (isCount(number, most) ? number : 0);
  return {
    level: count(partOf(value, "level"), 3),
    monumentLevel: count(partOf(value, "monumentLevel"), 2),
    stock: mapOf(recipeIds(), (id) => Math.min(3, count(partOf(partOf(value, "stock"), id), MOST))),
  };
}

/**
 * The monuments of finished quests. A monument counts only when the quest, its chosen proposal and the list of
 * monuments agree.
 */
export function grandQuestSettings(value: unknown): Monument[] {
  const [quests, monuments] = [listOf(partOf(value, "quests")), listOf(partOf(value, "monuments"))];
  return Object.entries(QUEST_CHOICES).flatMap(([questId, choices]) => {
    const quest = quests.find((entry) => partOf(entry, "id") === questId && partOf(entry, "complete") === true);
    const choice = choices.find((id) => id === partOf(partOf(quest, "selectedChoice"), "id"));
    const monument = { id: `${questId}-${choice}`, questId, choice: choice ?? "" };
    const isEarned = (entry: unknown) =>
      isStorageRecord(entry) && Object.entries(monument).every(([name, part]) => entry[name] === part);
    return choice && monuments.some(isEarned) ? [monument] : [];
  });
}

/** The styles repeat, so every index has an appearance. */
export function appearanceFor(index: unknown, specialty?: unknown): Appearance {
  const styles = apprenticeStyles();
  const style = styles[Math.max(0, Math.floor(Number(index) || 0)) % styles.length]!;
  const id = specialtyOf(specialty);
  return Object.freeze({ ...style, specialty: id, specialtyAccent: PALETTES[id].accent });
}

/** The apprentices in the room, without those on an expedition. `index` keeps the appearance of each one. */
export function apprenticeRoster(count: unknown, team: unknown): { id: string; index: number }[] {
  const away = listOf(team);
  return apprenticeStyles()
    .slice(0, isCount(count) ? count : 0)
    .map(({ id }, index) => ({ id, index }))
    .filter(({ id }) => !away.includes(id));
}

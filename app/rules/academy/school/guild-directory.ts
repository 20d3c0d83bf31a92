// The public directory of schools. It contains no data about pupils.
import { isCount } from "../../../core/record/record-shapes.ts";
import { partOf, sum } from "../values.ts";
import type { GuildIdentity } from "./guild-identity.ts";
import { type GuildManagement, isCleanText, MAX_DESCRIPTION, settings } from "./guild-management.ts";

/**
 * What a visitor may see of a school. Members appear only as a number, and `rank` is present only
 * if the caller supplied a positive one, as `search` does.
 */
export interface PublicGuildView {
  id: string;
  name: string;
  description: string;
  membersCount: number;
  maxMembers: number;
  recruitment: GuildManagement["recruitment"];
  score: number;
  reputation: number;
  identity?: GuildIdentity;
  rank?: number;
}

export interface DirectoryPage {
  entries: PublicGuildView[];
  /**
   * All matches, not just those on this page.
   */
  total: number;
  /** Counts from 0. */
  page: number;
  pageSize: number;
  /**
   * 0 when nothing matches; `page` is then 0 as well.
   */
  pages: number;
}

interface DirectoryOptions {
  page?: number;
  pageSize?: number;
  maxMembers?: number;
}

/** Contributions for level 1 of each building; every further level needs this number more than the one before. */
export const PROJECT_GOALS = Object.freeze({ library: 3, garden: 5, observatory: 7 });
/** Contributions for one victory over each guardian. */
export const RAID_GOALS = Object.freeze({ bramble: 4, prism: 6, astral: 8 });
/**
 * A longer query is cut to this length, not refused.
 */
export const MAX_QUERY = 48;
export const MAX_PAGE_SIZE = 20;
const MAX_NAME = 48;

/**
 * Replaces a value outside the range by `otherwise` and does not move it to the nearest limit: a
 * `maxMembers` of 2000 becomes 30 in `publicView`, not 1000.
 */
const countOr = (value: unknown, most: number, otherwise: number, least = 0) =>
  isCount(value, most) && value >= least ? value : otherwise;

/** Counts the work of all members, also of those who have left the school. */
export function scoreDetails(school: unknown) {
  // Walks through the ids in `goals`, not through the entries of the school, so an unknown project
  // or guardian in the data adds nothing to the score.
  const contributions = (
    part: string,
    goals: Readonly<Record<string, number>>,
    count: (entry: unknown, goal: number) => number,
  ) => sum(Object.entries(goals).map(([id, goal]) => count(partOf(partOf(school, part), id), goal)));

  const projectContributions = contributions("projects", PROJECT_GOALS, (project, goal) => {
    const [level, progress] = [partOf(project, "level"), partOf(project, "progress")];
    // Progress has to stay below the cost of the next level, which is the goal times the level
    // plus one. If either number is out of range, the whole project counts as 0.
    if (!isCount(level, 3) || !isCount(progress, goal * (level + 1) - 1)) return 0;
    // Adds up the completed levels. A garden at level 2 with progress 4 took 5 + 10 for its
    // levels, so it gives 5 * 2 * 3 / 2 + 4 = 19.
    return (goal * level * (level + 1)) / 2 + progress;
  });
  const guardianContributions = contributions("raids", RAID_GOALS, (raid, goal) => {
    const [victories, progress] = [partOf(raid, "victories"), partOf(raid, "progress")];
    // Three victories over the bramble and progress 2 give 3 * 4 + 2 = 14.
    return isCount(victories, 999_999) && isCount(progress, goal - 1) ? victories * goal + progress : 0;
  });
  const market = partOf(school, "market");
  const campaign = countOr(partOf(market, "completed"), 12, 0);
  // Repeated sales count only once the campaign stands at 12: with 5 repeats the result is 17,
  // while a campaign at 11 gives 11 whatever the repeats say.
  const sales = campaign + (campaign === 12 ? countOr(partOf(market, "repeatCompleted"), 1_000_000, 0) : 0);
  // 33 contributions and 17 sales make 330 + 425 = 755.
  const score = (projectContributions + guardianContributions) * 10 + sales * 25;
  return { score, projectContributions, guardianContributions, sales };
}

export const score = (school: unknown): number => scoreDetails(school).score;

/** Null for a school that is not listed in the directory. */
export function publicView(
  school: unknown,
  { maxMembers, rank }: { maxMembers?: number; rank?: number } = {},
): PublicGuildView | null {
  // Settings that are invalid come back as the defaults, which are not discoverable, so such a
  // school drops out of the directory.
  const { discoverable, description, recruitment, identity } = settings(school);
  const [id, name, members] = ["id", "name", "members"].map((field) => partOf(school, field));
  const isListed =
    discoverable && typeof id === "string" && /^[\w:-]{1,160}$/.test(id) && isCleanText(name, MAX_NAME) && name !== "";
  // A school without members, or with more than 1000, is left out too.
  if (!isListed || !Array.isArray(members) || members.length < 1 || members.length > 1000) return null;
  return {
    id,
    name,
    description,
    membersCount: members.length,
    maxMembers: countOr(maxMembers, 1000, 30, 1),
    recruitment,
    score: score(school),
    reputation: countOr(partOf(partOf(school, "market"), "reputation"), 1_000_000_000_000, 0),
    ...(identity && { identity }),
    ...(isCount(rank) && rank > 0 && { rank }),
  };
}

/** Removes accents, case and ligatures, so that "ecole" finds "École" and "coeur" finds "Cœur". */
const fold = (text: unknown, most: number): string =>
  typeof text === "string"
    ? text
        .slice(0, most)
        .normalize("NFKD")
        .replace(/[\u0300-\u036f]/g, "")
        .replace(/œ/gi, "oe")
        .replace(/æ/gi, "ae")
        .toLowerCase()
        .trim()
    : "";

/**
 * The form in which `search` compares texts. A query of blanks becomes the empty string and then
 * matches every listed school.
 */
export const queryKey = (query: unknown): string => fold(query, MAX_QUERY);

/**
 * Sorts by score, then by earlier creation, then by id, so the order does not depend on the order
 * of the input. A school without a numeric `createdAt` counts as created at 0 and goes first among
 * equals. Ranks are consecutive, even for equal scores.
 */
function ranked(schools: unknown, maxMembers?: number): PublicGuildView[] {
  const listed = (Array.isArray(schools) ? schools : []).flatMap((school) => {
    const card = publicView(school, { maxMembers });
    const createdAt = partOf(school, "createdAt");
    return card ? [{ card, createdAt: typeof createdAt === "number" ? createdAt : 0 }] : [];
  });
  return listed
    .sort((a, b) => b.card.score - a.card.score || a.createdAt - b.createdAt || (a.card.id < b.card.id ? -1 : 1))
    .map(({ card }, position) => ({ ...card, rank: position + 1 }));
}

/** One page of the schools whose name or description contains the query. `rank` is the position among all schools. */
export function search(schools: unknown, query: unknown = "", options: DirectoryOptions = {}): DirectoryPage {
  // Filtering comes after ranking, so that a result keeps its place in the full list. Names and
  // descriptions are folded like the query; otherwise accents would prevent matches.
  const key = queryKey(query);
  const found = ranked(schools, options.maxMembers).filter(({ name, description }) =>
    [fold(name, MAX_NAME), fold(description, MAX_DESCRIPTION)].some((text) => text.includes(key)),
  );
  const pageSize = countOr(options.pageSize, MAX_PAGE_SIZE, MAX_PAGE_SIZE, 1);
  const pages = Math.ceil(found.length / pageSize);
  // A page beyond the end becomes the last one. With 45 matches and 20 per page there are 3 pages,
  // and a request for page 9 gives page 2 with 5 entries. The inner maximum prevents -1 when
  // nothing matches.
  const page = Math.min(countOr(options.page, 1_000_000, 0), Math.max(pages - 1, 0));
  return { entries: found.slice(page * pageSize, (page + 1) * pageSize), total: found.length, page, pageSize, pages };
}

/**
 * The empty query matches everything, so this pages through all listed schools.
 */
export const ranking = (schools: unknown, options: DirectoryOptions = {}): DirectoryPage =>
  search(schools, "", options);

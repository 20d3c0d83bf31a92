// The type of every reply of the room server to the page, under the line of its route, such as "POST /api/coop/leave".
// The server's routes and the page's requests both take their types from here.
import type { AcademyReplies } from "./academy-replies.ts";
import type { AccountReplies } from "./account-replies.ts";
import type { ClassReplies } from "./class-replies.ts";
import type { CompetitionReplies } from "./competition-replies.ts";
import type { ConquestReplies } from "./conquest-replies.ts";
import type { LiveReplies } from "./live-replies.ts";
import type { MusicReplies } from "./music-replies.ts";
import type { RankingReplies } from "./ranking-replies.ts";
import type { RoomReplies } from "./room-replies.ts";

export interface Replies
  extends AcademyReplies,
    AccountReplies,
    ClassReplies,
    CompetitionReplies,
    ConquestReplies,
    LiveReplies,
    MusicReplies,
    RankingReplies,
    RoomReplies {}

/** Method and path of a route. */
export type Line = keyof Replies;

/** The names of the parameters in a path, such as "code" in "/api/rooms/:code/join". */
export type NamesIn<Path extends string> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? [Name, ...NamesIn<Rest>]
  : Path extends `${string}:${infer Name}`
    ? [Name]
    : [];

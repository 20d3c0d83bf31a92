// Every reply that the page asks the room server for, under the name of its request.
import type { AccountReplies } from "./account-replies.ts";
import type { ClassReplies } from "./class-replies.ts";
import type { CompetitionReplies } from "./competition-replies.ts";
import type { ConquestReplies } from "./conquest-replies.ts";
import type { LiveReplies } from "./live-replies.ts";
import type { MusicReplies } from "./music-replies.ts";
import type { RankingReplies } from "./ranking-replies.ts";
import type { RoomReplies } from "./room-replies.ts";

interface Replies
  extends AccountReplies,
    ClassReplies,
    CompetitionReplies,
    ConquestReplies,
    LiveReplies,
    MusicReplies,
    RankingReplies,
    RoomReplies {}

/** A name of the list, or the fields themselves of a reply that the page does not read. Plain `object` says nothing. */
export type ReplyFields<Reply> = Reply extends keyof Replies ? Replies[Reply] : object extends Reply ? never : Reply;

// The fields that the page sends with each request, beside the player's id and token. Their names type the `body` of the
// route; its values are unchecked input. A request that is missing here declares its fields where it is sent.
import type { Line } from "./replies.ts";

/**
 * Shared by the submit routes of battle royale and permanent rooms, so a name added here counts
 * for both. `as const` keeps the names as literals; without it the elements would be plain
 * strings, and `SentField` of these routes would widen to `string`.
 */
const RESULT = ["playerName", "score", "accuracy", "deviceId"] as const;

/**
 * `satisfies` checks the keys against `Line` without widening the object: a key outside `Line`
 * does not compile, while `as const` keeps the field names as literals for `SentField`. The keys
 * are optional in the check, so a route may be left out. An empty list, as for `POST
 * /api/family/leave`, differs from a missing route: it states that there are no further fields.
 */
export const SENT_FIELDS = {
  "POST /api/account/devices/revoke": ["deviceId"],
  "POST /api/account/pairing-code": ["scope", "revoke"],

  "POST /api/classes/create": ["className", "niveau"],
  "POST /api/classes/add-student": ["classId", "pairingCode"],
  "POST /api/classes/remove-student": ["classId", "playerId"],
  "POST /api/classes/delete": ["classId"],
  "POST /api/classes/reset-code-request": ["classId", "playerId"],

  "POST /api/homework/create": [
    "classId",
    "title",
    "operation",
    "niveau",
    "style",
    "minParties",
    "deadlineDays",
    "targetStudents",
  ],
  "POST /api/homework/submit": ["homeworkId", "gameId", "playedAgo", "playerName", "score", "correctes", "total"],
  "POST /api/homework/delete": ["homeworkId"],

  "POST /api/family/create": ["familyName", "parentLabel"],
  "POST /api/family/join": ["inviteCode", "parentLabel"],
  "POST /api/family/update-label": ["parentLabel"],
  "POST /api/family/add-child": ["pairingCode"],
  "POST /api/family/remove-child": ["childId"],
  "POST /api/family/leave": [],
  "POST /api/family/leave-as-child": ["familyId"],

  "POST /api/matchmaking/join": ["playerName", "level", "recoveryCode", "nationality", "deviceId", "capabilities"],
  "POST /api/rooms/:code/duel-abandon": ["mayReturn"],
  "POST /api/rooms/:code/duel-finish": ["deviceId", "score", "accuracy"],
  "POST /api/rooms/:code/duel-progress": ["score", "question", "total"],

  "POST /api/battle-royale/create": [
    "playerName",
    "level",
    "operation",
    "visibility",
    "deviceId",
    "supportsAuthenticatedStart",
  ],
  "POST /api/battle-royale/:id/join": ["playerName", "deviceId"],
  "POST /api/battle-royale/:id/start": [],
  "POST /api/battle-royale/:id/leave": [],
  "POST /api/battle-royale/:id/submit": RESULT,

  "POST /api/permanent-rooms/:level/join": ["playerName", "deviceId", "capabilities"],
  "POST /api/permanent-rooms/:level/leave": [],
  "POST /api/permanent-rooms/:level/submit": RESULT,

  "POST /api/coop/create": ["playerName", "niveau", "operation", "bossId", "deviceId", "clientVersion", "capabilities"],
  "POST /api/coop/join": ["code", "playerName", "deviceId", "capabilities"],
  "POST /api/coop/start": ["code"],
  "POST /api/coop/submit": ["code", "correct", "score", "responseTimeMs", "runId", "questionId"],
  "POST /api/coop/leave": ["code"],

  "POST /api/school-war/submit": ["playerName", "school", "classe", "score", "deviceId"],
  "POST /api/class-battle/create": ["class1Id", "class2Id"],
  "POST /api/class-battle/submit": ["battleId", "playerName", "classId", "score", "deviceId"],
  "POST /api/class-battle/delete": ["battleId"],
  "POST /api/class-battle/archive/save": ["entry"],
  "POST /api/class-battle/archive/delete": ["battleId"],
  "POST /api/tournament/create": ["classId", "operation", "style"],
  "POST /api/tournament/:id/submit": ["score", "accuracy"],
  "POST /api/tournament/:id/delete": [],

  "POST /api/solo-rankings/submit": ["deviceId", "playerName", "nationality", "school", "score", "level"],
  "POST /api/ascension/submit": [
    "deviceId",
    "playerName",
    "score",
    "accuracy",
    "maxLevelIdx",
    "maxLevelLabel",
    "concoursReussi",
  ],
  "POST /api/league/submit-xp": ["xpDelta", "playerName"],
} as const satisfies { readonly [Asked in Line]?: readonly string[] };

/**
 * Covers the routes listed above, which may be fewer than those of `Line`. Code that takes a
 * `SentLine` cannot be given a route without a list.
 */
export type SentLine = keyof typeof SENT_FIELDS;
/**
 * Indexing the tuple with `number` gives the union of its names, so `POST
 * /api/class-battle/create` yields `"class1Id" | "class2Id"`. An empty list yields `never`, and
 * then no field name fits.
 */
export type SentField<Asked extends SentLine> = (typeof SENT_FIELDS)[Asked][number];

/**
 * One of these names has a second use: `playerId` is also a listed field of the class routes
 * `remove-student` and `reset-code-request`. The other three occur in no list above.
 */
export type Asker = "playerId" | "teacherId" | "parentId" | "accountToken";

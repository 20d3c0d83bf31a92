/*
 * Lets a teacher set up, view and delete battles between two classes, and lets pupils see their
 * battles and send scores. The handlers check the sent fields and the identity behind them before
 * they touch the battles in `server.classBattleData`, and they return true once the request is
 * answered, also when it was refused. The week reset runs before a battle is added or a report is
 * built, so that reports do not show a week that is over. Routes for one battle of a teacher share
 * `withBattle`, while the scoring itself is left to `submitClassBattleScore`.
 */
import { randomUUID } from "node:crypto";
import type { Line } from "../../rules/replies/replies.ts";
import { provenFields, requireProof, sentFields } from "../accounts/proven-fields.ts";
import { pupilOf } from "../classes/class-members.ts";
import { sentPupilName } from "../classes/homework.ts";
import { dateNow } from "../date-now.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { logConnection } from "../operator/connection-log.ts";
import { getDayKey } from "../period-keys.ts";
import { bestAttempt } from "../rankings/best-scores.ts";
import { isPseudoAvailable, requireFairScore, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { sendJson } from "../request/send-json.ts";
import { type Exchange, markRankingsDirty, type ServerContext } from "../server-context.ts";
import { CLASS_BATTLE_MAX_ATTEMPTS, CLASS_BATTLE_QUESTIONS, MAX_CLASS_BATTLES_PER_TEACHER } from "../server-limits.ts";
import { growing } from "../state/growth-share.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import { weekProgramme } from "../week-keys.ts";
import type { ClassBattle } from "./class-battle-table.ts";
import {
  buildClassBattleReport,
  checkClassBattleWeekReset,
  nameOfClass,
  submitClassBattleScore,
} from "./class-battles.ts";
import { attemptsOn } from "./weekly-teams.ts";

const FIELDS_MISSING = "Champs requis manquants";
const NOT_FOUND = "Bataille introuvable";

/**
 * Goes through the battles of all teachers, as the table is keyed by battle id only.
 */
const battlesOf = ({ classBattleData }: ServerContext, teacherId: string): ReadonlyRow<ClassBattle>[] =>
  [...classBattleData.battles.values()].filter((battle) => battle.teacherId === teacherId);

/**
 * The order of the two classes does not matter, so callers need not know which one was named
 * first.
 */
const isBetween = ({ class1Id, class2Id }: ReadonlyRow<ClassBattle>, classId: string): boolean =>
  class1Id === classId || class2Id === classId;

/**
 * Creating the same battle twice gives the id of the first one, so a repeated request does no
 * harm. Both classes must belong to the teacher.
 */
function create(exchange: Exchange<"POST /api/class-battle/create">): true {
  const { server, reply, refuse } = exchange;
  const fields = sentFields(exchange, ["teacherId", "accountToken", "class1Id", "class2Id"], FIELDS_MISSING);
  if (!fields) return true;
  const { teacherId, class1Id, class2Id } = fields;
  if (class1Id === class2Id) return refuse(400, "Les deux classes doivent être différentes");
  if (!requireProof(exchange, teacherId)) return true;
  // `peek` may find nothing. The optional access below then yields undefined, which differs from
  // the teacher's id, so a missing class and another teacher's class are both refused with 404.
  const [class1, class2] = [class1Id, class2Id].map((id) => server.teacherClasses.peek(id));
  if (class1?.teacherId !== teacherId) return refuse(404, "Classe 1 introuvable");
  if (class2?.teacherId !== teacherId) return refuse(404, "Classe 2 introuvable");
  const own = battlesOf(server, teacherId);
  // The two ids are known to differ, so matching both means that they fill both places: a battle
  // A–B is also found when B–A is requested.
  const existing = own.find((battle) => isBetween(battle, class1Id) && isBetween(battle, class2Id));
  if (existing) return reply({ battleId: existing.id, existing: true });
  // Checked after the search for an existing battle, so a teacher who has reached the limit still
  // gets the id of a battle already created.
  if (own.length >= MAX_CLASS_BATTLES_PER_TEACHER)
    return refuse(400, `Maximum ${MAX_CLASS_BATTLES_PER_TEACHER} batailles par enseignant`);

  checkClassBattleWeekReset(server);
  // Both classes get an empty score entry at once, under the same ids by which `listForPupil`
  // looks up a pupil's result.
  const battle: ClassBattle = {
    id: randomUUID(),
    teacherId,
    class1Id,
    class2Id,
    class1Name: class1.className,
    class2Name: class2.className,
    scores: new Map([class1Id, class2Id].map((id) => [id, { players: new Map(), weeklyTotal: 0 }])),
    history: [],
    createdAt: dateNow(server),
  };
  server.classBattleData.battles.set(battle.id, battle);
  // The reply does not wait for the disk, unlike in the routes of the battle archive.
  markRankingsDirty(server);
  const extra = `${battle.class1Name} vs ${battle.class2Name}`;
  logConnection(exchange, "class_battle_create", { playerId: teacherId, extra });
  return reply({ battleId: battle.id });
}

function list(exchange: Exchange<"GET /api/class-battle/list">): true {
  const { server, reply } = exchange;
  const fields = provenFields(exchange, ["teacherId", "accountToken"], "teacherId et accountToken requis");
  if (!fields) return true;
  checkClassBattleWeekReset(server);
  const battles = battlesOf(server, fields.teacherId).map((battle) =>
    buildClassBattleReport(server, battle, "teacher"),
  );
  return reply({ battles, ...weekProgramme(server.now()) });
}

/** Runs the route if the battle belongs to this teacher, otherwise answers with 404. */
const withBattle =
  <Asked extends Line>(route: (exchange: Exchange<Asked>, battle: ReadonlyRow<ClassBattle>) => true) =>
  (exchange: Exchange<Asked>): true => {
    const fields = provenFields(exchange as Exchange, ["teacherId", "accountToken", "battleId"], FIELDS_MISSING);
    if (!fields) return true;
    const battle = exchange.server.classBattleData.battles.peek(fields.battleId);
    // A missing battle has no teacher id to match, so it gets the same 404 as a battle of another
    // teacher. The route receives a battle whose owner is already checked.
    return battle?.teacherId === fields.teacherId ? route(exchange, battle) : exchange.refuse(404, NOT_FOUND);
  };

const report = withBattle<"GET /api/class-battle/report">(({ server, reply }, battle) => {
  checkClassBattleWeekReset(server);
  return reply({ report: buildClassBattleReport(server, battle, "teacher") });
});

/**
 * Deletes only the battle itself. Reports in the teacher's archive are left alone, and can still
 * be replaced there because their id is known.
 */
const remove = withBattle<"POST /api/class-battle/delete">(({ server, reply }, { id }) => {
  server.classBattleData.battles.delete(id);
  markRankingsDirty(server);
  return reply({});
});

function listForPupil(exchange: Exchange<"GET /api/class-battle/my-battles">): true {
  const { server, query, reply, refuse } = exchange;
  const playerId = sanitizeText(query.get("playerId"));
  if (!playerId) return refuse(400, "playerId requis");
  // The id in the query is only a claim until `requirePlayer` has accepted it.
  if (!exchange.requirePlayer(playerId)) return true;
  checkClassBattleWeekReset(server);
  const own = [...server.teacherClasses.values()].filter((entry) => pupilOf(entry, playerId));
  // The themes are taken out so that a pupil without a class gets the rest of the programme but
  // not them. The last reply adds them again.
  const { themes, ...programme } = weekProgramme(server.now());
  if (!own.length) return reply({ battles: [], ...programme });

  const day = getDayKey(server.now());
  const battles = [...server.classBattleData.battles.values()].flatMap((battle) => {
    // A pupil who is in both classes of a battle sees it once, for whichever class comes first in
    // `own`.
    const myClassId = own.find(({ id }) => isBetween(battle, id))?.id;
    // An empty array makes `flatMap` drop the battle.
    if (myClassId === undefined) return [];
    // Undefined until the pupil has a result in this battle, in which case the contribution below
    // is 0.
    const me = battle.scores.get(myClassId)?.players.get(playerId);
    // Attempts are counted per day. If the maximum were 3 and the pupil had played once today, 2
    // would be left.
    const dailyAttempts = attemptsOn(day, me);
    const report = buildClassBattleReport(server, battle, "pupil");
    return {
      ...report,
      myClassId,
      myClassName: nameOfClass(battle, myClassId),
      dailyAttempts,
      maxAttempts: CLASS_BATTLE_MAX_ATTEMPTS,
      attemptsLeft: CLASS_BATTLE_MAX_ATTEMPTS - dailyAttempts,
      myContribution: me?.bestScore ?? 0,
    };
  });
  return reply({ battles, ...programme, themes });
}

/**
 * The checks build on each other: the battle exists, the class takes part in it, the class still
 * exists, and the pupil belongs to it. Only then are the device and the score examined.
 */
function submit(exchange: Exchange<"POST /api/class-battle/submit">): true {
  const { server, request, response, body, refuse } = exchange;
  const fields = provenFields(exchange, ["playerId", "battleId", "classId"], FIELDS_MISSING);
  if (!fields) return true;
  const { playerId, battleId, classId } = fields;
  const battle = server.classBattleData.battles.peek(battleId);
  if (!battle) return refuse(404, NOT_FOUND);
  if (!isBetween(battle, classId)) return refuse(403, "Cette classe ne participe pas à la bataille");
  // A battle stores only the ids and names of its classes, so the class has to be looked up
  // separately and may be gone.
  const entry = server.teacherClasses.peek(classId);
  if (!entry) return refuse(404, "Classe introuvable");
  const pupil = pupilOf(entry, playerId);
  if (!pupil) return refuse(403, "Tu n'es pas inscrit dans cette classe");
  if (!requireOneDevice(exchange, playerId)) return true;
  const score = sanitizeNumber(body.score);
  // The highest score accepted follows from the number of questions in a battle.
  if (!requireFairScore(exchange, playerId, score, bestAttempt(CLASS_BATTLE_QUESTIONS))) return true;

  const sent = sentPupilName(body.playerName);
  // A name that is missing or not available to this player does not block the score. The name
  // known to the class is used instead.
  const playerName = sent && isPseudoAvailable(server, sent, playerId) ? sent : pupil.playerName;
  const result = submitClassBattleScore(server, battleId, playerId, playerName, classId, score);
  // The result is sent as it is, also when the score is rejected, so the page receives the details
  // from `submitClassBattleScore`.
  if (!result.ok) return sendJson(response, 400, result);
  // Reached only for accepted scores, so rejected ones are not counted as games.
  trackAnalytics(server, "game", getClientIp(request));
  return sendJson(response, 200, result);
}

export const classBattleRoutes = routes({
  "POST /api/class-battle/create": growing(create),
  "GET /api/class-battle/list": list,
  "GET /api/class-battle/report": report,
  "GET /api/class-battle/my-battles": listForPupil,
  "POST /api/class-battle/submit": submit,
  "POST /api/class-battle/delete": remove,
});

// The ranking of schools is public; the names of their players are not.

import { LEVELS } from "../../core/catalogue/tables.ts";
import { containsContact, isRude } from "../../rules/player-names.ts";
import { sentPupilName } from "../classes/homework.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { getDayKey } from "../period-keys.ts";
import { bestAttempt } from "../rankings/best-scores.ts";
import { requireFairScore, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { routes } from "../request/routes.ts";
import { sanitizeEnum, sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { sendJson } from "../request/send-json.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { SCHOOL_WAR_MAX_ATTEMPTS, SCHOOL_WAR_MIN_PLAYERS, SCHOOL_WAR_QUESTIONS } from "../server-limits.ts";
import type { SyncedProfile } from "../state/account-records.ts";
import { getDayOfWeek, SCHOOL_CATEGORIES, weekProgramme } from "../week-keys.ts";
import { getSchoolWarRankings, rankOf, submitSchoolWarScore, victoriesOf } from "./school-war.ts";
import { attemptsOn, scorersOf } from "./weekly-teams.ts";

const SHOWN_SCHOOLS = 50;
const SHOWN_WEEKS = 4;
const SHOWN_PLAYERS = 10;
/** The account cuts longer names as well. */
const MAX_SCHOOL = 200;

/**
 * Cuts before trimming, so that a cut right after a space leaves none at the end. Profiles and
 * submitted scores both pass through here, because the result is the key of the school: "
 * Jaurès\n" and "Jaurès" are one school, while "jaurès" is another, since case is kept.
 */
const schoolName = (value: unknown): string => sanitizeText(value).slice(0, MAX_SCHOOL).trim();

/** All pupils who enter the same school can read this name, so it is never the first name. */
function playingName(profile: SyncedProfile | undefined, sent: unknown): string {
  // The pseudonym of the profile comes first, then the sent name unless it equals the first name
  // in the profile, then "Joueur". Both names are cleaned in the same way before they are
  // compared. A pupil called "Prénom zoe" who sends just that plays as "Joueur".
  const name = sentPupilName(sent);
  return sentPupilName(profile?.onlinePseudo) || (name !== sentPupilName(profile?.studentName) && name) || "Joueur";
}

function showWar({ server, query, reply }: Exchange<"GET /api/school-war">): true {
  // Without a category in the query, schools of all categories are ranked together.
  const ranking = getSchoolWarRankings(server, sanitizeText(query.get("category"), "all"));
  const { week, today, themes } = weekProgramme(server.now());
  return reply({
    minPlayers: SCHOOL_WAR_MIN_PLAYERS,
    maxAttempts: SCHOOL_WAR_MAX_ATTEMPTS,
    questions: SCHOOL_WAR_QUESTIONS,
    categories: SCHOOL_CATEGORIES,
    week,
    today: { day: getDayOfWeek(server.now()), ...today },
    themes,
    schools: ranking.slice(0, SHOWN_SCHOOLS),
    totalSchools: ranking.length,
    history: server.schoolWarData.history.slice(-SHOWN_WEEKS),
  });
}

/**
 * Counts the accounts whose profile names the school, whether they have played or not. It walks
 * through all accounts, so it is called only for the reply to a school that is not ranked yet.
 */
function countMembers({ rankings }: ServerContext, school: string): number {
  let members = 0;
  for (const account of rankings.values()) if (schoolName(account?._syncedProfile?.school) === school) members++;
  return members;
}

/** The name for pupils of the same school; "" when the player has left the school war or has no profile on this server. */
function nameInSchool({ rankings }: ServerContext, playerId: string, name: string): string {
  const profile = rankings.peek(playerId)?._syncedProfile;
  return profile && profile.schoolWarConsent !== false ? name : "";
}

function showOwnSchool(exchange: Exchange<"GET /api/school-war/my-school">): true {
  const { server, response, query, reply, refuse } = exchange;
  // The answer depends on who asks, so shared caches must not keep it. Set before the first check,
  // the header also goes out with refusals.
  response.setHeader("Cache-Control", "private, no-store");
  const playerId = sanitizeText(query.get("playerId"));
  if (!playerId) return refuse(400, "playerId required");
  // There are three outcomes. With null the handler ends without a reply of its own, as for a
  // wrong token, which gets a 403. With false, as when no token is sent, the answer is a normal
  // reply that asks for authentication. With true it goes on.
  const isKnown = exchange.optionalPlayer(playerId);
  if (isKnown === null) return true;
  if (!isKnown) return reply({ registered: false, reason: "authentication_required" });
  // The school comes from the stored profile and not from the query, so players read only the
  // names of their own school.
  const name = schoolName(server.rankings.peek(playerId)?._syncedProfile?.school);
  if (!name) return reply({ registered: false, reason: "no_school" });

  const ranking = getSchoolWarRankings(server);
  const { week, scores } = server.schoolWarData;
  const team = scores.peek(name);
  const own = team?.players.get(playerId);
  // Part of both replies below, so pupils of a school that is still too small see their attempts
  // and victories too. Without a play this week the contribution is 0.
  const attempts = {
    dailyAttempts: attemptsOn(getDayKey(server.now()), own),
    maxAttempts: SCHOOL_WAR_MAX_ATTEMPTS,
    contribution: own?.bestScore ?? 0,
    victories: victoriesOf(server, name),
    wasBest: server.schoolWarData.champions.has(playerId),
    ownVictories: server.schoolWarData.victories.peek(playerId) ?? 0,
  };
  const school = ranking.find((entry) => entry.school === name);
  // Nobody has played for the school this week, or too few have scored for the ranking. Players
  // with 0 points do not count: with scores of 50.5, 70 and 0, the playerCount is 2.
  if (!team || !school)
    return reply({
      registered: false,
      reason: "not_enough_players",
      school: name,
      playerCount: team ? scorersOf(team).length : 0,
      totalMembers: countMembers(server, name),
      minPlayers: SCHOOL_WAR_MIN_PLAYERS,
      ...attempts,
    });
  // The rank is the place among schools of the same category, so the total next to it counts the
  // same list.
  const rivals = ranking.filter(({ category }) => category === school.category);
  return reply({
    registered: true,
    school,
    rank: rankOf(rivals, name),
    totalInCategory: rivals.length,
    myTopPlayers: scorersOf(team)
      .slice(0, SHOWN_PLAYERS)
      .map(([id, { playerName, bestScore }]) => ({ playerName: nameInSchool(server, id, playerName), bestScore })),
    week,
    ...attempts,
  });
}

function submit(exchange: Exchange<"POST /api/school-war/submit">): true {
  const { server, request, response, body, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  // Catches a missing or empty school. One of only spaces passes here and is refused as
  // "no_school" once it has been cleaned.
  if (!playerId || !body.school) return refuse(400, "Missing fields");
  // This check and the two guards after it answer the request themselves when they fail, so the
  // handler only has to stop.
  if (!exchange.requirePlayer(playerId)) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  const score = sanitizeNumber(body.score);
  // The last argument is the limit for the score: the best that one attempt with this number of
  // questions can reach.
  if (!requireFairScore(exchange, playerId, score, bestAttempt(SCHOOL_WAR_QUESTIONS))) return true;
  const profile = server.rankings.peek(playerId)?._syncedProfile;
  // Only an explicit false blocks the play. A player without a profile, or whose profile does not
  // say, is admitted.
  if (profile?.schoolWarConsent === false) return refuse(403, "consent_required");
  const school = schoolName(body.school);
  if (!school) return refuse(400, "no_school");
  // The name appears in the public ranking, so contact details and rude words have to be refused
  // before the score creates the school.
  if (containsContact(school))
    return refuse(
      400,
      "Ce nom d’école contient un numéro de téléphone, une adresse ou un lien. Corrige-le dans ton profil.",
    );
  if (isRude(school)) return refuse(400, "Ce nom d’école contient un mot inapproprié. Corrige-le dans ton profil.");

  const classe = sanitizeEnum(body.classe, LEVELS, "");
  const name = playingName(profile, body.playerName);
  const result = submitSchoolWarScore(server, playerId, name, school, classe, score);
  // Attempts beyond the daily limit end here, so only recorded ones are counted as games in the
  // analytics.
  if (!result.ok) return sendJson(response, 400, result);
  trackAnalytics(server, "game", getClientIp(request));
  return sendJson(response, 200, result);
}

export const schoolWarRoutes = routes({
  "GET /api/school-war": showWar,
  "GET /api/school-war/my-school": showOwnSchool,
  "POST /api/school-war/submit": submit,
});

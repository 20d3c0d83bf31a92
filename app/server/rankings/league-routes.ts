/*
 * Shows a player's weekly league and adds experience to it. Both handlers take the player id from
 * provenFields and stop when it yields none. Then they bring the player into a league of the
 * current week and answer with the view of it, so a newcomer sees a league at once.
 */
import { provenFields } from "../accounts/proven-fields.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, shownText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import { checkLeagueReset, ensurePlayerInLeague, getPlayerLeagueView, submitXpToLeague } from "./leagues.ts";

const MAX_NAME = 40;

/** The name of the account, otherwise the sent name if others may read it. */
const memberName = ({ server }: Exchange, playerId: string, sent: unknown): string =>
  server.rankings.peek(playerId)?.playerName || shownText(sent, "", MAX_NAME);

function replyWithLeague({ server, reply, refuse }: Exchange<"GET /api/league/me">, playerId: string): true {
  const league = getPlayerLeagueView(server, playerId);
  return league ? reply({ league }) : refuse(500, "Impossible de charger la ligue");
}

function show(exchange: Exchange<"GET /api/league/me">): true {
  const { server, query } = exchange;
  const playerId = provenFields(exchange, ["playerId"], "playerId requis")?.playerId;
  if (!playerId) return true;
  // ensurePlayerInLeague does not end an old week itself, so the reset has to run before it.
  checkLeagueReset(server);
  ensurePlayerInLeague(server, playerId, memberName(exchange, playerId, query.get("playerName")));
  return replyWithLeague(exchange, playerId);
}

function addExperience(exchange: Exchange<"POST /api/league/submit-xp">): true {
  const { server, body, reply } = exchange;
  const playerId = provenFields(exchange, ["playerId"], "playerId requis")?.playerId;
  if (!playerId) return true;
  const gain = sanitizeNumber(body.xpDelta);
  // A gain of zero or less stores nothing, and the answer then carries no league.
  if (gain <= 0) return reply({ noop: true });
  submitXpToLeague(server, playerId, gain, memberName(exchange, playerId, body.playerName));
  return replyWithLeague(exchange, playerId);
}

export const leagueRoutes = routes({
  "GET /api/league/me": show,
  "POST /api/league/submit-xp": addExperience,
});

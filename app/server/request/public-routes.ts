// Routes that need no account: parental consent, beta sign-up, clicks on the phone stores.
import type { IncomingMessage, ServerResponse } from "node:http";
import { SUPPORT_EMAIL } from "../../core/sharing/addresses.ts";
import { isAdminToken } from "../operator/admin-token.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { hashIpForLog, logConnection } from "../operator/connection-log.ts";
import { type JsonBody, markRankingsDirty, type RouteFamily, type ServerContext } from "../server-context.ts";
import { getClientIp } from "./client-address.ts";
import { readBody } from "./request-body.ts";
import { sanitizeText } from "./sanitize.ts";
import { refuse, sendJson } from "./send-json.ts";

const EMAIL = /^[^\s<>@]+@[^\s<>@]+\.[^\s<>@]+$/;
const MAX_EMAIL_LENGTH = 254;
const ROLES = ["parent", "enseignant", "eleve", "autre"];
/** Anybody may sign up, and the list lies in memory and in the state file. */
const MAX_BETA_SIGNUPS = 20_000;

type Reply = (server: ServerContext, request: IncomingMessage, response: ServerResponse, body: JsonBody) => true;

const requestConsent: Reply = (_server, _request, response) =>
  refuse(
    response,
    501,
    `L’envoi d’autorisation parentale par e-mail n’est pas configuré. Aucun e-mail n’a été envoyé. Contactez ${SUPPORT_EMAIL}.`,
    "parental_email_unavailable",
  );

/** No consent is ever stored, so no token is ever valid. */
const confirmConsent: Reply = (_server, _request, response, { token }) =>
  sanitizeText(token) ? refuse(response, 404, "Token invalide ou expire") : refuse(response, 400, "Token manquant");

const signUp: Reply = (server, request, response, body) => {
  const email = sanitizeText(body.email).toLowerCase();
  const role = sanitizeText(body.role);
  // The length first: the pattern takes seconds for a hundred thousand dots.
  if (email.length > MAX_EMAIL_LENGTH || !EMAIL.test(email)) return refuse(response, 400, "Email invalide");
  if (!ROLES.includes(role)) return refuse(response, 400, "Rôle invalide");
  if (body.consent !== true) return refuse(response, 400, "Consentement RGPD requis");
  if (server.betaSignups.some((signup) => signup.email === email))
    return sendJson(response, 200, { ok: true, message: "Déjà inscrit" });
  if (server.betaSignups.length >= MAX_BETA_SIGNUPS) return refuse(response, 503, "Les inscriptions sont complètes.");
  const date = new Date(server.now()).toISOString();
  server.betaSignups.push({
    email,
    name: sanitizeText(body.name).slice(0, 40),
    role,
    date,
    ipHash: hashIpForLog(server, getClientIp(request)),
    consent: true,
    consentDate: sanitizeText(body.consentDate, date).slice(0, 40),
  });
  markRankingsDirty(server);
  logConnection(server, "beta_signup", request, { extra: `${email} (${role})` });
  return sendJson(response, 200, { ok: true });
};

const trackDownload: Reply = (server, request, response, { platform }) => {
  if (platform === "ios" || platform === "android") {
    const type = `download_${platform}`;
    trackAnalytics(server, type, getClientIp(request));
    logConnection(server, type, request, { extra: "store_click" });
  }
  return sendJson(response, 200, { ok: true });
};

const POST_ROUTES = new Map<string, Reply>([
  ["/api/parental-consent/request", requestConsent],
  ["/api/parental-consent/confirm", confirmConsent],
  ["/api/beta-signup", signUp],
  ["/api/track-download", trackDownload],
]);

type Look = (server: ServerContext, request: IncomingMessage, response: ServerResponse, query: URLSearchParams) => true;

const consentStatus: Look = (_server, _request, response, query) =>
  query.get("childPlayerId")
    ? sendJson(response, 200, { ok: true, status: "none" })
    : refuse(response, 400, "childPlayerId requis");

const countSignups: Look = ({ betaSignups }, _request, response) =>
  sendJson(response, 200, { ok: true, count: betaSignups.length });

const listSignups: Look = (server, request, response, query) => {
  if (isAdminToken(query.get("token"))) return sendJson(response, 200, { ok: true, signups: server.betaSignups });
  logConnection(server, "admin_access_denied", request, { extra: "/api/admin/beta-list" });
  return refuse(response, 403, "Token invalide");
};

const GET_ROUTES = new Map<string, Look>([
  ["/api/parental-consent/status", consentStatus],
  ["/api/beta-count", countSignups],
  ["/api/admin/beta-list", listSignups],
]);

export const publicRoutes: RouteFamily = (server) => async (request, response, url) => {
  if (request.method === "GET") {
    const look = GET_ROUTES.get(url.pathname);
    return look ? look(server, request, response, url.searchParams) : false;
  }
  const reply = request.method === "POST" ? POST_ROUTES.get(url.pathname) : undefined;
  if (!reply) return false;
  const body = await readBody(server, request, response);
  return body ? reply(server, request, response, body) : true;
};

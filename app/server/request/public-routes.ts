// Routes without an account: parental consent, beta sign-up, clicks on links to the phone stores.

import { SUPPORT_EMAIL } from "../../core/sharing/addresses.ts";
import type { Done } from "../../rules/replies/done.ts";
import { requireOperator } from "../operator/admin-token.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { hashIpForLog, logConnection } from "../operator/connection-log.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import type { BetaSignup } from "./beta-signup-table.ts";
import { getClientIp } from "./client-address.ts";
import { unaskedRoutes } from "./routes.ts";
import { sanitizeText } from "./sanitize.ts";

const EMAIL = /^[^\s<>@]+@[^\s<>@]+\.[^\s<>@]+$/;
const MAX_EMAIL_LENGTH = 254;
const ROLES = ["parent", "enseignant", "eleve", "autre"];
/** Anybody can sign up, and the list is kept in memory and in the state file. */
const MAX_BETA_SIGNUPS = 20_000;

type Reply<Fields extends object = never> = (exchange: Exchange<Fields>) => true;

const requestConsent: Reply = ({ refuse }) =>
  refuse(
    501,
    `L’envoi d’autorisation parentale par e-mail n’est pas configuré. Aucun e-mail n’a été envoyé. Contactez ${SUPPORT_EMAIL}.`,
    "parental_email_unavailable",
  );

/** Consents are never stored, so no token is ever valid. */
const confirmConsent: Reply = ({ body, refuse }) =>
  sanitizeText(body.token) ? refuse(404, "Token invalide ou expire") : refuse(400, "Token manquant");

const signUp: Reply<{ message?: string }> = (exchange) => {
  const { server, request, body, reply, refuse } = exchange;
  const email = sanitizeText(body.email).toLowerCase();
  const role = sanitizeText(body.role);
  // The length is checked first, because the regular expression takes seconds for a hundred thousand dots.
  if (email.length > MAX_EMAIL_LENGTH || !EMAIL.test(email)) return refuse(400, "Email invalide");
  if (!ROLES.includes(role)) return refuse(400, "Rôle invalide");
  if (body.consent !== true) return refuse(400, "Consentement RGPD requis");
  if (server.betaSignups.has(email)) return reply({ message: "Déjà inscrit" });
  if (server.betaSignups.size >= MAX_BETA_SIGNUPS) return refuse(503, "Les inscriptions sont complètes.");
  const date = new Date(server.now()).toISOString();
  server.betaSignups.set(email, {
    email,
    name: sanitizeText(body.name).slice(0, 40),
    role,
    date,
    ipHash: hashIpForLog(server, getClientIp(request)),
    consent: true,
    consentDate: sanitizeText(body.consentDate, date).slice(0, 40),
  });
  markRankingsDirty(server);
  logConnection(exchange, "beta_signup", { extra: `${email} (${role})` });
  return reply({});
};

const trackDownload: Reply<Done> = (exchange) => {
  const { server, request, body, reply } = exchange;
  const { platform } = body;
  if (platform === "ios" || platform === "android") {
    const type = `download_${platform}`;
    trackAnalytics(server, type, getClientIp(request));
    logConnection(exchange, type, { extra: "store_click" });
  }
  return reply({});
};

const consentStatus: Reply<{ status: "none" }> = ({ query, reply, refuse }) =>
  query.get("childPlayerId") ? reply({ status: "none" }) : refuse(400, "childPlayerId requis");

const listSignups: Reply<{ signups: BetaSignup[] }> = (exchange) =>
  requireOperator(exchange) ? exchange.reply({ signups: [...exchange.server.betaSignups.values()] }) : true;

export const publicRoutes = unaskedRoutes({
  "POST /api/parental-consent/request": requestConsent,
  "POST /api/parental-consent/confirm": confirmConsent,
  "GET /api/parental-consent/status": consentStatus,
  "POST /api/beta-signup": signUp,
  "GET /api/beta-count": ({ server, reply }: Exchange<{ count: number }>) => reply({ count: server.betaSignups.size }),
  "GET /api/admin/beta-list": listSignups,
  "POST /api/track-download": trackDownload,
});

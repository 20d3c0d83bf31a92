// The banner that the operator shows to older versions of the page while a new one is rolled out.
import type { IncomingMessage, ServerResponse } from "node:http";
import { readBody } from "../request/request-body.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { refuse, sendJson } from "../request/send-json.ts";
import { type JsonBody, markRankingsDirty, type RouteFamily, type ServerContext } from "../server-context.ts";
import type { ReleaseNotice } from "../state/operation-records.ts";
import { isAdminToken } from "./admin-token.ts";
import { logConnection } from "./connection-log.ts";

export const getReleaseNotice = ({ releaseNotice }: ServerContext): ReleaseNotice => ({ ...releaseNotice });

/** Replaces the whole notice: what is not given becomes empty. */
export function setReleaseNotice(server: ServerContext, sent: JsonBody): void {
  const text = (field: keyof ReleaseNotice, maxLength: number) => sanitizeText(sent[field]).slice(0, maxLength);
  server.releaseNotice = {
    active: Boolean(sent.active),
    minVersion: text("minVersion", 32),
    title: text("title", 200),
    message: text("message", 1000),
    ctaUrl: text("ctaUrl", 300),
    ctaLabel: text("ctaLabel", 60),
    updatedAt: new Date(server.now()).toISOString(),
  };
  markRankingsDirty(server);
}

const ADMIN_PATH = "/api/admin/release-notice";

async function replaceNotice(server: ServerContext, request: IncomingMessage, response: ServerResponse): Promise<true> {
  const body = await readBody(server, request, response);
  if (!body) return true;
  if (!isAdminToken(body.token)) {
    logConnection(server, "admin_access_denied", request, { extra: ADMIN_PATH });
    return refuse(response, 403, "Token invalide");
  }
  setReleaseNotice(server, body);
  const notice = getReleaseNotice(server);
  const extra = `active=${notice.active} minVer=${notice.minVersion}`;
  logConnection(server, "admin_release_notice_set", request, { extra });
  return sendJson(response, 200, { ok: true, notice });
}

export const releaseNoticeRoutes: RouteFamily = (server) => async (request, response, url) => {
  if (request.method === "GET" && url.pathname === "/api/release-notice")
    return sendJson(response, 200, { ok: true, notice: getReleaseNotice(server) });
  return request.method === "POST" && url.pathname === ADMIN_PATH && replaceNotice(server, request, response);
};

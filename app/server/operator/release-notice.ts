// The notice that the operator shows on older versions of the page while a new one is being released.
import { routes, unaskedRoutes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { type Exchange, type JsonBody, markRankingsDirty, type ServerContext } from "../server-context.ts";
import { requireOperator } from "./admin-token.ts";
import { logConnection } from "./connection-log.ts";
import type { ReleaseNotice } from "./release-notice-table.ts";

/**
 * Returns a copy. All fields are plain values, so changing the result cannot change the stored
 * notice.
 */
const getReleaseNotice = ({ releaseNotice }: ServerContext): ReleaseNotice => ({ ...releaseNotice });

/** Replaces the whole notice: missing fields become empty. */
function setReleaseNotice(server: ServerContext, sent: JsonBody): void {
  // Cuts after cleaning, so the limit applies to the text that is stored.
  const text = (field: keyof ReleaseNotice, maxLength: number) => sanitizeText(sent[field]).slice(0, maxLength);
  // Writes into the existing object instead of replacing it. `satisfies` makes the compiler report
  // a field that is missing here after one is added to the table.
  Object.assign(server.releaseNotice, {
    active: Boolean(sent.active),
    minVersion: text("minVersion", 32),
    title: text("title", 200),
    message: text("message", 1000),
    ctaUrl: text("ctaUrl", 300),
    ctaLabel: text("ctaLabel", 60),
    updatedAt: new Date(server.now()).toISOString(),
  } satisfies ReleaseNotice);
  markRankingsDirty(server);
}

/**
 * Nothing is changed or logged if `requireOperator` refuses.
 */
function replaceNotice(exchange: Exchange<{ notice: ReleaseNotice }>): true {
  const { server, body, reply } = exchange;
  if (!requireOperator(exchange)) return true;
  setReleaseNotice(server, body);
  // Read back after the change, so that the log and the reply show the cleaned and shortened
  // texts, not those that were sent.
  const notice = getReleaseNotice(server);
  const extra = `active=${notice.active} minVer=${notice.minVersion}`;
  logConnection(exchange, "admin_release_notice_set", { extra });
  return reply({ notice });
}

/**
 * Needs no operator check, unlike the change of the notice.
 */
export const releaseNoticeRoutes = routes({
  "GET /api/release-notice": ({ server, reply }) => reply({ notice: getReleaseNotice(server) }),
});

export const releaseNoticeEditing = unaskedRoutes({ "POST /api/admin/release-notice": replaceNotice });

import { createHash, randomBytes } from "node:crypto";
import type { Exchange } from "../server-context.ts";
import { safeTokenCompare } from "../state/server-secret.ts";
import { logConnection } from "./connection-log.ts";

let token: string | undefined;

/** Created once per process. Without `ADMIN_TOKEN` it is random and unknown, so the operator's page stays closed. */
const getAdminDashboardToken = (): string => {
  token ??= process.env.ADMIN_TOKEN || randomBytes(24).toString("hex");
  return token;
};

/** Only called for public servers: a family that plays at home needs no administration. */
export function warnWithoutAdminToken(): void {
  if (process.env.ADMIN_TOKEN) return;
  const fingerprint = createHash("sha256").update(getAdminDashboardToken()).digest("hex").slice(0, 8);
  for (const line of [
    "ADMIN_TOKEN non défini dans l'environnement.",
    `Token temporaire généré (fingerprint: ${fingerprint}).`,
    "Ce token change à chaque redémarrage ET n'est PAS loggué en clair.",
    "OU définissez Environment=ADMIN_TOKEN=... dans le service systemd.",
  ])
    console.warn(`[Tallyfox] ⚠️  ${line}`);
}

const isAdminToken = (presented: unknown): boolean =>
  typeof presented === "string" && safeTokenCompare(presented, getAdminDashboardToken());

const bearerToken = ({ request }: Exchange): string => (request.headers.authorization ?? "").replace(/^Bearer\s*/i, "");

/** Accepts the token in the header, in the query or in the body. */
export const isOperator = (exchange: Exchange): boolean =>
  [bearerToken(exchange), exchange.query.get("token"), exchange.body.token].some(isAdminToken);

/** False when a refusal was sent. */
export function requireOperator(exchange: Exchange): boolean {
  if (isOperator(exchange)) return true;
  logConnection(exchange, "admin_access_denied", { extra: exchange.path });
  return !exchange.refuse(403, "Token invalide");
}

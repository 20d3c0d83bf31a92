import { createHash, randomBytes } from "node:crypto";
import { safeTokenCompare } from "../state/server-secret.ts";

let token: string | undefined;

/** One a process. Without `ADMIN_TOKEN` nobody knows it, and the administration stays closed. */
export function getAdminDashboardToken(): string {
  if (token) return token;
  token = process.env.ADMIN_TOKEN;
  if (token) return token;
  token = randomBytes(24).toString("hex");
  const fingerprint = createHash("sha256").update(token).digest("hex").slice(0, 8);
  for (const line of [
    "ADMIN_TOKEN non défini dans l'environnement.",
    `Token temporaire généré (fingerprint: ${fingerprint}).`,
    "Ce token change à chaque redémarrage ET n'est PAS loggué en clair.",
    "OU définissez Environment=ADMIN_TOKEN=... dans le service systemd.",
  ])
    console.warn(`[Tallyfox] ⚠️  ${line}`);
  return token;
}

export const isAdminToken = (presented: unknown): boolean =>
  typeof presented === "string" && safeTokenCompare(presented, getAdminDashboardToken());

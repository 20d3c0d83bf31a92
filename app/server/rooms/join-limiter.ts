// Limits the wrong room codes from one network, so that codes cannot be found by trying. The limit is high enough for the
// typing errors of a whole school.
import { getClientIp, networkKey } from "../request/client-address.ts";
import { hasRoomCode } from "../request/known-senders.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { sendJson } from "../request/send-json.ts";
import type { Exchange } from "../server-context.ts";

const MAX_FAILURES = 30;
const WINDOW_MS = 60_000;
const MAX_ADDRESSES = 5000;

/** Returns false after a refusal. The right code always passes, however many wrong codes came from the same network. */
export function allowClassroomJoin(exchange: Exchange): boolean {
  const { server, request, response } = exchange;
  if (hasRoomCode(exchange)) return true;
  const { count, until } = server.classroomJoinFailures.get(networkKey(getClientIp(request))) ?? { count: 0, until: 0 };
  const leftMs = until - server.now();
  if (leftMs <= 0 || count < MAX_FAILURES) return true;
  logSuspiciousActivity("room_codes", request, { count });
  const retryAfterSeconds = Math.max(1, Math.ceil(leftMs / 1000));
  response.setHeader("Retry-After", String(retryAfterSeconds));
  return !sendJson(response, 429, {
    ok: false,
    error: "Trop de codes de salle incorrects. Patientez avant de réessayer.",
    retryAfterSeconds,
  });
}

export function failedClassroomJoin({ server, request }: Exchange): void {
  const { classroomJoinFailures: failures } = server;
  const now = server.now();
  for (const [address, { until }] of failures) if (until <= now) failures.delete(address);
  const address = networkKey(getClientIp(request));
  const entry = failures.get(address);
  if (entry) entry.count++;
  else if (failures.size < MAX_ADDRESSES) failures.set(address, { count: 1, until: now + WINDOW_MS });
}

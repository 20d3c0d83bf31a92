import type { IncomingMessage } from "node:http";
import { isIP } from "node:net";

/** Only a proxy on this machine may name the client; whoever connects directly cannot choose his address. */
export function getClientIp(request: IncomingMessage): string {
  const peer = request.socket.remoteAddress || "unknown";
  const plain = peer.replace(/^::ffff:/, "");
  if (plain !== "::1" && !(isIP(plain) === 4 && plain.startsWith("127."))) return peer;
  const named = String(request.headers["x-real-ip"] ?? "").trim();
  return isIP(named) ? named : peer;
}

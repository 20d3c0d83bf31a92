import type { IncomingMessage } from "node:http";
import { isIP } from "node:net";

const THIS_MACHINE = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/;

/** Only a proxy on this machine may name the client; whoever connects directly cannot choose his address. */
export function getClientIp(request: IncomingMessage): string {
  const peer = request.socket.remoteAddress || "unknown";
  if (!THIS_MACHINE.test(peer)) return peer;
  const named = String(request.headers["x-real-ip"] ?? "").trim();
  return isIP(named) ? named : peer;
}

import type { IncomingMessage } from "node:http";
import { isIP } from "node:net";
import ipaddr from "ipaddr.js";

const THIS_MACHINE = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/;

export const isThisMachine = (peer = ""): boolean => THIS_MACHINE.test(peer);

/** The header is only trusted from a proxy on this machine, so that clients cannot choose their address. */
export function getClientIp(request: IncomingMessage): string {
  const peer = request.socket.remoteAddress || "unknown";
  if (!isThisMachine(peer)) return peer;
  const named = String(request.headers["x-real-ip"] ?? "").trim();
  return isIP(named) ? named : peer;
}

/**
 * The key of a household or school: an IPv4 address, or an IPv6 /56, which providers usually assign as a whole. All limits use
 * this key, because a /56 contains 256 networks with more addresses than any table can hold.
 */
export function networkKey(address: string): string {
  if (!isIP(address)) return "unknown";
  const ip = ipaddr.process(address);
  if (ip instanceof ipaddr.IPv4) return `v4:${ip}`;
  const [first, second, third, fourth] = ip.parts as [number, number, number, number];
  const groups = [first, second, third, fourth & 0xff00].map((part) => part.toString(16).padStart(4, "0"));
  return `v6:${groups.join(":")}::/56`;
}

/**
 * The key for limiting attempts to guess codes. An attacker can easily get a whole /48, that is 256 times a /56. The other
 * users of a /48 rarely mistype a code, so they can share one limit.
 */
export const siteKey = (address: string): string => networkKey(address).replace(/:[\da-f]{4}::\/56$/, "::/48");

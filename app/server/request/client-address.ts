import type { IncomingMessage } from "node:http";
import { isIP } from "node:net";
import ipaddr from "ipaddr.js";

const THIS_MACHINE = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/;

export const isThisMachine = (peer = ""): boolean => THIS_MACHINE.test(peer);

/** Only a proxy on this machine may name the client; whoever connects directly cannot choose his address. */
export function getClientIp(request: IncomingMessage): string {
  const peer = request.socket.remoteAddress || "unknown";
  if (!isThisMachine(peer)) return peer;
  const named = String(request.headers["x-real-ip"] ?? "").trim();
  return isIP(named) ? named : peer;
}

/**
 * One household or school: an IPv4 address, or the /56 that a provider hands out whole. Every limit and every list of
 * visitors counts these: in a /56, somebody has 256 networks with more addresses each than any table can hold.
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
 * For codes that must not be guessed: whoever wants one gets a /48 for himself, with 256 networks. Those who live in one
 * together seldom mistype.
 */
export const siteKey = (address: string): string => networkKey(address).replace(/:[\da-f]{4}::\/56$/, "::/48");

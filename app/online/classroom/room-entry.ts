// What a pupil types to enter a room: its code and, when needed, the address of the teacher's computer.
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";

interface RoomEntry {
  /** "" when only an address was typed. */
  code: string;
  /** "" when none was typed. */
  hostUrl: string;
}

const PORT = 31845;
const CODE_LENGTH = 8;
const CODE_AND_ADDRESS = /^((?:[a-z\d]\s?){8}|[a-z\d]+)[\s@]+(.+)$/i;
const IPV4 = /^\d{1,3}(\.\d{1,3}){3}(:\d+)?$/;

/**
 * Both may be typed into the field of the code: "AB23CD45 192.168.1.50" or "AB23CD45@192.168.1.50". Then this address counts,
 * because the address field still contains the one of the last lesson.
 */
export function readRoomEntry(codeText: string, addressText = ""): RoomEntry {
  const typed = codeText.trim();
  const address = addressText.trim();
  if (IPV4.test(typed)) return { code: "", hostUrl: serverAt(typed) };
  // A code that was typed in two halves.
  const halves = typed.replace(/\s+/g, "");
  if (halves.length === CODE_LENGTH && /^[a-z\d]+$/i.test(halves))
    return { code: halves.toUpperCase(), hostUrl: serverAt(address) };
  const [, first = typed, rest = ""] = CODE_AND_ADDRESS.exec(typed) ?? [];
  return { code: first.replace(/\s+/g, "").toUpperCase(), hostUrl: serverAt(rest || address) };
}

function serverAt(address: string): string {
  if (!address) return "";
  if (address.includes("://")) return normalizeHostUrl(address);
  return normalizeHostUrl(`http://${address}${/:\d+$/.test(address) ? "" : `:${PORT}`}`);
}

/** The address as pupils type it, without the protocol and the usual port. */
export const shortAddress = (hostUrl: string): string => hostUrl.replace(/^http:\/\//, "").replace(`:${PORT}`, "");

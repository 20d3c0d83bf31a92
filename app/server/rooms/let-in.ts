// Whoever has a room's code can invent a class, and behind one address no server can tell it from a real one. The teacher can.
// A pupil who does not get in reads a number; once the host has typed it he has a place of his own, however full the room is.
import { sanitizeText } from "../request/sanitize.ts";
import { sendJson } from "../request/send-json.ts";
import type { Exchange } from "../server-context.ts";
import { announce, asHost } from "./host-routes.ts";
import { expectNumber, keepLetInOnly, numberOf } from "./let-in-pupils.ts";

export const askForNumber = ({ response }: Exchange, memberHash: string, status: number, error: string): true =>
  sendJson(response, status, { ok: false, error, entryNumber: numberOf(memberHash) });

export const letIn = asHost((exchange, room) =>
  expectNumber(room, sanitizeText(exchange.body.number).replace(/\s/g, ""))
    ? announce(exchange, room)
    : exchange.refuse(400, "Ce numéro a 6 chiffres."),
);

/** Everybody whom the host has not let in goes, and reads his number when he comes back. */
export const putOutOthers = asHost((exchange, room) => {
  keepLetInOnly(room);
  return announce(exchange, room);
});

/*
 * Ends the round for the room, asking the teacher first when pupils would lose their score. The
 * room passed in only decides whether to ask and what number to show; the result comes from the
 * server's reply.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { calculatingIn } from "./pupils-in.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";

/** Closes the round while some pupils still calculate. Undefined when the teacher lets them go on. */
export async function closeRound(seen: RoomView): Promise<RoomView | undefined> {
  const n = calculatingIn(seen).length;
  // With nobody calculating, `!n` is already true and no question appears.
  const isSure =
    !n ||
    (await showQuitConfirmModal({
      title: runtimeUi("Clore la manche ?"),
      message: runtimeUi("{n} {n|élève calcule|élèves calculent} encore. {n|Son|Leur} score ne comptera pas.", { n }),
      warning: "",
      confirmLabel: runtimeUi("Clore la manche"),
      cancelLabel: runtimeUi("Continuer la manche"),
    }));
  return isSure ? RoomClient.updateSharedRound(getRoomApiProfile(), "finish") : undefined;
}

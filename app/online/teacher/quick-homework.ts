// Creates homework with one click: three games within a week.

import { quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { teacherRequest, tellFailure } from "./teacher-request.ts";

/**
 * Creates homework on the server, either from a full order or from this preset for the whole
 * class. envoyerDevoirRapide adds the preset to its arguments and calls orderHomework, which
 * reports a failure itself and returns false, so callers only have to handle success.
 */
export const QUICK = { minParties: 3, deadlineDays: 7 };

interface HomeworkOrder {
  classId: string;
  title: string;
  operation: string;
  niveau: string;
  style: string;
  minParties: number;
  deadlineDays: number;
  /** Empty for the whole class. */
  targetStudents?: readonly string[];
}

/** True when the server has created the homework. Otherwise a message has shown the reason. */
export async function orderHomework(order: HomeworkOrder): Promise<boolean> {
  try {
    // The await must stay inside the try, or a rejected request would escape the catch.
    // targetStudents comes after the spread, so an order without it still sends a list, an empty
    // one.
    await teacherRequest().ask((teacherId, accountToken) =>
      RoomClient.createHomework(ONLINE_SERVER_URL, {
        teacherId,
        accountToken,
        ...order,
        targetStudents: [...(order.targetStudents ?? [])],
      }),
    );
    return true;
  } catch (error) {
    tellFailure(error, runtimeUi("Impossible de créer le devoir"));
    return false;
  }
}

export async function envoyerDevoirRapide(
  classId: string,
  niveau: string,
  operation: string,
  style: string,
  title: string,
): Promise<boolean> {
  const sent = await orderHomework({ classId, title, operation, niveau, style, ...QUICK });
  if (sent) showOnlineToast(`✅ ${runtimeUi("Devoir {title} envoyé à la classe !", { title: quoted(title) })}`);
  return sent;
}

// The notice of an unconfirmed operation at the counter. Repeating the operation counts it only once.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import type { Markup } from "../../../core/screen/markup.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { pendingNotice } from "../pending-notice.ts";
import { academyMarketAction } from "../school-client.ts";
import { schoolState } from "../school-state.ts";
import { celebratePurchase } from "./purchase.ts";

/**
 * Tells whether the pending operation of the school belongs to the counter, and builds the notice
 * with which the player confirms it. Operations of other families are left alone. The notice calls
 * confirm, which sends the action again and celebrates if it was a purchase.
 */
export const waitsForCounter = (session: AcademySession): boolean => schoolState(session).pending?.family === "market";

export const pendingOperation = (view: AcademyView): Markup | false =>
  pendingNotice(view, "market", {
    text: runtimeUi("Une opération attend la confirmation du serveur. Confirmez-la pour retrouver le comptoir."),
    label: runtimeUi("Confirmer l’opération en attente"),
    confirm,
  });

async function confirm(session: AcademySession): Promise<void> {
  // Read before the await, since the reply may change the pending entry and the celebration still
  // needs its item.
  const { action, payload } = schoolState(session).pending ?? {};
  const isDone = await academyMarketAction(session, null);
  if (isDone && action === "market-buy") celebratePurchase(session, payload?.["itemId"]);
}

// An operation of the counter that nobody has confirmed yet: sent again as it is, it counts once.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyMarketAction } from "../school-client.ts";
import { schoolState } from "../school-state.ts";
import { celebratePurchase } from "./purchase.ts";
import { showReadyOrder } from "./reserve.ts";

export const waitsForCounter = (session: AcademySession): boolean => schoolState(session).pending?.family === "market";

export const pendingOperation = ({ session, does }: AcademyView): Markup | false =>
  waitsForCounter(session) &&
  html`<div class="notice" role="status" data-academy-market-pending>${renderUiIcon("refresh")}<p>${runtimeUi("Une opération attend la confirmation du serveur. Confirmez-la pour retrouver le comptoir.")}</p><button type="button" class="mini-action-btn" ${schoolState(session).isBusy && "disabled"} ${does(confirm)}>${runtimeUi("Confirmer l’opération en attente")}</button></div>`;

async function confirm(session: AcademySession): Promise<void> {
  const { action, payload } = schoolState(session).pending ?? {};
  const isDone = await academyMarketAction(session, null);
  if (isDone && action === "market-deposit") showReadyOrder(session);
  if (isDone && action === "market-buy") celebratePurchase(session, payload?.["itemId"]);
}

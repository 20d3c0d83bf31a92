// The celebration of a purchased reward, with a button that leads to the player's room.

import { sentences } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html } from "../../../core/screen/markup.ts";
import { openRewardStage, type RewardStage } from "../../../game/rewards/reward-overlay.ts";
import { AcademyRewards } from "../../../rules/academy/classroom/rewards.ts";
import { renderAcademy } from "../../session/academy-screen.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyText } from "../../session/academy-text.ts";
import { openAcademyTab } from "../../session/main-screen.ts";
import { schoolState } from "../school-state.ts";
import { rewardArt } from "./counter-pictures.ts";

/**
 * Opens a stage that celebrates a purchase and offers a way to the player's room. Both a direct
 * purchase and a confirmed pending one end here, after their action has succeeded. The reward must
 * be known and already among the owned ones in the school state, so that state has to be updated
 * before the call.
 */
const CLOSES_AFTER_MS = 12_000;
const FADE_MS = 300;

export function celebratePurchase(session: AcademySession, itemId: unknown): void {
  // The id may come from a stored payload of unknown shape, so it is looked up first and an
  // unknown one ends the call quietly.
  const item = AcademyRewards.item(itemId);
  // The player may have left the academy before the reply.
  if (!item || session._finished || !schoolState(session).personal.owned.includes(item.id)) return;
  const name = academyText(item.name);
  // The buttons refer to the stage while it is still being created. This works because their
  // functions run only on a click, when the constant has its value.
  const stage: RewardStage = openRewardStage(
    html`<span class="market-bought" data-sound="badge">${rewardArt(item.id)}</span><h2 id="academyBought">${name}</h2><p class="reward-content">${runtimeUi("C’est à vous, et déjà dans votre classe !")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(() => {
      stage.close();
      showInRoom(session);
    })}>${renderUiIcon("eye")}${runtimeUi("Voir dans ma salle")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => stage.close())}>${runtimeUi("Continuer")}</button>`,
    {
      labelledBy: "academyBought",
      spoken: sentences(name, runtimeUi("C’est à vous, et déjà dans votre classe !")),
      glow: item.color,
      closesAfterMs: CLOSES_AFTER_MS,
      fadeMs: FADE_MS,
    },
  );
}

/**
 * The session is checked again because it may have finished while the stage was open.
 */
function showInRoom(session: AcademySession): void {
  if (session._finished) return;
  openAcademyTab(session, "room");
  // The tab must be changed before rendering, and the viewport can be searched for only after the
  // room has been drawn.
  renderAcademy(session);
  document.querySelector("#app .academy-viewport")?.scrollIntoView({ block: "center", behavior: "instant" });
}

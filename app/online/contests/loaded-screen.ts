// A screen with data from the server. It is shown while loading, and the player can leave it at any time.
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen, type ScreenOptions, watchScreen } from "../../core/screen/screen.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";

export type ScreenHead = Omit<ScreenOptions, "content">;

export const openOnlineHome = (): unknown => menuAccueilEnLigne();

/** Returns undefined when the player has opened another screen, may not go online, or has been told of a failure. */
export async function askOnScreen<Reply>(
  head: ScreenHead,
  ask: () => Promise<Reply>,
  showFailure: (message: string) => unknown,
): Promise<Reply | undefined> {
  // The online home shows why online play is not available.
  if (!canUsePublicInternet()) return void openOnlineHome();
  renderScreen({
    ...head,
    content: html`<section class="info-panel" role="status"><p>${runtimeUi("Chargement…")}</p></section>`,
  });
  const stands = watchScreen();
  try {
    const reply = await ask();
    if (stands()) return reply;
  } catch (error) {
    if (stands()) showFailure(appErrorUi(error));
  }
  return;
}

export const failureNotice = (message: string): Markup =>
  html`<p class="notice" role="alert">${renderUiIcon("warning")} <span>${message}</span></p>`;

export const retryButton = (again: () => unknown): Markup =>
  html`<button type="button" class="validate-btn" ${uiActionAttrs(again)}>${renderUiIcon("replay")} ${runtimeUi("Réessayer")}</button>`;

// The bar below the room while it shows a preview of furniture, with the buttons that keep or cancel it.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { academyActionButton } from "../session/academy-parts.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import type { AcademyStep, AcademyView } from "../session/tabs.ts";
import { cancelPlacement, placementNews, rotateFurniture, savePlacement } from "./arrange.ts";
import { roomState } from "./room-state.ts";
import { cancelUpgradePreview } from "./upgrade-preview.ts";

/**
 * Describes the running preview, of a piece's next level or of a new placement, in one common
 * form, from which the bar is drawn. `triedOn` reads the room's state and picks the text, the
 * buttons and the way back; `triedBar` turns them into markup and adds the cancel button. Neither
 * stores anything, so the bar follows the state at each redraw.
 */
interface Tried {
  what: Fragment;
  keep: Fragment;
  cancel: AcademyStep;
  /** Selector of the button that began the preview: it gets the focus back. */
  from: string;
}

function triedOn(view: AcademyView): Tried | null {
  const { session, room, does } = view;
  const { look, upgrading, draft, selected } = roomState(session);
  // The next level takes priority over a draft. It does not need the 3D view, because the benefits
  // also appear as a list.
  if (upgrading) {
    const action = { type: "upgrade", target: selected } as const;
    // The text names the level after the upgrade: a piece at level 1 shows 2/3.
    return {
      what: runtimeUi("Aperçu · Niveau {v0}/3", { v0: room.upgrades[selected] + 1 }),
      keep: academyActionButton(view, action, runtimeUi("Améliorer grâce aux maths")),
      cancel: cancelUpgradePreview,
      from: "[data-academy-upgrade-preview]",
    };
  }
  // Without the 3D view nothing shows where the piece would stand.
  if (!draft || look !== "ready") return null;
  const { text, maySave } = placementNews(session);
  return {
    what: text,
    keep: html`<button type="button" class="mini-action-btn" ${does(rotateFurniture)}>${renderUiIcon("replay")}${runtimeUi("Tourner le meuble")}</button><button type="button" class="validate-btn" ${!maySave && "disabled"} ${does(savePlacement)}>${runtimeUi("Valider l’aménagement")}</button>`,
    cancel: cancelPlacement,
    from: "[data-academy-place]",
  };
}

export function triedBar(view: AcademyView): Markup | null {
  const tried = triedOn(view);
  if (!tried) return null;
  const { session } = view;
  // The order matters: the preview ends, the page is redrawn without it, and only then is the
  // button that began it searched for and focused. If that button is absent, the focus is left
  // alone.
  const putBack = uiActionAttrs(() => {
    void tried.cancel(session);
    renderAcademy(session);
    document.querySelector<HTMLElement>(`#app ${tried.from}`)?.focus();
  });
  return html`<p>${tried.what}</p><div class="network-actions"><button type="button" class="mini-action-btn" data-academy-scene-preview-cancel ${putBack}>${runtimeUi("Annuler l’aperçu")}</button>${tried.keep}</div>`;
}

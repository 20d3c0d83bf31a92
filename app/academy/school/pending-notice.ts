import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import type { AcademyStep, AcademyView } from "../session/tabs.ts";
import { type Family, schoolState } from "./school-state.ts";

interface PendingNotice {
  text: Fragment;
  label: string;
  /** Repeats the operation unchanged. */
  confirm: AcademyStep;
}

/** The notice of an unconfirmed operation, at the place where the player started it. */
export function pendingNotice(
  { session, does }: AcademyView,
  family: Family,
  { text, label, confirm }: PendingNotice,
): Markup | false {
  const { pending, isBusy, directory } = schoolState(session);
  // While the operation is being sent, there is nothing to confirm and nothing to announce.
  const isSaid = !isBusy && html`role="status"`;
  return (
    pending?.family === family &&
    html`<div class="notice" ${isSaid} data-academy-pending="${family}">${renderUiIcon("refresh")}<p>${text}</p><button type="button" class="mini-action-btn" ${(isBusy || directory.isBusy) && "disabled"} ${does(confirm)}>${label}</button></div>`
  );
}

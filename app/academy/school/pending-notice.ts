import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import type { AcademyStep, AcademyView } from "../session/tabs.ts";
import { type Family, schoolState } from "./school-state.ts";

interface PendingNotice {
  text: Fragment;
  label: string;
  /** Sends the operation as it was. */
  confirm: AcademyStep;
}

/** An operation that nobody has confirmed yet stands where it was begun, with the one button that settles it. */
export function pendingNotice(
  { session, does }: AcademyView,
  family: Family,
  { text, label, confirm }: PendingNotice,
): Markup | false {
  const { pending, isBusy, directory } = schoolState(session);
  // While it is on its way there is nothing to confirm yet, and nothing to read aloud.
  const isSaid = !isBusy && html`role="status"`;
  return (
    pending?.family === family &&
    html`<div class="notice" ${isSaid} data-academy-pending="${family}">${renderUiIcon("refresh")}<p>${text}</p><button type="button" class="mini-action-btn" ${(isBusy || directory.isBusy) && "disabled"} ${does(confirm)}>${label}</button></div>`
  );
}

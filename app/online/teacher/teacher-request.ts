// What the teacher's screens share: who asks the server, whether anybody still waits for the answer, and the same three
// states everywhere: loading, failed, there.
import { t } from "../../core/language/legacy-text.ts";
import { addUiRows, appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiStatus } from "../../core/look/icons.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { type RenderOptions, renderScreen, type ScreenOptions } from "../../core/screen/screen.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { askHere, isStaleRequest, withReauthRetry } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { assessmentUiRows } from "./assessment-ui-rows.ts";
import { battleUiRows } from "./battles/battle-ui-rows.ts";
import { offlineClasses } from "./class-age.ts";
import { teacherUiRows } from "./teacher-ui-rows.ts";

addUiRows("teacher", teacherUiRows);
addUiRows("assessment", assessmentUiRows);
addUiRows("battles", battleUiRows);

export interface TeacherRequest {
  /** The same teacher still looks at the same screen. */
  isCurrent: () => boolean;
  /** Sends a request under the identity of this device, which a repair in between may have renewed. */
  ask: <T>(request: (teacherId: string, accountToken: string) => Promise<T>) => Promise<T>;
}

export function teacherRequest(): TeacherRequest {
  const { owner, isCurrent } = askHere();
  return {
    isCurrent,
    ask: (request) =>
      withReauthRetry(() => {
        const { playerId, accountToken } = currentOwner();
        return request(playerId, accountToken);
      }, owner),
  };
}

/** What a teacher can do about it; how the browser calls a broken line helps nobody. */
export function teacherErrorMessage(error: unknown): string {
  const { status, code } = error as RoomRequestError;
  return status || code ? appErrorUi(error) : t("teacher_classes_load_error_default");
}

/** Says what went wrong, also when the teacher has gone on to another screen; not to another teacher. */
export function tellFailure(error: unknown, fallback: string): void {
  if (!isStaleRequest(error)) showMessage(`⚠️ ${teacherErrorMessage(error) || fallback}`);
}

export const confirmTeacher = (title: string, message: string, confirmLabel: string): Promise<boolean> =>
  showQuitConfirmModal({ title, message, warning: "", confirmLabel, cancelLabel: runtimeUi("Annuler") });

type Frame = Omit<ScreenOptions, "content" | "navSection"> & Pick<RenderOptions, "navSection">;

/** Teachers' screens lie in the section of the classes; those of a family in its own. */
export const drawTeacherScreen = (frame: Frame, content: Markup): void =>
  renderScreen({
    navSection: "classes",
    ...frame,
    content: html`<div class="teacher-desk">${content}</div>`,
  });

export const loadingRows = (text = runtimeUi("Chargement…")): Markup =>
  html`<div class="teacher-loading" role="status"><p>${text}</p><i></i><i></i><i></i></div>`;

interface Loading<T> {
  frame: Frame;
  /** Beside the title while nothing is known yet. */
  waiting?: string;
  load: (request: TeacherRequest) => Promise<T>;
  /** Stands below as long as nothing has been loaded: what needs no server. */
  meanwhile?: () => Markup;
  /** Draws the screen with what was loaded. */
  draw: (loaded: T, request: TeacherRequest) => unknown;
  failed: { subtitle?: string; message: (reason: string) => string };
}

/** Shows at once where one is, then what the server says, or why it does not, with a way to try again. */
export async function openTeacherScreen<T>(screen: Loading<T>): Promise<void> {
  const { frame, waiting, meanwhile = () => NOTHING, load, draw, failed } = screen;
  if (isOfflineMode()) return drawTeacherScreen({ ...frame, subtitle: "" }, html`${offlineClasses()}${meanwhile()}`);
  drawTeacherScreen(frame, html`${loadingRows(waiting)}${meanwhile()}`);
  const request = teacherRequest();
  let loaded: T;
  try {
    loaded = await load(request);
  } catch (error) {
    if (!request.isCurrent()) return;
    const again = () => openTeacherScreen(screen);
    return drawTeacherScreen(
      { ...frame, ...(failed.subtitle && { subtitle: failed.subtitle }) },
      html`<section class="notice is-error" role="alert"><p>${renderUiStatus(`⚠️ ${failed.message(teacherErrorMessage(error))}`)}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(again)}>${renderUiIcon("refresh")} ${runtimeUi("Réessayer")}</button></section>${meanwhile()}`,
    );
  }
  if (request.isCurrent()) await draw(loaded, request);
}

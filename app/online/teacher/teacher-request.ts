// Shared by the teacher's screens: requests with the teacher's identity, and the states of a screen while it loads, after an
// error and with its data.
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
  /** Whether the same teacher is still on the same screen. */
  isCurrent: () => boolean;
  /** Sends a request with the identity of this device. The token may be renewed and the request sent again. */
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

/** Errors of the browser itself are replaced by a text that tells the teacher what to do. */
export function teacherErrorMessage(error: unknown): string {
  const { status, code } = error as RoomRequestError;
  return status || code ? appErrorUi(error) : t("teacher_classes_load_error_default");
}

/** Shows the error even if the teacher has opened another screen, but not if the user has changed. */
export function tellFailure(error: unknown, fallback: string): void {
  if (!isStaleRequest(error)) showMessage(`⚠️ ${teacherErrorMessage(error) || fallback}`);
}

export const confirmTeacher = (title: string, message: string, confirmLabel: string): Promise<boolean> =>
  showQuitConfirmModal({ title, message, warning: "", confirmLabel, cancelLabel: runtimeUi("Annuler") });

type Frame = Omit<ScreenOptions, "content" | "navSection"> & Pick<RenderOptions, "navSection">;

/** `navSection` is "classes" unless `frame` names another one, as the family's screens do. */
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
  /** Shown next to the title while loading. */
  waiting?: string;
  load: (request: TeacherRequest) => Promise<T>;
  /** Content that needs no server, shown below until the data has been loaded. */
  meanwhile?: () => Markup;
  /** Draws the screen with the loaded data. */
  draw: (loaded: T, request: TeacherRequest) => unknown;
  failed: { subtitle?: string; message: (reason: string) => string };
}

/** Draws the frame at once, then the loaded data, or the error with a button to try again. */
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

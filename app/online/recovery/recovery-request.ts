// Restores an account with its recovery code, or with a help code from a teacher or parent. The result is shown below the
// field. Only the latest attempt shows its result.

import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { createAccountToken } from "../../core/record/ids-dates.ts";
import { currentOwner, isCurrentOwner } from "../../core/record/owner.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { leaveClassroomMode, sendWhatCanBeSent } from "../account/last-send.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import {
  isRecoveryCurrent,
  type RecoveryAttempt,
  type RecoveryReply,
  recoveries,
  restoreAccountFromResponse,
  tell,
} from "../sync/restore-account.ts";

export interface RecoveryWay {
  fieldId: string;
  statusId: string;
  form: RegExp;
  /** Shown when the code has the wrong format. */
  hint: string;
  isHelp: boolean;
}

export const OWN_CODE: RecoveryWay = {
  fieldId: "recoveryInput",
  statusId: "recoveryStatus",
  form: /^[A-Z0-9]{8}$/,
  hint: "Entre un code de 8 caractères.",
  isHelp: false,
};
export const HELP_CODE: RecoveryWay = {
  fieldId: "resetCodeInput",
  statusId: "resetCodeStatus",
  form: /^[A-Z0-9]{3}-?[A-Z0-9]{3}$/,
  hint: "Entre un code de 6 caractères (format XXX-XXX).",
  isHelp: true,
};

let _accountRecoveryPending: RecoveryAttempt | null = null;

const warning = (...lines: Fragment[]): Markup =>
  html`<div class="notice is-warning" role="alert">${renderUiIcon("warning")}<div>${lines.map((line) => line && html`<p>${line}</p>`)}</div></div>`;

function typedCode({ fieldId, isHelp }: RecoveryWay): string {
  const text = document.querySelector<HTMLInputElement>(`#${fieldId}`)?.value.trim().toUpperCase() ?? "";
  return isHelp ? text.replace(/\s/g, "") : text;
}

/** True when the account is stored on this device. */
export async function recoverAccountRequest(way: RecoveryWay, from?: string): Promise<boolean> {
  const { statusId, isHelp } = way;
  const statusEl = document.getElementById(statusId);
  if (!statusEl) return false;
  const code = typedCode(way);
  if (!way.form.test(code)) {
    tell(statusEl, warning(runtimeUi(way.hint)));
    return false;
  }
  cleanupSpecialModes();
  const before = loadData();
  const owner = currentOwner(before);
  const pending = _accountRecoveryPending;
  if (pending?.statusEl.isConnected && isCurrentOwner(pending, before)) return false;

  const serial = ++recoveries.latest;
  const attempt: RecoveryAttempt = { serial, statusId, statusEl, from, ...owner, token: createAccountToken() };
  _accountRecoveryPending = attempt;
  tell(statusEl, html`<p class="notice" role="status">${runtimeUi("Récupération en cours…")}</p>`);
  let reply: RecoveryReply | undefined;
  try {
    if (isHelp) {
      attempt.replaceConfirmed = confirm(helpQuestion());
      if (!attempt.replaceConfirmed) {
        tell(statusEl, html`<p role="status">${runtimeUi("Récupération annulée.")}</p>`);
        return false;
      }
    }
    leaveClassroomMode();
    // After another account has replaced the open one, unsent progress of the open one could no longer be sent.
    await sendWhatCanBeSent();
    if (!isRecoveryCurrent(attempt)) return false;
    // If the open account turns out to be deleted, the device goes offline, which would prevent the request for the other one.
    if (viewData().profile.remoteAccountDeleted && !before.profile.remoteAccountDeleted)
      saveSettings({ offlineMode: false });
    reply = isHelp
      ? await RoomClient.redeemResetCode(ONLINE_SERVER_URL, { resetCode: code, accountToken: attempt.token })
      : await RoomClient.recoverAccount(ONLINE_SERVER_URL, code, attempt.token);
    return await restoreAccountFromResponse(attempt, reply, isHelp ? "" : code);
  } catch (error) {
    if (isRecoveryCurrent(attempt)) tell(statusEl, failure(error as RoomRequestError, isHelp ? reply : undefined));
    return false;
  } finally {
    if (_accountRecoveryPending === attempt) _accountRecoveryPending = null;
  }
}

const helpQuestion = (): string =>
  [
    runtimeUi(
      "Le code d’aide permet de retrouver le compte de l’élève et crée un nouveau code de récupération permanent.",
    ),
    runtimeUi(
      "Si un autre profil est ouvert sur cet appareil, il sera remplacé sans mélanger les progressions. Continuer ?",
    ),
  ].join("\n\n");

function failure(error: RoomRequestError, reply: RecoveryReply | undefined): Markup {
  const { status, retryAfterSeconds: v0 } = error;
  if (status === 429)
    return warning(
      v0
        ? runtimeUi("Trop de tentatives. Patiente {v0} s avant de réessayer.", { v0 })
        : runtimeUi("Trop de tentatives. Réessaie plus tard."),
    );
  // The help code is used up, so this new code is the only way to restore the account.
  const newCode = /^[A-Z0-9]{8}$/.exec(reply?.newRecoveryCode ?? "")?.[0];
  return warning(
    appErrorUi(error) || runtimeUi("Impossible de récupérer le compte"),
    newCode &&
      html`${runtimeUi("Le compte reste sauvegardé sur le serveur. Note son nouveau code permanent :")} <strong class="secret-code">${newCode}</strong>${runtimeUi(". Tu pourras réessayer avec ce code après avoir libéré de l’espace.")}`,
    runtimeUi("Vérifie le code, la connexion et l’espace disponible sur cet appareil."),
  );
}

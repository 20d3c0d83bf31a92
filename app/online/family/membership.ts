// A parent creates, joins or leaves a family, or changes the name that the children see.

import { _ti18nFormat, type TextKey, t } from "../../core/language/legacy-text.ts";
import { appErrorUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { type Modal, openModal, showMessage } from "../../core/screen/modal.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { type FamilyMembership, familyRequest, familySaveProfile } from "./family-request.ts";
import {
  FAMILY_PARENT_LABELS,
  familyLabelOptions,
  familySuggestedLabel,
  followLabelField,
  labelField,
  resoudreLabelParentDepuisForm,
} from "./parent-label.ts";

/**
 * A missing field reads like an empty one.
 */
export const fieldText = (id: string): string => document.querySelector<HTMLInputElement>(`#${id}`)?.value ?? "";

/**
 * What differs between the changes; `changeMembership` holds the order they share. `Answer` ties
 * what `send` receives to what `done` is given.
 */
interface Change<Answer> {
  send: (parent: { parentId: string; accountToken: string }) => Promise<Answer>;
  /** Stored on this device once the server has accepted the change. */
  fields: Partial<FamilyMembership>;
  /** The message when the fields cannot be stored. */
  unsaved: TextKey;
  /**
   * Runs only after the fields are stored, and only while the parent is still on the screen.
   */
  done: (answer: Answer) => unknown;
  failed?: (message: string) => unknown;
}

/**
 * Sends first and stores afterwards, so a refused change leaves the profile as it was. If the
 * account has changed meanwhile, nothing is stored or shown.
 */
async function changeMembership<Answer>(change: Change<Answer>): Promise<void> {
  const { playerId: parentId, accountToken, owner, isCurrent } = familyRequest();
  try {
    const answer = await change.send({ parentId, accountToken });
    // The change is stored even when the parent has left the screen.
    if (!isCurrentAccount(owner)) return;
    // Thrown into the catch below, so a failure to store is reported like a failed request,
    // although the server has already accepted the change.
    if (!familySaveProfile(owner, change.fields)) throw new Error(t(change.unsaved));
    if (isCurrent()) change.done(answer);
  } catch (error) {
    if (isCurrent()) (change.failed ?? showOnlineToast)(`⚠️ ${appErrorUi(error)}`);
  }
}

export async function creerFamille(): Promise<void> {
  // Spaces alone count as no name.
  const familyName = fieldText("familyNameInput").trim() || t("family_create_default_name");
  // The word is the ending of the form's field ids, as in `parentLabelCreate`.
  const parentLabel = resoudreLabelParentDepuisForm("Create");
  return changeMembership({
    send: (parent) => RoomClient.createFamily(ONLINE_SERVER_URL, { ...parent, familyName, parentLabel }),
    fields: { familyLabel: parentLabel, isFamilyParent: true },
    unsaved: "family_create_failed",
    done({ inviteCode }) {
      showOnlineToast(_ti18nFormat(t("family_create_success"), { code: inviteCode }));
      page.menuFamille?.();
    },
  });
}

export async function rejoindreFamille(): Promise<void> {
  const inviteCode = fieldText("familyJoinCode").trim().toUpperCase();
  // Hyphens do not count: "abc-234" has six characters and passes, "ABC-23" has five and is
  // refused without a request. The code is sent with its hyphens.
  if (inviteCode.replace(/-/g, "").length < 6) return showOnlineToast(t("family_join_invalid_code"));
  const parentLabel = resoudreLabelParentDepuisForm("Join");
  return changeMembership({
    send: (parent) => RoomClient.joinFamily(ONLINE_SERVER_URL, { ...parent, inviteCode, parentLabel }),
    fields: { familyLabel: parentLabel, isFamilyParent: true },
    unsaved: "family_join_failed",
    done() {
      showOnlineToast(t("family_join_success"));
      page.menuFamille?.();
    },
  });
}

export function editerLabelParent(): void {
  const label = String(viewData().profile.familyLabel || t("family_default_parent"));
  // A name the parent typed is not among the usual labels. It is put first, so the list can show
  // it as the current choice.
  const labels = FAMILY_PARENT_LABELS.includes(label) ? FAMILY_PARENT_LABELS : [label, ...FAMILY_PARENT_LABELS];
  const save = (event: MouseEvent) => {
    // The button submits its form by default, which would load the page anew and lose the dialog.
    event.preventDefault();
    return validerLabelParent(modal);
  };
  // `save` and the cancel button use `modal` before this line has given it a value. That works
  // because they run on a press, after `openModal` has returned.
  const modal: Modal =
    openModal(html`<dialog id="family-label-modal" class="dialog" aria-labelledby="familyLabelTitle"><form class="family-form">
<h2 id="familyLabelTitle">${t("family_modal_label_title")}</h2>
${labelField("Edit", t("family_modal_label_desc"), familyLabelOptions(labels, label))}
<div class="network-actions"><button class="validate-btn" ${uiActionAttrs(save, { asks: true })}>${t("family_save_btn")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => modal.close())}>${t("family_cancel_btn")}</button></div></form></dialog>`);
  // Must follow `openModal`, since the fields are not in the document before.
  followLabelField("Edit");
}

/**
 * Leaves `isFamilyParent` alone, because only the name changes. The dialog closes on success;
 * after a failure it stays open with what was typed.
 */
function validerLabelParent(modal?: Modal): Promise<void> {
  const parentLabel = resoudreLabelParentDepuisForm("Edit");
  return changeMembership({
    send: (parent) => RoomClient.updateFamilyParentLabel(ONLINE_SERVER_URL, { ...parent, parentLabel }),
    fields: { familyLabel: parentLabel },
    unsaved: "family_label_save_failed",
    done() {
      modal?.close();
      showOnlineToast(_ti18nFormat(t("family_label_save_success"), { label: familySuggestedLabel(parentLabel) }));
      page.menuFamille?.();
    },
  });
}

/**
 * Sends nothing unless the parent confirms. Clearing the label lets a later edit start from the
 * default name, and a failure appears as a message instead of a toast.
 */
export async function quitterFamillePrompt(): Promise<void> {
  const leaves = await showQuitConfirmModal({
    title: t("family_leave_btn"),
    message: t("family_leave_confirm"),
    warning: "",
    confirmLabel: t("family_leave_btn"),
    cancelLabel: t("family_cancel_btn"),
  });
  if (!leaves) return;
  return changeMembership({
    send: (parent) => RoomClient.leaveFamily(ONLINE_SERVER_URL, parent),
    fields: { isFamilyParent: false, familyLabel: null },
    unsaved: "family_load_failed",
    done() {
      showOnlineToast(t("family_left_msg"));
      menuChoixRole();
    },
    failed: showMessage,
  });
}

// What parents can do for the children of the family: add, remove, follow.

import { LEVELS } from "../../core/catalogue/tables.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offerScreens, page } from "../../core/page.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { openQRScanner } from "../../core/sharing/qr-scan.ts";
import { OTHER_KIND } from "../../rules/pairing-texts.ts";
import { parsePairingCode } from "../client/account-operations.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { demanderResetCodeEleve } from "../teacher/help-code.ts";
import { familyRequest } from "./family-request.ts";
import { fieldText } from "./membership.ts";
import "./neighbours.ts";

/**
 * Serves both the form's button and the scanner, so the code is read from the field and not passed
 * in. The two checks run before `familyRequest`, so an empty or malformed code costs no request to
 * the server.
 */
export async function ajouterEnfantFamille(): Promise<void> {
  const typed = fieldText("familyChildCode").trim();
  if (!typed) return showOnlineToast(runtimeUi("Entre le code de rattachement temporaire de l’enfant."));
  const pairingCode = parsePairingCode(typed, "family");
  // Parsed again without a kind: a code that is valid only this way was made for the other kind of
  // group, and the message says so. Text that fails both ways gets the hint about the 12
  // characters.
  if (!pairingCode)
    return showOnlineToast(
      parsePairingCode(typed)
        ? runtimeUi(OTHER_KIND.family)
        : runtimeUi("Utilise le code de rattachement Famille à 12 caractères, pas le code de récupération."),
    );
  const { playerId: parentId, accountToken, isCurrent } = familyRequest();
  try {
    // If this call fails, the catch below reports it. The fetch after it turns its own failure
    // into null, because the child has been added by then and an error message would be
    // misleading.
    const child = await RoomClient.addChildToFamily(ONLINE_SERVER_URL, { parentId, accountToken, pairingCode });
    // The reply contains the name for rankings, which most children never chose. The family's record has the first name.
    const reply = await RoomClient.fetchMyFamily(ONLINE_SERVER_URL, parentId, accountToken).catch(() => null);
    // Leaving the screen does not undo the addition; only the toast and the redraw are dropped.
    if (!isCurrent()) return;
    const known = reply?.family?.students.find(({ playerId }) => playerId === child.playerId);
    // `||` rather than `??`, so that an empty name also falls through to the next source.
    const name = known?.playerName || child.playerName || t("family_unknown");
    showOnlineToast(_ti18nFormat(t("family_add_child_success"), { name }));
    // Called through `page` because the family screen imports this module by way of
    // family-view.ts, and a direct import would be circular. It fetches the family again, so the
    // new child appears without any local list to update.
    page.menuFamille?.();
  } catch (error) {
    // The typed code stays in the field after a failure, as nothing is redrawn.
    if (isCurrent()) showOnlineToast(`⚠️ ${appErrorUi(error)}`);
  }
}

/**
 * Fills the code field from the camera and then follows the same path as a typed code.
 */
export async function scannerEnfantFamille(): Promise<void> {
  // Taken before the camera opens, so that a code read after a change of player or screen is
  // ignored in `onCode`.
  const { isCurrent } = familyRequest();
  // Browsers leave `mediaDevices` undefined outside a secure context, hence the optional chaining.
  if (!navigator.mediaDevices?.getUserMedia) return showOnlineToast(t("family_scanner_unavailable"));
  await openQRScanner({
    title: t("family_scan_qr_title"),
    instructions: "Dans Profil, ouvre Rattacher à une famille ou une classe, choisis Famille et génère un code.",
    parse(text) {
      const code = parsePairingCode(text, "family");
      if (code) return { ok: true, code };
      return { ok: false, error: parsePairingCode(text) ? OTHER_KIND.family : t("family_qr_invalid") };
    },
    // The field is looked up only now, because the screen may have been drawn again while the
    // camera was open.
    onCode(code) {
      const field = document.querySelector<HTMLInputElement>("#familyChildCode");
      if (!isCurrent() || !field) return;
      // Must come before the call below, which reads the code from this field.
      field.value = code;
      // Not awaited, so that the camera closes as soon as the code is read.
      void ajouterEnfantFamille();
    },
  });
}

/**
 * The request starts after the dialog is closed, so it uses the account that is current when the
 * parent confirms. An empty `name` is replaced only in the question; the server gets the id alone.
 */
export async function retirerEnfantFamille(childId: string, name: string): Promise<void> {
  const leaves = await showQuitConfirmModal({
    title: t("family_btn_remove"),
    message: _ti18nFormat(t("family_remove_confirm"), { name: name || t("family_remove_default_name") }),
    warning: "",
    confirmLabel: t("family_btn_remove"),
    cancelLabel: t("family_cancel_btn"),
  });
  if (!leaves) return;
  const { playerId: parentId, accountToken, isCurrent } = familyRequest();
  try {
    await RoomClient.removeChildFromFamily(ONLINE_SERVER_URL, { parentId, accountToken, childId });
    if (isCurrent()) page.menuFamille?.();
  } catch (error) {
    if (isCurrent()) showMessage(`⚠️ ${appErrorUi(error)}`);
  }
}

/**
 * The progress screen needs the family's id, which is not stored on the device, so it is fetched
 * first. Without a reply or a family the parent lands on the family screen, which loads again and
 * shows its own error or forms.
 */
export async function menuDetailEnfantFamille(childId: string): Promise<void> {
  const { playerId, accountToken, isCurrent } = familyRequest();
  const reply = await RoomClient.fetchMyFamily(ONLINE_SERVER_URL, playerId, accountToken).catch(() => null);
  if (!isCurrent()) return;
  if (!reply?.family) page.menuFamille?.();
  else page.menuProgressEleve?.(childId, reply.family.id, "family");
}

/** Gives homework to all children at once, at a level that the youngest can play. */
export async function donnerDevoirEnfantFamille(): Promise<void> {
  const { playerId, accountToken, isCurrent } = familyRequest();
  try {
    const { family } = await RoomClient.fetchMyFamily(ONLINE_SERVER_URL, playerId, accountToken);
    if (!isCurrent()) return;
    if (!family) return showOnlineToast(t("family_create_homework_unavailable"));
    // Walks through LEVELS, not through the children, so the order of LEVELS decides: with
    // children in cm2 and cm1, the result is whichever of the two comes first in that list. It is
    // undefined when no child has a level from the list.
    const niveau = LEVELS.find((level) => family.students.some(({ schoolLevel }) => schoolLevel === level));
    // The spread of undefined adds nothing, so without a level the key `niveau` is absent instead
    // of being set to undefined.
    page.menuCreerDevoir?.(family.id, { context: "family", ...(niveau && { niveau }) });
  } catch {
    if (isCurrent()) showOnlineToast(t("family_load_failed"));
  }
}

/**
 * An empty `childId` stands for the family as a whole; the button in a child's row passes that
 * child's id.
 */
export function voirDevoirsFamille(familyId: string, childId = ""): void {
  page.menuDevoirsClasse?.(familyId, "family", childId);
}

export function demanderResetCodeEnfantFamille(familyId: string, childId: string, name: string): void {
  void demanderResetCodeEleve(familyId, childId, name);
}

offerScreens({ menuDetailEnfantFamille, voirDevoirsFamille });

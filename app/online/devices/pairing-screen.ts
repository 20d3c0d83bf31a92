// Creates a code for a parent or teacher, who may then follow the player and give homework. The code is valid for 15 minutes,
// is shown on this screen only, and gives no access to the account.

import { sentences } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { getUiLocale } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { ageNote } from "../../core/sharing/age-note.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { localQrDataUrl } from "../../core/sharing/qr-make.ts";
import { copyToClipboard } from "../../core/sharing/sharing.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { hubButton } from "../../home/pages/hub-kit.ts";
import { menuHubParentalControl } from "../../home/pages/parent-home.ts";
import type { PairingScope } from "../client/account-operations.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuProfil } from "../profile/profile-menu.ts";
import { readGrant } from "./pairing-grant.ts";

const PANEL = "accountPairingPanel";
const GENERATE = "accountPairingGenerate";
const CODE = "accountPairingCode";

/** The open screen. Nothing of it is stored. */
interface PairingCodeView extends Owner {
  element: Element;
  /**
   * Goes into the request, the check of the grant and the QR text. It changes only while no
   * request is running.
   */
  scope: PairingScope;
  /** "" when there is none. */
  code: string;
  /** In milliseconds, by the clock of this device. */
  expiresAt: number;
  /**
   * True from the start of a request until its answer is handled. Meanwhile the choice and the
   * buttons that create or withdraw a code are disabled.
   */
  busy: boolean;
}

/**
 * Replaced at each opening. A late answer for an earlier opening holds another object and is
 * ignored.
 */
let _accountPairingView: PairingCodeView | null = null;

/**
 * Only an explicit true marks the account as deleted, so a record without this flag still counts
 * as having an account.
 */
const hasAccount = ({ profile }: Readonly<SavedData>) =>
  Boolean(profile.playerId) && profile.remoteAccountDeleted !== true;

/**
 * Asks for less than `accountPairingAllowed`. A player whose age or settings forbid the code still
 * gets the entry, and the screen then explains why with `whyNot`.
 */
const renderAccountPairingEntry = (data: Readonly<SavedData> = viewData()): Markup =>
  hasAccount(data)
    ? hubButton(
        html`${renderUiIcon("group")} ${runtimeUi("Rattacher à une famille ou une classe")}`,
        menuRattachementCompte,
      )
    : NOTHING;

/**
 * Read afresh at each draw, at each copy, before a request and after its answer, because the
 * settings can change while the screen is open.
 */
const accountPairingAllowed = (data: Readonly<SavedData> = viewData()): boolean =>
  hasAccount(data) && Boolean(data.profile.accountToken) && canUsePublicInternet(data);

const accountPairingCurrent = (view: PairingCodeView): boolean =>
  view === _accountPairingView && isCurrentOwner(view) && document.getElementById(PANEL) === view.element;

export function menuRattachementCompte(): boolean {
  renderScreen({
    title: runtimeUi("Rattacher à une famille ou une classe"),
    subtitle: runtimeUi("Un code temporaire pour le suivi et les devoirs"),
    heroBadge: runtimeUi("Mon compte"),
    navSection: "profile",
    compact: true,
    backAction: () => menuProfil(),
    homeAction: menuChoixRole,
    content: html`<section class="info-panel pairing" id="${PANEL}"></section>`,
  });
  const element = document.getElementById(PANEL);
  if (!element) return false;
  // Opening the screen asks the server for nothing. The view starts without a code, and one is
  // requested only when the button is pressed.
  const view: PairingCodeView = { ...currentOwner(), element, scope: "family", code: "", expiresAt: 0, busy: false };
  _accountPairingView = view;
  // Change events bubble, so one listener on the panel serves the select field however often the
  // content inside the panel is drawn again.
  element.addEventListener("change", ({ target }) => {
    // The scope must not change during a request, because the code that comes back belongs to the
    // scope that was sent.
    if (!(target instanceof HTMLSelectElement) || view.busy || !accountPairingCurrent(view)) return;
    // The code of the other choice stays valid on the server.
    Object.assign(view, { scope: target.value === "class" ? "class" : "family", code: "", expiresAt: 0 });
    accountPairingDraw(view);
    // The draw may have replaced the field that had the focus, so the focus is given back by id.
    // Keyboard users can then go on from the same place.
    document.getElementById("accountPairingScope")?.focus();
  });
  return accountPairingDraw(view);
}

const whyNot = (): string =>
  countsAsMinor(viewData())
    ? sentences(
        runtimeUi(
          "Tu pourras créer ce code à partir de 15 ans. Avant, tes parents peuvent suivre tes progrès sur cet appareil, dans l’Espace parents.",
        ),
        ageNote(),
      )
    : runtimeUi(
        "Le rattachement par Internet est indisponible avec les réglages de ce compte. Le jeu et les profils locaux restent disponibles.",
      );

/**
 * The end itself no longer counts as valid. The clock is read at each call, so the same view can
 * pass at one draw and fail at the next.
 */
const isValid = ({ code, expiresAt }: PairingCodeView) => Boolean(code) && expiresAt > Date.now();

function accountPairingDraw(view: PairingCodeView, message = ""): boolean {
  if (!accountPairingCurrent(view)) return false;
  const { scope, busy, element } = view;
  // One reading decides the code panel, the message and the button together. When pairing is not
  // allowed, `whyNot` takes the place of the message, and a code still held in the view is not
  // drawn.
  const isAllowed = accountPairingAllowed();
  redraw(
    element,
    html`<p>${runtimeUi("Ce code autorise une personne de confiance à consulter ta progression et à te donner des devoirs. Il ne permet pas de récupérer ton compte. Garde ton code de récupération secret.")}</p>
${selectField({
  id: "accountPairingScope",
  label: runtimeUi("Que veux-tu rejoindre ?"),
  options: [
    ["family", runtimeUi("Famille")],
    ["class", runtimeUi("Classe")],
  ],
  value: scope,
  attributes: busy && "disabled",
})}
<p class="panel-desc"><small>${runtimeUi("Valable 15 minutes, pour un seul rattachement. Un nouveau code annule le précédent pour ce choix. Un redémarrage du serveur annule les codes en attente, sans supprimer les liens existants.")}</small></p>
${isAllowed && isValid(view) && codePanel(view)}
<p id="accountPairingStatus" role="status" aria-live="polite">${isAllowed ? message : whyNot()}</p>
${countsAsMinor(viewData()) && hubButton(t("parent_dashboard_title"), menuHubParentalControl)}
<button type="button" class="validate-btn" id="${GENERATE}" ${(busy || !isAllowed) && "disabled"} ${uiActionAttrs(() => genererCodeRattachement(view))}>${busy ? runtimeUi("Préparation du code…") : runtimeUi("Générer un code de rattachement")}</button>`,
  );
  return true;
}

function codePanel(view: PairingCodeView): Markup {
  const { scope, code, expiresAt, busy } = view;
  const time = new Date(expiresAt).toLocaleTimeString(getUiLocale(), { hour: "2-digit", minute: "2-digit" });
  // The picture holds three parts joined by colons, for example "TFXLINK1:family:HKTM-42QX-9RWB".
  // Whatever reads it depends on this order and prefix. If no picture comes back, the image is
  // left out and the code can still be read in the field.
  const picture = localQrDataUrl(`TFXLINK1:${scope}:${code}`, 200);
  return html`<div class="pairing-code">${picture && html`<img src="${picture}" width="160" height="160" alt="${runtimeUi("QR code de rattachement temporaire")}">`}
<div class="field"><label for="${CODE}">${runtimeUi("Code de rattachement temporaire")}</label>
<input class="form-input secret-code" id="${CODE}" readonly value="${code}" autocomplete="off" spellcheck="false">
<p>${runtimeUi("Valable jusqu’à {v0}", { v0: time })}</p>
<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(() => copyCode(view))}>${renderUiIcon("copy")} ${runtimeUi("Copier le code")}</button>
<button type="button" class="mini-action-btn is-danger" ${busy && "disabled"} ${uiActionAttrs(() => genererCodeRattachement(view, true))}>${runtimeUi("Révoquer ce code")}</button></div></div></div>`;
}

async function copyCode(view: PairingCodeView): Promise<void> {
  // Checked again because time passes between drawing and pressing: the code may have run out
  // while it was shown. The draw then also takes the old code off the screen.
  if (!accountPairingAllowed() || !isValid(view))
    return void accountPairingDraw(view, runtimeUi("Ce code a expiré. Génère un nouveau code."));
  const isCopied = await copyToClipboard(view.code);
  // When copying fails, the code stays in its read-only field, where it can be selected by hand.
  accountPairingDraw(view, isCopied ? runtimeUi("Code copié.") : runtimeUi("Copie le code affiché dans le champ."));
}

/** Creates a code, or withdraws the one of the selected scope. True when the server has done so. */
export async function genererCodeRattachement(view = _accountPairingView, revoke = false): Promise<boolean> {
  if (!view || view.busy || !accountPairingCurrent(view) || !accountPairingAllowed()) return false;
  // Taken before the request, so that the grant is checked against the scope that was sent.
  const { playerId, accountToken, scope } = view;
  // The old code is cleared before the server answers, both for a new code and for a withdrawal.
  // If the request fails, no code is left on the screen that might no longer be valid.
  Object.assign(view, { busy: true, code: "", expiresAt: 0 });
  accountPairingDraw(view);
  let message = "";
  let isDone = false;
  try {
    const request = { playerId, accountToken, scope, revoke };
    const grant = await RoomClient.createAccountPairingCode(ONLINE_SERVER_URL, request);
    // The settings may have changed during the request: then the code must not be shown.
    if (accountPairingCurrent(view) && accountPairingAllowed()) {
      // `readGrant` returns just `code` and `expiresAt`, which fill the two cleared fields. With
      // 900 seconds left at 16:30, the code is shown as valid until 16:45. If it throws, the
      // fields stay empty and the `catch` sets the message.
      if (!revoke) Object.assign(view, readGrant(grant, scope));
      else if (grant.revoked !== true) throw new Error("Not revoked");
      else message = runtimeUi("Code révoqué. Les rattachements déjà enregistrés sont conservés.");
      isDone = true;
    }
  } catch (error) {
    // Errors thrown above, by `readGrant` or for a missing withdrawal, carry no status and so get
    // the second text. Only a 404 is read as a server that does not know this request.
    message =
      (error as RoomRequestError).status === 404
        ? runtimeUi("Mets le serveur à jour pour utiliser les codes de rattachement.")
        : runtimeUi("Le code n’a pas pu être préparé. Réessaie sans partager ton code de récupération.");
  }
  if (!accountPairingCurrent(view)) return false;
  // Reset before the draw, which otherwise would leave the buttons disabled.
  view.busy = false;
  // Must be read before the draw, which can itself move the focus. The body has the focus when the
  // pressed button was disabled or removed. If the player has gone to another control in the
  // meantime, the focus is left there.
  const isWaiting = document.activeElement === document.body || document.activeElement?.id === GENERATE;
  accountPairingDraw(view, message);
  // Moves the focus to the new code. After a withdrawal the pressed button is gone, so the focus goes to the create button.
  if (isWaiting) document.getElementById(view.code ? CODE : GENERATE)?.focus({ preventScroll: true });
  return isDone;
}

offer({ renderAccountPairingEntry });

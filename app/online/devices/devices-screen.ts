// The list of devices that may use this account. A disconnected device needs the recovery code to return.

import { formatIsoDate } from "../../core/language/format-date.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { accountAgeNote } from "../../core/sharing/age-note.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { hubButton } from "../../home/pages/hub-kit.ts";
import type { AccountDevice } from "../../rules/replies/account-replies.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuProfil } from "../profile/profile-menu.ts";

const LIST = "accountDevicesList";
/**
 * Shown as the limit until a load succeeds, and kept when the server sends a limit that is not a
 * positive whole number.
 */
const USUAL_MOST = 5;
/** The server's names for the systems of phones and tablets. */
const PHONE = /Android|iPhone|iPad|iOS/;

/** The open screen, with the identity that it was opened for. */
interface DeviceListView extends Owner {
  element: Element;
  devices: readonly AccountDevice[];
  maxDevices: number;
  busy: boolean;
  loaded: boolean;
}

/**
 * The view of the latest opening. Opening the screen again puts a new object here, so an answer
 * that still holds the old object fails the comparison in `accountDevicesCurrent` and draws
 * nothing.
 */
let _accountDevicesView: DeviceListView | null = null;

const renderAccountDevicesEntry = (): Markup =>
  hubButton(html`${renderUiIcon("smartphone")} ${runtimeUi("Appareils connectés")}`, menuAppareilsCompte);

export async function menuAppareilsCompte(): Promise<boolean> {
  renderScreen({
    title: runtimeUi("Appareils connectés"),
    subtitle: runtimeUi("Consulte les connexions récentes et retire un appareil que tu n’utilises plus."),
    heroBadge: runtimeUi("Mon compte"),
    navSection: "profile",
    compact: true,
    backAction: () => menuProfil(),
    homeAction: menuChoixRole,
    content: html`<div id="${LIST}" class="account-devices"></div>`,
  });
  const element = document.getElementById(LIST);
  if (!element) return false;
  // The identity is copied into the view at opening. Later requests use this copy, and
  // `isCurrentOwner` compares it with the player of that moment.
  const view = { ...currentOwner(), element, devices: [], maxDevices: USUAL_MOST, busy: false, loaded: false };
  _accountDevicesView = view;
  return actualiserAppareilsCompte(view);
}

/** Whether screen and player are still the same when an answer arrives. */
const accountDevicesCurrent = (view: DeviceListView): boolean =>
  view === _accountDevicesView && isCurrentOwner(view) && document.getElementById(LIST) === view.element;

/**
 * `onLine` is compared with false because only that value is telling: true does not promise that
 * the server can be reached.
 */
const accountDevicesOffline = (): boolean => isOfflineMode() || navigator.onLine === false;

/**
 * Dates come from the server and are checked before they are formatted. A missing date, a number
 * or a text that `Date.parse` cannot read gives the "not available" text instead of an invalid
 * date.
 */
const accountDeviceDate = (value: unknown): string =>
  typeof value === "string" && !Number.isNaN(Date.parse(value))
    ? formatIsoDate(value)
    : runtimeUi("Date non disponible");

/** Only the word "Application" is translated. Names of browsers and systems are the same in every language. */
const accountDeviceLabel = (label: unknown): string =>
  String(label || runtimeUi("Appareil")).replace(/^Application(?=$| · )/, runtimeUi("Application"));

/**
 * Draws the whole panel from the state of the view, so callers change the view first and draw
 * afterwards. It returns false and touches nothing when the screen or the player has changed.
 */
function accountDevicesDraw(view: DeviceListView, message = ""): boolean {
  if (!accountDevicesCurrent(view)) return false;
  // An id must have 1 to 100 letters, digits, underscores or hyphens. A device with another id is
  // neither shown nor counted, so the figure above the list matches the panels below it.
  const devices = view.devices.filter(({ deviceId }) => /^[\w-]{1,100}$/.test(deviceId));
  const figures = { v0: devices.length, v1: view.maxDevices };
  // The disabled state is read from `view.busy` at drawing time. A change of `busy` therefore
  // shows only after the next draw.
  const button = (label: string, look: string, action: () => unknown) =>
    html`<button type="button" class="${look}" ${view.busy && "disabled"} ${uiActionAttrs(action)}>${label}</button>`;
  redraw(
    view.element,
    html`${view.loaded && html`<p>${runtimeUi("{v0} {v0|appareil autorisé|appareils autorisés} sur {v1}.", figures)}</p>`}
${devices.map(
  ({ deviceId, label, current, lastSeenAt, createdAt }) =>
    html`<section class="info-panel account-device">${renderUiIcon(PHONE.test(label) ? "smartphone" : "laptop")}<div><h2>${accountDeviceLabel(label)}</h2>
${current && html`<p><span class="chip is-lit">${renderUiIcon("check")} ${runtimeUi("Cet appareil")}</span></p>`}
<p>${runtimeUi("Dernière activité : {v0}", { v0: accountDeviceDate(lastSeenAt) })}</p>
<p class="panel-desc"><small>${runtimeUi("Première connexion connue : {v0}", { v0: accountDeviceDate(createdAt) })}</small></p></div>
${!current && button(runtimeUi("Déconnecter cet appareil"), "mini-action-btn is-danger", () => deconnecterAppareilCompte(view, deviceId))}</section>`,
)}
<p id="accountDevicesStatus" role="status" aria-live="polite">${message}</p>
<div>${button(runtimeUi("Actualiser"), "mini-action-btn", () => actualiserAppareilsCompte(view))}</div>`,
  );
  return true;
}

/**
 * The same status can mean two things. A 404 while loading is read as a server that does not know
 * this request, but after a disconnection as a device that is already gone. The cast checks
 * nothing at run time: an error without a status, such as "No list", falls through to the general
 * text.
 */
function accountDevicesError(error: unknown, loading = true): string {
  const { status } = error as RoomRequestError;
  if (status === 404)
    return loading
      ? runtimeUi("Mets le serveur à jour pour gérer les appareils connectés.")
      : runtimeUi("Cet appareil n’est plus connecté. Actualise la liste.");
  return status === 403 || status === 410
    ? runtimeUi("Cette connexion n’est plus autorisée. Récupère ton compte avec ton code.")
    : runtimeUi("La demande a échoué. Aucun appareil n’a été retiré de cette liste. Réessaie.");
}

async function actualiserAppareilsCompte(view = _accountDevicesView): Promise<boolean> {
  if (!view || view.busy || !accountDevicesCurrent(view)) return false;
  // Without a connection no request starts and `busy` stays false. Only the message changes, and a
  // list that was loaded earlier stays visible. A minor gets the note about age instead of the
  // advice to connect.
  if (accountDevicesOffline()) {
    accountDevicesDraw(
      view,
      countsAsMinor(viewData())
        ? accountAgeNote()
        : runtimeUi("Connecte-toi à Internet pour gérer les appareils de ce compte."),
    );
    return false;
  }
  return exchange(view, {
    waiting: runtimeUi("Chargement des appareils…"),
    done: "",
    isLoad: true,
    ask: () => RoomClient.fetchAccountDevices(ONLINE_SERVER_URL, view),
  });
}

async function deconnecterAppareilCompte(view: DeviceListView | null, deviceId: string): Promise<boolean> {
  if (!view || view.busy || !accountDevicesCurrent(view)) return false;
  const device = view.devices.find((candidate) => candidate.deviceId === deviceId);
  // The device in use gets no button in the list, and it is refused here too, so this path cannot
  // disconnect the player's own device. An id that is no longer in the list is refused as well.
  if (!device || device.current || accountDevicesOffline()) return false;
  const question = runtimeUi(
    "Déconnecter cet appareil ? Les données déjà sauvegardées restent sur le compte. Les gains restés hors ligne sur cet appareil devront être synchronisés après une nouvelle récupération du compte.",
  );
  // The view is compared again once the dialog is closed, so a confirmed disconnection is sent
  // only if the screen and its owner still match.
  if (!confirm(question) || !accountDevicesCurrent(view)) return false;
  const { playerId, accountToken } = view;
  return exchange(view, {
    waiting: runtimeUi("Déconnexion de l’appareil…"),
    done: runtimeUi("Appareil déconnecté."),
    isLoad: false,
    ask: () => RoomClient.revokeAccountDevice(ONLINE_SERVER_URL, { playerId, accountToken, deviceId }),
  });
}

interface Exchange {
  waiting: string;
  done: string;
  /** The request reads the list and does not change it. */
  isLoad: boolean;
  /**
   * Called by `exchange` after the waiting state is drawn. Both kinds of request must answer with
   * the full list that remains, because it replaces the shown one.
   */
  ask: () => Promise<{ devices: AccountDevice[]; maxDevices: number }>;
}

/** Sends one request at a time. The shown list stays when the request fails. */
async function exchange(view: DeviceListView, { waiting, done, isLoad, ask }: Exchange): Promise<boolean> {
  // Set before the first `await`, so a second press finds the view busy and returns. It also comes
  // before the draw, which then disables the buttons.
  view.busy = true;
  accountDevicesDraw(view, waiting);
  let message = done;
  let isAnswered = false;
  try {
    const { devices, maxDevices } = await ask();
    // This error lands in the `catch` below. An answer without a list is thus handled like a
    // failed request, and the old list stays.
    if (!Array.isArray(devices)) throw new Error("No list");
    isAnswered = true;
    // An answer for a screen that has been left, or for another player, is dropped before it can
    // change the view.
    if (!accountDevicesCurrent(view)) return false;
    Object.assign(view, { devices, loaded: true });
    // Only a load sets the limit; a disconnection keeps the one already known. For example 8 is
    // taken as it is, while 0, 2.5 or a missing value gives 5.
    if (isLoad) view.maxDevices = Number.isSafeInteger(maxDevices) && maxDevices > 0 ? maxDevices : USUAL_MOST;
  } catch (error) {
    message = accountDevicesError(error, isLoad);
  }
  view.busy = false;
  // True needs both a list from the server and a screen that could still be drawn. After a failure
  // the error text is drawn, but the result is false.
  return accountDevicesDraw(view, message) && isAnswered;
}

offer({ renderAccountDevicesEntry });

// Shows the player whether his progress is saved: a badge on every screen and a panel in the profile.
import { formatIsoDate } from "../../core/language/format-date.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { getUiLanguage } from "../../core/language/localisation.ts";
import { addUiRows, appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { accountAgeNote } from "../../core/sharing/age-note.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import {
  clearAccountSyncStatus,
  entryOf,
  isJournalChange,
  pendingRewards,
  readJournalAgain,
  recordAccountLocalSave,
  signatureOf,
  whenSyncStatusChanges,
} from "./sync-journal.ts";
import { syncUiRows } from "./sync-ui-rows.ts";
import { noteGains } from "./unsent-gains.ts";

// The first column of these rows repeats, word for word, the French strings given to runtimeUi in
// this module, so a changed string needs the same change in its row.
addUiRows("sync", syncUiRows);

/**
 * "syncing" and "error" are spelled like the phases of a journal entry, because stateOf returns
 * such a phase unchanged.
 */
type SyncState = "localError" | "deleted" | "offline" | "unavailable" | "syncing" | "error" | "synced" | "pending";

/**
 * A snapshot that the views are drawn from. marksOf writes its fields into a string to detect
 * changes, so a new field takes part in that comparison and must survive JSON.stringify.
 */
interface AccountSyncStatus {
  state: SyncState;
  /**
   * True when settings or age close the server, false when merely the connection is missing. The
   * two cases get different notes, and the first one hides the unsent gains.
   */
  offlineByMode: boolean;
  /** The page frame then shows the local network, and a badge saying "offline" would contradict it. */
  isInLocalNetwork: boolean;
  /** In milliseconds; 0 for never. */
  localAt: number;
  lastSyncAt: number;
  pendingXp: number;
  pendingGains: number;
  canRetry: boolean;
  /** The account accepts this device again only with the recovery code. */
  isLockedOut: boolean;
  /** The server's reason for refusing the progress; "" if it has not refused it. */
  refusal: string;
}

/**
 * These are keys for runtimeUi, not finished texts. stateText replaces the one for "error" when
 * the device is locked out.
 */
const STATES: Readonly<Record<SyncState, string>> = {
  localError: "Enregistrement sur cet appareil à réessayer",
  deleted: "Synchronisation désactivée pour ce compte",
  offline: "Hors ligne",
  unavailable: "Connexion du compte à configurer",
  syncing: "Synchronisation en cours…",
  error: "Synchronisation à réessayer",
  synced: "Progression synchronisée",
  pending: "Modifications à synchroniser",
};
/**
 * States without an entry get the "refresh" icon from iconOf.
 */
const ICONS: Partial<Record<SyncState, UiIconName>> = {
  localError: "warning",
  error: "warning",
  offline: "wifi-off",
  synced: "check-circle",
};

export function getAccountSyncStatus(data: Readonly<SavedData> = viewData()): AccountSyncStatus {
  const { profile, settings } = data;
  const entry = entryOf(data);
  // The server is also closed by parental control and by the player's age.
  const offlineByMode = !canUsePublicInternet(data);
  // The comparison with false matters: where navigator does not exist, the value is undefined and
  // the device counts as online.
  const isOffline = offlineByMode || globalThis.navigator?.onLine === false;
  const isDeleted = profile.remoteAccountDeleted === true;
  const rewards = pendingRewards(data);

  // The first match wins, so the order is a rule. A failed local save comes before everything
  // else. A deleted account comes before "offline", because offline mode may be on for it as well
  // and would hide the deletion. A player without an account gets "unavailable" only while online.
  const stateOf = (): SyncState => {
    if (entry?.localError) return "localError";
    if (isDeleted) return "deleted";
    if (isOffline) return "offline";
    if (!entry) return "unavailable";
    if (entry.phase !== "idle") return entry.phase;
    // Equal hashes are not enough: a gain still pending in the ledger keeps the state at
    // "pending". An account that has confirmed nothing has "" here, which equals no hash.
    return entry.acknowledged === signatureOf(data) && !rewards.pendingGains ? "synced" : "pending";
  };
  const state = stateOf();
  // The journal entry keeps isLockedOut and refusal while a new attempt runs, so both are passed
  // on only in the state "error". Offline or during an attempt, the views therefore show the plain
  // state.
  return {
    state,
    offlineByMode,
    isInLocalNetwork: !settings.offlineMode && (settings.lanOnlyMode === true || settings.activeMode === "classroom"),
    ...rewards,
    localAt: entry?.localAt ?? 0,
    lastSyncAt: entry?.lastSyncAt ?? 0,
    canRetry: entry !== undefined && !entry.localError && !isOffline && !isDeleted && state !== "syncing",
    isLockedOut: state === "error" && entry?.isLockedOut === true,
    refusal: (state === "error" && entry?.refusal) || "",
  };
}

const stateText = ({ state, isLockedOut }: AccountSyncStatus): string =>
  runtimeUi(isLockedOut ? "Compte à retrouver" : STATES[state]);

/**
 * Returns up to two texts, experience first. With 60 XP in one gain it gives just the XP, with 60
 * XP in three gains both texts, and with two gains worth 0 XP just the number of gains. badge
 * takes the first text, panel joins them.
 */
function gainsOf({ state, offlineByMode, pendingXp: xp, pendingGains: count }: AccountSyncStatus): string[] {
  // Players who are too young for the server could not send these gains for years.
  if (state === "offline" && offlineByMode) return [];
  const gains = count ? runtimeUi("{count} {count|gain|gains} à synchroniser", { count }) : "";
  const experience = xp ? runtimeUi("{xp} XP à synchroniser", { xp }) : "";
  return [experience || gains, experience && count > 1 ? gains : ""].filter(Boolean);
}

/**
 * The first match wins. A refusal also has the state "error", so it must be tested before the
 * general advice to check the connection. States without advice, such as "synced", give "", and
 * panel then leaves the paragraph out.
 */
function noteOf({ state, offlineByMode, isLockedOut, refusal }: AccountSyncStatus): string {
  if (isLockedOut)
    return runtimeUi(
      "Ton compte ne reconnaît plus cet appareil. Retrouve-le avec ton code de récupération : ta progression reste ici, et les nouveaux gains s’y ajouteront.",
    );
  if (state === "localError")
    return runtimeUi(
      "Certaines modifications ne sont pas enregistrées. Libère de l’espace et réessaie l’action avant de fermer l’application.",
    );
  if (refusal)
    return sentences(
      runtimeUi("Ta progression reste sur cet appareil, mais le serveur refuse de la sauvegarder"),
      appErrorUi(refusal),
    );
  if (state === "error")
    return runtimeUi(
      "La progression enregistrée sur cet appareil reste disponible. Vérifie ta connexion, puis réessaie.",
    );
  // For players who are too young, the text must not suggest that a setting opens the server.
  if (state === "offline" && offlineByMode)
    return countsAsMinor(viewData())
      ? accountAgeNote()
      : runtimeUi("La synchronisation en ligne est désactivée dans les paramètres ou le mode classe.");
  if (state === "offline") return runtimeUi("Reconnecte cet appareil pour transmettre ta progression à ton compte.");
  return state === "pending"
    ? runtimeUi("Les modifications récentes seront envoyées à la prochaine synchronisation.")
    : "";
}

const iconOf = ({ state }: AccountSyncStatus) => renderUiIcon(ICONS[state] ?? "refresh");

function badge(status: AccountSyncStatus): Markup {
  if (status.state === "offline" && status.offlineByMode && status.isInLocalNetwork) return NOTHING;
  const text = [stateText(status), ...gainsOf(status).slice(0, 1)].join(" · ");
  return html`<span class="account-sync-compact" title="${runtimeUi("Sauvegarde et synchronisation")}">${iconOf(status)}<span>${text}</span></span>`;
}

/**
 * The button for a retry stays visible but disabled during an attempt. A locked-out device gets no
 * such button; it is offered the recovery of the account instead, if the page provides that
 * action.
 */
function panel(status: AccountSyncStatus): Markup {
  const { state, localAt, lastSyncAt, canRetry, isLockedOut } = status;
  const gains = gainsOf(status).join(" · ");
  // The failure is tested first, since localAt may still hold the time of an earlier successful
  // save. With 0 the text claims no save at all.
  const local =
    state === "localError"
      ? runtimeUi(STATES.localError)
      : localAt
        ? runtimeUi("Enregistré sur cet appareil")
        : runtimeUi("Progression sur cet appareil");
  const last = lastSyncAt
    ? runtimeUi("Dernière synchronisation réussie : {date}", {
        date: formatIsoDate(new Date(lastSyncAt).toISOString()),
      })
    : runtimeUi("Aucune synchronisation réussie confirmée sur cet appareil.");
  const note = noteOf(status);
  return html`<div class="account-sync-heading">${iconOf(status)}<h2>${runtimeUi("Sauvegarde et synchronisation")}</h2></div>
<p class="account-sync-main">${stateText(status)}</p>
${gains && html`<p class="account-sync-gains">${gains}</p>`}
<p>${local}</p>
<p class="account-sync-date">${last}</p>
${note && html`<p class="account-sync-note">${note}</p>`}
${isLockedOut && page.menuRecupererCompte && html`<button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuRecupererCompte?.())}>${runtimeUi("Retrouver mon compte")}</button>`}
${(canRetry || state === "syncing") && !isLockedOut && html`<button type="button" class="mini-action-btn" ${!canRetry && "disabled"} ${uiActionAttrs(retry)}>${runtimeUi("Synchroniser maintenant")}</button>`}`;
}

const retry = (): void => {
  // The status is computed again at the moment of the click, because the button may have been
  // drawn before the connection or the account changed.
  if (getAccountSyncStatus().canRetry) page.syncAccountInBackground?.();
};

/** A key for everything that the status views show. Times are rounded to minutes. */
const marksOf = ({ localAt, lastSyncAt, ...status }: AccountSyncStatus): string =>
  JSON.stringify([status, localAt > 0, Math.floor(lastSyncAt / 60_000), getUiLanguage()]);

export function renderAccountSyncStatus({
  compact = false,
  data = viewData(),
}: {
  compact?: boolean;
  data?: Readonly<SavedData>;
} = {}): Markup {
  const status = getAccountSyncStatus(data);
  // The refresh compares data-sync-shown with the current marks, so the marks must come from the
  // same status as the drawn content.
  const marks = html`data-sync-state="${status.state}" data-sync-shown="${marksOf(status)}"`;
  return compact
    ? html`<div class="account-sync is-compact" data-account-sync-status="compact" ${marks}>${badge(status)}</div>`
    : html`<div class="account-sync info-panel" data-account-sync-status="detail" ${marks} aria-live="polite" aria-atomic="true">${panel(status)}</div>`;
}

/** Views whose text stays the same are not redrawn: their button keeps the focus, and screen readers do not repeat them. */
function refreshAccountSyncStatusViews(): void {
  // The views are looked up in the page at each refresh, so they need not register or unregister.
  // Without a document the list is empty.
  const slots = globalThis.document?.querySelectorAll<HTMLElement>("[data-account-sync-status]") ?? [];
  if (!slots.length) return;
  const status = getAccountSyncStatus();
  const shown = marksOf(status);
  for (const slot of slots) {
    if (slot.dataset["syncShown"] === shown) continue;
    // redraw receives just the inner content, so the attributes of the slot itself are updated
    // here. With old marks left in place, the next refresh would draw the same content again.
    slot.dataset["syncShown"] = shown;
    slot.dataset["syncState"] = status.state;
    redraw(slot, slot.dataset["accountSyncStatus"] === "compact" ? badge(status) : panel(status));
  }
}

let isQueued = false;

/** Draws the views once for several changes at the same moment. */
function refreshSoon(): void {
  if (isQueued) return;
  isQueued = true;
  // The flag is cleared before drawing, so that a change reported during the drawing queues
  // another pass instead of being lost.
  queueMicrotask(() => {
    isQueued = false;
    refreshAccountSyncStatusViews();
  });
}

// The journal holds a single listener: a second call elsewhere would replace this one and stop the
// refresh.
whenSyncStatusChanges(refreshSoon);
for (const event of ["online", "offline", "tfx:settings-changed"]) globalThis.addEventListener?.(event, refreshSoon);
// Browsers send this event to the other windows, not to the one that wrote. The journal must be
// read again before the refresh, which computes the status from its entries. Other keys also cause
// a refresh, since the saved data may have changed.
globalThis.addEventListener?.("storage", (change) => {
  if (isJournalChange(change)) readJournalAgain();
  refreshSoon();
});

offer({
  renderAccountSyncStatus,
  recordAccountLocalSave(data, success) {
    // This calls the imported function, not the method around it, since a method's name is not in
    // scope in its own body. Gains are noted only once the save has succeeded.
    recordAccountLocalSave(data, success);
    if (success) noteGains(data);
  },
  clearAccountSyncStatus,
});

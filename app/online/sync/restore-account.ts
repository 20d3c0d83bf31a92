// Stores the restored account on this device. During the requests, the player may leave the screen, try another code or change
// the user. An attempt that is no longer the latest then ends without a message.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import { isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import type { RecoveredAccount } from "../../rules/replies/account-replies.ts";
import { accountUiLabel } from "../account/account-ui.ts";
import { competitionOperations } from "../client/competition-operations.ts";
import { hasHadAccount } from "../client/identity.ts";
import type { Reply } from "../client/transport.ts";
import { syncAccountInBackground } from "./background-sync.ts";
import { hasPendingExperience, hasProgress, restoredRecord } from "./restored-record.ts";

export interface RecoveryAttempt extends Owner {
  /** From `recoveries.latest`, which increases with each attempt. */
  serial: number;
  /** The element that shows the result, and its id. When the screen is opened again, the element is a different one. */
  statusId: string;
  statusEl: Element;
  from?: string | undefined;
  /** Created for this attempt and sent with it. The account now accepts it from this device. */
  token: string;
  /** The player has already agreed to replace the open profile. */
  replaceConfirmed?: boolean;
}

export const recoveries = { latest: 0 };

export type RecoveryReply = Reply & Partial<RecoveredAccount> & { newRecoveryCode?: string; error?: string };

/** Whether the attempt is still the latest, its screen is still open, and the record still belongs to `owner`. */
export const isRecoveryCurrent = (attempt: RecoveryAttempt, owner: Owner = attempt): boolean =>
  attempt.serial === recoveries.latest &&
  isCurrentOwner(owner) &&
  document.getElementById(attempt.statusId) === attempt.statusEl;

/** Scrolls the message into view: on a phone, it is below the window or covered by the keyboard. */
export function tell(status: Element, news: Markup): void {
  redraw(status, news);
  status.scrollIntoView({ block: "nearest" });
}

/**
 * False when the attempt became outdated. Throws an error with a text for the player; in this case nothing was changed on this
 * device. `typedCode` is "" for a help code. The record is saved before any further request, because a used help code cannot be
 * sent again and the new recovery code is only in this reply.
 */
export async function restoreAccountFromResponse(
  attempt: RecoveryAttempt,
  reply: RecoveryReply,
  typedCode = "",
): Promise<boolean> {
  if (!isRecoveryCurrent(attempt)) return false;
  const { playerId } = reply;
  if (reply.ok === false || !playerId) throw new Error(reply.error || "Compte non trouvé");
  const before = loadData();
  const isSame = playerId === before.profile.playerId;
  if (!isSame && hasProgress(before) && !attempt.replaceConfirmed && !confirm(replaceQuestion())) {
    tell(attempt.statusEl, html`${runtimeUi("Récupération annulée.")}`);
    return false;
  }
  const recoveryCode = reply.newRecoveryCode || typedCode || (isSame ? before.profile.recoveryCode : "");
  if (!/^[A-Z0-9]{8}$/.test(recoveryCode))
    throw new Error(
      "Le serveur n’a pas fourni de code permanent. Mets le serveur à jour avant de réessayer la récupération avec l’aide de l’enseignant.",
    );

  const { token } = attempt;
  const isWaiting = isSame && hasPendingExperience(before);
  const record = restoredRecord(before, reply as RecoveredAccount, { token, recoveryCode });
  if (attempt.from === "onboarding") record.settings.onboardingCompleted = true;
  if (!saveData(record))
    throw new Error(
      "Le compte n’a pas pu être enregistré sur cet appareil. Les données précédentes ont été conservées. Vérifie l’espace disponible.",
    );

  const owner = { playerId, accountToken: token };
  const isCurrent = () => isRecoveryCurrent(attempt, owner);
  if (!isCurrent()) return false;
  // The message below shows the total experience. It only changes if unsent gains are confirmed first.
  const sync = syncAccountInBackground();
  if (isWaiting) await sync;
  if (!isCurrent()) return false;
  await bringBattleArchive(attempt, owner);
  if (!isCurrent()) return false;
  showLooks(reply.profile);
  tell(attempt.statusEl, outcome(viewData(), reply.newRecoveryCode));
  return true;
}

const replaceQuestion = (): string =>
  [
    runtimeUi("Récupérer ce compte remplacera le profil actuellement ouvert sur cet appareil."),
    hasHadAccount() && !viewData().profile.remoteAccountDeleted
      ? runtimeUi(
          "Les progressions des deux comptes resteront séparées. Note le code du profil actuel avant de continuer.",
        )
      : runtimeUi("Ce profil n’existe que sur cet appareil. Si tu changes d’utilisateur, il sera effacé."),
  ].join("\n\n");

/** Finished class battles of teachers are stored separately. If loading them fails, the account is restored anyway. */
async function bringBattleArchive({ serial }: RecoveryAttempt, owner: Owner): Promise<void> {
  if (!canUsePublicInternet()) return;
  try {
    const { fetchClassBattleArchive } = competitionOperations;
    const { entries } = await fetchClassBattleArchive(ONLINE_SERVER_URL, owner.playerId, owner.accountToken);
    const data = loadData();
    if (serial === recoveries.latest && isCurrentOwner(owner, data) && Array.isArray(entries))
      saveData({ ...data, battleArchive: entries as unknown as SavedData["battleArchive"] });
  } catch {
    // The battles stay on the server and on the teacher's other devices.
  }
}

function showLooks(profile: RecoveredAccount["profile"] | undefined): void {
  const { settings } = viewData();
  const root = document.documentElement;
  if (typeof profile?.darkMode === "boolean") {
    const theme = settings.darkMode ? "dark" : "light";
    root.dataset["theme"] = theme;
    try {
      localStorage.setItem("theme", theme);
    } catch {
      // This copy is only used by the next start of the page.
    }
  }
  if (settings.colorblindMode) root.dataset["colorblind"] = String(settings.colorblindMode);
  else delete root.dataset["colorblind"];
  applyPlayerTheme();
}

function outcome({ profile, stats, badges }: Readonly<SavedData>, newCode?: string): Markup {
  const cards = Object.keys((profile.cards as { collection?: object } | null)?.collection ?? {}).length;
  const text = newCode
    ? html`${runtimeUi("Ton nouveau code permanent :")} <strong>${newCode}</strong>${runtimeUi(". Note-le : il remplace l’ancien code.")}`
    : runtimeUi("{v1} · {v2} XP · {v3} {v3|trophée|trophées} · {v4} {v4|carte|cartes}", {
        v1: profile.studentName,
        v2: stats.xp,
        v3: badges.length,
        v4: cards,
      });
  return html`<div class="info-panel"><h3>${accountUiLabel(newCode ? "{v0} Compte récupéré !" : "{v0} Compte retrouvé !", "check-circle")}</h3>
<p>${text}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(menuChoixRole)}>${runtimeUi("Continuer")}</button></div>`;
}

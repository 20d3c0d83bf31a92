// Lets a pupil ask a parent or the teacher of his class for an exercise.

import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { givenName } from "../../core/record/saved-data.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import type { HomeworkRequest } from "../client/class-operations.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { failureNotice, retryButton } from "../contests/loaded-screen.ts";
import { familyRequest } from "../family/family-request.ts";
import { familySuggestedLabel } from "../family/parent-label.ts";
import { showOnlineToast } from "../online-toast.ts";

/**
 * Someone who can be asked for an exercise, as shown on one card and sent with the request.
 */
interface Recipient {
  type: HomeworkRequest["recipientType"];
  /** "" for the teacher of the class. */
  id: string;
  /**
   * The id of the class, or of the family when the recipient is a parent.
   */
  classId: string;
  label: string;
}

/**
 * Gives nothing when the device is offline or the user is not a pupil, so the page that places the
 * card need not check this itself.
 */
function renderDemandeExerciceCard(): Markup {
  const data = viewData();
  if (isOfflineMode() || data.settings.userType !== "eleve") return NOTHING;
  return html`<button type="button" class="card" ${uiActionAttrs(ouvrirDemandeExercice)}>${renderGameIcon("donner-un-devoir", "", data)}
<span class="card-title">${t("v046_demander_exercice")}</span><span>${renderUiLabel(t("v046_demander_exercice_desc"))}</span></button>`;
}

/**
 * The common frame of the loading, failure, choice and "no recipient" screens. They replace one
 * another under the same title and with the same way back.
 */
function show(subtitle: string, heroBadge: string, content: Markup): void {
  renderScreen({
    title: t("v046_demander_exercice"),
    subtitle,
    heroBadge,
    content,
    navSection: "classroom",
    backAction: menuChoixRole,
  });
}

/**
 * Shows a loading screen, fetches the recipients and replaces the screen with the result. The type
 * of the result decides which: a string is an error text and gets a retry button, a filled list
 * becomes cards, and an empty list explains that there is nobody to ask.
 */
export async function ouvrirDemandeExercice(): Promise<void> {
  if (!viewData().profile.playerId) return showOnlineToast(runtimeUi("⚠️ Connecte-toi pour demander un exercice."));
  const badge = t("v046_demander_exercice_badge");
  show(
    runtimeUi("Choisis qui peut te donner un nouvel exercice"),
    badge,
    html`<p role="status">${renderUiIcon("timer")} ${runtimeUi("Chargement…")}</p>`,
  );
  const request = familyRequest();
  // Status 403: the server does not know the account, so the pupil is in no family or class.
  const recipients = await findRecipients(request.playerId, request.accountToken).catch((error: RoomRequestError) =>
    error.status === 403 ? [] : appErrorUi(error),
  );
  // Checked after the wait and before anything is drawn: an answer to a request that is no longer
  // current must not replace the screen.
  if (!request.isCurrent()) return;
  if (typeof recipients === "string")
    show("", badge, html`${failureNotice(recipients)}${retryButton(ouvrirDemandeExercice)}`);
  else if (recipients.length) show(t("v046_demander_exercice_to_whom"), badge, recipientCards(recipients));
  else
    show(
      "",
      t("v046_demander_exercice_no_recipient_badge"),
      html`<section class="info-panel"><h2>${t("v046_demander_exercice_no_recipient_title")}</h2>
<p class="panel-desc">${t("v046_demander_exercice_no_recipient_desc")}</p>
<button type="button" class="hub-secondary" ${uiActionAttrs(menuChoixRole)}>${t("back_button")}</button></section>`,
    );
}

/**
 * Lists the parents of all families first, then one teacher for each class. A family with two
 * other parents gives two entries with the same classId.
 */
async function findRecipients(playerId: string, accountToken: string): Promise<Recipient[]> {
  const { families, classes } = await RoomClient.fetchMyFamilies(ONLINE_SERVER_URL, playerId, accountToken);
  // Inside the callback, "parents" is the list of one family and hides the outer constant. Entries
  // with the player's own id are left out, so that nobody can ask himself.
  const parents = families.flatMap(({ id: classId, parents }) =>
    parents
      .filter(({ parentId }) => parentId !== playerId)
      .map(
        ({ parentId: id, label }): Recipient => ({ type: "family", id, classId, label: familySuggestedLabel(label) }),
      ),
  );
  // A pupil in two classes gets two entries, which the class name in the label tells apart.
  const teachers = classes.map(
    ({ id: classId, className }): Recipient => ({
      type: "school",
      id: "",
      classId,
      label: runtimeUi("Enseignant ({v0})", { v0: className }),
    }),
  );
  return [...parents, ...teachers];
}

/**
 * Each card keeps its own recipient in its click action, so the choice needs no shared state. The
 * type also selects the picture.
 */
function recipientCards(recipients: readonly Recipient[]): Markup {
  const data = viewData();
  return html`<div class="card-list">${recipients.map(
    ({ type, id, classId, label }) =>
      html`<button type="button" class="card" ${uiActionAttrs(() => envoyerDemandeExercice(type, id, classId, label))}>${renderGameIcon(type === "school" ? "donner-un-devoir" : "coop", "", data)}
<span class="card-title">${label}</span><span>${t("v046_demander_exercice_send_card")}</span></button>`,
  )}</div>`;
}

/**
 * Sends the request to the chosen recipient. Success and failure both end with a message on the
 * role screen, so a pupil who wants to try again starts from the card there.
 */
async function envoyerDemandeExercice(
  recipientType: HomeworkRequest["recipientType"],
  recipientId: string,
  classId: string,
  label: string,
): Promise<void> {
  const request = familyRequest();
  const { profile } = viewData();
  // The message assumes success and is replaced in the catch block, so a single path below shows
  // either one.
  let message = runtimeUi("✅ Demande envoyée à {v0}. Tu seras prévenu quand l'exercice sera prêt.", { v0: label });
  try {
    await RoomClient.requestHomework(ONLINE_SERVER_URL, {
      studentId: request.playerId,
      accountToken: request.accountToken,
      // The name shown to the class or family.
      studentName: givenName(profile) || profile.onlinePseudo || runtimeUi("Élève"),
      recipientType,
      recipientId,
      classId,
    });
  } catch (error) {
    // When the error has no text of its own, the general network message is used.
    message = `⚠️ ${appErrorUi(error) || runtimeUi("Erreur réseau")}`;
  }
  // If the request is no longer current, neither the message nor the change of screen follows,
  // even when the server has accepted it.
  if (!request.isCurrent()) return;
  showOnlineToast(message);
  menuChoixRole();
}

offer({ renderDemandeExerciceCard });

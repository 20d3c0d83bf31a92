// Panels that a teacher can check before the pupils come.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { getSystemStatusItems } from "../../core/screen/report.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { menuParametres } from "../settings/settings.ts";

/**
 * Translates the kicker and the title itself, while `content` goes in as it is and must already be
 * in the user's language.
 */
const panel = (kicker: string, title: string, content: Fragment): Markup =>
  html`<section class="info-panel"><p class="panel-kicker">${runtimeUi(kicker)}</p><h2>${runtimeUi(title)}</h2>${content}</section>`;

/**
 * Draws only what it is given and asks no server. Without arguments it judges the stored profile
 * alone, so the items about the room rest on what the profile knows.
 */
export function renderTeacherChecklist(
  profile: SavedProfile = loadData().profile,
  room: Partial<RoomView> | null = null,
): Markup {
  // The labels are source texts, translated only when the list is drawn. For the challenge or
  // session, either a running round or an active challenge in the profile is enough.
  const items: [label: string, isDone: boolean][] = [
    ["Profil enseignant activé", profile.isTeacherHost],
    ["Code de salle généré", profile.roomCode !== ""],
    ["URL hôte renseignée", profile.hostUrl !== ""],
    ["Défi ou séance en place", Boolean(room?.currentRound || profile.teacherChallenge?.active)],
    ["Équipes configurées", room?.teams?.length !== 0],
  ];
  // Each state has its own icon with a label in words, so it does not depend on colour alone.
  return panel(
    "Checklist enseignant",
    "Avant utilisation avec les élèves",
    html`<ul class="collections-strip class-checklist">${items.map(
      ([label, isDone]) =>
        html`<li class="collection-pill ${isDone && "done"}">${
          isDone
            ? renderUiIcon("check-circle", { label: runtimeUi("Terminé") })
            : renderUiIcon("grid", { label: runtimeUi("À faire") })
        } ${runtimeUi(label)}</li>`,
    )}</ul>`,
  );
}

/**
 * The default is evaluated at each call, so the panel shows the data as stored at that moment and
 * not as it was when the module was loaded.
 */
export function renderSystemStatusPanel(data = loadData()): Markup {
  const button = (label: string, action: () => unknown) =>
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(action)}>${runtimeUi(label)}</button>`;
  // The labels and values of the items are inserted without translation, unlike the texts of the
  // panel. `ok` sets both the highlight and the icon, so the two cannot disagree. The profile
  // button does nothing while no `menuProfil` is registered on the page.
  return panel(
    "État système",
    "Diagnostic rapide avant utilisation",
    html`<div class="collections-strip">${getSystemStatusItems(data).map(
      ({ label, value, ok }) =>
        html`<span class="collection-pill ${ok && "done"}">${renderUiIcon(ok ? "check" : "warning")} <strong>${label}</strong> ${value}</span>`,
    )}</div>
<div class="network-actions">${button("Configurer le profil", () => page.menuProfil?.())}${button("Voir les diagnostics", () => menuParametres())}</div>`,
  );
}

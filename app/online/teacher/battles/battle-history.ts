// The battles whose reports the teacher has opened, on any of his devices.
import { formatDay, formatWeek } from "../../../core/language/format-date.ts";
import { t } from "../../../core/language/legacy-text.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, type UiIconName } from "../../../core/look/icons.ts";
import { page } from "../../../core/page.ts";
import {
  type BattleArchiveEntry,
  deleteArchivedClassBattle,
  getArchivedClassBattle,
  getClassBattleArchive,
} from "../../../core/record/battle-archive.ts";
import { currentOwner } from "../../../core/record/owner.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../../core/sharing/addresses.ts";
import type { ClassBattleReport } from "../../../rules/replies/competition-replies.ts";
import { isStaleRequest } from "../../client/reauth.ts";
import { RoomClient } from "../../client/room-client.ts";
import { confirmTeacher, drawTeacherScreen, teacherRequest } from "../teacher-request.ts";
import { syncArchive } from "./battle-archive-sync.ts";
import { exporterBatailleCsv, exporterBataillePdf, leaderOf } from "./battle-exports.ts";
import { renderBattleReportScreen } from "./battle-report.ts";

/**
 * Looks the battles screen up on `page` at each press. battles-screen.ts already imports this
 * module, so importing it back would make a cycle. If nothing is registered under that name, the
 * press does nothing.
 */
const battles = () => page.menuBatailleDeClasses?.();

/**
 * Draws the archive stored on this device at once, then a second time after `syncArchive`, so the
 * teacher does not wait for the server to see the list. Without a player id or an account token
 * there is nobody to synchronise for, and the local list is drawn once with no state text.
 */
export async function menuHistoriqueBatailles(): Promise<void> {
  const { playerId, accountToken } = currentOwner();
  if (!playerId || !accountToken) return renderHistoriqueBatailles("");
  renderHistoriqueBatailles(runtimeUi("Synchronisation…"));
  const request = teacherRequest();
  const isSynced = await syncArchive(request);
  // Checked after the wait, because the list must not be drawn over another screen. A failed
  // synchronisation leaves the state empty and still shows what the device holds.
  if (request.isCurrent()) renderHistoriqueBatailles(isSynced ? runtimeUi("Synchronisé") : "");
}

/**
 * Reads the archive again at each call, which is how a synchronisation or a deletion becomes
 * visible. `state` is the text after the count in the subtitle. An empty one is filtered out, so
 * that no bullet is left dangling at the end.
 */
function renderHistoriqueBatailles(state: string): void {
  const archive = getClassBattleArchive();
  const count =
    archive.length > 0
      ? runtimeUi("{n} {n|bataille archivée|batailles archivées}", { n: archive.length })
      : runtimeUi("Aucune bataille consultée pour l'instant");
  drawTeacherScreen(
    {
      title: renderUiLabel(runtimeUi("📜 Historique des Batailles")),
      subtitle: [count, state].filter(Boolean).join(" • "),
      heroBadge: runtimeUi("Enseignant"),
      backAction: battles,
    },
    archive.length > 0
      ? html`${archive.map(entryPanel)}`
      : html`<div class="empty">${renderUiIcon("clock")}<h2>${runtimeUi("Aucune bataille archivée")}</h2><p>${runtimeUi("L'historique se remplit dès que vous consultez le rapport détaillé d'une bataille.")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(battles)}>${runtimeUi("Ouvrir Bataille de Classes")}</button></div>`,
  );
}

/**
 * Uses `||` and not `??`, so an empty name shows as "?" just like a missing one.
 */
const text = (entry: BattleArchiveEntry, name: string): string => String(entry[name] || "?");

function entryPanel(entry: BattleArchiveEntry): Markup {
  const id = entry.battleId ?? "";
  // A missing gap gives NaN and a damaged one may too; both become 0, since the number is printed
  // in the panel and passed to `leaderOf`.
  const gap = Number(entry["gap"]) || 0;
  // An empty result means a draw: the panel then shows the handshake instead of the trophy with
  // the lead.
  const leader = leaderOf({ leader: String(entry["leader"] ?? ""), gap });
  const date = formatDay(entry.archivedAt ?? new Date(), { day: "2-digit", month: "short", year: "numeric" });
  const button = (icon: UiIconName, label: string, act: () => unknown, tone = "") =>
    html`<button type="button" class="mini-action-btn ${tone}" ${uiActionAttrs(act)}>${renderUiIcon(icon)} ${label}</button>`;
  // The report and export buttons need the stored report, so an entry without one offers deletion
  // alone.
  return html`<section class="info-panel"><p class="panel-kicker">${formatWeek(text(entry, "week"))} • ${runtimeUi("Archivé le {date}", { date })}</p>
<h2>${text(entry, "class1Name")} vs ${text(entry, "class2Name")}</h2>
<p>${leader ? html`${renderUiIcon("trophy")} ${leader} (+${gap} pts)` : html`${renderUiIcon("handshake")} ${runtimeUi("Égalité")}`}</p>
<div class="network-actions">${
    Boolean(entry["report"]) &&
    html`${button("chart", runtimeUi("Rapport"), () => voirRapportBatailleArchive(id))}${button("download", "CSV", () => exporterBatailleCsv(id))}${button("printer", "PDF", () => exporterBataillePdf(id))}`
  }
${button("trash", runtimeUi("Supprimer"), () => supprimerBatailleArchive(id), "is-danger")}</div></section>`;
}

/**
 * Looks the entry up again at the press instead of keeping it from the drawing, because it may
 * have left the archive since then.
 */
function voirRapportBatailleArchive(battleId: string): void {
  const report = getArchivedClassBattle(battleId)?.["report"] as ClassBattleReport | null | undefined;
  // The cast checks nothing at run time. Testing `classes` sends a missing entry, a null report
  // and one without classes to the error screen below.
  if (report?.classes) {
    // Going back leads to the history and not to the current battles. `fromArchive` adds the
    // notice that the figures are a snapshot.
    renderBattleReportScreen(report, { battleId, backAction: menuHistoriqueBatailles, fromArchive: true });
    return;
  }
  drawTeacherScreen(
    {
      title: renderUiLabel(runtimeUi("📊 Rapport de Bataille")),
      subtitle: t("teacher_not_found"),
      heroBadge: runtimeUi("Erreur"),
      backAction: menuHistoriqueBatailles,
    },
    html`<div class="empty">${renderUiIcon("file")}<p>${runtimeUi("Cette bataille n'est plus dans votre archive locale.")}</p></div>`,
  );
}

async function supprimerBatailleArchive(battleId: string): Promise<void> {
  // With no entry, the empty object makes the question read "? vs ?" instead of throwing.
  const entry = getArchivedClassBattle(battleId) ?? {};
  const message = runtimeUi(
    "{v0} vs {v1} ({v2}) — L'archive est synchronisée sur tous vos appareils : la suppression sera répercutée au prochain rafraîchissement. Le rapport serveur (si encore actif) reste disponible dans Bataille de Classes.",
    { v0: text(entry, "class1Name"), v1: text(entry, "class2Name"), v2: formatWeek(text(entry, "week")) },
  );
  const question = runtimeUi("Supprimer définitivement cette bataille de votre historique ?");
  // Up to this point nothing has changed, so a refusal needs no undoing.
  if (!(await confirmTeacher(question, message, runtimeUi("Supprimer")))) return;
  const { ask, isCurrent } = teacherRequest();
  // Deleted locally before the server is asked, so that the list drawn at the end lacks the battle
  // even when the server call fails.
  deleteArchivedClassBattle(battleId);
  try {
    await ask((teacherId, accountToken) =>
      RoomClient.deleteClassBattleArchive(ONLINE_SERVER_URL, { teacherId, accountToken, battleId }),
    );
  } catch (error) {
    // If the server was not reached, its next list brings the battle back.
    if (isStaleRequest(error)) return;
  }
  // Also reached after a failure that is not a stale request; such a failure is not reported to
  // the teacher.
  if (isCurrent()) renderHistoriqueBatailles("");
}

import { LOCAL_ROOM_SERVER_URL, PAGE_SERVER_URL } from "../../core/device.ts";
import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { DEFAULT_NAMES } from "../../core/record/saved-data.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { menuParametres } from "../settings/settings.ts";
import { lessonName } from "./lesson-name.ts";
import { knownRoom } from "./room-memory.ts";

/**
 * The profile that requests to the classroom room are made with. A teacher without a stored address hosts on this computer, or
 * on the server that the page was loaded from; a stored address is kept. A pupil's profile names the chosen team, or none. In a
 * private room among friends everybody plays, the host too, and is shown under the name chosen for the internet.
 */
export function getRoomApiProfile(profile: SavedProfile = loadData().profile): SavedProfile {
  const room = knownRoom();
  if (room?.salon && room.roomCode === profile.roomCode)
    return { ...profile, studentName: profile.onlinePseudo, isTeacherHost: false };
  if (profile.isTeacherHost)
    return { ...profile, hostUrl: profile.hostUrl || PAGE_SERVER_URL || LOCAL_ROOM_SERVER_URL };
  const chosen = room?.roomCode === profile.roomCode ? room?.team : undefined;
  const usual = profile.teamName === DEFAULT_NAMES.teamName ? "" : profile.teamName;
  return { ...profile, studentName: lessonName() || profile.studentName, teamName: chosen ?? usual };
}

/** The reason why the room cannot be reached, with buttons for what helps. */
export function renderSharedRoomDiagnostics(profile: Partial<SavedProfile> = {}, error: unknown = null): Markup {
  const { title, message, diagnostics } = describeSharedRoomIssue(profile, error);
  const action = (icon: string, label: string, run: () => unknown) =>
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(run)}>${renderUiIcon(icon)} ${runtimeUi(label)}</button>`;
  const retry = () =>
    page.menuClassementPartage?.({
      notice: runtimeUi("🔄 Nouvelle tentative de connexion."),
    });
  return html`<section class="info-panel ${error ? "level-rising" : ""}">
  <p class="panel-kicker">${runtimeUi("Diagnostic salle")}</p>
  <h2>${title}</h2>
  <p class="panel-desc">${message}</p>
  <div class="collections-strip">${diagnostics.map(
    ({ label, value, ok }) =>
      html`<span class="collection-pill ${ok && "done"}">${renderUiIcon(ok ? "check" : "warning")} <strong>${label}</strong> ${value}</span>`,
  )}</div>
  <div class="network-actions">
    ${action("profile", "Ouvrir le profil", () => page.menuProfil?.())}
    ${
      error
        ? action("refresh", "Réessayer", retry)
        : action("settings", "Ouvrir les paramètres", () => menuParametres())
    }
  </div>
</section>`;
}

interface RoomIssue {
  title: string;
  message: string;
  diagnostics: { label: string; value: string; ok: boolean }[];
}

/** Why the classroom room of a profile cannot be reached. */
function describeSharedRoomIssue(profile: Partial<SavedProfile> = {}, error: unknown = null): RoomIssue {
  const { roomCode, hostUrl, isTeacherHost } = profile;
  const codeLabel = t("room_diag_code");
  const hostLabel = t("room_diag_host");
  if (!roomCode || !hostUrl) {
    return {
      title: t("room_not_configured"),
      message: t("room_not_configured_msg"),
      diagnostics: [
        { label: codeLabel, value: roomCode || t("room_diag_missing"), ok: Boolean(roomCode) },
        { label: hostLabel, value: hostUrl || t("room_diag_missing_f"), ok: Boolean(hostUrl) },
      ],
    };
  }
  return {
    title: t("room_unjoinable"),
    message: appErrorUi(error) || t("room_connect_error"),
    diagnostics: [
      { label: codeLabel, value: roomCode, ok: true },
      { label: hostLabel, value: hostUrl, ok: /^https?:\/\//i.test(hostUrl) },
      {
        label: t("room_diag_role"),
        value: isTeacherHost ? t("room_diag_teacher_host") : t("room_diag_participant"),
        ok: true,
      },
    ],
  };
}

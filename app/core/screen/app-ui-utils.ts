/*
 * Reads the app version from a query string, explains why a classroom room cannot be reached, and
 * counts a number up inside an element. These parts share no state. For a room, an incomplete
 * profile is reported without looking at the error; a complete one takes its message from the
 * error, or a general text if that gives none.
 */
import { translationOf } from "../language/legacy-text.ts";
import { appErrorUi } from "../language/runtime-texts.ts";
import type { SavedProfile } from "../record/saved-data-types.ts";

/** The desktop window writes the version of the program into the address of the page. */
export const getRuntimeAppVersion = (search = "", fallbackVersion = "1.0.0"): string =>
  new URLSearchParams(search).get("appVersion") || fallbackVersion;

export interface RoomIssue {
  title: string;
  message: string;
  diagnostics: { label: string; value: string; ok: boolean }[];
}

/**
 * The French text is used only if the translation is null or undefined; an empty translation would
 * be kept.
 */
const keyed = (key: string, french: string) => translationOf(key) ?? french;

/** Why the classroom room of a profile cannot be reached. */
export function describeSharedRoomIssue(profile: Partial<SavedProfile> = {}, error: unknown = null): RoomIssue {
  const { roomCode, hostUrl, isTeacherHost } = profile;
  const codeLabel = keyed("room_diag_code", "Code de salle");
  const hostLabel = keyed("room_diag_host", "URL hôte");
  // An empty text counts as missing too, and its diagnostic then shows a placeholder with `ok`
  // false.
  if (!roomCode || !hostUrl) {
    return {
      title: keyed("room_not_configured", "Salle non configurée"),
      message: keyed("room_not_configured_msg", "Configure d’abord un code de salle et une URL hôte dans le profil."),
      diagnostics: [
        { label: codeLabel, value: roomCode || keyed("room_diag_missing", "manquant"), ok: Boolean(roomCode) },
        { label: hostLabel, value: hostUrl || keyed("room_diag_missing_f", "manquante"), ok: Boolean(hostUrl) },
      ],
    };
  }
  return {
    title: keyed("room_unjoinable", "Impossible de joindre la salle"),
    message: appErrorUi(error) || keyed("room_connect_error", "Connexion impossible à la salle."),
    diagnostics: [
      { label: codeLabel, value: roomCode, ok: true },
      { label: hostLabel, value: hostUrl, ok: /^https?:\/\//i.test(hostUrl) },
      {
        label: keyed("room_diag_role", "Rôle"),
        value: isTeacherHost
          ? keyed("room_diag_teacher_host", "Enseignant hôte")
          : keyed("room_diag_participant", "Participant"),
        ok: true,
      },
    ],
  };
}

/** Counts a number up inside an element, fast at first; at once for those who asked their system for less motion. */
export function countUpAnimation(
  el: Element | null,
  from: number,
  to: number,
  durationMs = 700,
  format: (value: number) => string = (value) => String(Math.round(value)),
): void {
  if (!el) return;
  if (matchMedia("(prefers-reduced-motion: reduce)").matches) {
    el.textContent = format(to);
    return;
  }
  const start = performance.now();
  const step = () => {
    const progress = Math.min(1, (performance.now() - start) / durationMs);
    // Half-way from 0 to 100 this shows 100 * (1 - 0.5 ** 3) = 87.5. The last frame formats `to`
    // itself, so no rounding error remains.
    el.textContent = format(progress < 1 ? from + (to - from) * (1 - (1 - progress) ** 3) : to);
    if (progress < 1) requestAnimationFrame(step);
  };
  requestAnimationFrame(step);
}

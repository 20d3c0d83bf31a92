// Used by all forms for the player's details. The whole record is saved once, so that a change is never stored in part.
import { migrateLegacyAvatarId } from "../../core/catalogue/cosmetics-catalog.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { normalizeIconPack, type TeacherChallenge } from "../../core/record/field-kinds.ts";
import { enforcePublicNetworkRestrictions } from "../../core/record/profile-age.ts";
import { DEFAULT_NAMES } from "../../core/record/saved-data.ts";
import type { SavedData, SavedProfile, SavedSettings } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { sanitizeTargetScore } from "../../core/record/writers.ts";
import { html } from "../../core/screen/markup.ts";

type Patch = Readonly<Record<string, unknown>>;

/** The text fields of the profile, and their values when they are left empty. */
const TEXTS = {
  ...DEFAULT_NAMES,
  roomCode: "",
  hostUrl: "",
  onlinePseudo: "",
  nationality: "",
  gender: "",
  age: "",
  school: "",
};

const asTheyAre = ["teacherClassLevel", "isTeacherHost", "isFamilyParent", "classChallengeOptIn"] as const;

/**
 * `profile` may be an outdated copy. Only fields that forms can edit are taken from it, never credentials, cards or games.
 * Returns false if the record could not be saved; the screen then stays unchanged and shows the error.
 */
export function commitLocalProfileChanges(
  profilePatch: Patch = {},
  settingsPatch: Patch = {},
  language?: string,
): boolean {
  // The loaded record must be changed and saved itself, not a copy: the storage recognises records that must not be saved.
  const data = loadData();
  const iconPack = data.settings.iconPack;
  data.profile = { ...data.profile, ...editedFields(profilePatch) };
  data.settings = { ...data.settings, ...settingsPatch } as SavedSettings;
  if ("iconPack" in settingsPatch) data.settings.iconPack = normalizeIconPack(settingsPatch.iconPack, iconPack);
  enforcePublicNetworkRestrictions<SavedData>(data);
  if (!saveData(data)) return showProfileSaveFailure(language);
  document.getElementById(STATUS_ID)?.remove();
  return true;
}

function editedFields(patch: Patch): Partial<SavedProfile> {
  const edited: Record<string, unknown> = {};
  for (const [field, empty] of Object.entries(TEXTS))
    if (field in patch) edited[field] = String(patch[field] ?? "").trim() || empty;
  for (const field of asTheyAre) if (field in patch) edited[field] = patch[field];
  if ("roomCode" in patch) edited.roomCode = String(edited.roomCode).toUpperCase();
  if ("avatarId" in patch) edited.avatarId = migrateLegacyAvatarId(patch.avatarId as string);
  const challenge = patch.teacherChallenge as TeacherChallenge | undefined;
  if (challenge)
    edited.teacherChallenge = {
      ...challenge,
      title: String(challenge.title ?? "").trim() || "Défi de classe",
      targetScore: sanitizeTargetScore(challenge.targetScore, 40),
    };
  return edited;
}

const STATUS_ID = "profileSaveStatus";

/** Shows on the current screen that nothing was saved, and keeps what was typed. Always returns false. */
export function showProfileSaveFailure(language?: string): false {
  if (!document.getElementById(STATUS_ID)) {
    const app = document.getElementById("app")!;
    const place = app.querySelector(".screen-shell") ?? app;
    place.insertAdjacentHTML(
      "afterbegin",
      html`<p class="notice is-error" id="${STATUS_ID}" role="alert" tabindex="-1"></p>`.markup,
    );
  }
  const status = document.getElementById(STATUS_ID)!;
  status.textContent = runtimeUi(
    "La sauvegarde sur cet appareil a échoué. Tes choix restent affichés. Vérifie le stockage puis réessaie.",
    {},
    language,
  );
  status.focus();
  return false;
}

// Every form about the player ends here: one save of the whole record, so no step is ever half stored.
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

/** Texts of the profile, and what an emptied one becomes. */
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
 * A form may hold an old copy of the profile. Only what forms edit counts from it, never credentials, cards or games.
 * False when the record could not be saved; the screen then stays as it is and says so.
 */
export function commitLocalProfileChanges(
  profilePatch: Patch = {},
  settingsPatch: Patch = {},
  language?: string,
): boolean {
  // Changed in place: the storage knows the records that it must not take back.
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

/** Says on the open screen that nothing was stored; what was typed stays. Always false. */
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

// The save buttons of the three profiles. Each saves the form in one write and opens the home screen that fits the new profile.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { isKnownMinorProfile } from "../../core/record/profile-age.ts";
import { viewData } from "../../core/record/storage.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { commitLocalProfileChanges } from "../../home/start/profile-write.ts";
import { stopClassChallenge } from "../classroom/class-challenge.ts";
import { isNameAccepted, isSchoolAccepted } from "../client/name-field.ts";
import { readProfileIconPack } from "../personalization/icon-pack.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";
import { getProfileDraft } from "./profile-draft.ts";
import { edited } from "./profile-fields.ts";

/** Trims the field, so that the browser's own check refuses a name of spaces and tells the player. */
function isFilledIn(id: string): boolean {
  const field = document.querySelector<HTMLInputElement>(`#${id}`);
  if (!field) return true;
  const trimmed = field.value.trim();
  // The value of an age such as "1e" is empty. Written back, it would clear the field before the check.
  if (field.value !== trimmed) field.value = trimmed;
  return field.reportValidity();
}

/** Undefined when a required field is empty or a name is refused. */
export function enregistrerProfilSolo(): boolean | undefined {
  if (!isFilledIn("studentName") || !isFilledIn("age")) return;
  if (!isNameAccepted(document.querySelector<HTMLInputElement>("#onlinePseudo"))) return;
  if (!isSchoolAccepted(document.querySelector<HTMLInputElement>("#schoolSearch"))) return;
  const wasOnline = canUsePublicInternet();
  const { profile, settings } = viewData();
  const userType = edited("userTypeSelect") ?? (settings.userType || "eleve");
  const defaultLevel = edited("defaultLevelSelect") ?? (settings.defaultLevel || profile.teacherClassLevel);
  const saved = commitLocalProfileChanges(
    {
      studentName: edited("studentName") ?? profile.studentName,
      onlinePseudo: edited("onlinePseudo") ?? profile.onlinePseudo,
      nationality: edited("nationality") ?? profile.nationality,
      gender: edited("gender") ?? profile.gender,
      age: edited("age") ?? profile.age,
      school: edited("schoolSearch") ?? profile.school,
      teacherClassLevel: defaultLevel,
      isFamilyParent: userType === "parent",
      // Saving this profile leaves the classroom.
      isTeacherHost: false,
      classChallengeOptIn: false,
      roomCode: "",
      hostUrl: "",
    },
    {
      activeMode: "solo",
      activeRole: "student",
      preferredMode: "solo",
      userType,
      defaultLevel,
      activeTitle: edited("activeTitleSelect") ?? settings.activeTitle,
      iconPack: readProfileIconPack(),
    },
  );
  if (!saved) return false;
  void syncAccountInBackground();
  menuChoixRole();
  // An age below 15 closes the public server.
  if (wasOnline && isKnownMinorProfile(viewData()))
    showMessage(
      runtimeUi(
        "Avant 15 ans, le serveur en ligne reste fermé. Ta famille et ta classe en ligne ne verront plus tes parties, et leurs devoirs n’arriveront plus. Tout ce que tu as gagné reste sur cet appareil.",
      ),
    );
  return true;
}

export const enregistrerProfilClasse = (): boolean => saveForClass("classroom");

export function enregistrerProfilEnseignant(): boolean {
  const isSaved = saveForClass("teacher");
  // Fails when the room has closed.
  if (isSaved) stopClassChallenge().catch((error) => console.warn("[classroom] challenge:", error));
  return isSaved;
}

function saveForClass(activeMode: "classroom" | "teacher"): boolean {
  const isTeacher = activeMode === "teacher";
  const saved = commitLocalProfileChanges(
    { ...getProfileDraft(), isTeacherHost: isTeacher, classChallengeOptIn: true },
    {
      activeMode,
      activeRole: isTeacher ? "teacher" : "student",
      preferredMode: "classroom",
      iconPack: readProfileIconPack(),
    },
  );
  if (saved) menuPrincipal();
  return saved;
}

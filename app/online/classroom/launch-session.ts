// "Créer la salle": from the form of the session to the lobby, in one press.

import { APP_ROOM_SERVER_STATUS } from "../../core/device.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer, page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { addressForNewRoom, ensureTeacherHostedRoom } from "./hosted-room.ts";
import { menuLobbyEnseignant } from "./lobby.ts";
import { getTeacherDisplayName } from "./room-view.ts";

const field = (id: string) =>
  document.querySelector<HTMLInputElement | HTMLSelectElement>(`:is(input, select)#${id}`)?.value.trim() ?? "";

export async function lancerSeanceEnseignantSimplifiee(): Promise<void> {
  const { profile } = loadData();
  const className = field("className") || profile.className || "Classe libre";
  const level = field("teacherClassLevel") || profile.teacherClassLevel || "cm1";
  const operation = field("quickOperation") || "melange";
  const style = field("quickStyle") || "normal";
  const saved = saveProfile({
    studentName: field("studentName") || getTeacherDisplayName(profile),
    className,
    teacherClassLevel: level,
    _lastQuickOp: operation,
    _lastQuickStyle: style,
    isTeacherHost: true,
    classChallengeOptIn: true,
    // Always a new room, and on this computer.
    roomCode: "",
    adminKey: "",
    hostUrl: addressForNewRoom(profile),
    teacherChallenge: {
      ...profile.teacherChallenge,
      ...{ active: true, operation, style, title: `${className} — ${getLevelLabel(level)}` },
    },
  });
  saveSettings({ activeMode: "teacher", activeRole: "teacher", preferredMode: "classroom" });
  const fail = (notice: string) => void page.menuPrincipal?.({ notice });
  if (APP_ROOM_SERVER_STATUS === "unavailable")
    return fail(runtimeUi("Le serveur local n’est pas démarré. Redémarre l’application."));

  const form = document.getElementById("quickOperation");
  try {
    await ensureTeacherHostedRoom(saved);
    if (!form || form.isConnected) menuLobbyEnseignant();
  } catch (error) {
    if (!form || form.isConnected) fail(appErrorUi(error) || runtimeUi("Impossible de créer la salle."));
  }
}

offer({ lancerSeanceEnseignantSimplifiee });

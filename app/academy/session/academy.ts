// The academy: a room of one's own that grows with every solved exercise, without a clock.

import { startActivity, stopActivity } from "../../core/activity.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { makeWay } from "../../modes/puzzles/make-way.ts";
import {
  finishSpecialModeSession,
  prepareSpecialModeSession,
  specialModeSessionOwned,
} from "../../modes/session/session.ts";
import { tfxMiniLevel } from "../../modes/session/short-game.ts";
import { syncAccountInBackground } from "../../online/sync/background-sync.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyRulesRows } from "./academy-rules-ui-rows.ts";
import { isOnTab, leaveAcademyTab, refreshAcademy, renderAcademy } from "./academy-screen.ts";
import {
  type AcademySession,
  academyCheckpoint,
  academyMessage,
  academyRoom,
  academyValidRun,
  type TabId,
} from "./academy-session.ts";
import { academyRows } from "./academy-ui-rows.ts";
import { academyGuard } from "./actions.ts";
import { apprenticeRows } from "./apprentice-ui-rows.ts";
import { academyCatalogueRows } from "./catalogue-ui-rows.ts";
import { sharedSchool } from "./tabs.ts";

addUiRows("academy", academyRows);
addUiRows("academyRules", academyRulesRows);
addUiRows("academyCatalogue", academyCatalogueRows);
addUiRows("academyApprentices", apprenticeRows);

const KEEP_EVERY_MS = 15_000;

/** False when the parents' limit is reached. */
export function menuAcademieSavoirs(tab: TabId = "room"): boolean {
  if (!makeWay()) return false;
  const data = loadData();
  const run = academyValidRun(data.profile["academyRun"], academyRoom(data));
  const session: AcademySession = {
    tab,
    run,
    niveau: run?.level ?? tfxMiniLevel(),
    message: "",
    isError: false,
    seriesOpen: false,
    typed: "",
    result: null,
    lastChange: null,
    panels: {},
    seen: "",
  };
  prepareSpecialModeSession(session);
  sharedSchool.opened?.(session, data);
  if (academyCheckpoint(session) !== "saved") {
    const failure = runtimeUi(
      "Impossible d’enregistrer votre salle. Libérez de l’espace sur cet appareil avant de jouer.",
    );
    academyMessage(session, failure, true);
  }
  open(session);
  renderAcademy(session);
  return true;
}

function open(session: AcademySession): void {
  const listening = new AbortController();
  startActivity({
    name: "academie_savoirs",
    lasting: true,
    // Whatever else comes on the screen, such as the end of the parents' time, ends the academy.
    ownsScreen: (markup) => markup.includes("data-academy="),
    leave: () => quitterAcademieSavoirs(session),
    stop() {
      leaveAcademyTab(session);
      sharedSchool.closes?.(session);
      academyCheckpoint(session);
      listening.abort();
      // The last save has booked it.
      session._parentTimeRecorded = true;
      finishSpecialModeSession(session);
    },
  });
  const keep = () => {
    if (academyCheckpoint(session) === "changed" && !document.hidden) renderAcademy(session);
  };
  // Hidden time does not count, and a closed page loses none.
  document.addEventListener("visibilitychange", keep, listening);
  window.addEventListener("pagehide", keep, listening);
  session._timerId = setInterval(() => {
    if (document.hidden || !academyGuard(session)) return;
    keep();
    // A journey goes on by itself. An exercise would lose what is being typed.
    if (isOnTab(session) && academyRoom().journey.expedition) refreshAcademy(session);
    sharedSchool.passed?.(session);
  }, KEEP_EVERY_MS);
}

async function quitterAcademieSavoirs(session: AcademySession): Promise<boolean> {
  const message = runtimeUi("Votre progression est enregistrée. Quitter l’académie ?");
  const isExercising = session.run || sharedSchool.isExercising?.(session);
  if (isExercising && !(await showQuitConfirmModal({ message, warning: "" }))) return false;
  if (session._finished) return false;
  const kept = specialModeSessionOwned(session) ? academyCheckpoint(session) : "saved";
  const failure = runtimeUi("La sauvegarde a échoué. Libérez de l’espace avant de quitter.");
  // Every step is stored already, so a full device holds nobody back who insists.
  if (kept !== "saved" && session.message !== failure) {
    if (kept === "refused") academyMessage(session, failure, true);
    renderAcademy(session);
    return false;
  }
  stopActivity();
  void syncAccountInBackground();
  return true;
}

offer({ menuAcademieSavoirs: () => menuAcademieSavoirs(), AcademyRules });

// The number forge: a workshop whose tools, materials and journeys are earned by solving exercises, without a clock.

import { startActivity, stopActivity } from "../../core/activity.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer, page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { makeWay } from "../puzzles/make-way.ts";
import { finishSpecialModeSession, prepareSpecialModeSession, specialModeSessionOwned } from "../session/session.ts";
import { tfxMiniLevel } from "../session/short-game.ts";
import { forgeGuard } from "./challenge.ts";
import { forgeRulesRows } from "./forge-rules-ui-rows.ts";
import { renderForge } from "./forge-screen.ts";
import { type ForgeSession, forgeCheckpoint, forgeEconomy, forgeMessage, storedRun } from "./forge-session.ts";
import { forgeRows } from "./forge-ui-rows.ts";

addUiRows("forge", forgeRows);
addUiRows("forgeRules", forgeRulesRows);

const KEEP_EVERY_MS = 15_000;

/** False when the parents' limit is reached. */
export function menuForge(): boolean {
  if (!makeWay()) return false;
  const data = loadData();
  const run = storedRun(data, forgeEconomy(data));
  const session: ForgeSession = {
    tab: "workshop",
    run,
    niveau: run?.level ?? tfxMiniLevel(),
    message: "",
    isError: false,
    challengeOpen: false,
    typed: "",
    result: null,
    seen: "",
  };
  prepareSpecialModeSession(session);
  if (forgeCheckpoint(session) !== "saved") {
    const failure = runtimeUi(
      "Impossible d’enregistrer l’atelier sur cet appareil. Libérez de l’espace avant de jouer.",
    );
    forgeMessage(session, failure, true);
  }
  open(session);
  renderForge(session);
  return true;
}

function open(session: ForgeSession): void {
  const listening = new AbortController();
  const close = () => {
    listening.abort();
    // The last save has booked it.
    session._parentTimeRecorded = true;
    finishSpecialModeSession(session);
  };
  startActivity({
    name: "forge_nombres",
    lasting: true,
    // Whatever else comes on the screen, such as the end of the parents' time, ends the forge.
    ownsScreen: (markup) => markup.includes("data-forge="),
    leave: () => quitterForge(session),
    stop() {
      forgeCheckpoint(session);
      close();
    },
  });
  const keep = () => {
    if (forgeCheckpoint(session) === "changed") renderForge(session);
  };
  // Hidden time does not count, and a closed page loses none.
  document.addEventListener("visibilitychange", keep, listening);
  window.addEventListener("pagehide", keep, listening);
  session._timerId = setInterval(() => {
    if (!document.hidden && forgeGuard(session)) keep();
  }, KEEP_EVERY_MS);
}

async function quitterForge(session: ForgeSession): Promise<boolean> {
  const message = runtimeUi(
    "Votre défi est enregistré. Vous pourrez le reprendre à cette étape sans perdre vos matériaux.",
  );
  if (session.run && !(await showQuitConfirmModal({ message, warning: "" }))) return false;
  if (session._finished) return false;
  const kept = specialModeSessionOwned(session) ? forgeCheckpoint(session) : "saved";
  const failure = runtimeUi("La sauvegarde a échoué. Libérez de l’espace avant de quitter.");
  // Every step is stored already, so a full device holds nobody back who insists.
  if (kept !== "saved" && session.message !== failure) {
    if (kept === "refused") forgeMessage(session, failure, true);
    renderForge(session);
    return false;
  }
  stopActivity();
  page.syncAccountInBackground?.();
  return true;
}

offer({ menuForge });

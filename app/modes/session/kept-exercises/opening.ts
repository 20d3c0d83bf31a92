// Opening the game, saving it regularly, and leaving it.

import { startActivity, stopActivity } from "../../../core/activity.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { page } from "../../../core/page.ts";
import { loadData } from "../../../core/record/storage.ts";
import { showQuitConfirmModal } from "../../../core/screen/quit-modal.ts";
import { finishSpecialModeSession, mayGoOn, prepareSpecialModeSession, specialModeSessionOwned } from "../session.ts";
import { tfxMiniLevel } from "../short-game.ts";
import { checkpoint, storedRun, tell } from "./keeping.ts";
import type { KeptGame, KeptSession, KeptTypes } from "./kept-game.ts";

const KEEP_EVERY_MS = 15_000;

/** The fields that all games share. Each game adds those of its own screens. */
export function newSession<T extends KeptTypes>(game: KeptGame<T>) {
  const run = storedRun(game, loadData());
  return {
    game,
    run,
    niveau: run?.level ?? tfxMiniLevel(),
    message: "",
    isError: false,
    messages: 0,
    seriesOpen: false,
    typed: "",
    result: null,
    seen: "",
  };
}

export function openKeptGame(session: KeptSession): void {
  const { game } = session;
  prepareSpecialModeSession(session);
  game.opened?.(session);
  if (checkpoint(session) !== "saved") tell(session, game.texts().notOpened, true);
  const listening = new AbortController();
  startActivity({
    name: game.name,
    lasting: true,
    ownScreensOnly: true,
    leave: () => leave(session),
    stop() {
      game.closes?.(session);
      checkpoint(session);
      listening.abort();
      // The play time was already booked by the last save.
      session._parentTimeRecorded = true;
      finishSpecialModeSession(session);
    },
  });
  const keep = () => {
    if (checkpoint(session) === "changed") game.draw(session);
  };
  // Time while the page is hidden does not count, and closing the page loses no time.
  document.addEventListener("visibilitychange", keep, listening);
  window.addEventListener("pagehide", keep, listening);
  session._timerId = setInterval(() => {
    if (document.hidden || !mayGoOn(session)) return;
    keep();
    game.passed?.(session);
  }, KEEP_EVERY_MS);
  game.draw(session);
}

async function leave(session: KeptSession): Promise<boolean> {
  const { game } = session;
  const question = { message: game.texts().leaves, warning: "" };
  if ((session.run || game.isExercising?.(session)) && !(await showQuitConfirmModal(question))) return false;
  if (session._finished) return false;
  const kept = specialModeSessionOwned(session) ? checkpoint(session) : "saved";
  const failure = runtimeUi("La sauvegarde a échoué. Libérez de l’espace avant de quitter.");
  // Every step is already saved, so the player can leave at the second attempt even if the device is full.
  if (kept !== "saved" && session.message !== failure) {
    if (kept === "refused") tell(session, failure, true);
    game.draw(session);
    return false;
  }
  stopActivity();
  page.syncAccountInBackground?.();
  return true;
}

// Leaving what runs before something else opens. Each activity is left as its own quit button leaves it.
import { runningActivity } from "../activity.ts";
import { showQuitConfirmModal } from "./quit-modal.ts";
import { shownKind } from "./screen.ts";

interface ActivityExit {
  /** Ask `confirmAppShellActivityExit` first: the activity itself does not. */
  confirm: boolean;
  /** False when the player stayed or the activity refused. */
  leave: () => Promise<boolean>;
}

export const appShellActiveGame = (): boolean => shownKind() === "game";

/** How to leave the running activity; undefined when there is none to leave. */
export function getAppShellActivityExit(): ActivityExit | undefined {
  const activity = runningActivity();
  const inGame = appShellActiveGame();
  if (!activity || !(inGame || activity.lasting)) return;
  return {
    confirm: inGame && activity.quitQuestion !== undefined,
    leave: async () => (await activity.leave()) === true,
  };
}

const confirmAppShellActivityExit = (): Promise<boolean> => showQuitConfirmModal(runningActivity()?.quitQuestion?.());

/** Asks where it has to be asked. False when the player stays. */
export async function leaveRunningActivity(): Promise<boolean> {
  const exit = getAppShellActivityExit();
  return !exit || ((!exit.confirm || (await confirmAppShellActivityExit())) && exit.leave());
}

// Leaving the running activity before something else opens, in the same way as with its own quit button.
import { runningActivity } from "../activity.ts";
import { showQuitConfirmModal } from "./quit-modal.ts";
import { shownKind } from "./screen.ts";

interface ActivityExit {
  /** True if the caller must first ask `confirmAppShellActivityExit`, because the activity asks nothing itself. */
  confirm: boolean;
  /** Resolves to false when the player stays or the activity refuses to end. */
  leave: () => Promise<boolean>;
}

export const appShellActiveGame = (): boolean => shownKind() === "game";

/** How to leave the running activity, or undefined when none has to be left. */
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

/** Asks the quit question where necessary, then leaves the activity. Resolves to false when the player stays. */
export async function leaveRunningActivity(): Promise<boolean> {
  const exit = getAppShellActivityExit();
  return !exit || ((!exit.confirm || (await confirmAppShellActivityExit())) && exit.leave());
}

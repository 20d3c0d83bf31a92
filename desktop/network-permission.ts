// Whether this process may use the public Internet. Only the page knows the player's settings, so it is asked each time.
import type { AppPage } from "./platform.ts";
import { isLocalAppContents } from "./trust.ts";

/**
 * Runs inside the page. Using typeof avoids an error if a function is not declared there, and an
 * error in either function counts as a refusal.
 */
const MAY_USE_INTERNET = `(() => {
  try {
    if (typeof canUsePublicInternet !== "function" || typeof loadData !== "function") return false;
    const data = loadData();
    return canUsePublicInternet(data) === true && !data.settings?.disableUpdateCheck;
  } catch {
    return false;
  }
})()`;

export async function readAppNetworkPermission(page: AppPage, indexFile: string): Promise<boolean> {
  if (!isLocalAppContents(page, indexFile)) return false;
  // Remembered because the page may load something else during the wait. An answer counts only if
  // the frame is still the same object and the page is still the application's own.
  const { mainFrame } = page;
  const answer = await page.runScript(MAY_USE_INTERNET).catch(() => false);
  return answer === true && page.mainFrame === mainFrame && isLocalAppContents(page, indexFile);
}

export interface NetworkPermissionGate {
  /** Withdraws the permission, and makes running requests ineffective. */
  invalidate(): void;
  isAllowed(): boolean;
  refresh(page: AppPage): Promise<boolean>;
}

export function createNetworkPermissionGate(read: (page: AppPage) => Promise<boolean>): NetworkPermissionGate {
  // Goes up with each refresh and each invalidation. A refresh that started as number 1 is ignored
  // once the number is 2.
  let generation = 0;
  let allowed = false;
  const invalidate = () => {
    allowed = false;
    return ++generation;
  };
  return {
    invalidate,
    isAllowed: () => allowed,
    async refresh(page) {
      const mine = invalidate();
      const answer = await read(page).catch(() => false);
      // The caller gets false here even if a newer request has allowed access, and the newer
      // result stays untouched.
      if (generation !== mine) return false;
      allowed = answer === true;
      return allowed;
    },
  };
}

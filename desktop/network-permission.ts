// Whether the process may use the public Internet. The page alone knows the player's choices, so it is asked each time.
import type { AppPage } from "./platform.ts";
import { isLocalAppContents } from "./trust.ts";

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
  const { mainFrame } = page;
  const answer = await page.runScript(MAY_USE_INTERNET).catch(() => false);
  return answer === true && page.mainFrame === mainFrame && isLocalAppContents(page, indexFile);
}

export interface NetworkPermissionGate {
  /** A read that is still under way can no longer grant. */
  invalidate(): void;
  isAllowed(): boolean;
  refresh(page: AppPage): Promise<boolean>;
}

export function createNetworkPermissionGate(read: (page: AppPage) => Promise<boolean>): NetworkPermissionGate {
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
      if (generation !== mine) return false;
      allowed = answer === true;
      return allowed;
    },
  };
}

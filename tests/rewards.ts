import type { Page } from "playwright-core";

/**
 * From now on chests and cards are closed as soon as they cover an element that the test looks for or presses. Otherwise each
 * would stay until it closes by itself.
 */
export async function takeRewards(page: Page): Promise<void> {
  const reward = page.locator(".reward.is-visible:is(.chest, .card-drops, .card-quota)").first();
  // The reward may just have closed by itself.
  const take = () => reward.locator(".validate-btn").press("Enter", { timeout: 3000 });
  await page.addLocatorHandler(reward, () => take().catch(() => {}));
}

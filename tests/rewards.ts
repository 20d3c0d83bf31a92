import type { Page } from "playwright-core";

/**
 * From now on chests and cards leave as soon as they stand before what is looked for or pressed: with Tab and Enter, as a
 * player does who has seen them before. Otherwise each would stay until it closes by itself.
 */
export async function takeRewards(page: Page): Promise<void> {
  const reward = page.locator(".reward.is-visible:is(.chest, .card-drops, .card-quota)").first();
  // It may just have closed by itself.
  const take = () => reward.locator(".validate-btn").press("Enter", { timeout: 3000 });
  await page.addLocatorHandler(reward, () => take().catch(() => {}));
}

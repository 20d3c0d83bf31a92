/*
 * Starts two shared rounds as on a phone and leaves the second through the quit button and its
 * confirmation.
 */
import { expect, test, vi } from "vitest";
import { state } from "../../core/game-state.ts";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import "../../texts/area.ts";
import "../area.ts";

// Vitest moves this call above the imports, so the game's modules already see a phone when they
// load.
vi.mock("../../core/device.ts", async (original) => ({ ...(await original<object>()), IS_MOBILE_APP: true }));

test("a challenge between friends can be left on a phone, a round of the class cannot", async () => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  page.menuPrincipal = vi.fn();
  const quit = () => document.querySelector<HTMLElement>("[title='Quitter']");
  const start = (sharedRoundId: string) => {
    Object.assign(state, { niveau: "cm1", operation: "addition", sharedRoundId, _keepSharedRound: true });
    page.choisirStyle!("calme");
  };
  start("round_0a1b2c3d");
  expect(quit()).toBeNull();
  start("friend-challenge");
  quit()!.click();
  document.querySelector<HTMLElement>(".quit-modal-confirm")!.click();
  // Quitting waits for the confirmation asynchronously, so the menu opens only some time after the
  // click.
  await vi.waitFor(() => expect(page.menuPrincipal).toHaveBeenCalledOnce());
});

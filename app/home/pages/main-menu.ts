// Where the home buttons lead.

import { live } from "../../core/game-state.ts";
import { offer, page } from "../../core/page.ts";
import { getActiveMode } from "../../core/record/active-mode.ts";
import { isGoingBack } from "../../core/screen/screen.ts";
import { menuHubTraining } from "./catalogue.ts";
import { renderApplicationHome } from "./homes.ts";

/**
 * Opens the home screen of the current mode and shows `notice` on it. On the way back from a game, it opens the list in which
 * the game was chosen instead.
 */
export function menuPrincipal(options: { notice?: string } = {}): void {
  if (isGoingBack() && live.gamesTab && !options.notice) return void menuHubTraining();
  const mode = getActiveMode();
  const connected = { classroom: page.menuAccueilClasse, online: page.menuAccueilEnLigne } as const;
  const home = mode === "classroom" || mode === "online" ? connected[mode] : undefined;
  if (home) home(options);
  else renderApplicationHome({ ...options, play: mode !== "teacher" });
}

offer({ menuPrincipal });

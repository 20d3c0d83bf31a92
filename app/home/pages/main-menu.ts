// Where "back to the home" leads.

import { live } from "../../core/game-state.ts";
import { offer, page } from "../../core/page.ts";
import { getActiveMode } from "../../core/record/active-mode.ts";
import { isGoingBack } from "../../core/screen/screen.ts";
import { menuHubTraining } from "./catalogue.ts";
import { renderApplicationHome } from "./homes.ts";

/** The home of the mode in use. `notice` is shown on it. The way back from a game leads to the list in which it was chosen. */
export function menuPrincipal(options: { notice?: string } = {}): void {
  if (isGoingBack() && live.gamesTab && !options.notice) return void menuHubTraining();
  const mode = getActiveMode();
  const connected = { classroom: page.menuAccueilClasse, online: page.menuAccueilEnLigne } as const;
  const home = mode === "classroom" || mode === "online" ? connected[mode] : undefined;
  if (home) home(options);
  else renderApplicationHome({ ...options, play: mode !== "teacher" });
}

offer({ menuPrincipal });

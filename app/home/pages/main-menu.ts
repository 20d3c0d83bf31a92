// Where "back to the home" leads.

import { offer, page } from "../../core/page.ts";
import { getActiveMode } from "../../core/record/active-mode.ts";
import { renderApplicationHome } from "./homes.ts";

/** The home of the mode in use. `notice` is shown on it. */
export function menuPrincipal(options: { notice?: string } = {}): void {
  const mode = getActiveMode();
  const connected = { classroom: page.menuAccueilClasse, online: page.menuAccueilEnLigne } as const;
  const home = mode === "classroom" || mode === "online" ? connected[mode] : undefined;
  if (home) home(options);
  else renderApplicationHome({ ...options, play: mode !== "teacher" });
}

offer({ menuPrincipal });

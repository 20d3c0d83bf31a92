// Checks the name in a synchronisation, like a name typed into a field.
import { validatePlayerName } from "../../rules/player-names.ts";
import { isPseudoAvailable } from "../request/abuse-guards.ts";
import type { ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { normalizePseudo } from "./player-names.ts";

const NOBODY = "Joueur";

/**
 * The name that other players see from now on. If the chosen name is refused or taken, the account keeps its old one, and the
 * progress is still saved.
 */
export function syncedName(
  server: ServerContext,
  playerId: string,
  known: AccountEntry | undefined,
  chosen: string,
): string {
  const kept = known?.playerName || NOBODY;
  const name = normalizePseudo(chosen);
  if (!name || name === normalizePseudo(kept)) return chosen;
  return validatePlayerName(chosen).ok && isPseudoAvailable(server, chosen, playerId) ? chosen : kept;
}

/** Why other players do not see the chosen name; "" when they do. */
export function nameRefusal(shown: string, chosen: string): string {
  const name = normalizePseudo(chosen);
  if (!name || name === normalizePseudo(NOBODY) || name === normalizePseudo(shown)) return "";
  const check = validatePlayerName(chosen);
  return check.ok ? "Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre." : check.error;
}

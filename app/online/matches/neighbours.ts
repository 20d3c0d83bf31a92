// What the screens of matches ask of each other where an import would run in a circle.
import type { DuelMatch } from "../../rules/replies/live-replies.ts";

declare module "../../core/page.ts" {
  interface Page {
    demarrerDuel: (match: DuelMatch) => void;
    chercherDuel: (level: string) => unknown;
    menuDuel1v1: (options?: { showAll?: boolean }) => unknown;
    /** Back into a room whose code this device has kept. */
    afficherLobbyBR: (id: string) => void;
    rejoindreCoop: (code: string) => unknown;
    menuBattleRoyale: (options?: { showAll?: boolean }) => unknown;
  }
}

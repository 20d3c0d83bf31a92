// Screens of online games that other files open through `page`, because an import would be circular.
import type { DuelMatch } from "../../rules/replies/live-replies.ts";

declare module "../../core/page.ts" {
  interface Page {
    demarrerDuel: (match: DuelMatch) => void;
    chercherDuel: (level: string) => unknown;
    menuDuel1v1: (options?: { showAll?: boolean }) => unknown;
    /** Returns to an arena whose code is kept on this device. */
    afficherLobbyBR: (id: string) => void;
    rejoindreCoop: (code: string) => unknown;
    menuBattleRoyale: (options?: { showAll?: boolean }) => unknown;
  }
}

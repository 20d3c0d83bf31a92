// The teacher's screens that the family uses. They treat the family as a class; `context` selects the family's wording.

// Makes this file a module, so that the declaration below extends the other module instead of replacing it.
export {};

declare module "../../core/page.ts" {
  interface Page {
    // online
    menuCreerDevoir: (classId: string, recipients?: { context?: "family"; niveau?: string }) => unknown;
    menuDevoirsClasse: (classId: string, context?: "teacher" | "family", childId?: string) => unknown;
    menuProgressEleve: (playerId: string, classId: string, context?: "teacher" | "family") => unknown;
  }
}

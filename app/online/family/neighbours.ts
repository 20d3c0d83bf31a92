// What the family asks of the teacher's screens. There it passes for a class, with its own name for whoever looks at it.

// Without it the file would describe the module instead of adding to it.
export {};

declare module "../../core/page.ts" {
  interface Page {
    // online
    menuCreerDevoir: (classId: string, recipients?: { context?: "family"; niveau?: string }) => unknown;
    menuDevoirsClasse: (classId: string, context?: "teacher" | "family", childId?: string) => unknown;
    menuProgressEleve: (playerId: string, classId: string, context?: "teacher" | "family") => unknown;
  }
}

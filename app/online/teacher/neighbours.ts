// Ways back, which an import would turn into a circle.

// Without it the file would describe the module instead of adding to it.
export {};

declare module "../../core/page.ts" {
  interface Page {
    // online
    /** While pupils join, one after the other, the field for their codes stays ready. */
    menuDetailClasse: (classId: string, isAdding?: boolean) => unknown;
  }
}

// Functions that the teacher's screens call through `page`, because an import would close a circle.

// Makes this file a module: otherwise `declare module` would replace the module's types instead of extending them.
export {};

declare module "../../core/page.ts" {
  interface Page {
    // online
    /** `isAdding`: opens the field for pairing codes, so that the teacher can add the next pupil. */
    menuDetailClasse: (classId: string, isAdding?: boolean) => unknown;
  }
}

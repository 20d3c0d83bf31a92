// What the screens of rankings ask of each other where an import would run in a circle.

// Without it the file would describe the module instead of adding to it.
export {};

declare module "../../core/page.ts" {
  interface Page {
    menuClassementBadges: () => unknown;
  }
}

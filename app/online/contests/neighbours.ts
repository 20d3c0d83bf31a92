// Screens of rankings that other files open through `page`, because an import would be circular.

// Makes this file a module, so that the declaration below extends the other module instead of replacing it.
export {};

declare module "../../core/page.ts" {
  interface Page {
    menuClassementBadges: () => unknown;
  }
}

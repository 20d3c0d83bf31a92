// What the screens of rankings ask of each other where an import would run in a circle.
import type { Period } from "../client/ranking-operations.ts";

declare module "../../core/page.ts" {
  interface Page {
    menuClassementEnLigne: (period?: Period) => unknown;
    menuClassementBadges: () => unknown;
  }
}

// What the classroom offers to screens that come with other parts of the page.
import type { SavedProfile } from "../../core/record/saved-data-types.ts";

declare module "../../core/page.ts" {
  interface Page {
    // online
    ensureTeacherHostedRoom: (profile?: SavedProfile) => Promise<SavedProfile>;
    rejoindreClasseDirecte: (roomCode: string, hostUrl: string) => unknown;
  }
}

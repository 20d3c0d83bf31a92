/*
 * Tells from the saved data whether a run of the academy is waiting, and offers that check to the
 * page.
 */
import { offer } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { hasWaitingRun, type KeptFields } from "../../modes/session/kept-exercises/waiting-run.ts";

export const ACADEMY_FIELDS: KeptFields = { state: "academyRoom", run: "academyRun" };

export const hasAcademyRun = (data: Readonly<SavedData>): boolean => hasWaitingRun(data, ACADEMY_FIELDS);

offer({ hasAcademyRun });

/*
 * Binds the shared waiting-run check to the forge's own pair of field names and hands the result
 * to `offer`.
 */
import { offer } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { hasWaitingRun, type KeptFields } from "../session/kept-exercises/waiting-run.ts";

export const FORGE_FIELDS: KeptFields = { state: "forge", run: "forgeRun" };

export const hasForgeRun = (data: Readonly<SavedData>): boolean => hasWaitingRun(data, FORGE_FIELDS);

offer({ hasForgeRun });

import type { RecordName } from "../../tests/records.ts";

/** The player whose data the device has; "nobody" for a device that has never opened the page. */
export type Owner = RecordName | "nobody";

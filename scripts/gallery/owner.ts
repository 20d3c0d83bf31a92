import type { RecordName } from "../../tests/records.ts";

/** Whose device it is; "nobody" has never opened the page. */
export type Owner = RecordName | "nobody";

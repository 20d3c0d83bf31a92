import type { ServerContext } from "./server-context.ts";

/** The current time as an ISO text, as stored in records. */
export const dateNow = ({ now }: ServerContext): string => new Date(now()).toISOString();

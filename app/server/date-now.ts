import type { ServerContext } from "./server-context.ts";

/** The moment as records keep it, by the clock of this server. */
export const dateNow = ({ now }: ServerContext): string => new Date(now()).toISOString();

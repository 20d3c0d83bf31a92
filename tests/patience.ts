/** How long tests wait for what must come, in a browser or a server. A slow computer needs seconds; what never comes still ends. */
export const PATIENCE_MS = 90_000;

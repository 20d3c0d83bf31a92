/**
 * How long tests wait for an event in a browser or on a server. A slow computer needs seconds; a test that hangs still ends.
 */
export const PATIENCE_MS = 90_000;

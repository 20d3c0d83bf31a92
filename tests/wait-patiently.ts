/*
 * Gives `vi.waitFor` a default timeout of `PATIENCE_MS`, which callers can override.
 */
import { vi } from "vitest";
import { PATIENCE_MS } from "./patience.ts";

const { waitFor } = vi;
vi.waitFor = (happens, options) =>
  waitFor(happens, typeof options === "number" ? options : { timeout: PATIENCE_MS, ...options });

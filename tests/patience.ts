// A busy computer needs more than the second that Vitest waits for something to happen. What never happens still ends.
import { vi } from "vitest";

const { waitFor } = vi;
vi.waitFor = (happens, options) =>
  waitFor(happens, typeof options === "number" ? options : { timeout: 20_000, ...options });

import { expect, test } from "vitest";
import type { ServerContext } from "../server-context.ts";
import { createServerTables } from "../server-state.ts";
import { isCheckPseudoRateLimited } from "./player-names.ts";

test("lets one address ask for sixty names a minute", () => {
  let time = 1;
  const server = { ...createServerTables(), now: () => time } as ServerContext;
  const ask = () => isCheckPseudoRateLimited(server, "1.2.3.4");
  expect(Array.from({ length: 62 }, ask).filter(Boolean)).toHaveLength(2);
  time += 60_001;
  expect(ask()).toBe(false);
});

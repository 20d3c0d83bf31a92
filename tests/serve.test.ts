// The room server as a separate program.
import { spawn } from "node:child_process";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { emptyFolder, freePort } from "../app/server/testing.ts";

test.skipIf(process.platform === "win32")(
  "writes everything and ends when npm, which started it, is ended",
  async () => {
    const dataDir = emptyFolder();
    const port = await freePort();
    const url = `http://127.0.0.1:${port}/api/beta-signup`;
    const env = { ...process.env, PORT: `${port}`, TALLYFOX_DATA_DIR: dataDir, npm_lifecycle_event: "serve" };
    // npm starts the server in a shell in the same way, and ends only this shell.
    const shell = spawn("sh", ["-c", "node dist/server.mjs; exit"], { env, stdio: "ignore" });
    const signUp = () =>
      fetch(url, { method: "POST", body: '{"email":"lea@example.com","role":"eleve","consent":true}' });
    await vi.waitFor(signUp);
    shell.kill();
    await vi.waitFor(() => expect(fetch(url)).rejects.toThrow());
    expect(readFileSync(join(dataDir, "rankings.json"), "utf8")).toContain("lea@example.com");
  },
);

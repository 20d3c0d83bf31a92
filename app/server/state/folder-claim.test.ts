/*
 * Tests the lock on the data folder with real server processes, because the lock belongs to a
 * process and has to end with it. `serve` starts one and waits until its output tells whether it
 * is ready or was refused.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { symlinkSync } from "node:fs";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { emptyFolder, freePort } from "../testing.ts";

/** Starts the room server as a program of its own. `news` tells whether it has started. */
async function serve(dataDir: string) {
  const env = { ...process.env, HOST: "127.0.0.1", PORT: String(await freePort()), TALLYFOX_DATA_DIR: dataDir };
  const child = spawn(process.execPath, ["--import", "tsx", "app/server/serve.ts"], { env });
  // Listens from the beginning, since a refused server may exit before anyone asks for its code.
  const ended = once(child, "exit").then(([code]) => code as number | null);
  const stop = () => {
    child.kill("SIGKILL");
    return ended;
  };
  onTestFinished(async () => void (await stop()));
  let said = "";
  const news = await new Promise<string>((resolve) => {
    const listen = (text: Buffer) => {
      said += text;
      const [line] = /Serveur prêt|.*refusé.*/.exec(said) ?? [];
      if (line) resolve(line);
    };
    child.stdout.on("data", listen);
    child.stderr.on("data", listen);
    // If the program ends without either message, its whole output becomes the news, and the test
    // fails with it instead of waiting.
    child.on("close", () => resolve(said));
  });
  return { news, ended, stop };
}

test("a data folder can be used by one server at a time, and by the next one as soon as that server has ended", async () => {
  const dataDir = emptyFolder();
  const sameFolder = join(emptyFolder(), "link");
  symlinkSync(dataDir, sameFolder, "junction");
  const first = await serve(dataDir);
  const [second, elsewhere] = await Promise.all([serve(sameFolder), serve(emptyFolder())]);
  expect([first.news, elsewhere.news]).toEqual(["Serveur prêt", "Serveur prêt"]);
  expect(second.news).toContain("un autre Tallyfox utilise déjà le dossier");
  expect(await second.ended).toBe(1);
  // SIGKILL leaves the server no chance to clean up, as in a crash.
  await first.stop();
  expect((await serve(dataDir)).news).toBe("Serveur prêt");
});

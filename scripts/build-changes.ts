// Builds dist/ if the sources have changed. Runs as a program of its own, so that its memory is free when Tallyfox runs.
import { existsSync } from "node:fs";
import { isBuilt } from "./last-build.ts";

if (!isBuilt()) {
  console.log(
    existsSync("dist/page")
      ? "Building what has changed…"
      : "Building Tallyfox. This first time it draws its pictures and records its music: that may take a minute…",
  );
  const { buildAll } = await import("./build.ts");
  await buildAll();
}

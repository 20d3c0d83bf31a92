// Builds everything, then runs the room server with the page. PORT, HOST and TALLYFOX_DATA_DIR say where.
import { buildAll } from "./build.ts";

await buildAll();
await import(new URL("../dist/server.mjs", import.meta.url).href);

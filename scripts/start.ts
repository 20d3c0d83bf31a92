// Builds everything, then opens the application in its own window. Without a window it says where to find the page.
import { findBrowser } from "./browser.ts";
import { buildAll } from "./build.ts";

await buildAll();
const browser = findBrowser();
if (browser) process.env.TALLYFOX_BROWSER = browser;
await import(new URL("../dist/desktop.mjs", import.meta.url).href);

// The maker's server, the website and a teacher's computer at their real addresses, all on this machine: only the browser
// resolves the names differently.
import { createServer } from "node:https";
import { pathToFileURL } from "node:url";
import { type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { onTestFinished } from "vitest";
import { ONLINE_SERVER_URL, SITE_URL } from "../app/core/sharing/addresses.ts";
import { startServer } from "../app/server/testing.ts";
import { findBrowser } from "../scripts/browser.ts";
import { PATIENCE_MS } from "./patience.ts";
import { storeRecord } from "./stored.ts";

/** A self-signed certificate for these tests only. */
const TLS = {
  cert: `-----BEGIN CERTIFICATE-----
MIIBhjCCASugAwIBAgIUBWtdR15Zx4NVWvUEkQ5j3z36lX8wCgYIKoZIzj0EAwIw
FzEVMBMGA1UEAwwMcHVibGljIG5hbWVzMCAXDTI3MDEwMTE3MTA0M1oYDzIxMjYx
MjA4MTcxMDQzWjAXMRUwEwYDVQQDDAxwdWJsaWMgbmFtZXMwWTATBgcqhkjOPQIB
BggqhkjOPQMBBwNCAATqR2CeOHTPb00NhGk22Sg8ZOQIAYzlV8E9I4nvBuM5mOC9
o1Uh46NYz42LOedagcFXxJKJdpAxMV6FCaW60yToo1MwUTAdBgNVHQ4EFgQU49dT
Y8JeldS6X3W4PXk4rj8KZGEwHwYDVR0jBBgwFoAU49dTY8JeldS6X3W4PXk4rj8K
ZGEwDwYDVR0TAQH/BAUwAwEB/zAKBggqhkjOPQQDAgNJADBGAiEA4r69HZwEUiBE
8dJb66sl2pNrABEw24aYcwdaI4jEvnYCIQCMRYxotNoIWHotnhExi2HVcrRCpXXt
0+rdLW3uZrG0IA==
-----END CERTIFICATE-----`,
  key: `-----BEGIN PRIVATE KEY-----
MIGHAgEAMBMGByqGSM49AgEGCCqGSM49AwEHBG0wawIBAQQgPbJlsgPwxZupYdQy
kUQysbbeqFVmtwZ44HrJdHHfKh+hRANCAATqR2CeOHTPb00NhGk22Sg8ZOQIAYzl
V8E9I4nvBuM5mOC9o1Uh46NYz42LOedagcFXxJKJdpAxMV6FCaW60yTo
-----END PRIVATE KEY-----`,
};

/** The address of the page in the desktop window. */
export const WINDOW = pathToFileURL("dist/page/index.html").href;
/** The address of a teacher's computer, as a lesson shows it to the class. */
export const TEACHERS_COMPUTER = "http://192.168.1.20:31845";

export async function openPublicNames() {
  const online = await startServer({ programDir: "dist" });
  const lessons = await startServer({ programDir: "dist" });
  const proxy = createServer(TLS, (request, response) => online.server.emit("request", request, response)).listen(0);
  onTestFinished(() => void proxy.close());
  const { port } = proxy.address() as { port: number };
  const rules = [ONLINE_SERVER_URL, SITE_URL, SITE_URL.replace("://", "://www.")]
    .map((url) => `MAP ${new URL(url).hostname} 127.0.0.1:${port}`)
    .concat(`MAP ${new URL(TEACHERS_COMPUTER).hostname} 127.0.0.1:${lessons.port}`);
  // Set for the whole browser, because the last requests of a closing page belong to no page any more.
  const args = [
    `--host-resolver-rules=${rules}`,
    "--ignore-certificate-errors",
    "--disable-3d-apis",
    "--no-proxy-server",
  ];
  // As in a user's browser, a page stays in memory when another one is opened.
  const ignoreDefaultArgs = ["--disable-back-forward-cache"];
  const browser = await chromium.launch({ executablePath: findBrowser(), args, ignoreDefaultArgs });
  onTestFinished(() => browser.close());
  /** The paths of requests that the players' settings have blocked. */
  const heldBack: string[] = [];
  const errors: string[] = [];

  async function open(address: string, record?: object, options: BrowserContextOptions = {}): Promise<Page> {
    const context = await browser.newContext({ locale: "fr-FR", ...options });
    context.setDefaultTimeout(PATIENCE_MS);
    const { origin, protocol } = new URL(address);
    await storeRecord(context, record, protocol === "file:" ? {} : { address: `${origin}/api/meta` });
    const page = await context.newPage();
    page.on("pageerror", (error) => errors.push(String(error)));
    page.on("console", (message) => {
      const [, path] = /^\[network\] held back: (.*)/.exec(message.text()) ?? [];
      if (path) heldBack.push(path);
    });
    await page.goto(address);
    return page;
  }
  return { online, lessons, heldBack, errors, open };
}

// Several players, each with their own browser, and a real room server.
import { once } from "node:events";
import { readFileSync } from "node:fs";
import { createServer, get } from "node:http";
import type { AddressInfo } from "node:net";
import { extname, join } from "node:path";
import { type Browser, type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { onTestFinished } from "vitest";
import { ONLINE_SERVER_URL } from "../app/core/sharing/addresses.ts";
import { calculated } from "../app/modes/exercises/pupil.fixture.ts";
import { startServer } from "../app/server/testing.ts";
import { findBrowser } from "../scripts/browser.ts";
import { PATIENCE_MS } from "./patience.ts";
import { RECORDS } from "./records.ts";
import { takeRewards } from "./rewards.ts";
import { storeRecord } from "./stored.ts";

const TYPES: Readonly<Record<string, string>> = {
  ...{ ".html": "text/html", ".js": "text/javascript", ".css": "text/css", ".svg": "image/svg+xml" },
  ...{ ".png": "image/png", ".webp": "image/webp", ".woff2": "font/woff2" },
};

export interface OnlinePlayer {
  name: string;
  /** The id and token with which the player's device proves who the player is. */
  account: { playerId: string; accountToken: string };
  page: Page;
  press: (name: string | RegExp) => Promise<void>;
  says: (text: string | RegExp) => Promise<void>;
  /** Answers the question on the screen and goes on to the next one. Returns the question. */
  answer: (right?: boolean) => Promise<string>;
}

export interface PlayerOptions extends BrowserContextOptions {
  level?: string;
  light?: boolean;
  /** More fields of the stored profile. The argument is the player's id. */
  profile?: (playerId: string) => object;
  /** Simulates a network in which streams deliver nothing: they are refused, or are open only on the server's side. */
  withoutStreams?: "refused" | "held back" | "closed";
}

/** Opens each stream on the server, but does not pass its messages on to the page. */
async function openFilter(serverUrl: string, how: PlayerOptions["withoutStreams"]): Promise<string> {
  const filter = createServer((request, response) => {
    const stream = get(serverUrl + request.url, (news) => {
      news.resume();
      if (how === "closed") response.destroy();
    });
    stream.on("error", () => response.destroy());
    response.on("close", () => stream.destroy());
  }).listen(0, "127.0.0.1");
  await once(filter, "listening");
  onTestFinished(() => {
    filter.close();
    filter.closeAllConnections();
  });
  return `http://127.0.0.1:${(filter.address() as AddressInfo).port}`;
}

/** Solves the questions of the first school years. */
function solve(question: string): number {
  const sum = question.replace(/Double de (\d+)/, "2 × $1").replace(/Moitié de (\d+)/, "$1 ÷ 2");
  const [left = "", right] = sum.split("=");
  if (!right || !left.includes("?")) return calculated(left.replace("?", ""));
  const numbers = Array.from({ length: 1000 }, (_, x) => x);
  return numbers.find((x) => calculated(left.replace("?", String(x))) === calculated(right))!;
}

/** `page.clock` moves the time in the pages. The server's clock runs normally. */
export async function openTogether() {
  const server = await startServer();
  // Without a graphics card, drawing several rooms in 3D at once would slow down all pages.
  const args = ["--disable-3d-apis"];
  const browser: Browser = await chromium.launch({ executablePath: findBrowser(), args });
  onTestFinished(() => browser.close());
  const errors: string[] = [];

  async function join_(name: string, options: PlayerOptions = {}): Promise<OnlinePlayer> {
    const { level = "ce1", light = false, withoutStreams, profile, ...device } = options;
    const context = await browser.newContext({ locale: "fr-FR", viewport: { width: 1280, height: 800 }, ...device });
    context.setDefaultTimeout(PATIENCE_MS);
    // The page has the server's own address, so that its streams need no route, which would deliver them late.
    await context.route(`${server.url}/page/**`, (route) => {
      const file = new URL(route.request().url()).pathname.slice(1);
      try {
        const content = readFileSync(join("dist", file));
        const isScript = extname(file) === ".js";
        const body = isScript ? content.toString().replaceAll(ONLINE_SERVER_URL, server.url) : content;
        return route.fulfill({ body, contentType: TYPES[extname(file)] ?? "application/octet-stream" });
      } catch {
        return route.fulfill({ status: 404 });
      }
    });
    if (withoutStreams) {
      const filter = await openFilter(server.url, withoutStreams);
      await context.route(/(\/events|\/wait\/\w+|coop\/events\/\w+)(\?|$)/, (route) => {
        const { pathname, search } = new URL(route.request().url());
        return withoutStreams === "refused" ? route.abort() : route.continue({ url: filter + pathname + search });
      });
    }
    const record = RECORDS.fresh(new Date());
    const letters = name.toLowerCase().replace(/[^a-z]/g, "");
    const account = { playerId: `player_${letters.padEnd(12, "0")}`, accountToken: letters.padEnd(48, "x") };
    Object.assign(record.profile, account, {
      ...{ studentName: name, onlinePseudo: name, teacherClassLevel: level, lastDuelLevel: level },
      recoveryCode: letters.toUpperCase().padEnd(8, "Z").slice(0, 8),
    });
    Object.assign(record.profile, profile?.(account.playerId));
    Object.assign(record.settings, {
      ...{ offlineMode: false, onlineAgeConfirmed: true, defaultLevel: level, darkMode: !light },
      activeMode: "online",
    });
    await context.clock.install();
    await storeRecord(context, record, { address: `${server.url}/api/meta`, theme: light ? "light" : "dark" });
    const page = await context.newPage();
    await takeRewards(page);
    page.on("pageerror", (error) => errors.push(`${name}: ${error}`));
    await page.goto(`${server.url}/page/index.html`);
    const player: OnlinePlayer = {
      name,
      account,
      page,
      press: (text) => page.getByRole("button", { name: text }).first().click(),
      says: (text) => page.getByText(text).first().waitFor(),
      async answer(right = true) {
        const question = (await page.locator("#app .question-text").innerText()).replace(/\s+/g, " ").trim();
        const solution = solve(question);
        const value = right ? solution : solution ? 0 : 1;
        // The answer may also end the fight.
        const seen = () => page.locator("#app :is(.verdict, .coop-end)").first().waitFor();
        if (device.isMobile) {
          const pad = page.locator("#app .numpad-btn");
          for (const digit of String(value)) await pad.filter({ hasText: digit }).first().tap();
          await page.locator("#app .numpad-ok").tap();
          await seen();
          await page.locator("#app .tfx-feedback .validate-btn").tap();
        } else {
          await page.locator("#answerInput").fill(String(value));
          await page.keyboard.press("Enter");
          await seen();
          await page.keyboard.press("Enter");
        }
        return question;
      },
    };
    return player;
  }
  return { server, errors, join: join_ };
}

/*
 * Runs axe-core and a touch size check over the screens of the gallery, once in a dark look and
 * once in a light one of 390 by 844. Five workers per look take screens from a shared list and
 * collect findings in two maps, from the finding to the screens that show it. The maps are printed
 * at the end.
 */
import { readFileSync } from "node:fs";
import { chromium } from "playwright-core";
import { findBrowser } from "/work/trees/gallery/scripts/browser.ts";
import { buildGalleryPage, openDevice, openScreen, type Look } from "/work/trees/gallery/scripts/gallery/gallery-page.ts";
const AXE = readFileSync("/work/trees/gallery/node_modules/axe-core/axe.min.js", "utf8");
/**
 * Arguments are beginnings of screen names. Without arguments all screens are checked.
 */
const only = process.argv.slice(2);
const address = await buildGalleryPage();
const browser = await chromium.launch({ executablePath: findBrowser() });
const p = await browser.newPage(); await p.goto(address);
const all = await p.evaluate(() => Object.entries(gallery.SCREENS).map(([name, [owner]]) => [name, owner] as const));
await p.close();
const found = new Map<string, Set<string>>();
const small = new Map<string, Set<string>>();
const add = (m: Map<string, Set<string>>, k: string, v: string) => m.set(k, (m.get(k) ?? new Set()).add(v));
for (const look of [{ theme: "dark" }, { theme: "light", width: 390, height: 844 }] as Look[]) {
  const waiting = all.filter(([n]) => !only.length || only.some((o) => n.startsWith(o)));
  await Promise.all(Array.from({ length: 5 }, async () => {
    const context = await openDevice(browser, look);
    // shift runs without a pause between the workers, so no screen is taken twice.
    for (let s = waiting.shift(); s; s = waiting.shift()) {
      const page = await openScreen(context, address, s, look);
      // Without this, axe could measure colours in the middle of a fade.
      await page.addStyleTag({content: "*,*::before,*::after{animation-duration:0s!important;animation-delay:0s!important;transition:none!important}"}).catch(()=>{});
      await page.evaluate(AXE);
      const r: any = await page.evaluate(() => (globalThis as any).axe.run(document, { runOnly: ["wcag2a","wcag2aa","wcag21a","wcag21aa","wcag22aa","best-practice"] }));
      // The key holds rule, element and message, so the same fault on several screens becomes one
      // entry.
      for (const v of r.violations) for (const n of v.nodes) add(found, `${v.id} | ${n.target.join(" ")} | ${(n.failureSummary ?? "").split("\n")[1]?.trim().slice(0, 160)} | ${n.html.slice(0,110)}`, `${s[0]}/${look.theme}`);
      // A control inside a label counts with the size of the label, and links within paragraphs
      // are left out. A box of 120 by 30 is reported, since one side below 44 is enough.
      const t = await page.evaluate(() => [...document.querySelectorAll<HTMLElement>("button, a[href], input, select, summary, [role=button]")].filter((e) => e.checkVisibility({checkOpacity:true,checkVisibilityCSS:true}) && !e.closest("p") ).map((e) => { const b = (e.closest("label") ?? e).getBoundingClientRect(); return [e.tagName + "." + e.className, Math.round(b.width), Math.round(b.height)] as const; }).filter(([, w, h]) => w && (w < 44 || h < 44)));
      for (const [k, w, h] of t) add(small, `${k} ${w}x${h}`, `${s[0]}/${look.theme}`);
      await page.close();
    }
    await context.close();
  }));
}
await browser.close();
// Prints how many screens show a finding, but names five at most.
for (const [title, m] of [["AXE", found], ["SMALL", small]] as const) { console.log("==", title, m.size); for (const [k, v] of m) console.log(`${k}\n      ${v.size}: ${[...v].slice(0, 5).join(" ")}`); }

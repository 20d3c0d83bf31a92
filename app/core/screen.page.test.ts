/*
 * Renders a whole screen with markup as its texts and checks that the page shows it literally,
 * both between tags and inside attributes.
 */
import { beforeEach, expect, test } from "vitest";
import { html } from "./markup.ts";
import "./page-listeners.ts";
import { renderScreen } from "./screen.ts";

/**
 * The quote and bracket in front would end an attribute and its tag, so an unescaped value would
 * create an image element.
 */
const EVIL = `"><img src=x onerror=alert(1)>`;

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
});
const all = (selector: string) => document.querySelectorAll<HTMLElement>(selector);

test("what somebody typed is shown as typed, in text and in attributes, and never becomes code", () => {
  renderScreen({
    title: EVIL,
    subtitle: EVIL,
    heroBadge: EVIL,
    backLabel: EVIL,
    backAction: () => {},
    content: html`<p title="${EVIL}">${EVIL}</p>`,
  });
  expect(all("img")).toHaveLength(0);
  expect(all("[onerror]")).toHaveLength(0);
  expect([...all("h1, .subtitle, .hero-badge, p[title]")].map((element) => element.textContent)).toEqual(
    Array(4).fill(EVIL),
  );
  expect(all("p[title]")[0]!.title).toBe(EVIL);
  expect(all(".hero-back-btn")[0]!.ariaLabel).toBe(EVIL);
  expect(all(".back-btn")[0]!.textContent).toContain(EVIL);
});

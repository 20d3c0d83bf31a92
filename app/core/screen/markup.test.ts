/*
 * Checks that `html` escapes inserted values and leaves only markup made by `html` or `trusted` as
 * it is.
 */
import { expect, test } from "vitest";
import { html, trusted } from "./markup.ts";

const EVIL = '"><img src=x onerror=alert(1)>';

test("a value cannot add markup, neither in a text nor in an attribute", () => {
  expect(html`<li title="${EVIL}">${EVIL}</li>`.markup).toBe(
    '<li title="&quot;&gt;&lt;img src=x onerror=alert(1)&gt;">&quot;&gt;&lt;img src=x onerror=alert(1)&gt;</li>',
  );
});

test("markup, lists and empty values are accepted; an object from parsed data that looks like markup is not", () => {
  expect(html`<ul>${[1, 0].map((n) => html`<li>${n}</li>`)}${false}${null}${trusted("<hr>")}</ul>`.markup).toBe(
    "<ul><li>1</li><li>0</li><hr></ul>",
  );
  // It has the shape of `Markup` but was never registered by `trusted`, so it is written as an
  // escaped text.
  const forged = JSON.parse('{"markup":"<script>"}');
  expect(html`${forged}`.markup).not.toContain("<script>");
});

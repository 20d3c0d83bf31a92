import { existsSync, readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { AVATAR_DEFS } from "../app/core/catalogue/avatars.ts";
import { CHEST_EXCLUSIVE_AVATARS } from "../app/core/catalogue/chest-tables.ts";
import { CARD_ILLUSTRATIONS } from "../app/game/cards/card-illustrations.ts";

it("builds every picture that the page asks for", () => {
  const page = ["index.html", "main.js", "style.css"]
    .map((file) => readFileSync(`dist/page/${file}`, "utf8"))
    .join("\n");
  const written = page.match(/\bassets\/[\w./-]+\.(?:png|webp|svg|woff2)/g) ?? [];
  const cards = [...CARD_ILLUSTRATIONS.values()].flatMap(({ primary, secondary }) => [
    primary.src,
    secondary?.src ?? primary.src,
  ]);
  const translated = cards.flatMap((src) =>
    ["en", "es", "zh"].map((language) => src.replace("/diagrams/", `/diagrams/${language}/`)),
  );
  const asked = new Set([
    ...written,
    ...cards,
    ...translated,
    ...[...AVATAR_DEFS, ...CHEST_EXCLUSIVE_AVATARS].map(({ src }) => src),
  ]);
  expect(asked.size).toBeGreaterThan(300);
  expect([...asked].filter((path) => !existsSync(`dist/page/${path}`))).toEqual([]);
});

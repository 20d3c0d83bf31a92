// Illustrations from Fluent Emoji, in three styles: for children, teenagers and adults.
import { readFileSync } from "node:fs";

export const PACKS = ["kids", "teens", "adults"] as const;
export type Pack = (typeof PACKS)[number];

interface IconSet {
  icons: Record<string, { body: string }>;
  aliases?: Record<string, { parent: string }>;
}

const SET_OF: Record<Pack, string> = {
  kids: "fluent-emoji",
  teens: "fluent-emoji-flat",
  adults: "fluent-emoji-high-contrast",
};
const ADULT_COLOUR = "#e8792b";
const sets = new Map<Pack, IconSet>();
let uses = 0;

function setOf(pack: Pack): IconSet {
  const known = sets.get(pack);
  if (known) return known;
  const set = JSON.parse(readFileSync(`node_modules/@iconify-json/${SET_OF[pack]}/icons.json`, "utf8")) as IconSet;
  sets.set(pack, set);
  return set;
}

/** The inner markup of one picture on a 32 × 32 grid. Its ids are unique, so that many pictures fit on one sheet. */
export function fluent(name: string, pack: Pack): string {
  const set = setOf(pack);
  const icon = set.icons[name] ?? set.icons[set.aliases?.[name]?.parent ?? ""];
  if (!icon) throw new Error(`No picture named ${name} in ${SET_OF[pack]}`);
  uses += 1;
  const tag = `f${uses}`;
  const body = icon.body
    .replace(/\bid="([^"]+)"/g, (_, id) => `id="${tag}${id}"`)
    .replace(/url\(#([^)]+)\)/g, (_, id) => `url(#${tag}${id})`)
    .replace(/href="#([^"]+)"/g, (_, id) => `href="#${tag}${id}"`);
  return pack === "adults" ? `<g color="${ADULT_COLOUR}">${body}</g>` : body;
}

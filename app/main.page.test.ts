/// <reference types="vite/client" />
import { expect, test } from "vitest";
import { RECORDS } from "../tests/records.ts";
import "./core/area.ts";
import "./texts/area.ts";
import "./game/area.ts";
import "./home/area.ts";
import "./modes/area.ts";
import "./online/area.ts";
import "./academy/area.ts";
import { page } from "./core/page.ts";

const sources = import.meta.glob<string>(["./**/*.ts", "!./server/**"], {
  query: "?raw",
  import: "default",
  eager: true,
});
/**
 * fieldsOf searches this text for names after a section: both `settings.iconPack` and
 * `settings?.iconPack` give "iconPack".
 */
const code = Object.values(sources).join("\n");
/** All fields of a section that occur in the code of the page, so that new fields are tested without being listed here. */
const fieldsOf = (section: string) =>
  Array.from(code.matchAll(RegExp(`\\b${section}\\??\\.?(?:\\.|\\[")(\\w+)`, "g")), (match) => match[1]!);

/**
 * A number, a text, an object and a list, so that a field of any one kind meets values of other
 * kinds.
 */
const HOSTILE = [7, "x", { a: 1 }, [null]];

test("no stored value, of whatever kind, keeps the home from opening", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  const app = document.getElementById("app")!;
  const failures = new Set<string>();
  let opened = 0;
  for (const player of ["week", "teacher", "parent"] as const) {
    const record = RECORDS[player]() as unknown as Record<string, Record<string, unknown>>;
    for (const section of ["settings", "profile", "stats"])
      for (const field of new Set([...fieldsOf(section), ...Object.keys(record[section] ?? {})]))
        for (const value of HOSTILE) {
          // Written straight to localStorage, so that no writer can correct the value first. Just
          // one field is wrong each time, which lets a failure name its cause.
          localStorage.setItem(
            "tallyfox_data",
            JSON.stringify({ ...record, [section]: { ...record[section], [field]: value } }),
          );
          // Emptied, so that a heading found below comes from this opening.
          app.replaceChildren();
          // The page reads its record only once per task.
          await null;
          try {
            page.menuChoixRole!();
            opened++;
          } catch (error) {
            // Collected instead of thrown, so that one run lists every failing field.
            failures.add(`${section}.${field} = ${JSON.stringify(value)}: ${error}`);
          }
          if (!app.querySelector("h1")) failures.add(`${section}.${field} = ${JSON.stringify(value)}: blank`);
        }
  }
  expect([...failures]).toEqual([]);
  // Guards against loops that test almost nothing. Each field is opened with 4 values for 3
  // players, so passing 1000 takes about 84 fields per player.
  expect(opened).toBeGreaterThan(1000);
});

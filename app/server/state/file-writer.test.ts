/*
 * Tests `replaceFile` on a real folder, with a `rename` that can be made to fail as if another
 * program held the file.
 */
import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import * as files from "node:fs/promises";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { emptyFolder } from "../testing.ts";
import { replaceFile } from "./file-writer.ts";

// Calls the real `rename` unless a test sets a failure.
vi.mock("node:fs/promises", async (original) => {
  const real = await original<typeof files>();
  return { ...real, rename: vi.fn(real.rename) };
});

const held = Object.assign(new Error("held by a virus scanner"), { code: "EPERM" });

test("retries while another program locks the old file, and fails in the end", async () => {
  const folder = emptyFolder();
  const file = join(folder, "state.json");
  writeFileSync(file, "old");
  const rename = vi.mocked(files.rename);
  // Two failures; the third try reaches the real `rename`.
  rename.mockRejectedValueOnce(held).mockRejectedValueOnce(held);
  await replaceFile(file, [Buffer.from("new")]);
  expect(readFileSync(file, "utf8")).toBe("new");

  // From here every try fails, so the last error comes through after ten. The old content stays
  // and the temporary file is removed.
  rename.mockRejectedValue(held);
  await expect(replaceFile(file, [Buffer.from("newer")])).rejects.toBe(held);
  expect([readFileSync(file, "utf8"), readdirSync(folder)]).toEqual(["new", ["state.json"]]);
});

// How the process recognises its own page. Every doubt refuses.
import { resolve } from "node:path";
import { fileURLToPath } from "node:url";
import type { AppPage, Sender } from "./platform.ts";

/** Windows writes one drive both ways: `cd c:\tallyfox` works as well as `cd C:\tallyfox`. */
const normal = (path: string) => resolve(path).replace(/^[a-z]:/, (drive) => drive.toUpperCase());

/** Query and fragment play no part: the page's own address carries parameters. */
export function isLocalAppUrl(address: string | undefined, indexFile: string): boolean {
  try {
    const url = new URL(address!);
    return url.protocol === "file:" && url.host === "" && normal(fileURLToPath(url)) === normal(indexFile);
  } catch {
    return false;
  }
}

/** The window's address and its main frame's: they differ while a navigation is under way. */
export const isLocalAppContents = (page: AppPage | null | undefined, indexFile: string): boolean =>
  Boolean(
    page && !page.isDestroyed && isLocalAppUrl(page.url, indexFile) && isLocalAppUrl(page.mainFrame?.url, indexFile),
  );

export const isTrustedAppSender = ({ page, frame }: Sender, indexFile: string): boolean =>
  frame !== null && frame === page.mainFrame && isLocalAppUrl(frame.url, indexFile);

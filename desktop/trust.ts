// Recognises the application's own page. In case of doubt, the page is not trusted.
import { resolve } from "node:path";
import { fileURLToPath } from "node:url";
import type { AppPage, Sender } from "./platform.ts";

/** On Windows, the drive letter may be upper or lower case: `cd c:\tallyfox` is the same as `cd C:\tallyfox`. */
const normal = (path: string) => resolve(path).replace(/^[a-z]:/, (drive) => drive.toUpperCase());

/** Ignores query and fragment, because the address of the page contains parameters. */
export function isLocalAppUrl(address: string | undefined, indexFile: string): boolean {
  try {
    const url = new URL(address!);
    return url.protocol === "file:" && url.host === "" && normal(fileURLToPath(url)) === normal(indexFile);
  } catch {
    return false;
  }
}

/** Checks both the address of the window and that of its main frame, which differ during a navigation. */
export const isLocalAppContents = (page: AppPage | null | undefined, indexFile: string): boolean =>
  Boolean(
    page && !page.isDestroyed && isLocalAppUrl(page.url, indexFile) && isLocalAppUrl(page.mainFrame?.url, indexFile),
  );

export const isTrustedAppSender = ({ page, frame }: Sender, indexFile: string): boolean =>
  frame !== null && frame === page.mainFrame && isLocalAppUrl(frame.url, indexFile);

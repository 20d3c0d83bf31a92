import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import type { Line, NamesIn } from "./replies.ts";

export type Values = Readonly<Record<string, string | number | undefined>>;

/** What the path names must be there. */
export type ValuesOf<Asked extends Line> = Values & Readonly<Record<NamesIn<Asked>[number], string>>;

/**
 * The address that a line asks. A value that the path names, as ":code", stands there; the others stand behind it. Of
 * these, missing ones are left out and empty ones are not.
 */
export function addressOf<Asked extends Line>(serverUrl: string, line: Asked, values: ValuesOf<Asked>): string {
  const others = new Map(Object.entries<string | number | undefined>(values));
  const [, path = ""] = line.split(" ");
  const filled = path.replace(/:(\w+)/g, (_, name: string) => {
    const value = others.get(name);
    others.delete(name);
    return encodeURIComponent(value!);
  });
  const query = [...others].filter(([, value]) => value !== undefined) as [string, string][];
  return normalizeHostUrl(serverUrl) + filled + (query.length ? `?${new URLSearchParams(query)}` : "");
}

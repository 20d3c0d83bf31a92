import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import type { Line, NamesIn } from "./replies.ts";

export type Values = Readonly<Record<string, string | number | undefined>>;

/** Parameters of the path are required, others are optional. */
export type ValuesOf<Asked extends Line> = Values & Readonly<Record<NamesIn<Asked>[number], string>>;

/**
 * The address for a request. Values for parameters of the path, such as ":code", are put into the path, all others into the
 * query. There an undefined value is left out, an empty text is not.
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

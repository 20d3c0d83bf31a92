// A family of routes as a table: one line a path, with what answers it.
import type { Exchange, RouteFamily } from "../server-context.ts";
import { holdRows } from "../state/row-holds.ts";

type Line = `${"GET" | "POST" | "PUT" | "DELETE"} /api/${string}`;

/** One text for each `:name` in the path, decoded. */
type Names<Path extends string> = Path extends `${string}:${string}/${infer Rest}`
  ? [string, ...Names<Rest>]
  : Path extends `${string}:${string}`
    ? [string]
    : [];

type Route<Path extends string> = (exchange: Exchange, ...names: Names<Path>) => true | Promise<true>;
type AnyRoute = (exchange: Exchange, ...names: string[]) => true | Promise<true>;

type Table<Lines extends Line> = { [Path in Lines]: Route<Path> };

function createFamily(table: object, isPrivate: boolean): RouteFamily {
  const plain = new Map<string, Record<string, AnyRoute>>();
  const named: [method: string, path: RegExp, route: AnyRoute][] = [];
  for (const [line, route] of Object.entries<AnyRoute>(table as Record<string, never>)) {
    const [method, path] = line.split(" ") as [string, string];
    if (path.includes(":")) named.push([method, new RegExp(`^${path.replace(/:\w+/g, "([^/]*)")}$`), route]);
    else plain.set(path, { ...plain.get(path), [method]: route });
  }

  async function answer(exchange: Exchange, route: AnyRoute, names: string[]): Promise<true> {
    if (isPrivate) exchange.response.setHeader("Cache-Control", "no-store");
    if (exchange.method === "POST" && !(await exchange.readBody())) return true;
    return holdRows(exchange.server.rowHolds, () => route(exchange, ...names.map(decodeURIComponent)));
  }

  return (exchange) => {
    const { method, path } = exchange;
    const route = plain.get(path)?.[method];
    if (route) return answer(exchange, route, []);
    for (const [asked, pattern, route] of named) {
      const match = asked === method && pattern.exec(path);
      if (match) return answer(exchange, route, match.slice(1));
    }
    return false;
  };
}

/**
 * `routes({ "POST /api/rooms/:code/join": ({ body, reply }, code) => reply({ … }) })`. Paths without a name in them go
 * first, the others in the order of the table. The body of a POST has been read.
 */
export const routes = <Lines extends Line>(table: Table<Lines>): RouteFamily => createFamily(table, false);

/** The same, and no answer of theirs may stay in a cache, refusals included. */
export const privateRoutes = <Lines extends Line>(table: Table<Lines>): RouteFamily => createFamily(table, true);

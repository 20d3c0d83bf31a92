// A family of routes as a table: one line a path, with what answers it.
import type { Line, NamesIn } from "../../rules/replies/replies.ts";
import type { Exchange, RouteFamily } from "../server-context.ts";
import { holdRows } from "../state/row-holds.ts";

/** One text for each `:name` in the path, decoded. */
type Texts<Names> = { [Name in keyof Names]: string };

type Route<Asked extends Line | object, Path extends string> = (
  exchange: Exchange<Asked>,
  ...names: Texts<NamesIn<Path>>
) => true | Promise<true>;
type AnyRoute = (exchange: Exchange<object>, ...names: string[]) => true | Promise<true>;

type Table<Lines> = { [Asked in keyof Lines]: Asked extends Line ? Route<Asked, Asked> : never };

function createFamily(table: object, isPrivate = false): RouteFamily<never> {
  const plain = new Map<string, Record<string, AnyRoute>>();
  const named: [method: string, path: RegExp, route: AnyRoute][] = [];
  for (const [line, route] of Object.entries<AnyRoute>(table as Record<string, never>)) {
    const [method, path] = line.split(" ") as [string, string];
    if (path.includes(":")) named.push([method, new RegExp(`^${path.replace(/:\w+/g, "([^/]*)")}$`), route]);
    else plain.set(path, { ...plain.get(path), [method]: route });
  }

  async function answer(exchange: Exchange<object>, route: AnyRoute, names: string[]): Promise<true> {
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
 * `routes({ "POST /api/rooms/:code/join": ({ body, reply }, code) => reply({ … }) })`: requests of the page, whose replies
 * stand in `rules/replies/`. Paths without a name in them go first, the others in the order of the table. The body of a
 * POST has been read.
 */
export const routes = <Lines>(table: Table<Lines>): RouteFamily<keyof Lines & Line> => createFamily(table);

/** The same, and no answer of theirs may stay in a cache, refusals included. */
export const privateRoutes = <Lines>(table: Table<Lines>): RouteFamily<keyof Lines & Line> => createFamily(table, true);

type Unasked = `${"GET" | "POST"} /api/${string}`;

/** What our page never asks, but the operator, the site or older pages. Each says itself what it replies. */
export const unaskedRoutes = <Lines extends Unasked>(
  table: {
    [Path in Lines]: Path extends Line ? never : Route<object, Path>;
  },
): RouteFamily => createFamily(table);

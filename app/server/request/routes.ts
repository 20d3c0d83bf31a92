// Defines a family of routes as a table with one line per path.
import type { Line, NamesIn } from "../../rules/replies/replies.ts";
import type { Exchange, RouteFamily } from "../server-context.ts";
import { holdRows } from "../state/row-holds.ts";

/** One decoded text for each `:name` in the path. */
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
 * `routes({ "POST /api/rooms/:code/join": ({ body, reply }, code) => reply({ … }) })`: the routes that the page uses. Their
 * replies are typed in `rules/replies/`. Paths without a `:name` are tried first, the others in the order of the table. For
 * POST requests, the body has already been read.
 */
export const routes = <Lines>(table: Table<Lines>): RouteFamily<keyof Lines & Line> => createFamily(table);

/** Like `routes`, but caches must not store the answers, not even refusals. */
export const privateRoutes = <Lines>(table: Table<Lines>): RouteFamily<keyof Lines & Line> => createFamily(table, true);

type Unasked = `${"GET" | "POST"} /api/${string}`;

/** Routes that the page itself does not use, but the operator, the website or other clients. They type their own replies. */
export const unaskedRoutes = <Lines extends Unasked>(
  table: {
    [Path in Lines]: Path extends Line ? never : Route<object, Path>;
  },
): RouteFamily => createFamily(table);

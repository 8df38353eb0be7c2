import type { IncomingHttpHeaders, IncomingMessage } from "node:http";

export const CONTENT_ROOT = "/wp-json/vererazu/v1";

/** Method and path: "GET /api/rooms/:code". A `*` stands for any method, or for any rest of the path. */
export type Route = `${string} /${string}`;

export interface Received {
  method: string;
  path: string;
  query: URLSearchParams;
  /** Under lower-case names. */
  headers: IncomingHttpHeaders;
  bytes: Buffer;
  /** Undefined when the body is no JSON. */
  // oxlint-disable-next-line typescript/no-explicit-any
  json: any;
  /** The token of the Authorization header. */
  bearer: string | undefined;
}

export async function receive(request: IncomingMessage): Promise<Received> {
  const pieces: Buffer[] = [];
  for await (const piece of request) pieces.push(piece);
  const bytes = Buffer.concat(pieces);
  const { pathname, searchParams } = new URL(request.url ?? "/", "http://stand-in");
  const { method = "GET", headers } = request;
  const bearer = /^Bearer (.+)$/.exec(headers.authorization ?? "")?.[1];
  return { method, path: pathname, query: searchParams, headers, bytes, json: readJson(bytes), bearer };
}

function readJson(bytes: Buffer): unknown {
  try {
    return JSON.parse(bytes.toString());
  } catch {
    return undefined;
  }
}

/** What stands in the place of each ":name"; null when the request is not one of this route. */
export function matchRoute(route: Route, { method, path }: Received): Record<string, string> | null {
  const pattern = route
    .replace(/[.+?^${}()|[\]\\]/g, "\\$&")
    .replaceAll("*", ".*")
    .replace(/:(\w+)/g, "(?<$1>[^/]+)");
  const match = new RegExp(`^${pattern}$`).exec(`${method} ${path}`);
  const named = Object.entries(match?.groups ?? {});
  return match && Object.fromEntries(named.map(([name, value]) => [name, decodeURIComponent(value)]));
}

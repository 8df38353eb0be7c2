/**
 * Plays both of the app's servers over real HTTP on loopback, with made-up content and its state in memory.
 *
 * Each service is a file in `services`, found by itself. Its default export adds the routes and
 * returns the switches that tests may use:
 *
 *     export default function greetings(server: StandIn) {
 *       const names = new Set(["سلمى"]);
 *       server.on("GET /api/greetings/:name", ({ params }) =>
 *         names.has(params.name!) ? { at: server.now() } : refuse(404, "unknown_name"),
 *       );
 *       return { forget: (name: string) => names.delete(name) };
 *     }
 *
 * A test, or another service, reaches them with `servers.service(greetings).forget("سلمى")`.
 * A journey is handed its stand-in as `servers`; a unit test gets one from `standInForEachTest`.
 */
import { readdirSync } from "node:fs";
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { join } from "node:path";
import { empty, json, refuse, Reply } from "./reply";
import { matchRoute, receive, type Received, type Route } from "./route";
import { type Interruption, sendReply } from "./sendReply";

/** Gives a `Reply`, any other value to be sent as JSON, or nothing for 204. It may take its time. */
export type Handler = (request: Received & { params: Record<string, string> }) => unknown;

export interface Failure {
  status: number;
  code?: string;
  /** Seconds, for the header Retry-After. */
  retryAfter?: number;
  /** Further fields of the JSON body. */
  body?: object;
  /** How many requests fail; one without it. */
  times?: number;
}

export interface StandIn {
  /** The address of both servers. */
  origin: string;
  /** Adds a route. The latest one that fits answers, so a test can put its own in a service's place. */
  on(route: Route, handler: Handler): void;
  /** Adds a route that is so wide that it must stand behind all others. */
  fallBack(route: Route, handler: Handler): void;
  service<Switches>(make: (server: StandIn) => Switches): Switches;

  now(): number;
  /** The clock runs on from there. */
  setTime(time: number | string): void;
  moveClock(ms: number): void;

  /** The requests so far, without preflights. */
  received(route?: Route): Received[];
  /** Waits until so many requests of the route have come, earlier ones included, and gives the last of them. */
  waitFor(route: Route, count?: number): Promise<Received>;
  /** What routes have thrown; each was answered with 500. */
  faults: unknown[];

  failNext(route: Route, failure: Failure): void;
  /** The next answer hangs, before its head or in the middle of its body, until the returned function is called. */
  stallNext(route: Route, where?: "head" | "body"): () => void;
  /** The connection breaks in the middle of the next answer's body. */
  breakNext(route: Route): void;

  /** Nobody gets through until `resume`. The port stays taken, so that no other run's server answers there. */
  stop(): void;
  resume(): void;
  close(): void;
  /** For a service that holds sockets or timers of its own. */
  onClose(release: () => void): void;
}

interface Mishap {
  route: Route;
  times: number;
  reply?: Reply;
  beforeHead?: Interruption;
  inBody?: Interruption;
}

export async function startStandIn(port = 0): Promise<StandIn> {
  const routes: { route: Route; handler: Handler }[] = [];
  const services = new Map<unknown, unknown>();
  const requests: Received[] = [];
  const mishaps: Mishap[] = [];
  const faults: unknown[] = [];
  const releases: (() => void)[] = [];
  let nextRequest = gate();
  let clockOffset = 0;
  let isStopped = false;

  async function serve(incoming: IncomingMessage, response: ServerResponse) {
    if (incoming.method === "OPTIONS") return sendReply(incoming, response, empty());
    const request = await receive(incoming);
    requests.push(request);
    nextRequest.open();
    nextRequest = gate();

    const mishap = mishaps.find(({ route, times }) => times > 0 && matchRoute(route, request));
    if (mishap) mishap.times -= 1;
    const reply = mishap?.reply ?? (await answer(request));
    await mishap?.beforeHead?.();
    await sendReply(incoming, response, reply, mishap?.inBody);
  }

  async function answer(request: Received): Promise<Reply> {
    try {
      for (const { route, handler } of routes) {
        const params = matchRoute(route, request);
        if (!params) continue;
        const given = await handler({ ...request, params });
        if (given instanceof Reply) return given;
        return given === undefined ? empty() : json(given);
      }
      return refuse(404, "rest_no_route");
    } catch (error) {
      faults.push(error);
      console.error(`The stand-in failed at ${request.method} ${request.path}:`, error);
      return refuse(500, "stand_in_fault");
    }
  }

  const http = createServer(
    (request, response) => void serve(request, response).catch(() => response.destroy()),
  );
  // A test that compiles code holds this process for seconds. An idle connection would then run out just as
  // the next request takes it, and that request would fail.
  http.keepAliveTimeout = 0;
  http.on("connection", (socket) => isStopped && socket.destroy());
  await new Promise<void>((resolve, reject) => http.once("error", reject).listen(port, "127.0.0.1", resolve));

  const server: StandIn = {
    origin: `http://127.0.0.1:${(http.address() as AddressInfo).port}`,
    on: (route, handler) => void routes.unshift({ route, handler }),
    fallBack: (route, handler) => void routes.push({ route, handler }),
    service(make) {
      if (!services.has(make)) services.set(make, make(server));
      return services.get(make) as ReturnType<typeof make>;
    },

    now: () => Date.now() + clockOffset,
    setTime: (time) => void (clockOffset = new Date(time).getTime() - Date.now()),
    moveClock: (ms) => void (clockOffset += ms),

    received: (route = "* /*") => requests.filter((request) => matchRoute(route, request)),
    async waitFor(route, count = 1) {
      while (server.received(route).length < count) await nextRequest.opened;
      return server.received(route)[count - 1]!;
    },
    faults,

    failNext(route, { status, code, retryAfter, body, times = 1 }) {
      const headers = retryAfter === undefined ? undefined : { "retry-after": String(retryAfter) };
      mishaps.push({ route, times, reply: json({ code, ...body }, status, headers) });
    },
    stallNext(route, where = "head") {
      const { opened, open } = gate();
      mishaps.push({ route, times: 1, [where === "head" ? "beforeHead" : "inBody"]: () => opened });
      return open;
    },
    breakNext: (route) => void mishaps.push({ route, times: 1, inBody: () => Promise.reject() }),

    stop() {
      isStopped = true;
      http.closeAllConnections();
    },
    resume: () => void (isStopped = false),
    close() {
      server.stop();
      http.close();
      for (const release of releases) release();
    },
    onClose: (release) => void releases.push(release),
  };

  try {
    for (const make of SERVICES) server.service(make);
  } catch (error) {
    server.close();
    throw error;
  }
  return server;
}

/** Loaded with this file: after a test has reset its modules they would be other copies. */
const SERVICES = findServices();

function findServices(): ((server: StandIn) => unknown)[] {
  const folder = join(__dirname, "services");
  const names = readdirSync(folder).filter((name) => /^\w+\.ts$/.test(name));
  // A file without a default export is a service's helper.
  return names.flatMap((name) => require(join(folder, name)).default ?? []);
}

function gate() {
  let open!: () => void;
  const opened = new Promise<void>((resolve) => (open = resolve));
  return { opened, open };
}

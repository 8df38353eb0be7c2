/*
 * Gives the route files their shared way of adding routes and refusing requests. The helpers
 * stack: `onRoom` calls `known`, which calls `open`, which registers with the server. On the way
 * in a request gains a JSON body, then a person, then a room with its role check, and whichever
 * step fails throws. `open` catches that throw at the bottom and sends it as the answer.
 */
import type { RoomRole } from "@/rooms/contract/vocabulary";
import { refuse, Reply } from "../reply";
import type { Route } from "../route";
import type { Handler, StandIn } from "../standIn";
import { roomView } from "./roomAnswers";
import { type Person, roleIn, type Room, type World } from "./world";

export type Asked = Parameters<Handler>[0];
export const OK = { ok: true };
/**
 * The lists widen step by step and must name each role in full, because `roomFor` only tests for
 * inclusion and knows no ranking.
 */
export const OWNER: RoomRole[] = ["owner"];
export const HOSTS: RoomRole[] = ["owner", "moderator"];
export const MEMBERS: RoomRole[] = ["owner", "moderator", "member"];

/** Ends the request with a refusal, from however deep. */
export function deny(status: number, code: string): never {
  // Being of type `never`, the call can stand after `??` and narrows types behind an `if`.
  throw refuse(status, code);
}

/** Trimmed; null for a blank one. */
export function readText(value: unknown, longest: number): string | null {
  // Null and undefined pass as "nothing written". The length is that of the untrimmed text.
  if (value != null && (typeof value !== "string" || value.length > longest)) deny(400, "invalid");
  return value?.trim() || null;
}

export type Routes = ReturnType<typeof createRoutes>;

/** Adds routes under the service's root. */
export function createRoutes(server: StandIn, world: World) {
  function open(route: Route, handler: (request: Asked) => unknown) {
    // "GET /lake" becomes "GET /api/focus-rooms/lake"; only the first " /" is replaced.
    server.on(route.replace(" /", " /api/focus-rooms/") as Route, (request) => {
      try {
        // With an empty object for a missing body, handlers can destructure `json` without a
        // check.
        return handler({ ...request, json: request.json ?? {} });
      } catch (thrown) {
        // Only a refusal thrown while the handler runs lands here. A promise that rejects later
        // would slip past, so handlers refuse synchronously.
        if (thrown instanceof Reply) return thrown;
        throw thrown;
      }
    });
  }

  const sender = ({ bearer }: Asked) => [...world.people].find(({ token }) => token === bearer);

  /** For someone with an identity. With `always`, also while rooms are switched off. */
  function known(
    route: Route,
    handler: (person: Person, request: Asked) => unknown,
    { always = false } = {},
  ) {
    open(route, (request) => {
      // Identity comes before the switch: an unknown token gets 401 even while rooms are off.
      const person = sender(request) ?? deny(401, "identity");
      // A person with a running preview gets in although rooms are switched off.
      if (!always && !world.settings.enabled && person.previewUntil <= world.now()) deny(503, "unavailable");
      return handler(person, request);
    });
  }

  function roomFor(person: Person, { params }: Asked, allowed: RoomRole[] | null): Room {
    const room = world.findRoom(params.code) ?? deny(404, "not_found");
    // Null lets anybody through. Someone without an entry has the role "guest", which is in none
    // of the three lists.
    if (allowed && !allowed.includes(roleIn(room, person))) deny(403, "forbidden");
    return room;
  }

  return {
    open,
    sender,
    known,
    roomFor,
    /** About one room. A handler that gives nothing answers with the room as it now is. */
    onRoom(
      route: Route,
      allowed: RoomRole[] | null,
      handler: (room: Room, person: Person, request: Asked) => unknown,
    ) {
      known(route, (person, request) => {
        const room = roomFor(person, request, allowed);
        // Null counts as nothing too, so a handler that returns a null session sends the room's
        // view instead.
        return handler(room, person, request) ?? roomView(world, room, person);
      });
    },
  };
}

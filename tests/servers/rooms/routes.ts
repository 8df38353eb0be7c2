import { refuse, Reply } from "../reply";
import type { Route } from "../route";
import type { Handler, StandIn } from "../standIn";
import type { Person, World } from "./world";

export type Asked = Parameters<Handler>[0];
export const OK = { ok: true };

/** Ends the request with a refusal, from however deep. */
export function deny(status: number, code: string): never {
  throw refuse(status, code);
}

/** Trimmed; null for a blank one. */
export function readText(value: unknown, longest: number): string | null {
  if (value != null && (typeof value !== "string" || value.length > longest)) deny(400, "invalid");
  return value?.trim() || null;
}

export type Routes = ReturnType<typeof createRoutes>;

/** Adds routes under the service's root. */
export function createRoutes(server: StandIn, world: World) {
  function open(route: Route, handler: (request: Asked) => unknown) {
    server.on(route.replace(" /", " /api/focus-rooms/") as Route, (request) => {
      try {
        return handler({ ...request, json: request.json ?? {} });
      } catch (thrown) {
        if (thrown instanceof Reply) return thrown;
        throw thrown;
      }
    });
  }

  const sender = ({ bearer }: Asked) => [...world.people].find(({ token }) => token === bearer);

  return {
    open,
    sender,
    /** For someone with an identity. With `always`, also while rooms are switched off. */
    known(route: Route, handler: (person: Person, request: Asked) => unknown, { always = false } = {}) {
      open(route, (request) => {
        const person = sender(request) ?? deny(401, "identity");
        if (!always && !world.settings.enabled && person.previewUntil <= world.now())
          deny(503, "unavailable");
        return handler(person, request);
      });
    },
  };
}

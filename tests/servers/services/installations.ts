/*
 * Hands out a random token for each registration and tells other services which installation a
 * request comes from. Earlier tokens stay valid until `expireTokens` forgets them all.
 */
import { randomUUID } from "node:crypto";
import { refuse } from "../reply";
import type { Received } from "../route";
import type { StandIn } from "../standIn";

export default function installations(server: StandIn) {
  // The key may be undefined so that a request without a token can be looked up directly, and
  // finds nothing.
  const byToken = new Map<string | undefined, string>();

  server.on("POST /api/installations/register", ({ json }) => {
    if (typeof json?.installationId !== "string") return refuse(400, "INVALID_REQUEST");
    const token = randomUUID();
    byToken.set(token, json.installationId);
    return { token };
  });

  return {
    /** The id of the installation whose token the request carries. */
    sender: (request: Received) => byToken.get(request.bearer),
    expireTokens: () => byToken.clear(),
  };
}

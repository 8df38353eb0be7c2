/*
 * Counts the rounds that run now, as a set of ids, so that a repeated start counts once and a
 * pause takes the round out until its next report.
 */
import type { StandIn } from "../standIn";

export default function focusingNow(server: StandIn) {
  const rounds = new Set<string>();

  server.on("POST /api/focusing-now", ({ json: { id, action } }) => {
    if (action === "pause" || action === "end") rounds.delete(id);
    else rounds.add(id);
  });
  return { count: () => rounds.size };
}

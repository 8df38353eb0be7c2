/*
 * Gathers the events of every posted batch into one list, in order of arrival.
 */
import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";

export default function analytics(server: StandIn) {
  const events: Record<string, unknown>[] = [];
  server.on(`POST ${CONTENT_ROOT}/app-analytics/events`, ({ json }) => void events.push(...json.events));
  return { events };
}

/*
 * Takes content reports over one route, answers 401 to senders that the installations service does
 * not recognise, and keeps the rest in memory for tests.
 */
import { refuse } from "../reply";
import type { StandIn } from "../standIn";
import installations from "./installations";

export const REPORT_ROUTE = "POST /api/smart-wyla/content-reports";

export default function wylaReports(server: StandIn) {
  const byId = new Map<string, Record<string, unknown>>();
  server.on(REPORT_ROUTE, (request) => {
    if (!server.service(installations).sender(request)) return refuse(401, "UNAUTHORIZED");
    // A report sent again under the same `reportId` replaces the earlier one.
    byId.set(request.json.reportId, request.json);
    return { ok: true };
  });
  return { reports: () => [...byId.values()] };
}

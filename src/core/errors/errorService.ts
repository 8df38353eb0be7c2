import type { ErrorEvent } from "./errorEvent";

/** Where events go, read from the project's address: "https://key@host/project". */
export function envelopeAddress(dsn: string): string | null {
  const match = /^(https?):\/\/(\w+)(?::\w*)?@([^/]+)\/(.*\/)?(\d+)$/.exec(dsn);
  if (!match) return null;
  const [, scheme, key, host, path = "", project] = match;
  return `${scheme}://${host}/${path}api/${project}/envelope/?sentry_key=${key}&sentry_version=7`;
}

/** One request for each event; the service's own client would add 43 kB of code for the same. */
export async function sendErrorEvent(address: string, event: ErrorEvent): Promise<void> {
  const lines = [{ event_id: event.event_id }, { type: "event" }, event];
  await fetch(address, { method: "POST", body: lines.map((line) => JSON.stringify(line)).join("\n") });
}

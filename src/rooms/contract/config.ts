/*
 * Checks the service's configuration and the answer to a preview grant, and derives the config's
 * type from its reader.
 */
import { boolean, flag, integer, list, maybe, record, rooted, text, time } from "./readers";
import { parseLibraryScene } from "./scene";

const readConfig = record({
  shareBaseUrl: maybe(text(300, /^https?:\/\/[^\s/?#]+$/)),
  watching: flag,
  enabled: boolean,
  rolloutPercent: integer(0, 100),
  scenes: maybe(list(40, parseLibraryScene)),
  serverNow: time,
});

export type RoomsConfig = ReturnType<typeof parseConfig>;
export function parseConfig(value: unknown) {
  // The service's `watching` becomes the app's `arrivalAlerts`; the other fields keep their names.
  const { watching, ...config } = readConfig(value, "config");
  return { arrivalAlerts: watching, ...config };
}

export const parsePreviewGrant = rooted("preview", record({ until: time }));

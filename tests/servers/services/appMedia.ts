import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";
import uploads, { readProjectFile, type Upload } from "./uploads";

/** The large files that the app fetches on request. Other services offer theirs here. */
export default function appMedia(server: StandIn) {
  const media: Record<string, Upload & { version: number }> = {};

  /** Offering a key again makes a new version of it. */
  function offer(key: string, bytes: Buffer, extension: string) {
    const version = (media[key]?.version ?? 0) + 1;
    media[key] = { ...server.service(uploads).add(`media/${key}-${version}.${extension}`, bytes), version };
  }

  offer("focusAtmosphereWomanWork", readProjectFile("assets/images/rain_woman_seamless_v2.mp4"), "mp4");
  offer("focusAtmosphereManWork", readProjectFile("assets/images/rain_man_seamless_v2.mp4"), "mp4");
  offer("prayerCities", readProjectFile("tests/servers/prayer/cities.json"), "json");
  server.on(`GET ${CONTENT_ROOT}/app-media`, () => ({ schemaVersion: 1, media }));
  return { offer, withdraw: (key: string) => void delete media[key] };
}

/*
 * Serves a catalogue of two radio stations and the sound behind their addresses. The catalogue is
 * returned for tests to change, and the route reads it anew at each request.
 */
import { empty, file, json } from "../reply";
import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";
import { readProjectFile } from "./uploads";

const STATIONS = { cairo: "إذاعة القرآن من القاهرة", makkah: "إذاعة القرآن من مكة" };

export default function radio(server: StandIn) {
  const catalog = {
    schemaVersion: 1,
    revision: "1",
    enabled: true,
    compatibleAmbientSoundIds: ["windowRain", "gentleStream", "oceanWaves"],
    items: Object.entries(STATIONS).map(([id, title], sortOrder) => ({
      id,
      title,
      sortOrder,
      streamUrl: `${server.origin}/radio/${id}`,
      fallbackUrl: null,
    })),
  };

  server.on(`GET ${CONTENT_ROOT}/quran-radios`, ({ headers }) => {
    // The tag comes from `revision` alone: a test that changes the catalogue must change that too,
    // or an app with the old tag hears 304.
    const etag = `"${catalog.revision}"`;
    return headers["if-none-match"] === etag ? empty(304) : json(catalog, 200, { etag });
  });
  // A recitation is not something to make up: the stations send the sound of water.
  server.on("GET /radio/:id", () =>
    file(readProjectFile("assets/sounds/ambient/gentleStream.m4a"), "audio/mp4"),
  );
  return { catalog };
}

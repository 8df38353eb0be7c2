import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";
import uploads, { readProjectFile, type Upload } from "./uploads";

/** The large files that the app fetches on request. Other services offer theirs here. */
export default function appMedia(server: StandIn) {
  const media: Record<string, Upload & { version: number }> = {};
  const contents = new Map<string, Buffer>();

  /** Offering a key again makes a new version of it. */
  function offer(key: string, bytes: Buffer, extension: string) {
    const version = (media[key]?.version ?? 0) + 1;
    contents.set(key, bytes);
    media[key] = { ...server.service(uploads).add(`media/${key}-${version}.${extension}`, bytes), version };
  }

  offer("focusAtmosphereWomanWork", readProjectFile("tests/servers/atmospheres/woman-work.mp4"), "mp4");
  offer("focusAtmosphereManWork", readProjectFile("tests/servers/atmospheres/man-work.mp4"), "mp4");
  offer("prayerCities", readProjectFile("tests/servers/prayer/cities.json"), "json");
  for (const [mood, name] of Object.entries({
    Anxious: "anxious",
    Scattered: "scattered",
    LowEnergy: "low-energy",
  })) {
    offer(`quickFilm${mood}`, readProjectFile(`tests/servers/quick/film-${name}.mp4`), "mp4");
    offer(`quickVoice${mood}`, readProjectFile(`tests/servers/quick/voice-${name}.mp3`), "mp3");
  }
  offer("quickEndingGeneral", readProjectFile("tests/servers/quick/ending-general.mp3"), "mp3");
  offer("quickEndingIntention", readProjectFile("tests/servers/quick/ending-intention.mp3"), "mp3");
  server.on(`GET ${CONTENT_ROOT}/app-media`, () => ({ schemaVersion: 1, media }));

  const pathOf = (key: string) => new URL(media[key]!.url).pathname;
  return {
    offer,
    withdraw: (key: string) => void delete media[key],
    /** Its next download stops half-way, until the answered function is called. */
    slow: (key: string) => server.stallNext(`GET /${pathOf(key).slice(1)}`, "body"),
    /** The file no longer has its listed digest. Answers the function that mends it. */
    spoil(key: string) {
      const name = pathOf(key).replace(/^.*?\/uploads\//, "");
      const sound = contents.get(key)!;
      server.service(uploads).add(name, Buffer.alloc(sound.length));
      return () => void server.service(uploads).add(name, sound);
    },
  };
}

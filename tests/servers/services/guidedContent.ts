/*
 * Serves a shelf of courses and items from its own copy of the shared data, so that a test may
 * change it freely. The catalogue lists both once the surface is published, a lesson's text comes
 * from a route of its own, and media files come by an address that names item and file. For a
 * restricted item the catalogue gives no address: the app has to ask the resolve route for one,
 * which lasts 90 seconds. Withheld items drop out of every lookup, and the refusal then tells them
 * from unknown ones.
 */
import { COURSES, ITEMS, type ShelfCourse, type ShelfItem } from "../guided/shelf";
import { file, refuse } from "../reply";
import { CONTENT_ROOT, type Route } from "../route";
import type { StandIn } from "../standIn";
import uploads, { readProjectFile } from "./uploads";

const SECONDS = { "short.m4a": 20, "long.m4a": 180, "film.mp4": 30 };
const ADDRESS_LIFETIME_S = 90;

const readFile = (name: string) => readProjectFile(`tests/servers/guided/files/${name}`);

/** Courses, lessons and meditations. Both tabs stay hidden until `publish`, so that other journeys keep their tab bar. */
export default function guidedContent(server: StandIn) {
  const shelf = { courses: structuredClone(COURSES), items: structuredClone(ITEMS) };
  const revisions = new Map<string, number>();
  const withheld = new Set<string>();
  const errorPages = new Set<string>();
  let surface = "hidden";

  const offered = () => shelf.items.filter(({ id }) => !withheld.has(id));
  // Looks only among offered items, so a withheld one is not found by the lesson, resolve and
  // media routes alike.
  const find = (id: unknown) => offered().find((item) => item.id === id);
  // Called after `find` has failed or the item has no media, so whatever is not withheld is a 404.
  const refusal = (id: string) =>
    withheld.has(id) ? refuse(403, "pgc_region_unavailable") : refuse(404, "not_found");
  const mediaUrl = ({ id, media }: ShelfItem) => `${server.origin}/guided-media/${id}/${media}`;
  // Asking for the address also puts the cover into the uploads folder, so that the address works
  // as soon as the catalogue names it.
  const coverUrl = (name?: string) =>
    name && server.service(uploads).add(`guided/${name}`, readFile(name)).url;

  function describeCourse({ id, title, description, cover, ...course }: ShelfCourse, sortOrder: number) {
    return {
      id,
      title,
      description,
      sortOrder,
      artworkUrl: coverUrl(cover),
      course: { version: 1, ...course },
    };
  }

  function describeItem(item: ShelfItem, sortOrder: number) {
    const { id, title, description, media, courseId, unitId, isRestricted } = item;
    // The file name decides: no media is text, "film.mp4" is video, anything else is audio.
    const mediaType = !media ? "text" : media === "film.mp4" ? "video" : "audio";
    const url = isRestricted ? null : mediaUrl(item);
    const bytes = media && readFile(media).length;
    // False unless it is a video, and spreading false adds no fields. A film's address stands
    // inside `lesson`, while that of a sound stands on the item itself.
    const film = mediaType === "video" && { videoUrl: url, videoBytes: bytes };
    return {
      id,
      title,
      description,
      sortOrder,
      kind: courseId ? "lesson" : "meditation",
      collectionId: courseId,
      revision: `r${revisions.get(id) ?? 1}`,
      durationSeconds: media ? SECONDS[media] : 0,
      artworkUrl: coverUrl(item.cover),
      regionRestricted: isRestricted,
      ...(mediaType === "audio" && { audioUrl: url, audioBytes: bytes }),
      ...(courseId && { lesson: { version: 1, mediaType, unitId, ...film } }),
    };
  }

  server.on(`GET ${CONTENT_ROOT}/catalog`, () => ({
    schemaVersion: 3,
    surfaces: { library: surface, meditations: surface },
    unavailableRegionIds: [...withheld],
    collections: surface === "hidden" ? [] : shelf.courses.map(describeCourse),
    items: surface === "hidden" ? [] : offered().map(describeItem),
  }));

  server.on(`POST ${CONTENT_ROOT}/lessons/:id`, ({ params }) => {
    const item = find(params.id);
    if (!item) return refusal(params.id!);
    return {
      version: 1,
      id: item.id,
      blocks: (item.text ?? []).map(toBlock),
      resources: item.resources ?? [],
    };
  });

  server.on(`POST ${CONTENT_ROOT}/premium-assets/resolve`, ({ json }) => {
    const item = json?.kind === "guided" ? find(json.id) : undefined;
    if (!item?.media) return refusal(json?.id);
    // The clock counts in milliseconds and the lifetime in seconds: at 1,000,000 the address holds
    // until 1,090,000.
    const until = server.now() + ADDRESS_LIFETIME_S * 1000;
    return { audioUrl: `${mediaUrl(item)}?until=${until}`, expiresInSeconds: ADDRESS_LIFETIME_S };
  });

  server.on("GET /guided-media/:id/:name", ({ params, query }) => {
    const item = find(params.id);
    if (!item?.media) return refusal(params.id!);
    // Only restricted items check the time. An address without `until` reads as 0 and so counts as
    // expired.
    if (item.isRestricted && Number(query.get("until")) < server.now()) return refuse(403, "address_expired");
    const bytes = readFile(item.media);
    const fresh = { "cache-control": "no-store" };
    // Of the file's own size, so that only its first bytes give it away.
    if (errorPages.has(item.id)) return file(Buffer.alloc(bytes.length, "<html></html>"), "text/html", fresh);
    return file(bytes, item.media.endsWith(".mp4") ? "video/mp4" : "audio/mp4", fresh);
  });

  return {
    /** Change it at will; each answer is made anew. */
    shelf,
    publish: () => void (surface = "published"),
    hide: () => void (surface = "hidden"),
    // Puts a new array in place, so read `shelf.items` afresh after this call.
    withdraw: (id: string) => void (shelf.items = shelf.items.filter((item) => item.id !== id)),
    // An item never revised counts as 1, so the first call turns "r1" into "r2".
    revise: (id: string) => void revisions.set(id, (revisions.get(id) ?? 1) + 1),
    refuseRegion: (id: string) => void withheld.add(id),
    /** The item's file comes as an HTML page with status 200, until the returned function is called. */
    answerWithPage(id: string) {
      errorPages.add(id);
      return () => void errorPages.delete(id);
    },
    /** For `stallNext`, `breakNext` and `failNext`. */
    mediaRoute: (id: string): Route => `GET /guided-media/${id}/*`,
  };
}

function toBlock(line: string) {
  const type = line.startsWith("# ") ? "heading" : line.startsWith("- ") ? "bullet" : "paragraph";
  // Asterisks come in pairs around bold words, so the pieces at odd places are bold: "# A *b* c"
  // gives "A ", "b" and " c", with "b" bold. A line that opens in bold starts with an empty piece,
  // which keeps the count right.
  const pieces = line.replace(/^[#-] /, "").split("*");
  return { type, runs: pieces.map((text, index) => ({ text, bold: index % 2 === 1 })) };
}

/** The rooms service, in which people really meet. */
import { renderSVG } from "uqr";
import { ROOM_CODE } from "@/rooms/contract/identifiers";
import { empty, file, refuse } from "../reply";
import { addHostRoutes } from "../rooms/hostRoutes";
import { addIdentityRoutes } from "../rooms/identityRoutes";
import { addMadeUpPerson, type MadeUpPerson } from "../rooms/madeUpPeople";
import { addMemberRoutes } from "../rooms/memberRoutes";
import { addPresenceRoutes } from "../rooms/presenceRoutes";
import { addRoomRoutes } from "../rooms/roomRoutes";
import { createRoutes } from "../rooms/routes";
import { everyDayAt } from "../rooms/schedule";
import { addSessionRoutes } from "../rooms/sessionRoutes";
import { addTableRoutes } from "../rooms/tableRoutes";
import { addWatchRoutes } from "../rooms/watchRoutes";
import { createWorld, MINUTE } from "../rooms/world";
import type { Route } from "../route";
import type { StandIn } from "../standIn";

export const ROOMS = {
  /** Official, with a host's word, a goal, a closing line and presets. */
  exams: { code: "EXAM26", name: "غرفة الاختبارات" },
  /** Official and plain. */
  dawn: { code: "FAJR55", name: "مذاكرة الفجر" },
  /** Unlisted; its host approves each newcomer. */
  medicine: { code: "MEDS24", name: "دفعة الطب" },
  /** Listed for everybody; it meets every day, next half an hour after the stand-in's start. */
  evening: { code: "MASA72", name: "مراجعة المساء" },
  /** Listed too, with sessions all day long: but for the last five of every 120 minutes, one runs. */
  research: { code: "BAHTH5", name: "كتابة البحوث" },
};

export default function focusRooms(server: StandIn) {
  const world = createWorld(server.now);
  const routes = createRoutes(server, world);
  // The same server under another name: the app takes a share base equal to the backend for none.
  const shareBaseUrl = server.origin.replace("127.0.0.1", "localhost");
  let appOrigin = "http://localhost:8081";

  world.addRoom({
    ...ROOMS.exams,
    official: true,
    announcement: "بقي القليل على الاختبارات، جولة واحدة تصنع الفرق.",
    closingLine: "أحسنت، خطوة أخرى نحو هدفك.",
    goalHours: 100,
    presets: ["مراجعة الدروس", "حل نماذج سابقة", "تلخيص فصل", "حفظ التعريفات"],
  });
  world.addRoom({ ...ROOMS.dawn, official: true });
  const host = world.addPerson();
  host.profile.customName = "مريم";
  world.setRole(world.addRoom({ ...ROOMS.medicine, access: "approval" }), host, "owner");

  const organizer = world.addPerson();
  organizer.profile.customName = "رنا";
  const evening = world.addRoom({
    ...ROOMS.evening,
    listed: true,
    schedule: everyDayAt(server.now() + 30 * MINUTE),
    scene: { id: "evening-lake", color: "#5B6FA8", imageUrl: null },
  });
  const research = world.addRoom({
    ...ROOMS.research,
    listed: true,
    schedule: { kind: "interval", everyMinutes: 120, offsetMinutes: 0, timeZone: "UTC" },
    scene: { id: "quiet-library", color: "#A8743F", imageUrl: null },
  });
  for (const room of [evening, research]) world.setRole(room, organizer, "owner");

  routes.open("GET /config", ({ headers }) => {
    // A browser says where the app is served, which is where links lead.
    appOrigin = headers.origin ?? appOrigin;
    return { ...world.settings, shareBaseUrl, watching: true, serverNow: server.now() };
  });
  addIdentityRoutes(routes, world);
  addRoomRoutes(routes, world);
  addHostRoutes(routes, world);
  addMemberRoutes(routes, world);
  addSessionRoutes(routes, world);
  addTableRoutes(routes, world);
  addWatchRoutes(routes);
  addPresenceRoutes(routes, world);

  const noPage = refuse(404, "rest_no_route");
  server.on("GET /:code/qr.svg", ({ params: { code } }) =>
    world.findRoom(code) ? file(Buffer.from(renderSVG(`${shareBaseUrl}/${code}`)), "image/svg+xml") : noPage,
  );
  for (const route of ["GET /:code", "GET /:code/"] satisfies Route[]) {
    server.fallBack(route, ({ params: { code } }) =>
      ROOM_CODE.test(code!) ? empty(302, { location: `${appOrigin}/focus-room?code=${code}` }) : noPage,
    );
  }

  return {
    shareBaseUrl,
    /** Of the owner of the room that asks for approval. */
    hostToken: host.token,
    reports: world.reports,
    pushTokens: () => [...world.people].flatMap(({ pushToken }) => pushToken ?? []),
    setEnabled: (enabled: boolean) => void (world.settings.enabled = enabled),
    setRollout: (percent: number) => void (world.settings.rolloutPercent = percent),
    addPerson: (wish?: MadeUpPerson) => addMadeUpPerson(world, wish),
    addPeople: (count: number, wish?: MadeUpPerson) =>
      Array.from({ length: count }, () => addMadeUpPerson(world, wish)),
    /** Changes go straight into the service: `room("EXAM26")!.archived = true`. */
    room: world.findRoom,
    rooms: () => [...world.rooms],
    /** All but the made-up hosts. */
    people: () => [...world.people].filter((person) => person !== host && person !== organizer),
    lights: world.lights,
    /** Its next request is answered with 401. */
    forget: world.removePerson,
  };
}

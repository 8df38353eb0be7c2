/*
 * Lists rooms for people looking for one and takes their word on whether they will come. Both
 * lists start from the rooms that are not archived and show only listed ones. Discovery is for a
 * known person and leaves out rooms that banned them; the public list has no reader and shows only
 * sessions under way.
 */
import { roomCard } from "./roomAnswers";
import { deny, type Routes } from "./routes";
import { meetingAt, sessionOf } from "./schedule";
import { roleIn, type World } from "./world";

/** Finding rooms, and coming to their sessions. */
export function addSessionRoutes({ open, known, onRoom }: Routes, world: World): void {
  const openRooms = () => [...world.rooms].filter(({ archived }) => !archived);

  known("GET /rooms/discover", (person) => {
    const cards = openRooms()
      .filter((room) => room.listed && roleIn(room, person) !== "banned")
      .map((room) => roomCard(world, room, person));
    // Split before cutting, so official rooms do not use up the places of the others.
    return {
      official: cards.filter(({ official }) => official).slice(0, 20),
      rooms: cards.filter(({ official }) => !official).slice(0, 40),
      serverNow: world.now(),
    };
  });

  open("GET /public/live", () => {
    if (!world.settings.enabled) deny(503, "unavailable");
    const rooms = openRooms().flatMap((room) => {
      // Without a reader the session's personal flags are false; they are not sent on either.
      const session = room.listed ? sessionOf(world, room, null) : null;
      if (!session || session.phase.kind === "upcoming") return [];
      const { phase, presentCount, rsvpCount, startsAt } = session;
      const { code, name, plan } = room;
      return { code, name, phase: phase.kind, plan, presentCount, rsvpCount, startsAt };
    });
    return { rooms: rooms.slice(0, 20), serverNow: world.now() };
  });

  onRoom("POST /rooms/:code/rsvp", null, (room, person, { json: { startsAt, attending } }) => {
    const session = sessionOf(world, room, person);
    // A start other than that of the running or next session is refused, so an RSVP from an
    // outdated page does not land on another meeting.
    if (session?.startsAt !== startsAt || typeof attending !== "boolean") deny(409, "session_not_found");
    const { coming } = meetingAt(room, startsAt);
    if (attending) coming.add(person);
    else coming.delete(person);
    // Asked for again, because `session` holds the count from before the change.
    return sessionOf(world, room, person);
  });
}

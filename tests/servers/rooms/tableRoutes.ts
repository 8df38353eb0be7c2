/*
 * Runs what happens during a room's session: joining and leaving, seats at tables, tasks, and the
 * signals given in breaks. Presence lives in the room's meeting, whereas seats are kept here, by
 * meeting and person. Requests name a session by its start, which `meetingOf` must recognise
 * before a seat is read or made. Most changes are answered with a fresh table or break view, so
 * the caller sees the effect at once.
 */
import { roomPhaseAt } from "@/rooms/client/roomClock";
import type { MemberTask } from "@/rooms/contract/members";
import type { ReactionCounts } from "@/rooms/contract/table";
import {
  CHEER_PHRASE_COUNT,
  ROOM_OUTCOMES,
  ROOM_REACTIONS,
  type RoomOutcome,
  type RoomReaction,
  TASK_PRESETS,
  TASK_TEXT_MAX,
} from "@/rooms/contract/vocabulary";
import { type Asked, deny, MEMBERS, OK, readText, type Routes } from "./routes";
import { meetingAt, previousMeeting, sessionOf } from "./schedule";
import {
  focusedMsOf,
  hosts,
  intentionOf,
  MINUTE,
  type Person,
  roleIn,
  type Room,
  shownName,
  type World,
} from "./world";

const TABLE_SIZE = 8;

/**
 * What one person has done at one meeting. It outlasts leaving, so whoever comes back finds their
 * task and signals again.
 */
interface Seat {
  task: MemberTask | null;
  away: boolean;
  outcome: RoomOutcome | null;
  satAt: number;
  /**
   * An entry holds a reaction or a cheer, with the round of its break. In one round a person has
   * at most one cheer and one entry for a given reaction.
   */
  signals: { round: number; reaction?: RoomReaction; cheer?: number }[];
}

function readTask({ preset, text }: Asked["json"]): MemberTask | null {
  // A preset wins over text sent along with it, and an unknown one is refused.
  if (preset !== undefined) return TASK_PRESETS.includes(preset) ? { preset } : deny(400, "invalid");
  const written = readText(text, TASK_TEXT_MAX);
  // Blank text gives null, which clears the task.
  return written ? { text: written } : null;
}

/** The tables of a room's session. Whoever has a light in the room sits there, too. */
export function addTableRoutes({ onRoom }: Routes, world: World): void {
  // Keyed by the meeting object itself, so the seats can be collected together with their meeting.
  // This works only while `meetingAt` keeps returning the same object.
  const seats = new WeakMap<object, Map<Person, Seat>>();

  function meetingOf(room: Room, startsAt: unknown) {
    // Starts arrive as text from a query and as numbers from a body.
    const start = Number(startsAt);
    // Without this check `meetingAt` would record a meeting for whatever number a request names.
    // Past meetings stay reachable through the map.
    const isKnown = sessionOf(world, room, null)?.startsAt === start || room.meetings.has(start);
    return isKnown ? meetingAt(room, start) : deny(409, "session_not_found");
  }

  // Seats a person on first access, even if another person's view of the table asks. `satAt` is
  // therefore the time of that first access.
  function seatOf(room: Room, startsAt: unknown, person: Person): Seat {
    const meeting = meetingOf(room, startsAt);
    const taken = seats.get(meeting) ?? new Map<Person, Seat>();
    seats.set(meeting, taken);
    const empty: Seat = { task: null, away: false, outcome: null, satAt: world.now(), signals: [] };
    const seat = taken.get(person) ?? empty;
    taken.set(person, seat);
    return seat;
  }

  function peopleAt(room: Room, startsAt: unknown): Person[] {
    const lights = world.lights().filter((light) => light.room === room);
    // Those who joined come first, then those with only a light. The set keeps a person's first
    // place, so nobody sits twice.
    return [...new Set([...meetingOf(room, startsAt).present, ...lights.map(({ person }) => person)])];
  }

  function reactionsOf(given: Seat["signals"]): ReactionCounts {
    // Reactions that nobody gave are listed with 0.
    const counts = ROOM_REACTIONS.map((name) => [
      name,
      given.filter(({ reaction }) => reaction === name).length,
    ]);
    return Object.fromEntries(counts);
  }

  // Phrase 0 is a valid cheer, hence the comparison with undefined rather than a test for truth.
  const cheersOf = (given: Seat["signals"]) =>
    given.flatMap(({ cheer }) => (cheer === undefined ? [] : [cheer])).slice(-10);

  function seatView(room: Room, startsAt: number, person: Person, reader: Person) {
    const { task, away, outcome, satAt, signals } = seatOf(room, startsAt, person);
    // A person can be present without a light; then time, state and intention have no session to
    // come from.
    const light = world.lights().find((session) => session.person === person && session.room === room);
    const intention = light && intentionOf(light);
    // The signals of the round in which the person last gave one. Merging them below makes one
    // object of a reaction and a cheer; of two reactions the later wins.
    const latest = signals.filter(({ round }) => round === signals.at(-1)?.round);
    // With a light, the minutes are its focused time. Without one they run from sitting down or
    // from the start, whichever is later: seated at 10:05 for 10:00, it shows 12 at 10:17:30.
    const now = world.now();
    return {
      aura: person.profile.aura,
      away: away || light?.state === "away",
      customName: shownName(person),
      minutes: Math.floor(
        (light ? focusedMsOf(light, now) : Math.max(0, now - Math.max(satAt, startsAt))) / MINUTE,
      ),
      outcome,
      pid: person.pid,
      role: hosts(room, person) ? roleIn(room, person) : null,
      self: person === reader,
      sessions: 0,
      state: "present",
      task: task ?? (intention ? { text: intention } : null),
      signal: latest.length > 0 ? Object.assign({}, ...latest) : null,
    };
  }

  function table(room: Room, reader: Person, startsAt: unknown) {
    const start = Number(startsAt);
    const people = peopleAt(room, start);
    const given = people.flatMap((person) => seatOf(room, start, person).signals);
    // A reader who is not among the people gets -1 from `indexOf` and is shown the first table.
    const own = Math.max(0, people.indexOf(reader));
    // Rounds down to the start of the reader's table: position 10 gives 10 - 2 = 8, so seats 8 to
    // 15 are shown.
    const first = own - (own % TABLE_SIZE);
    return {
      hall: {
        cheers: cheersOf(given),
        count: people.length,
        reactions: reactionsOf(given),
        tables: Math.ceil(people.length / TABLE_SIZE),
      },
      phase: roomPhaseAt(start, room.plan, world.now()),
      preview: reader.previewUntil > world.now(),
      previous: previousMeeting(room, world.now()),
      seats: people.slice(first, first + TABLE_SIZE).map((person) => seatView(room, start, person, reader)),
      serverNow: world.now(),
      startsAt: start,
      tableSize: TABLE_SIZE,
    };
  }

  function pause(room: Room, reader: Person, startsAt: unknown, inRound: unknown) {
    const start = Number(startsAt);
    const round = Number(inRound);
    // Narrows a person's signals to one round; the hall in `table` counts those of the whole
    // session.
    const inBreak = (person: Person) =>
      seatOf(room, start, person).signals.filter((signal) => signal.round === round);
    const given = peopleAt(room, start).flatMap(inBreak);
    const own = inBreak(reader);
    return {
      cheers: cheersOf(given),
      iCheered: cheersOf(own).length > 0,
      myReactions: own.flatMap(({ reaction }) => reaction ?? []),
      reactions: reactionsOf(given),
      round,
      startsAt: start,
    };
  }

  /** Signals belong to the break that is on. */
  function signalling(room: Room, person: Person, { startsAt, round }: Asked["json"]) {
    const phase = roomPhaseAt(Number(startsAt), room.plan, world.now());
    // The start and the round must both match the clock, so a late signal does not slip into the
    // next break.
    if (phase.kind !== "break" || phase.round !== round) deny(409, "not_in_break");
    // The seat's own array, not a copy: the callers push into it.
    return seatOf(room, startsAt, person).signals;
  }

  onRoom("POST /rooms/:code/join", MEMBERS, (room, person, { json: { startsAt } }) => {
    const session = sessionOf(world, room, person);
    // One can say beforehand that one will come, but join only once the session has begun.
    if (!session || session.startsAt !== startsAt || session.phase.kind === "upcoming")
      deny(409, "session_not_found");
    meetingAt(room, startsAt).present.add(person);
    // Sits the person down now, so that `satAt` is the time of joining.
    seatOf(room, startsAt, person);
    return sessionOf(world, room, person);
  });
  onRoom("POST /rooms/:code/beat", MEMBERS, (room, person, { json: { startsAt } }) => {
    // A light alone is not enough here; the person must have joined. The beat itself stores
    // nothing.
    if (!meetingOf(room, startsAt).present.has(person)) deny(409, "not_present");
    return sessionOf(world, room, person) ?? deny(409, "session_not_found");
  });
  onRoom("POST /rooms/:code/leave", MEMBERS, (room, person, { json: { startsAt, completed } }) => {
    const meeting = meetingOf(room, startsAt);
    // Whoever stayed to the end remains present, and so counts when the meeting is shown as the
    // previous one.
    if (completed !== true) meeting.present.delete(person);
    return OK;
  });

  onRoom("GET /rooms/:code/table", MEMBERS, (room, reader, { query }) =>
    table(room, reader, query.get("startsAt")),
  );
  onRoom("POST /rooms/:code/task", MEMBERS, (room, person, { json }) => {
    // A refused task throws before anything is assigned. A new task clears the outcome, which
    // belonged to the old one.
    Object.assign(seatOf(room, json.startsAt, person), { task: readTask(json), outcome: null });
    return table(room, person, json.startsAt);
  });
  onRoom("POST /rooms/:code/away", MEMBERS, (room, person, { json: { startsAt, away } }) => {
    // Anything but true itself means back at the table.
    seatOf(room, startsAt, person).away = away === true;
    return table(room, person, startsAt);
  });
  onRoom("POST /rooms/:code/outcome", MEMBERS, (room, person, { json: { startsAt, outcome } }) => {
    if (!ROOM_OUTCOMES.includes(outcome)) deny(400, "invalid");
    seatOf(room, startsAt, person).outcome = outcome;
    return OK;
  });

  onRoom("GET /rooms/:code/break", MEMBERS, (room, reader, { query }) =>
    pause(room, reader, query.get("startsAt"), query.get("round")),
  );
  onRoom("POST /rooms/:code/react", MEMBERS, (room, person, { json }) => {
    const { startsAt, round, type } = json;
    if (!ROOM_REACTIONS.includes(type)) deny(400, "invalid");
    const signals = signalling(room, person, json);
    // Giving the same reaction twice in a break changes nothing and is still answered normally.
    if (!signals.some((signal) => signal.round === round && signal.reaction === type))
      signals.push({ round, reaction: type });
    return pause(room, person, startsAt, round);
  });
  onRoom("POST /rooms/:code/cheer", MEMBERS, (room, person, { json }) => {
    const { startsAt, round, phrase } = json;
    if (!Number.isInteger(phrase) || phrase < 0 || phrase >= CHEER_PHRASE_COUNT) deny(400, "invalid");
    const signals = signalling(room, person, json);
    // The first cheer of a round stands; a second is dropped without an error.
    if (!signals.some((signal) => signal.round === round && signal.cheer !== undefined))
      signals.push({ round, cheer: phrase });
    return pause(room, person, startsAt, round);
  });
}

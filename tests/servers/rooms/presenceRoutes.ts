/*
 * Puts the lake of lights on the server: starting a light, keeping it alive, ending it, and what
 * people do to one another there. A light is a session in `world.sessions`, and the id that
 * starting returns is what the later calls must bring back. `enter` settles which room is meant
 * and may change the caller's role; `ownSession` ties an id to its caller before anything is
 * written. Refusals are thrown with `deny`, so the code after a check can rely on it.
 */
import { PRESENCE_STATES } from "@/rooms/contract/vocabulary";
import { GREETING_MS, lakeView } from "./lakeView";
import { deny, OK, type Routes } from "./routes";
import { focusedMsOf, intentionOf, type Person, roleIn, type Room, type Session, type World } from "./world";

/**
 * Counted before trimming, so surrounding blanks use up part of the length.
 */
const LONGEST_INTENTION = 120;
/** Nobody hands out an address or a telephone number. */
const CONTACT = /https?:|\d{7}/;

export function addPresenceRoutes({ open, known }: Routes, world: World): void {
  /** Coming to an open room's lake is enough. Elsewhere, and while the room is locked, one asks first. */
  function enter(person: Person, mode: unknown, code: unknown): Room | null {
    // Null stands for the lake of everybody, and sessions there carry `room: null`.
    if (mode === "together") return null;
    if (mode !== "room") deny(400, "invalid");
    const room = world.findRoom(code) ?? deny(404, "not_found");
    const role = roleIn(room, person);
    if (role === "banned") deny(403, "banned");
    if (room.archived) deny(409, "archived");
    // A locked or closed room is still returned, but the guest's role stays as it was.
    // `world.lights()` leaves such a person out until somebody lets them in.
    const isOpen = room.access === "open" && room.lockedUntil <= world.now();
    if (isOpen && (role === "guest" || role === "pending")) world.setRole(room, person, "member");
    return room;
  }

  // Somebody else's id gets the same 404 as an unknown one. `counts` decides which states of the
  // session are acceptable to the route.
  function ownSession(person: Person, id: unknown, counts: (session: Session) => boolean): Session {
    const session = [...world.sessions].find((one) => one.id === id && one.person === person);
    return session && counts(session) ? session : deny(404, "session_not_found");
  }

  // An ended session can still greet for GREETING_MS. One that ran out without an end cannot,
  // since it is neither ended nor live.
  const isGreetable = (session: Session) =>
    session.ended ? world.now() - session.ended.at <= GREETING_MS : world.isLive(session);

  open("GET /lake/count", () =>
    world.settings.enabled
      ? { serverNow: world.now(), totalNow: world.lights().length }
      : deny(503, "unavailable"),
  );
  known("GET /lake", (person, { query }) =>
    lakeView(world, enter(person, query.get("mode"), query.get("room")), person),
  );

  known("POST /presence/start", (person, { json }) => {
    // Checked before `enter`, which may already make the person a member.
    if (!Number.isFinite(json.endsAt)) deny(400, "invalid");
    const room = enter(person, json.mode, json.room);
    const { key, text } = json.intention ?? {};
    // A key picks one of the room's presets by index. On the lake of everybody there is no room,
    // so a key yields undefined and counts as unfit.
    const asked: unknown = key === undefined ? text : room?.presets[Number(key)];
    const isFit =
      typeof asked === "string" &&
      asked.trim() !== "" &&
      asked.length <= LONGEST_INTENTION &&
      !CONTACT.test(asked);
    const session = world.startSession(person, {
      room,
      endsAt: json.endsAt,
      intention: isFit ? asked : null,
      hideName: json.hideName === true,
      hideIntention: json.hideIntention === true,
    });
    // An unfit intention does not stop the session; it is stored as null and reported as
    // `rejected`.
    const hidden = session.hideIntention || person.profile.hideIntention;
    const intention = { display: intentionOf(session), hidden, rejected: !!json.intention && !isFit };
    return { intention, pid: person.pid, sessionId: session.id };
  });

  known("POST /presence/beat", (person, { json }) => {
    const session = ownSession(person, json.sessionId, world.isLive);
    if (!PRESENCE_STATES.includes(json.state)) deny(400, "invalid");
    const now = world.now();
    // The new values are worked out before any is assigned, so the time since the last beat is
    // credited by the old state. Going from focus to away after 60,000 ms adds 60,000 ms. Without
    // an `endsAt` the light lives on only for the grace period after this beat.
    Object.assign(session, {
      focusedMs: focusedMsOf(session, now),
      beatAt: now,
      state: json.state,
      endsAt: json.endsAt ?? now,
    });
    return OK;
  });

  known(
    "POST /presence/end",
    (person, { json }) => {
      // An expired session is accepted too, because a newer light expires the older one before its
      // end has arrived.
      const session = ownSession(person, json.sessionId, () => true);
      if (!Number.isInteger(json.focusedSeconds) || json.focusedSeconds < 0) deny(400, "invalid");
      // The first end stands; a repeat is answered without changing the time or the seconds.
      session.ended ??= { at: world.now(), seconds: json.focusedSeconds };
      return OK;
    },
    { always: true },
  );

  known("POST /presence/glow", (person, { json }) => {
    const from = ownSession(person, json.sessionId, world.isLive);
    const here = world.lights().filter(({ room }) => room === from.room);
    const to = here.find((session) => session.person.pid === json.to && session !== from);
    // A live session is not enough: someone waiting for approval has one but is missing from the
    // lights.
    if (!to || !here.includes(from)) deny(404, "not_present");
    // One glow per sending session, however often it is sent.
    if (!to.glows.some((glow) => glow.from === from)) to.glows.push({ at: world.now(), from });
    return OK;
  });

  known("POST /presence/greet", (person, { json }) => {
    const from = ownSession(person, json.sessionId, isGreetable);
    if (!Array.isArray(json.to) || json.to.length > 24) deny(400, "invalid");
    for (const pid of json.to) {
      // The latest session of that person in the same room, live or not. Sessions are kept in the
      // order in which they were started.
      const to = [...world.sessions].findLast(
        (session) => session.person.pid === pid && session.room === from.room,
      );
      // Skipped without a word, so the sender does not learn that they are hidden.
      if (to && to.person !== person && !to.person.hidden.has(person.pid)) to.greeters.add(person);
    }
    return OK;
  });

  known("POST /presence/hide", (person, { json }) => {
    person.hidden.add(json.pid);
    return OK;
  });
  known("POST /presence/report", ({ pid }, { json }) => {
    // `by` comes after the spread so that the body cannot name another reporter.
    world.reports.push({ ...json, by: pid });
    return OK;
  });
}

/*
 * Holds the whole state of the service in memory: people, rooms and sessions in three sets, with
 * the rules for who counts as what. The clock is passed in, and everything that depends on time
 * asks it. Whether a light is on is not stored but derived from its last beat and its end, so no
 * timer has to clear it. Rooms hold roles by `Person` object, so identity matters, not equal pids.
 * The small functions at the end are the common source for roles, names and hidden fields.
 */
import { randomBytes, randomInt, randomUUID } from "node:crypto";
import { generatedAuraName } from "@/rooms/contract/generatedAuraName";
import type { ModerationEntry } from "@/rooms/contract/members";
import type { RoomProfile } from "@/rooms/contract/profile";
import type { RoomDetails } from "@/rooms/contract/roomView";
import type { SceneRef } from "@/rooms/contract/scene";
import type { PresenceState, RoomAccess, RoomRole } from "@/rooms/contract/vocabulary";

export const MINUTE = 60_000;
export const DAY = 1440 * MINUTE;
/**
 * How long a light outlives its last beat or its planned end, whichever is later.
 */
const GRACE = 3 * MINUTE;
/**
 * Leaves out I, L, O, 0 and 1, which are easily mistaken for one another.
 */
const CODE_LETTERS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";

export interface Person {
  pid: string;
  token: string;
  profile: RoomProfile;
  /**
   * The pids of people whose greetings are dropped.
   */
  hidden: Set<string>;
  /**
   * Until then rooms are open to this person even when switched off; 0 means no preview.
   */
  previewUntil: number;
  pushToken: string | null;
}

/** One session of a room. */
export interface Meeting {
  /** They have said that they will come. */
  coming: Set<Person>;
  /**
   * They have joined. People who only have a light in the room are added when a session is read.
   */
  present: Set<Person>;
}

export interface Room {
  code: string;
  name: string;
  access: RoomAccess;
  official: boolean;
  archived: boolean;
  announcement: string | null;
  closingLine: string | null;
  goalHours: number | null;
  /**
   * A starting session picks one by its index, so the order matters.
   */
  presets: string[];
  /** By the start of each of its sessions. */
  meetings: Map<number, Meeting>;
  scene: SceneRef | null;
  plan: RoomDetails["plan"];
  schedule: RoomDetails["schedule"];
  /** Strangers find it. */
  listed: boolean;
  lightColor: number | null;
  /** Nobody new comes in before. */
  lockedUntil: number;
  /** Newest first. */
  log: ModerationEntry[];
  /** They want to hear of whoever comes in. */
  watchers: Set<Person>;
  /** Whoever is not in it is a guest. */
  roles: Map<Person, { role: RoomRole; since: number; appeal?: "pending" | "declined" }>;
}

export interface Session {
  id: string;
  person: Person;
  /** Null on the lake of everybody. */
  room: Room | null;
  /**
   * As of the last beat; it decides whether the time since then counts as focus.
   */
  state: PresenceState;
  intention: string | null;
  hideName: boolean;
  hideIntention: boolean;
  startedAt: number;
  beatAt: number;
  endsAt: number;
  /** Up to the last beat. */
  focusedMs: number;
  /**
   * The seconds are those reported with the end, not `focusedMs`.
   */
  ended: { at: number; seconds: number } | null;
  glows: { at: number; from: Session }[];
  greeters: Set<Person>;
}

export type World = ReturnType<typeof createWorld>;

/** Everybody and every room that the service knows. */
export function createWorld(now: () => number) {
  const people = new Set<Person>();
  const rooms = new Set<Room>();
  const sessions = new Set<Session>();
  let born = 0;

  // With a last beat at 10:00 and an end at 10:25, the light is on up to and including 10:28. It
  // uses no `this`, so it can be passed around as a bare function.
  const isLive = ({ ended, beatAt, endsAt }: Session) => !ended && now() <= Math.max(beatAt, endsAt) + GRACE;
  const findRoom = (code: unknown) => [...rooms].find((room) => room.code === code);

  function newCode(): string {
    const code = Array.from({ length: 6 }, () => CODE_LETTERS[randomInt(CODE_LETTERS.length)]).join("");
    // Draws again on a clash. Archived rooms count too, as they can be restored under their code.
    return findRoom(code) ? newCode() : code;
  }

  return {
    now,
    people,
    rooms,
    sessions,
    isLive,
    findRoom,
    newCode,
    settings: { enabled: true, rolloutPercent: 100 },
    reports: [] as { by: string; pid?: string; reason: string; room?: string; target?: string }[],

    /** Those whom others can see: someone who waits for approval is not among them. */
    lights: () => [...sessions].filter((one) => isLive(one) && (!one.room || belongs(one.room, one.person))),
    // Null asks for the lake of everybody. Sessions that ended with 0 seconds are left out, and so
    // are those of people who no longer belong to the room.
    finished: (room: Room | null, since: number) =>
      [...sessions].filter(
        (one): one is Session & { ended: object } =>
          one.room === room &&
          !!one.ended?.seconds &&
          one.ended.at >= since &&
          (!room || belongs(room, one.person)),
      ),
    // Replaces the whole entry: `since` starts anew and a pending or declined appeal is gone.
    setRole: (room: Room, person: Person, role: RoomRole) =>
      void room.roles.set(person, { role, since: now() }),

    addPerson(): Person {
      born += 1;
      // Follows from the order of arrival, so it is the same on each run: the tenth person gets
      // adjective 70 % 60 = 10, palette 10, rim 2 and symbol 10.
      const aura = { adjective: (born * 7) % 60, palette: born % 1000, rim: born % 4, symbol: born % 40 };
      const person = {
        pid: `p_${randomBytes(16).toString("base64url")}`,
        token: `fr_${randomUUID()}.${randomBytes(32).toString("base64url")}`,
        profile: { aura, customName: null, hideIntention: false, hideName: false },
        hidden: new Set<string>(),
        previewUntil: 0,
        pushToken: null,
      };
      people.add(person);
      return person;
    },

    /** Their rooms stay with those who are left, who may claim them. */
    removePerson(person: Person) {
      people.delete(person);
      for (const session of sessions) {
        if (session.person === person) sessions.delete(session);
        // Glows point to the session they came from and would otherwise keep the removed person in
        // other people's sessions.
        session.glows = session.glows.filter(({ from }) => from.person !== person);
      }
      for (const room of rooms) {
        room.roles.delete(person);
        room.watchers.delete(person);
        for (const { coming, present } of room.meetings.values()) {
          coming.delete(person);
          present.delete(person);
        }
        // Must come after the role is deleted, or the person leaving would still count. Official
        // rooms stay open without members.
        if (!room.official && membersOf(room).length === 0) room.archived = true;
      }
    },

    addRoom(fields: Partial<Room> & { name: string }): Room {
      // The given fields are spread last and win over the defaults. An official room is listed
      // unless the caller says otherwise.
      const room: Room = {
        code: newCode(),
        access: "open",
        official: false,
        archived: false,
        announcement: null,
        closingLine: null,
        goalHours: null,
        presets: [],
        meetings: new Map(),
        scene: null,
        plan: { breakMinutes: 5, focusMinutes: 25, rounds: 4 },
        schedule: null,
        listed: fields.official ?? false,
        lightColor: null,
        lockedUntil: 0,
        log: [],
        watchers: new Set(),
        roles: new Map(),
        ...fields,
      };
      rooms.add(room);
      return room;
    },

    /** A person has one light at a time. The earlier one only expires: its end may still be on the way. */
    startSession(person: Person, fields: Partial<Session> & Pick<Session, "room" | "endsAt">): Session {
      // With both times at 0 the light is out at once, yet the session stays in the set, where its
      // end can still find it.
      for (const other of sessions) if (other.person === person) other.beatAt = other.endsAt = 0;
      const session: Session = {
        id: `s_${randomUUID()}`,
        person,
        state: "focus",
        intention: null,
        hideName: false,
        hideIntention: false,
        startedAt: now(),
        beatAt: now(),
        focusedMs: 0,
        ended: null,
        glows: [],
        greeters: new Set(),
        ...fields,
      };
      sessions.add(session);
      return session;
    },
  };
}

export const roleIn = (room: Room, person: Person): RoomRole => room.roles.get(person)?.role ?? "guest";
export const hosts = (room: Room, person: Person) => ["owner", "moderator"].includes(roleIn(room, person));
export const belongs = (room: Room, person: Person) =>
  hosts(room, person) || roleIn(room, person) === "member";
export const membersOf = (room: Room) => [...room.roles.keys()].filter((person) => belongs(room, person));
/** Someone who was put out waits too, once they have appealed. */
export const waitingFor = (room: Room) =>
  [...room.roles].filter(([, { role, appeal }]) => role === "pending" || appeal === "pending");
/**
 * Sessions without an end add 0.
 */
export const secondsOf = (sessions: Session[]) =>
  sessions.reduce((sum, { ended }) => sum + (ended?.seconds ?? 0), 0);

/**
 * Null means that a generated name has to be shown instead.
 */
export const shownName = ({ profile }: Person) => (profile.hideName ? null : profile.customName);

/**
 * The name can be hidden for this session or in the profile; either is enough.
 */
export function titleOf({ person, hideName }: Session): string {
  return (hideName ? null : shownName(person)) ?? generatedAuraName(person.profile.aura);
}

export function intentionOf({ person, hideIntention, intention }: Session): string | null {
  return hideIntention || person.profile.hideIntention ? null : intention;
}

/**
 * `focusedMs` reaches only up to the last beat. With 120,000 stored and a beat 30,000 ms ago,
 * focus gives 150,000 and other states stay at 120,000.
 */
export function focusedMsOf({ focusedMs, state, beatAt }: Session, now: number): number {
  return focusedMs + (state === "focus" ? Math.max(0, now - beatAt) : 0);
}

/** A room that has lost its owner goes to one of its moderators, or else to a member. */
export function canClaim(room: Room, person: Person): boolean {
  const roles = [...room.roles.values()].map(({ role }) => role);
  // Official rooms cannot be claimed, nor can a room that has an owner.
  if (room.official || roles.includes("owner")) return false;
  // While there is a moderator, ordinary members have to leave the claim to them.
  return roles.includes("moderator") ? hosts(room, person) : belongs(room, person);
}

export function note(world: World, room: Room, action: string, by: Person, about?: Person): void {
  const nameOf = (person: Person) => shownName(person) ?? generatedAuraName(person.profile.aura);
  // Names are written down as they are now, so a later change of name or a removed person does not
  // alter the log.
  room.log.unshift({ action, actor: nameOf(by), at: world.now(), target: about ? nameOf(about) : null });
}

import type { PresenceState } from "@/rooms/contract/vocabulary";
import { DAY, MINUTE, type World } from "./world";

const NAMES = ["سلمى", "يوسف", "ليان", "عمر", "نور الهدى", "كريم", "هند", "زياد"];
const INTENTIONS = ["مراجعة الكيمياء العضوية", "حل مسائل التفاضل", null, "حفظ سورة الملك", "كتابة البحث"];

export interface MadeUpPerson {
  /** A room's code; without it they are on the lake of everybody. */
  room?: string;
  name?: string | null;
  intention?: string | null;
  state?: PresenceState;
  /** How long they have focused already. */
  minutes?: number;
  /** They wait for the host's approval. */
  pending?: boolean;
}

/** Someone who focuses for a day without sending beats, and does what a test tells them. */
export function addMadeUpPerson(world: World, wish: MadeUpPerson = {}) {
  const number = world.people.size;
  const { name = NAMES[number] ?? null, intention = INTENTIONS[number % INTENTIONS.length] } = wish;
  const { state = "focus", minutes = 3 + ((number * 7) % 40) } = wish;
  const room = wish.room === undefined ? null : world.findRoom(wish.room);
  if (room === undefined) throw new Error(`No room has the code ${wish.room}`);

  const person = world.addPerson();
  person.profile.customName = name;
  if (room) world.setRole(room, person, wish.pending ? "pending" : "member");
  const focusedMs = minutes * MINUTE;
  const startedAt = world.now() - focusedMs;
  const session = world.startSession(person, {
    room,
    endsAt: world.now() + DAY,
    intention,
    state,
    focusedMs,
    startedAt,
  });
  const othersHere = () => [...world.sessions].filter((other) => other.room === room && other !== session);

  return {
    pid: person.pid,
    /** For requests in their name. */
    token: person.token,
    glowsReceived: () => session.glows.length,
    greetingsReceived: () => session.greeters.size,
    setState: (next: PresenceState) => void (session.state = next),
    glowEverybody: () => othersHere().forEach(({ glows }) => glows.push({ at: world.now(), from: session })),
    greetEverybody: () => othersHere().forEach(({ greeters }) => greeters.add(person)),
    finish: () => void (session.ended = { at: world.now(), seconds: minutes * 60 }),
  };
}

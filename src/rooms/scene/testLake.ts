/*
 * Builds people, rooms and views with plain defaults for the tests. Each builder spreads the given
 * fields last, so a test names only what matters to it, and an explicit null replaces a default
 * too.
 */
import type { LakePerson, LakeRoom, LakeView } from "@/rooms/contract/lake";

/**
 * Five minutes keep the default person from counting as somebody who has just begun.
 */
export function testPerson(pid: string, fields: Partial<LakePerson> = {}): LakePerson {
  const flags = { glowedYou: false, host: false, startedWithYou: false };
  return {
    ...flags,
    pid,
    title: pid,
    intention: null,
    light: 0,
    minutes: 5,
    seconds: null,
    state: "focus",
    ...fields,
  };
}

export function testRoom(fields: Partial<LakeRoom> = {}): LakeRoom {
  const unset = {
    announcement: null,
    closingLine: null,
    daily: null,
    goal: null,
    lightColor: null,
    liveCount: null,
    nextAt: null,
  };
  const plain = {
    big: false,
    locked: false,
    memberCount: 1,
    presetIntentions: [],
    requestsCount: 0,
    today: [],
  };
  return { ...unset, ...plain, access: "open", code: "ABC234", name: "المساء", role: "member", ...fields };
}

export function testView(near: LakePerson[], fields: Partial<LakeView> = {}): LakeView {
  const quiet = {
    glows: [],
    greeting: null,
    horizon: { count: 0, density: 0 },
    traces: { finished24h: 0, recent: [] },
  };
  // totalNow counts only near, which agrees with a user who has no session. A test that sets a
  // sessionId must set totalNow as well if it counts the others, because one is then subtracted.
  return {
    ...quiet,
    near,
    room: null,
    self: { pid: "me", sessionId: null },
    serverNow: 0,
    totalNow: near.length,
    ...fields,
  };
}

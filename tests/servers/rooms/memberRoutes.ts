/*
 * Handles membership of a room: listing the members, removing or promoting them, handing the room
 * over, and asking to get in or back in. Nearly everything is a change of the role kept in the
 * room: a request makes someone "pending", and a host's answer makes them "member" or "banned". An
 * appeal is a mark on a banned person's entry, and it joins the same queue as the requests. What
 * hosts and owners do here is also noted in the room's log.
 */
import { deny, HOSTS, MEMBERS, OK, OWNER, type Routes } from "./routes";
import {
  belongs,
  hosts,
  membersOf,
  note,
  type Person,
  roleIn,
  type Room,
  secondsOf,
  shownName,
  waitingFor,
  type World,
} from "./world";

const PAGE = 100;

/**
 * Joins and appeals share one list, told apart by `kind`. Only the first 100 are given and there
 * is no offset; later ones move up as hosts answer.
 */
function requestsOf(room: Room) {
  const requests = waitingFor(room).map(([person, { since, appeal }]) => ({
    at: since,
    aura: person.profile.aura,
    customName: shownName(person),
    kind: appeal ? "appeal" : "join",
    pid: person.pid,
  }));
  return { requests: requests.slice(0, PAGE) };
}

/** Who belongs to a room, who asks to, and who is put out. */
export function addMemberRoutes({ onRoom }: Routes, world: World): void {
  // Finds the member whom a host's action is aimed at. The owner is refused here, so they can be
  // neither kicked nor demoted, nor can they transfer the room to themselves.
  function otherMember(room: Room, pid: unknown): Person {
    const member = membersOf(room).find((person) => person.pid === pid) ?? deny(404, "not_found");
    return roleIn(room, member) === "owner" ? deny(403, "forbidden") : member;
  }

  onRoom("GET /rooms/:code/members", MEMBERS, (room, reader, { query }) => {
    const all = membersOf(room);
    // Without an offset `query.get` gives null, which Number turns into 0, the first page.
    const offset = Number(query.get("offset"));
    const members = all.slice(offset, offset + PAGE).map((person) => {
      const finished = world.finished(room, 0).filter((session) => session.person === person);
      const light = world.lights().find((session) => session.person === person && session.room === room);
      return {
        aura: person.profile.aura,
        away: light?.state === "away",
        customName: shownName(person),
        minutes: Math.floor(secondsOf(finished) / 60),
        pid: person.pid,
        role: hosts(room, person) ? roleIn(room, person) : null,
        self: person === reader,
        sessions: finished.length,
        state: light ? "present" : "left",
      };
    });
    // `nextOffset` is null on the last page: with 250 members it is 100, then 200, then null.
    return { members, nextOffset: offset + PAGE < all.length ? offset + PAGE : null, total: all.length };
  });
  onRoom("POST /rooms/:code/members/:pid/kick", HOSTS, (room, host, { params }) => {
    const member = otherMember(room, params.pid);
    // Among hosts only the owner may put out another, so moderators cannot kick each other.
    if (hosts(room, member) && roleIn(room, host) !== "owner") deny(403, "forbidden");
    world.setRole(room, member, "banned");
    note(world, room, "kick", host, member);
    return OK;
  });
  onRoom("POST /rooms/:code/members/:pid/role", OWNER, (room, owner, { params, json }) => {
    if (!["moderator", "member"].includes(json.role)) deny(400, "invalid");
    const member = otherMember(room, params.pid);
    world.setRole(room, member, json.role);
    note(world, room, json.role === "moderator" ? "promote" : "demote", owner, member);
  });
  onRoom("POST /rooms/:code/transfer", OWNER, (room, owner, { json }) => {
    const heir = otherMember(room, json.pid);
    // The heir is raised before the old owner steps down, so the room is not without an owner in
    // between.
    world.setRole(room, heir, "owner");
    world.setRole(room, owner, "member");
    note(world, room, "transfer", owner, heir);
  });

  onRoom("POST /rooms/:code/request", null, (room, person) => {
    // Must come before the next line, which would otherwise turn a ban into a waiting request.
    // Someone who belongs already keeps their role.
    if (roleIn(room, person) === "banned") deny(403, "banned");
    if (!belongs(room, person)) world.setRole(room, person, "pending");
  });
  onRoom("POST /rooms/:code/appeal", null, (room, person) => {
    const own = room.roles.get(person);
    if (own?.role !== "banned") return { status: own && belongs(room, person) ? "approved" : "none" };
    // Set only when there is no appeal yet. A declined one stays "declined", so asking again does
    // not reopen it.
    own.appeal ??= "pending";
    return { status: own.appeal };
  });
  onRoom("GET /rooms/:code/requests", HOSTS, requestsOf);
  onRoom("POST /rooms/:code/requests/:pid", HOSTS, (room, host, { params, json }) => {
    const [asker, { appeal }] =
      waitingFor(room).find(([{ pid }]) => pid === params.pid) ?? deny(404, "not_found");
    const isApproved = json.approve === true;
    // As a guest again, their next reading of the lake would ask anew.
    world.setRole(room, asker, isApproved ? "member" : "banned");
    // Comes after setRole and reads the entry anew, so the mark lands on the entry the person has
    // now. A declined join request gets no such mark, which leaves that person an appeal.
    if (appeal && !isApproved) room.roles.get(asker)!.appeal = "declined";
    note(world, room, isApproved ? "approve" : "decline", host, asker);
    // Answers with the remaining queue, so the host's list is up to date without a second request.
    return requestsOf(room);
  });
}

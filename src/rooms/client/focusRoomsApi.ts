/*
 * Gives each room request a typed function: it builds the path and body, sends them and parses the
 * answer, or drops it where nothing is needed. Public reads and invite counts go straight to the
 * sender; the rest go through the identity, some marked as follow-ups. Creating a room and
 * rotating its code take a further path, with an idempotency key that outlives an unclear failure.
 * Errors are passed on to the caller, whose retry can then reuse that key.
 */
import { asBoolean, asFields, asOneOf } from "@/core/parse";
import { parseConfig, parsePreviewGrant } from "@/rooms/contract/config";
import type { LakeRoom, LakeRoomGoal } from "@/rooms/contract/lake";
import { type MemberTask, parseMembers, parseModerationLog, parseRequests } from "@/rooms/contract/members";
import { parseProfile, type RoomProfile } from "@/rooms/contract/profile";
import { parseDiscover, parseMine, parsePublicLive, parseRoomDirectory } from "@/rooms/contract/roomLists";
import {
  parseRoomView,
  parseWeeklySummary,
  type RoomDetails,
  type RoomView,
} from "@/rooms/contract/roomView";
import { parseSession } from "@/rooms/contract/session";
import { parseBreak, parseTable } from "@/rooms/contract/table";
import type { ReportReason, RoomOutcome, RoomReaction } from "@/rooms/contract/vocabulary";
import type { Identity } from "./identity";
import { isFinalRefusal, RoomApiError } from "./RoomApiError";
import type { RoomMutations } from "./roomMutations";
import type { RoomRequest, Send } from "./sender";

/** Under the names by which the room and its lake tell them. */
export type RoomChanges = Partial<
  Pick<RoomDetails, "access" | "announcement" | "name" | "plan" | "schedule" | "visibility"> &
    Pick<LakeRoom, "closingLine" | "lightColor" | "presetIntentions"> & {
      /**
       * Null is a value of its own here, apart from leaving the goal out of the changes.
       */
      goal: Pick<LakeRoomGoal, "hours"> | null;
    }
>;

export interface RoomReport {
  /** Who is meant, when the target is "member". */
  pid?: string;
  reason: ReportReason;
  target: string;
}

export type InviteStep = "landed" | "first_session";

interface Parts {
  /**
   * Read anew for each keyed mutation, since the key is looked up per origin.
   */
  origin: () => string;
  send: Send;
  identity: Identity;
  mutations: RoomMutations;
}

/**
 * Only the code is encoded, so "a/b" becomes "a%2Fb" and stays one path segment. The rest is
 * appended as it is, and callers must encode their own parts of it.
 */
const room = (code: string, rest = "") => `/rooms/${encodeURIComponent(code)}${rest}`;
const member = (code: string, pid: string, rest: string) =>
  room(code, `/members/${encodeURIComponent(pid)}${rest}`);
/**
 * As a then handler it drops the answer, so callers get undefined; as a catch handler it swallows
 * the failure.
 */
const nothing = () => undefined;

export type FocusRoomsApi = ReturnType<typeof createFocusRoomsApi>;

export function createFocusRoomsApi({ origin, send, identity, mutations }: Parts) {
  const get = (path: string, signal?: AbortSignal) => identity.authorized(path, { signal });
  // Without a body an empty object is sent, not nothing.
  const post = (path: string, body: object = {}) => identity.authorized(path, { method: "POST", body });
  const patch = (path: string, body: object) => identity.authorized(path, { method: "PATCH", body });
  // The mark is spread last, so a request passed in cannot switch it off.
  const followUp = (path: string, request: RoomRequest = {}) =>
    identity.authorized(path, { ...request, isFollowUp: true });
  const postFollowUp = (path: string, body: object) => followUp(path, { method: "POST", body });
  const remove = (path: string) => identity.authorized(path, { method: "DELETE" }).then(nothing);

  /** Safe to repeat: its key is kept for as long as the outcome is unknown. */
  async function mutateRoom(path: string, body: object = {}): Promise<RoomView> {
    // The body counts as text: the same fields in another order make another string. A caller that
    // retries should therefore build the body the same way.
    const idempotencyKey = await mutations.roomMutationId(origin(), path, JSON.stringify(body));
    // Failing to forget the key is swallowed, so that it can neither spoil a finished mutation nor
    // hide the error that is being thrown.
    const forgetKey = () => mutations.clearRoomMutation(idempotencyKey).catch(nothing);
    try {
      // Parsing stands inside the try as well: an answer that cannot be read leaves the outcome
      // unknown, and the key is kept unless the error is a final refusal.
      const view = parseRoomView(await identity.authorized(path, { method: "POST", body, idempotencyKey }));
      await forgetKey();
      return view;
    } catch (error) {
      // A 403 forgets the key. A 409, a 503 or no answer at all keeps it, because the server may
      // have acted or may still do so.
      if (isFinalRefusal(error)) await forgetKey();
      throw error;
    }
  }

  return {
    // These public calls bypass the identity, so they can be made before the device has one.
    config: () => send("/config").then(parseConfig),
    live: () => send("/public/live").then(parsePublicLive),
    directory: () => send("/public/directory").then(parseRoomDirectory),
    inviteStep: (code: string, step: InviteStep) =>
      send("/metrics/invite", { method: "POST", body: { code, step } }).then(nothing),

    hasIdentity: identity.exists,
    activatePreview: (key: string) => post("/preview", { key }).then(parsePreviewGrant),
    endPreview: () => remove("/preview"),
    profile: () => get("/me").then(parseProfile),
    updateProfile: (changes: Partial<RoomProfile>) => patch("/me", changes).then(parseProfile),
    // Push registration goes as a follow-up, unlike the profile calls above.
    registerPush: (token: string) => followUp("/me/push", { method: "PUT", body: { token } }).then(nothing),
    unregisterPush: () => followUp("/me/push", { method: "DELETE" }).then(nothing),

    mine: () => get("/rooms/mine").then(parseMine),
    discover: () => get("/rooms/discover").then(parseDiscover),
    create: (fields: RoomChanges & { name: string }) => mutateRoom("/rooms", fields),
    get: (code: string, signal?: AbortSignal) => get(room(code), signal).then(parseRoomView),
    /** For its hosts, whom the service knows already: it makes no identity. */
    getManaged: (code: string) => followUp(room(code)).then(parseRoomView),
    // Sent without an idempotency key, unlike creating and rotating.
    update: (code: string, changes: RoomChanges) => patch(room(code), changes).then(parseRoomView),
    archive: (code: string) => remove(room(code)),
    restore: (code: string) => post(room(code, "/restore")).then(parseRoomView),
    // The body is always empty, so two rotations of one room look alike. The key must be forgotten
    // after a success, or the next rotation would ask for the key of the last one.
    rotate: (code: string) => mutateRoom(room(code, "/rotate")),
    async setWatch(code: string, watching: boolean) {
      // The server's answer is returned, not the wish that was sent, so the caller shows what
      // really holds.
      const answered = asBoolean(asFields(await post(room(code, "/watch"), { watching }))?.watching);
      // The status stays at its default 0, so isFinalRefusal does not count this as a refusal.
      if (answered === null) throw new RoomApiError("contract");
      return answered;
    },
    summary: (code: string) => get(room(code, "/summary")).then(parseWeeklySummary),
    /** Unparsed: its caller reads it leniently. */
    harvest: (code: string, since: number) =>
      get(room(code, `/harvest?since=${Math.max(0, Math.floor(since))}`)),

    // The start time names the session within the room. Posts carry it in the body, while the
    // reads of the table and the break carry it in the query.
    rsvp: (code: string, startsAt: number, attending: boolean) =>
      post(room(code, "/rsvp"), { attending, startsAt }).then(parseSession),
    join: (code: string, startsAt: number) =>
      postFollowUp(room(code, "/join"), { startsAt }).then(parseSession),
    beat: (code: string, startsAt: number) =>
      postFollowUp(room(code, "/beat"), { startsAt }).then(parseSession),
    leave: (code: string, startsAt: number, completed: boolean) =>
      postFollowUp(room(code, "/leave"), { completed, startsAt }).then(nothing),
    table: (code: string, startsAt: number) =>
      followUp(room(code, `/table?startsAt=${startsAt}`)).then(parseTable),
    // Spreading null adds no fields, so clearing a task sends the start time alone. It comes after
    // the spread, so a task cannot replace it.
    setTask: (code: string, startsAt: number, task: MemberTask | null) =>
      post(room(code, "/task"), { ...task, startsAt }).then(parseTable),
    setAway: (code: string, startsAt: number, away: boolean) =>
      post(room(code, "/away"), { away, startsAt }).then(parseTable),
    setOutcome: (code: string, startsAt: number, outcome: RoomOutcome) =>
      post(room(code, "/outcome"), { outcome, startsAt }).then(nothing),
    // Reading a break is a follow-up, while reacting and cheering are plain posts; all three
    // answer with a parsed break, so the caller can replace its copy.
    getBreak: (code: string, startsAt: number, round: number) =>
      followUp(room(code, `/break?startsAt=${startsAt}&round=${round}`)).then(parseBreak),
    react: (code: string, startsAt: number, round: number, type: RoomReaction) =>
      post(room(code, "/react"), { round, startsAt, type }).then(parseBreak),
    cheer: (code: string, startsAt: number, round: number, phrase: number) =>
      post(room(code, "/cheer"), { phrase, round, startsAt }).then(parseBreak),

    members: (code: string, offset = 0) => get(room(code, `/members?offset=${offset}`)).then(parseMembers),
    requestAccess: (code: string) => post(room(code, "/request")).then(parseRoomView),
    requests: (code: string) => get(room(code, "/requests")).then(parseRequests),
    // Answers with the parsed requests, so no second read is needed after a decision.
    decide: (code: string, pid: string, approve: boolean) =>
      post(room(code, `/requests/${encodeURIComponent(pid)}`), { approve }).then(parseRequests),
    kick: (code: string, pid: string) => post(member(code, pid, "/kick")).then(nothing),
    setRole: (code: string, pid: string, role: "moderator" | "member") =>
      post(member(code, pid, "/role"), { role }).then(parseRoomView),
    // The new host's pid travels in the body, whereas kicking and changing a role put it in the
    // path.
    transfer: (code: string, pid: string) => post(room(code, "/transfer"), { pid }).then(parseRoomView),
    claim: (code: string) => post(room(code, "/claim")).then(parseRoomView),
    lock: (code: string, minutes: number) => post(room(code, "/lock"), { minutes }).then(parseRoomView),
    async appeal(code: string) {
      const status = asFields(await postFollowUp(room(code, "/appeal"), {}))?.status;
      // A status that is missing or not among these three becomes "none" instead of an error, so a
      // caller cannot tell an unknown word from no appeal.
      return asOneOf(status, ["pending", "approved", "declined"] as const) ?? ("none" as const);
    },
    moderationLog: (code: string) => get(room(code, "/modlog")).then(parseModerationLog),
    report: (code: string, report: RoomReport) => post(room(code, "/report"), report).then(nothing),
  };
}

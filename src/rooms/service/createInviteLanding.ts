/*
 * Decides once per run whether the app should land in a room that an invitation names, and records
 * how far that invitation has come. The stored record carries the state between starts: a referrer
 * puts a code in `pending`, `complete` turns it into `landed`, and `reportFirstSession` marks the
 * last step as reported. The decision itself is held in memory, so a later `complete` or `discard`
 * affects the next start and not the answer already given.
 */
import { markInvitedLaunch } from "@/campaigns/invitedLaunch";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import type { Clock } from "@/rooms/client/clock";
import type { FocusRoomsApi } from "@/rooms/client/focusRoomsApi";
import { decideInviteLanding, type InviteDecision, type InviteSource } from "./inviteRecord";
import { parseInstallReferrer } from "./parseInstallReferrer";
import type { RoomStorage } from "./roomStorage";

const REFERRER_TIMEOUT_MS = 4000;
const NONE: InviteDecision = { kind: "none" };

interface Parts {
  storage: RoomStorage;
  api: Pick<FocusRoomsApi, "inviteStep">;
  clock: Clock;
  getInstallReferrer: () => Promise<string>;
}

export type InviteLanding = ReturnType<typeof createInviteLanding>;

/** Follows an invitation that came through the store, from the first start to the first session. */
export function createInviteLanding({ storage: { invite, draft }, api, clock, getInstallReferrer }: Parts) {
  let decision: Promise<InviteDecision> | undefined;

  /** A referrer that cannot be read now stays unchecked: the next start asks again. */
  async function captureReferrer(): Promise<string | null> {
    const asked = waitForNativeOperation(getInstallReferrer(), { timeoutMs: REFERRER_TIMEOUT_MS });
    const referrer = await asked.catch(() => null);
    if (referrer === null) return null;
    const code = parseInstallReferrer(referrer);
    const found = code ? { capturedAt: clock.now(), code, source: "referrer" as const } : null;
    // An invitation that is already pending wins over the one found here, and after a landing none
    // is made pending. `referrerChecked` is set even when the referrer names no room, so that
    // later starts do not ask for it.
    await invite.update((record) => ({
      ...record,
      pending: record.pending ?? (record.landed ? null : found),
      referrerChecked: true,
    }));
    return code;
  }

  async function decide(): Promise<InviteDecision> {
    const { landed, pending, referrerChecked } = await invite.read();
    // Someone who has used the code entry has found their own way.
    if (await draft.exists()) {
      if (pending || !referrerChecked) {
        await invite.update((record) => ({ ...record, pending: null, referrerChecked: true }));
      }
      return NONE;
    }
    const referrerCode = referrerChecked || landed ? null : await captureReferrer();
    // Read again, because `captureReferrer` may just have changed the record.
    const decided = decideInviteLanding(await invite.read(), referrerCode, clock.now());
    if (decided.kind === "room") markInvitedLaunch();
    return decided;
  }

  return {
    /** The same for the whole run. */
    resolve: () => (decision ??= decide().catch(() => NONE)),

    async complete(code: string, source: InviteSource = "referrer"): Promise<void> {
      if (source === "code") markInvitedLaunch();
      let isFirst = false;
      // `isFirst` is settled by the record that the update sees: when a landing is already stored,
      // its code stays as it is and nothing is reported.
      await invite.update((record) => {
        if (record.landed) return { ...record, pending: null };
        isFirst = true;
        const landed = { at: clock.now(), code, firstSessionReported: false };
        return { ...record, codePromptDone: true, landed, pending: null };
      });
      if (isFirst) await api.inviteStep(code, "landed").catch(() => undefined);
    },

    async discard(code: string): Promise<void> {
      await invite.update((record) =>
        record.pending?.code === code ? { ...record, pending: null } : record,
      );
    },

    /** Tried at each session in the room until one report gets through. */
    async reportFirstSession(code: string): Promise<void> {
      const { landed } = await invite.read();
      if (landed?.code !== code || landed.firstSessionReported) return;
      try {
        await api.inviteStep(code, "first_session");
      } catch {
        return;
      }
      // Stored only after the report got through. The code is compared again because the record
      // was read before the request.
      await invite.update((record) =>
        record.landed?.code === code
          ? { ...record, landed: { ...record.landed, firstSessionReported: true } }
          : record,
      );
    },
  };
}

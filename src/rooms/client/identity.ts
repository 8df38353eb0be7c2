import { createShared } from "@/core/async/shared";
import { parseIdentity, parseProfile, type RoomProfile } from "@/rooms/contract/profile";
import type { RoomStorage } from "@/rooms/service/roomStorage";
import { isFinalRefusal, RoomApiError } from "./RoomApiError";
import type { RoomRequest, Send } from "./sender";

const noIdentity = () => new RoomApiError("identity", 401);
const isRejection = (error: unknown) =>
  error instanceof RoomApiError && error.status === 401 && error.code === "identity";

function requireAnswer(error: unknown) {
  if (!(error instanceof RoomApiError) || error.status === 0) throw error;
}

export type Identity = ReturnType<typeof createIdentity>;

/** The device's anonymous identity: made by the first request that needs one, and shared by all. */
export function createIdentity(send: Send, storage: RoomStorage, onCreated: () => void) {
  let current: Promise<string> | null = null;
  let deletion: Promise<unknown> | null = null;
  let deletions = 0;
  /** The device has forgotten this identity, and the service does not know of it yet. */
  let isDeletionOwed = false;

  /** Whoever the server has forgotten keeps their look, their name and what they hide. */
  async function restore(chosen: RoomProfile, token: string): Promise<RoomProfile> {
    const save = async (profile: RoomProfile) =>
      parseProfile(await send("/me", { method: "PATCH", body: profile }, token));
    try {
      return await save(chosen);
    } catch (error) {
      if (!isFinalRefusal(error)) throw error;
      // A name that is no longer allowed must not keep them out.
      return save({ ...chosen, customName: null });
    }
  }

  async function create(): Promise<string> {
    const { bucket, profile: chosen } = await storage.device.load();
    const made = parseIdentity(await send("/identity", { method: "POST", body: { bucket } }));
    const { token } = made;
    // Before anything else is sent in its name, or others would see what the user has hidden.
    const profile = chosen ? await restore(chosen, token) : made.profile;
    await storage.token.save(token);
    await storage.device.update((record) => ({ ...record, profile })).catch(() => undefined);
    onCreated();
    return token;
  }

  function hold(token: Promise<string>): Promise<string> {
    current = token;
    token.catch(() => {
      if (current === token) current = null;
    });
    return token;
  }

  const obtain = () => current ?? hold(storage.token.read().then((stored) => stored || create()));

  async function held(): Promise<string> {
    const token = await (current ?? storage.token.read());
    if (!token) throw noIdentity();
    return token;
  }

  async function renew(rejected: string): Promise<string> {
    const asked = obtain();
    const token = await asked;
    if (token !== rejected) return token;
    return current === asked ? hold(storage.token.clear().then(create)) : obtain();
  }

  async function remove(): Promise<void> {
    // A store that cannot be read may well hold a token: forgetting it would leave the data on the server for good.
    const token = (await current?.catch(() => null)) ?? (await storage.token.read());
    try {
      if (token) await send("/me", { method: "DELETE" }, token);
    } catch (error) {
      if (!isRejection(error)) throw error;
    }
    current = null;
    // Counted last, so that it also overtakes a request that is made while the token is being forgotten.
    await storage.token.clear().finally(() => (deletions += 1));
  }

  /** When the server refuses, nothing changes on the device. */
  function deleteIdentity(): Promise<void> {
    const removal = remove();
    deletion = removal.catch(() => undefined).then(() => (deletion = null));
    return removal;
  }

  const payDeletion = createShared(async () => {
    await deleteIdentity();
    await storage.deletionBegun.save(false);
    isDeletionOwed = false;
  });

  return {
    exists: async () => !isDeletionOwed && storage.token.read().then(Boolean, () => false),

    /** Creates the identity when there is none, and once more when the server has forgotten it. */
    async authorized(path: string, request?: RoomRequest): Promise<unknown> {
      // Whoever comes back is somebody new, or the deletion would take them along. A refusal keeps nobody out.
      if (isDeletionOwed) await payDeletion().catch(requireAnswer);
      const deletionsBefore = deletions;
      // A request that a deletion has overtaken must not bring a new identity into being.
      async function unlessDeleted(getToken: () => Promise<string>) {
        if (deletion) await deletion;
        if (deletions !== deletionsBefore) throw noIdentity();
        return getToken();
      }
      const token = await unlessDeleted(request?.isFollowUp ? held : obtain);
      try {
        return await send(path, request, token);
      } catch (error) {
        if (!isRejection(error)) throw error;
        return send(path, request, await unlessDeleted(() => renew(token)));
      }
    },

    /** Never creates one. */
    async existing(path: string, request: RoomRequest): Promise<unknown> {
      return send(path, request, await held());
    },

    delete: deleteIdentity,

    /** The service has refused to forget whoever is back now. */
    async keep(): Promise<void> {
      if (!isDeletionOwed) return;
      await storage.deletionBegun.save(false);
      isDeletionOwed = false;
    },

    /** For a deletion that was cut short. Until it succeeds, every request for an identity tries it first. */
    endDeletion(): Promise<void> {
      isDeletionOwed = true;
      return payDeletion();
    },

    /** Tries again what `endDeletion` could not do. */
    async retryDeletion() {
      if (isDeletionOwed) await payDeletion();
    },
  };
}

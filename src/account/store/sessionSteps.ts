/*
 * Settles at start who is signed in, and carries out sign-in, sign-out and deletion of the
 * account. The token and the metadata are shared through the core: a new token is saved on the
 * device first, then published, and the metadata and the backup status follow. The three
 * operations run through core.perform, while the check at start catches its own errors and sets
 * ready at its end.
 */
import { forgetAccountGenerations } from "@/companion/cards/pendingGeneration";
import {
  type AccountMetadata,
  emptyImageRecovery,
  readAccountMetadata,
} from "@/core/account/accountMetadata";
import { accountOrigin } from "@/core/account/accountOrigin";
import { type AccountProfile, parseProfile, type SignInProvider } from "@/core/account/accountRecords";
import { accountRequest, requireReply } from "@/core/account/accountRequest";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { readSession, saveSession } from "@/core/account/accountSession";
import type { AccountCore } from "./accountCore";
import { accountErrorMessage } from "./accountErrorMessage";

/** Who is signed in. */
export function createSessionSteps(core: AccountCore) {
  async function checkAtStart() {
    try {
      const [stored, token] = await Promise.all([readAccountMetadata(accountOrigin()), readSession()]);
      if (!token || core.isStopped()) return;
      // The stored profile shows while the service is asked, and when it cannot be reached.
      core.patch({ token, metadata: stored });
      const profile = requireReply(parseProfile(await accountRequest("/me", token)));
      // Stored metadata, with its backup and image progress, is kept for the same profile id
      // alone; another account starts afresh.
      await core.persist(stored?.profile.id === profile.id ? { ...stored, profile } : newMetadata(profile));
      if (core.isCurrent(token)) await core.refreshBackupStatus(token);
    } catch (error) {
      if (core.isStopped()) return;
      // A 401 means that the service refuses the token, so the device signs out. Other errors,
      // such as a lost connection, are shown and leave the stored profile in place.
      if (!(error instanceof AccountServiceError && error.status === 401)) tell(error);
      else await core.signOutLocally().catch(tell);
    } finally {
      // Reached also by the early returns, so that whoever waits for ready is not left waiting
      // when no token is stored.
      core.patch({ ready: true });
    }
  }

  function tell(error: unknown) {
    core.patch({ error: accountErrorMessage(error) });
  }

  const signIn = (provider: SignInProvider) =>
    core.perform("signing-in", async () => {
      const { providerSession } = await import("@/account/signIn/providerSession");
      const { token, profile } = await providerSession(provider);
      // The service has issued the token already, so it is ended there rather than left open.
      if (core.isStopped()) return endAtService(token);
      // A token that cannot be saved is ended at the service. endAtService swallows its own
      // failure, so the caller still gets the error of saving.
      await saveSession(token).catch(async (error: unknown) => {
        await endAtService(token);
        throw error;
      });
      core.patch({ token, cloud: null });
      await core.persist(newMetadata(profile));
      await core.refreshBackupStatus(token);
    });

  const signOut = () =>
    core.perform("signing-out", async () => {
      // Read first, because the service is told after the local sign-out.
      const { token } = core.state.get();
      await core.signOutLocally();
      if (token) await endAtService(token);
    });

  async function deleteAccount(prepare?: () => Promise<unknown>) {
    const { token } = core.state.get();
    if (!token) return;
    await core.perform("deleting", async () => {
      // If this fails, nothing has been marked or deleted yet.
      await prepare?.();
      const profile = core.state.get().metadata?.profile;
      // Stored before the request, so that the mark remains if the app ends before the answer.
      if (profile) await core.amend({ backupEnabled: false, profile: { ...profile, deletionPending: true } });
      await accountRequest("", token, "DELETE");
      await forgetAccountGenerations().catch(() => undefined);
      await core.signOutLocally();
    });
  }

  return { checkAtStart, operations: { signIn, signOut, deleteAccount } };
}

/** An account that has a backup is never written to before the user has chosen what to do with it. */
function newMetadata(profile: AccountProfile): AccountMetadata {
  return {
    version: 2,
    origin: accountOrigin(),
    profile,
    backupEnabled: profile.backup === null,
    lastHash: null,
    lastBackupAt: null,
    imageRecovery: emptyImageRecovery(),
  };
}

/**
 * A failure is ignored: ending the session at the service must not hold up the caller.
 */
async function endAtService(token: string): Promise<void> {
  await accountRequest("/sign-out", token, "POST").catch(() => undefined);
}

/*
 * Collects what the app needs from storage when it starts. The reads run side by side, each under
 * a phase name of its own, and one that fails makes the whole snapshot fail. Reading can also
 * write: the client id is created if there is none, and a token found in the old place is moved to
 * the secure store.
 */
import { parseClassificationNextAttemptAt } from "@/intentions/records/classification";
import { readSecretOrNull, writeSecret } from "@/platform/secureStore";
import type { Database } from "@/platform/sql";
import { getStoredUnseenAchievementInsightKeys } from "./achievements";
import { getOrCreateClassificationClientId, NEXT_ATTEMPT_KEY } from "./classification";
import { deleteMetadata, readMetadata } from "./metadata";
import type { IntentionRepositorySnapshot } from "./repository";
import { mapSession, type SessionRow } from "./sessionRows";
import { withIntentionStoragePhase } from "./storageFailure";

const TOKEN_KEY = "intention-classification-token";
/** Where earlier versions kept the token. */
const STORED_TOKEN_KEY = "classification-auth-token-v1";

export function readIntentionRepositorySnapshot(database: Database): Promise<IntentionRepositorySnapshot> {
  return withIntentionStoragePhase("read_snapshot", async () => {
    // Should more than one session be active, the one that started last is taken.
    const [active, classificationAuthToken, classificationClientId, nextAttempt, unseen] = await Promise.all([
      withIntentionStoragePhase("read_active_session", () =>
        database.first<SessionRow>(
          "SELECT * FROM sessions WHERE status = 'active' ORDER BY started_at DESC LIMIT 1",
        ),
      ),
      withIntentionStoragePhase("read_auth_token", () => readClassificationAuthToken(database)),
      withIntentionStoragePhase("read_client_id", () => getOrCreateClassificationClientId(database)),
      withIntentionStoragePhase("read_retry_time", () => readMetadata(database, NEXT_ATTEMPT_KEY)),
      withIntentionStoragePhase("read_insights", () => getStoredUnseenAchievementInsightKeys(database)),
    ]);
    return {
      activeSession: active && mapSession(active),
      classificationAuthToken,
      classificationClientId,
      classificationNextAttemptAt: parseClassificationNextAttemptAt(nextAttempt),
      unseenAchievementInsights: unseen,
    };
  });
}

export function storeClassificationAuthToken(token: string): Promise<void> {
  return writeSecret(TOKEN_KEY, token);
}

/** Without a token the app registers again, so a secure store that fails is no reason to stop. */
async function readClassificationAuthToken(database: Database): Promise<string | null> {
  // The secure store goes first, so the old place is consulted just when no token comes from
  // there.
  const secret = await readSecretOrNull(TOKEN_KEY);
  if (secret) return secret;
  const stored = await readMetadata(database, STORED_TOKEN_KEY);
  if (!stored) return null;
  try {
    // Stored in the new place before it is deleted from the old one: if the first step fails, the
    // token still exists. The caller gets it either way.
    await storeClassificationAuthToken(stored);
    await deleteMetadata(database, STORED_TOKEN_KEY);
  } catch {
    // It stays where it is and is moved at a later start.
  }
  return stored;
}

import { matches } from "@/campaigns/records/campaignFields";
import { type CampaignHistory, parseCampaignHistory } from "@/campaigns/records/campaignHistory";
import { randomId } from "@/core/hash";
import { asFields, asInteger } from "@/core/parse";
import { blankAsMissing } from "@/core/storage/blankAsMissing";
import { createStrictRecord } from "@/core/storage/record";
import { keyValueStore } from "@/platform/keyValue";
import { randomBytes } from "@/platform/random";
import { readSecret, writeSecret } from "@/platform/secureStore";
import { toHex } from "@/platform/toHex";

/** This installation as the campaign server knows it, and what it has seen. */
export interface CampaignState {
  id: string;
  secret: string;
  pushConsent: boolean;
  /** Of the device's and the server's consent, the one with the higher revision holds. */
  consentRevision: number;
  history: CampaignHistory;
}

/** Only the earlier form of the record has the secret in it. */
type StoredState = Omit<CampaignState, "secret"> & { secret?: unknown };

export const CAMPAIGN_STATE_KEY = "@vererazu/campaigns-v1";
export const CAMPAIGN_SECRET_KEY = "campaigns.secret.v1";

const record = createStrictRecord<StoredState | undefined>({
  key: CAMPAIGN_STATE_KEY,
  empty: () => undefined,
  parse: parseStoredState,
  invalidCode: "Invalid campaign state",
  storage: blankAsMissing(keyValueStore),
});

export function createCampaignIdentity(): Pick<CampaignState, "id" | "secret"> {
  return { id: randomId(), secret: toHex(randomBytes(32)) };
}

export async function loadCampaignState(): Promise<CampaignState> {
  const stored = await record.read();
  if (!stored) {
    const state = { ...createCampaignIdentity(), pushConsent: true, consentRevision: 0, history: {} };
    await writeSecret(CAMPAIGN_SECRET_KEY, state.secret);
    await saveCampaignState(state);
    return state;
  }

  // Off at revision 0 is an earlier default, not the user's choice.
  const wasNeverAsked = !stored.pushConsent && stored.consentRevision === 0;
  const kept = wasNeverAsked ? { ...stored, pushConsent: true, consentRevision: 1 } : stored;
  const holdsSecret = stored.secret !== undefined;
  const secret = holdsSecret ? stored.secret : await readSecret(CAMPAIGN_SECRET_KEY);

  if (!isSecret(secret)) {
    // Restored onto another device, or damaged. The record goes first: the old id must never meet the new secret.
    const state = { ...kept, ...createCampaignIdentity() };
    await saveCampaignState(state);
    await writeSecret(CAMPAIGN_SECRET_KEY, state.secret);
    return state;
  }

  const state = { ...kept, secret };
  if (holdsSecret) await writeSecret(CAMPAIGN_SECRET_KEY, secret);
  if (holdsSecret || wasNeverAsked) await saveCampaignState(state);
  return state;
}

export function saveCampaignState({
  id,
  pushConsent,
  consentRevision,
  history,
}: CampaignState): Promise<void> {
  return record.write({ id, pushConsent, consentRevision, history: parseCampaignHistory(history) });
}

function isSecret(value: unknown): value is string {
  return matches(value, /^[a-f0-9]{64}$/);
}

function parseStoredState(value: unknown): StoredState | null {
  const { id, secret, pushConsent, consentRevision, history } = asFields(value) ?? {};
  if (!matches(id, /^[a-f0-9]{8}(-[a-f0-9]{4}){3}-[a-f0-9]{12}$/) || typeof pushConsent !== "boolean")
    return null;
  return {
    id,
    secret,
    pushConsent,
    consentRevision: asInteger(consentRevision, 0) ?? (pushConsent ? 0 : 1),
    history: parseCampaignHistory(history),
  };
}

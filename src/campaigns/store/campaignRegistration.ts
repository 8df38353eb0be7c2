/*
 * Decides whether the server must be told of this installation again. The body to send is boiled
 * down to a fingerprint, which is compared with the stored record of the last registration. A new
 * registration is due when one of the fingerprint's values has changed or the record is a day old.
 */
import { CAMPAIGN_PLATFORM } from "@/campaigns/records/campaignEligibility";
import { asFields, asInteger } from "@/core/parse";
import { APP_VERSION } from "@/core/settings";
import { createRecord } from "@/core/storage/record";
import type { CampaignState } from "./campaignState";

/** The last registration that the server took. */
export interface CampaignRegistrationRecord {
  fingerprint: string;
  at: number;
}

export type CampaignRegistrationBody = ReturnType<typeof campaignRegistrationBody>;

export const CAMPAIGN_REGISTRATION_INTERVAL_MS = 86_400_000;

const record = createRecord<CampaignRegistrationRecord | null>({
  key: "@vererazu/campaign-registration-v1",
  empty: () => null,
  parse: parseCampaignRegistrationRecord,
});

/**
 * A record that cannot be read counts as none, so isCampaignRegistrationCurrent answers false for
 * it.
 */
export const loadCampaignRegistration = () => record.read().catch(() => null);
export const saveCampaignRegistration = record.write;

export function parseCampaignRegistrationRecord(value: unknown): CampaignRegistrationRecord | null {
  const fields = asFields(value) ?? {};
  const { fingerprint } = fields;
  const at = asInteger(fields.at, 1);
  return typeof fingerprint === "string" && fingerprint.length <= 4000 && at ? { fingerprint, at } : null;
}

export function campaignRegistrationBody(
  { pushConsent, consentRevision }: CampaignState,
  token: string | null,
) {
  return {
    platform: CAMPAIGN_PLATFORM,
    version: APP_VERSION,
    consent: pushConsent,
    consentRevision,
    token,
    appUserId: null,
    environment: "production",
  };
}

export function campaignRegistrationFingerprint(
  installationId: string,
  body: CampaignRegistrationBody,
): string {
  const { platform, version, consent, consentRevision, token, appUserId, environment } = body;
  // An array fixes the order of the values, and JSON keeps null apart from the text "null".
  return JSON.stringify([
    installationId,
    platform,
    version,
    consent,
    consentRevision,
    token,
    appUserId,
    environment,
  ]);
}

export function isCampaignRegistrationCurrent(
  last: CampaignRegistrationRecord | null,
  fingerprint: string,
  now: number,
): boolean {
  // A time before last.at means the clock was set back, and the record no longer counts. At
  // exactly 86,400,000 ms it has run out too.
  return (
    last?.fingerprint === fingerprint && now >= last.at && now - last.at < CAMPAIGN_REGISTRATION_INTERVAL_MS
  );
}

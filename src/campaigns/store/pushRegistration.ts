/*
 * Keeps the server's record of this installation's push token and consent in step with the device.
 * A register pass fetches a token if consent is given, compares a fingerprint of the request body
 * with the last record, sends the body only when needed, and then takes over a newer consent from
 * the answer. Progress and outcome go into the view signal, while the last successful registration
 * is held in the closure and saved. The recover method is a separate path that needs consent and a
 * token but leaves that record alone.
 */
import { getCampaignPushToken } from "@/campaigns/push/getCampaignPushToken";
import { asFields, asInteger } from "@/core/parse";
import { changeFields, type Signal } from "@/core/state/signal";
import type { DevicePushToken } from "@/platform/notifications";
import {
  campaignRegistrationBody,
  campaignRegistrationFingerprint,
  type CampaignRegistrationRecord,
  isCampaignRegistrationCurrent,
  loadCampaignRegistration,
  saveCampaignRegistration,
} from "./campaignRegistration";
import { campaignRequest, CampaignRequestError, campaignRequestErrorCode } from "./campaignRequest";
import type { CampaignState } from "./campaignState";
import type { CampaignView } from "./campaignView";

export interface SyncOptions {
  requestPermission?: boolean;
  devicePushToken?: DevicePushToken;
  /** Registers although nothing has changed. */
  force?: boolean;
}

type UpdateState = (change: (state: CampaignState) => CampaignState) => Promise<unknown>;

const TOKEN_ERROR = {
  pushRegistrationStatus: "token-error",
  pushRegistrationErrorCode: "PUSH_TOKEN",
} as const;

/** Tells the server of the installation, its consent and its token. The caller runs one pass at a time. */
export function createPushRegistration(view: Signal<CampaignView>, updateState: UpdateState) {
  // Undefined means that the saved record has not been loaded yet, null that no registration
  // stands. Only undefined leads to a load, so storage is not read again after a successful one.
  let last: CampaignRegistrationRecord | null | undefined;

  const change = (fields: Partial<CampaignView>) => changeFields(view, fields);
  /** The change of consent has queued a pass of its own. */
  const isOutdated = (state: CampaignState) => view.get().state?.consentRevision !== state.consentRevision;

  function settle(token: string | null) {
    // The token matters only under consent. Without consent the status is idle, whatever the token
    // is.
    const withConsent = token ? "ready" : "permission-required";
    change({
      pushRegistrationStatus: view.get().state?.pushConsent ? withConsent : "idle",
      syncStatus: "ready",
    });
  }

  async function adoptServerConsent(answer: unknown) {
    const fields = asFields(answer) ?? {};
    const pushConsent = fields.consent;
    const consentRevision = asInteger(fields.consentRevision) ?? 0;
    // Only a strictly newer revision is adopted: with 4 held here, an answer with 4 is dropped and
    // one with 5 is taken. A missing or malformed revision counts as 0 and so cannot overwrite
    // local consent.
    if (typeof pushConsent !== "boolean" || consentRevision <= (view.get().state?.consentRevision ?? 0))
      return;
    await updateState((state) => ({ ...state, pushConsent, consentRevision }));
    if (!pushConsent) change({ permissionGranted: false });
  }

  async function register(state: CampaignState, { requestPermission, devicePushToken, force }: SyncOptions) {
    change({
      pushRegistrationStatus: state.pushConsent ? "checking" : "idle",
      pushRegistrationErrorCode: null,
    });
    // A null token has two meanings that must stay apart: no token was given, or fetching it
    // threw. The flag below marks the second, which still reaches the server but ends as an error.
    let token: string | null = null;
    let hasTokenFailed = false;
    try {
      if (state.pushConsent) token = await getCampaignPushToken(requestPermission, devicePushToken);
    } catch {
      hasTokenFailed = true;
    }
    if (last === undefined) last = await loadCampaignRegistration();
    // Consent may have changed during the waits above. Stopping here keeps a stale choice from
    // being sent.
    if (isOutdated(state)) return;
    change({ permissionGranted: token !== null });

    const body = campaignRegistrationBody(state, token);
    const fingerprint = campaignRegistrationFingerprint(state.id, body);
    // A failed token skips this shortcut, so the server is told even if the fingerprint matches
    // the last record.
    if (!force && !hasTokenFailed && isCampaignRegistrationCurrent(last, fingerprint, Date.now()))
      return settle(token);

    let answer: unknown;
    try {
      answer = await campaignRequest("campaign-installations", body, state);
    } catch (error) {
      // Any other error counts as being offline and ends the pass without throwing, whereas a
      // CampaignRequestError is shown and thrown on to the caller. In both cases the last record
      // stays as it was.
      if (!(error instanceof CampaignRequestError)) return change({ pushRegistrationStatus: "offline" });
      const pushRegistrationErrorCode = campaignRequestErrorCode(error);
      change(
        hasTokenFailed ? TOKEN_ERROR : { pushRegistrationStatus: "server-error", pushRegistrationErrorCode },
      );
      throw error;
    }
    // After a failed token the server holds none: the earlier registration no longer stands.
    last = hasTokenFailed ? null : { fingerprint, at: Date.now() };
    // A failed save is tolerated: the record in memory still serves later passes of this instance.
    await saveCampaignRegistration(last).catch(() => undefined);
    // Must come before settle, which reads consent from the view again to choose the status.
    await adoptServerConsent(answer);
    if (!hasTokenFailed) return settle(token);
    change(TOKEN_ERROR);
    // The server has accepted the request, yet the pass still rejects, so that the caller does not
    // take it for a complete registration.
    throw new Error("Push registration unavailable");
  }

  /** For a token that the server holds under another installation. The empty code asks it to send one. */
  async function recover(code: string): Promise<"sent" | "recovered"> {
    const { state } = view.get();
    if (!state?.pushConsent) throw new Error("Recovery requires consent");
    const token = await getCampaignPushToken();
    // The token request can take a while, so the consent revision is compared again before
    // anything is sent.
    if (!token || isOutdated(state)) throw new Error("Registration changed");
    const answer = asFields(await campaignRequest("campaign-installations/recovery", { token, code }, state));
    if (answer?.recovered === true) return "recovered";
    if (answer?.sent === true) return "sent";
    throw new Error("Invalid recovery response");
  }

  return { register, recover };
}

/*
 * Puts a layer of fallbacks between the store and the native module. Promise-returning calls run
 * through ask, which turns an absent module, a throw, a rejection or a timeout into undefined, and
 * each method then maps that undefined to an answer its caller can tell from success. Nothing is
 * remembered between calls, so putting them in order is left to the caller, as moduleSync does
 * with its queue.
 */
import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { asFields, asInteger } from "@/core/parse";
import type { FocusProtectionConfiguration } from "@/protection/model/protectionSettings";
import type {
  AndroidPermissionEnvironment,
  FocusProtectionModule,
  InstalledProtectionApp,
  NativeFocusProtectionStatus,
  NativeProtectionSession,
} from "./protectionModule";

export const NATIVE_STATUS_READ_TIMEOUT_MS = 5000;
const ENVIRONMENT_READ_TIMEOUT_MS = 2000;
/** Just after a start or a return, iOS may not know yet that the permission was given. */
const IOS_REREAD_DELAYS_MS = [250, 750];

export const DEFAULT_NATIVE_STATUS: NativeFocusProtectionStatus = {
  authorizationStatus: "unavailable",
  platformAvailable: false,
  serviceEnabled: false,
};

export function isAuthorized(status: NativeFocusProtectionStatus): boolean {
  return status.authorizationStatus === "authorized";
}

/**
 * Compares strictly, so a module that leaves out serviceConnected or enforcementError is not
 * reported as broken.
 */
export function needsRepair(status: NativeFocusProtectionStatus): boolean {
  return isAuthorized(status) && (status.serviceConnected === false || status.enforcementError === true);
}

/** Nothing here fails: a module that is absent, throws or takes too long gives each call's safe answer. */
export function createNativeProtection(module: FocusProtectionModule | null, platform: string) {
  async function ask<T>(
    call: (present: FocusProtectionModule) => Promise<T> | undefined,
    timeoutMs?: number,
  ) {
    try {
      // Calling inside the try also catches a synchronous throw. An optional method the module
      // lacks gives undefined here, which skips the timeout.
      const answer = module ? call(module) : undefined;
      // The await must stay: returning the bare promise would let its rejection get past the
      // catch.
      return await (answer && timeoutMs ? waitForNativeOperation(answer, { timeoutMs }) : answer);
    } catch {
      return undefined;
    }
  }
  const succeeds = async (...call: Parameters<typeof ask<boolean>>) => (await ask(...call)) === true;

  async function readStatus(): Promise<NativeFocusProtectionStatus> {
    const status = await ask((it) => it.getStatusAsync(), NATIVE_STATUS_READ_TIMEOUT_MS);
    // The default has platformAvailable false, which moduleSync takes as "no answer yet" rather
    // than as a refusal.
    return status && asFields(status) ? status : DEFAULT_NATIVE_STATUS;
  }

  return {
    async getConfirmedStatus(): Promise<NativeFocusProtectionStatus> {
      let status = await readStatus();
      // Up to three reads on iOS: at once, 250 ms later and 750 ms after that, ending early once
      // authorized. Elsewhere the list is empty and the first read stands.
      for (const delay of module && platform === "ios" ? IOS_REREAD_DELAYS_MS : []) {
        if (isAuthorized(status)) break;
        await new Promise((resolve) => setTimeout(resolve, delay));
        status = await readStatus();
      }
      return status;
    },
    subscribe(listener: () => void): { remove(): void } | undefined {
      try {
        return module?.addListener?.("onRuntimeChanged", listener);
      } catch {
        return undefined;
      }
    },
    async getPermissionEnvironment(): Promise<AndroidPermissionEnvironment | null> {
      const facts = await ask((it) => it.getPermissionEnvironmentAsync?.(), ENVIRONMENT_READ_TIMEOUT_MS);
      // One missing or malformed field discards the whole answer, so callers get complete facts or
      // null.
      const isWhole =
        typeof facts?.manufacturer === "string" &&
        typeof facts.systemLocale === "string" &&
        asInteger(facts.sdkVersion, 1) !== null;
      return isWhole ? facts : null;
    },
    async requestAuthorization(): Promise<string> {
      const answer = await ask((it) => it.requestAuthorizationAsync(), NATIVE_PERMISSION_TIMEOUT_MS);
      // Silence from a present module counts as a refusal; "unavailable" is kept for having no
      // module.
      return answer ?? (module ? "denied" : "unavailable");
    },
    async getInstalledApps(): Promise<InstalledProtectionApp[] | null> {
      const apps = await ask((it) => it.getInstalledAppsAsync());
      // Null means the read failed, while an empty array is a valid answer; loadInstalledApps
      // relies on the difference.
      return Array.isArray(apps) ? apps : null;
    },
    openSettings: () => succeeds((it) => it.openAuthorizationSettingsAsync(), NATIVE_PERMISSION_TIMEOUT_MS),
    // The enabled flag is dropped because the module's type has none, so every schedule passed in
    // is sent on as one to keep.
    syncConfiguration: ({ activeListId, lists, schedules }: FocusProtectionConfiguration) =>
      succeeds((it) =>
        it.syncConfigurationAsync({
          activeListId,
          lists: lists.map(({ id, androidPackages }) => ({ id, packageNames: androidPackages })),
          schedules: schedules.map(({ enabled: _enabled, ...schedule }) => schedule),
        }),
      ),
    setSession: (session: NativeProtectionSession) => succeeds((it) => it.setSessionAsync(session)),
    endTemporaryAllowance: () => succeeds((it) => it.endTemporaryAllowanceAsync?.()),
    deleteSelection: (listId: string) => ask((it) => it.deleteSelectionAsync(listId)),
  };
}

export type NativeProtection = ReturnType<typeof createNativeProtection>;

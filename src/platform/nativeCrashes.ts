import { type TurboModule, TurboModuleRegistry } from "react-native";

interface ErrorServiceModule extends TurboModule {
  initNativeSdk(options: object): Promise<boolean>;
}

export interface CrashReportOptions {
  dsn: string;
  environment: string;
  release: string;
}

/**
 * Reports crashes of the native code, which no script sees; those of scripts are left out there. The error
 * service's module is asked for by name: its scripts would only repeat what the app reports itself.
 */
export function reportNativeCrashes(options: CrashReportOptions): void {
  TurboModuleRegistry.get<ErrorServiceModule>("RNSentry")
    ?.initNativeSdk({
      ...options,
      enableNativeCrashHandling: true,
      enableNdk: true,
      enableAutoSessionTracking: false,
      sendClientReports: false,
      sendDefaultPii: false,
      attachScreenshot: false,
      attachViewHierarchy: false,
      maxBreadcrumbs: 0,
    })
    .catch(() => undefined);
}

import { type TurboModule, TurboModuleRegistry } from "react-native";

interface PermissionsModule extends TurboModule {
  canScheduleExactAlarms(): Promise<boolean>;
}

/**
 * Whether the system lets the app notify on the minute; null where nothing can tell, as in Expo's own client.
 * There the package's own index would end the app, so its module is asked for by name.
 */
export async function canScheduleExactAlarms(): Promise<boolean | null> {
  return (
    (await TurboModuleRegistry.get<PermissionsModule>("RNPermissions")?.canScheduleExactAlarms()) ?? null
  );
}

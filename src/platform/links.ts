import { applicationId } from "expo-application";
import { startActivityAsync } from "expo-intent-launcher";
import { Linking, Platform } from "react-native";

/** False when nothing on the device opened the address. */
export async function openLink(address: string): Promise<boolean> {
  return Linking.openURL(address).then(
    () => true,
    () => false,
  );
}

export type SystemPage = "app" | "notifications" | "sound" | "exactAlarms";

/** Where there are none, nothing offers to open them. */
export const hasSystemPages = true;

/** Opens a page of the system's settings; false when it has no such page. */
export async function openSystemPage(page: SystemPage): Promise<boolean> {
  if (page === "app" || (page === "notifications" && Platform.OS === "ios")) {
    return Linking.openSettings().then(
      () => true,
      () => false,
    );
  }
  if (Platform.OS !== "android") return false;
  switch (page) {
    case "notifications":
      return openAndroidPage("android.settings.APP_NOTIFICATION_SETTINGS", {
        extra: { "android.provider.extra.APP_PACKAGE": applicationId },
      });
    case "sound":
      return openAndroidPage("android.settings.SOUND_SETTINGS");
    case "exactAlarms":
      return openAndroidPage("android.settings.REQUEST_SCHEDULE_EXACT_ALARM", {
        data: `package:${applicationId}`,
      });
  }
}

/** A missing page is refused at once; an opened one answers only when the user comes back. */
const REFUSAL_MS = 500;

function openAndroidPage(
  action: string,
  options?: Parameters<typeof startActivityAsync>[1],
): Promise<boolean> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve(true), REFUSAL_MS);
    startActivityAsync(action, options).then(
      () => resolve(true),
      () => {
        clearTimeout(timer);
        resolve(false);
      },
    );
  });
}

import { getInstallReferrerAsync } from "expo-application";
import { Platform } from "react-native";

/** What the store was told by the link that led to the installation; "" where there is nothing to read. */
export async function getInstallReferrer(): Promise<string> {
  if (Platform.OS !== "android") return "";
  try {
    return await getInstallReferrerAsync();
  } catch (error) {
    if ((error as { code?: unknown } | null)?.code === "ERR_APPLICATION_INSTALL_REFERRER_UNAVAILABLE")
      return "";
    throw error;
  }
}

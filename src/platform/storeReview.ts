import { nativeModule } from "./nativeModule";

/** The package fails as it is loaded in a build without its native half. */
async function loadPackage() {
  return nativeModule("ExpoStoreReview") ? import("expo-store-review") : null;
}

export async function canRequestStoreReview(): Promise<boolean> {
  const store = await loadPackage();
  return store !== null && (await store.isAvailableAsync()) && (await store.hasAction());
}

/** The store decides by itself whether its dialog shows, and does not tell. */
export async function requestStoreReview(): Promise<void> {
  const store = await loadPackage();
  if (!store) throw new Error("Store review is unavailable");
  await store.requestReview();
}

import { requireOptionalNativeModule } from "expo";

/** One of the app's own native modules; null in a build without it. */
export function nativeModule<T extends object>(name: string): T | null {
  return requireOptionalNativeModule<T>(name);
}

/** A browser has none. Only a journey or a tool puts a double there, before the app starts. */
export function nativeModule<T extends object>(name: string): T | null {
  return (globalThis as { nativeModules?: Record<string, T> }).nativeModules?.[name] ?? null;
}

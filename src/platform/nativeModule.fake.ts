/** Put a module's double here under its name; without one it is absent. */
export const nativeModules = new Map<string, object>();

export function nativeModule<T extends object>(name: string): T | null {
  return (nativeModules.get(name) as T | undefined) ?? null;
}

export function nativeModule<T extends object>(_name: string): T | null {
  return null;
}

export function androidApiLevel(): number | null {
  return null;
}

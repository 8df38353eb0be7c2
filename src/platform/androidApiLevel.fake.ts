let level: number | null = 36;

export const androidApiLevel = () => level;

export function setAndroidApiLevel(next: number | null): void {
  level = next;
}

/** The colour without any opacity. A fade to "transparent", which is black, would pass through grey. */
export function clearOf(color: string): string {
  return withOpacity(color, "00", 0) ?? "transparent";
}

/** The four colours of the header's fade: solid twice, at 70 %, and clear. */
export function fadeColors(color: string): [string, string, string, string] {
  return [color, color, withOpacity(color, "B3", 0.7) ?? color, clearOf(color)];
}

function withOpacity(color: string, hex: string, share: number): string | null {
  if (/^#[\da-f]{6}$/i.test(color)) return color + hex;
  if (/^#[\da-f]{3}$/i.test(color)) return color.replace(/\w/g, "$&$&") + hex;
  const components = /^rgba?\(([^)]*)/i.exec(color)?.[1]?.split(",").slice(0, 3);
  return components ? `rgba(${components.map((part) => part.trim()).join(",")},${share})` : null;
}

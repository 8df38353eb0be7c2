/** A Latin or mixed name keeps its own direction, and does not reorder the Arabic round it. */
export function isolatedRoomName(name: string): string {
  return `\u200F\u2068${name}\u2069`;
}

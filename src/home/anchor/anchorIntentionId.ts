/** Tomorrow's first intention carries this mark in its id, wherever it is kept. */
export function isAnchorIntentionId(id: string): boolean {
  return id.startsWith("imported-anchor-");
}

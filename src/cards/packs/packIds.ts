const PACK = /^cp-[1-9]\d{0,14}$/;
const SECTION = /^s-[1-9]\d{0,14}$/;
const CARD = /^k-[0-9a-f]{12}$/;

export function isPackId(value: unknown): value is string {
  return typeof value === "string" && PACK.test(value);
}

export function isSectionId(value: unknown): value is string {
  return typeof value === "string" && SECTION.test(value);
}

/** The id that a pack gives its card; see `packCardId` for the one in the database. */
export function isPackCardId(value: unknown): value is string {
  return typeof value === "string" && CARD.test(value);
}

/** Names one state of the content of a pack or test. */
export function isRevision(value: unknown): value is string {
  return typeof value === "string" && /^[0-9a-f]{16}$/.test(value);
}

export function packDeckId(packId: string): string {
  return `d-${packId}`;
}

/** The id in the database of a card that its pack knows by another. */
export function packCardId(id: string): string {
  return `c-${id}`;
}

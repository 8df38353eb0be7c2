/**
 * Holds tags in a set without queueing, so a tag held twice needs one release.
 */
export const awakeTags = new Set<string>();

export function holdAwake(tag: string): void {
  awakeTags.add(tag);
}

export function releaseAwake(tag: string): void {
  awakeTags.delete(tag);
}

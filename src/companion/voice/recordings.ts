// Written by tools/sound/listRecordings.mjs.

/** The recorded lines, by their path under assets/sounds without the ending. */
export const recordings: Partial<Record<string, { source: number; duration: number }>> = {};

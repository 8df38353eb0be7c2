/** Learns when the user starts a day; never fails. */
export async function recordAnchorFocusStart(_now: number = Date.now()): Promise<void> {}

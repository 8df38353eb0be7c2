/** A finger needs no help. */
export function enableMouseScroll(): void {}

/**
 * Runs in each page before the app. A page at rest draws its animations and its film sixty times a second, without a
 * graphics card; browsers side by side would spend most of their time on that. So here animations take fewer steps
 * in the same time, and the film behind the page goes slowly.
 */
export function spareFrames(): void {
  const FRAME_MS = 50;
  const later = globalThis.setTimeout.bind(globalThis);
  const waiting = new Map<number, FrameRequestCallback>();
  let isPlanned = false;
  let lastId = 0;

  globalThis.requestAnimationFrame = (draw) => {
    if (!isPlanned) later(drawAll, FRAME_MS);
    isPlanned = true;
    waiting.set((lastId += 1), draw);
    return lastId;
  };
  globalThis.cancelAnimationFrame = (id) => void waiting.delete(id ?? 0);

  function drawAll() {
    isPlanned = false;
    const now = performance.now();
    const newest = lastId;
    for (const [id, draw] of waiting) {
      if (id > newest) break;
      waiting.delete(id);
      try {
        draw(now);
      } catch (error) {
        reportError(error);
      }
    }
  }

  function slowDown({ target }: Event) {
    if (target instanceof HTMLVideoElement && target.loop && target.muted) target.playbackRate = 0.1;
  }
  document.addEventListener("playing", slowDown, true);
}

/**
 * Runs in each page before the app. Without a graphics card, what moves on a page at rest costs as much as all else
 * on it: the film behind home stands still here, and whatever breathes for ever does so slowly. Films with a sound
 * or an end of their own are what a journey is about.
 */
export function slowMotion(): void {
  function stopFilm({ target }: Event) {
    if (target instanceof HTMLVideoElement && target.loop && target.muted) target.playbackRate = 0;
  }
  function slowDown({ target }: Event) {
    for (const animation of (target as Element).getAnimations()) {
      if (animation.effect?.getTiming().iterations === Infinity) animation.updatePlaybackRate(0.1);
    }
  }
  document.addEventListener("playing", stopFilm, true);
  document.addEventListener("animationstart", slowDown, true);
}

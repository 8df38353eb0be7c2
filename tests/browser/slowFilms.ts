/**
 * Runs in each page before the app. Without a graphics card the film behind home costs as much as all else on a page
 * at rest, so it goes slowly here. Films with a sound or an end of their own are what a journey is about.
 */
export function slowFilms(): void {
  function slowDown({ target }: Event) {
    if (target instanceof HTMLVideoElement && target.loop && target.muted) target.playbackRate = 0.1;
  }
  document.addEventListener("playing", slowDown, true);
}

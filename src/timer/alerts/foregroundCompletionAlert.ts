/**
 * Asked at the start of every touch, which it never takes. In front the end of a phase is a short
 * cue of the app's own, so there is no alert to stop.
 */
export function stopForegroundCompletionAlertOnTouch(): boolean {
  return false;
}

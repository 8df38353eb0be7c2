/** Asked at the start of every touch; never takes it. */
export function stopForegroundCompletionAlertOnTouch(): boolean {
  return false;
}

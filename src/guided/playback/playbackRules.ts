import type { AppActivity } from "@/platform/appState";

export const PLAYBACK_SKIP_SECONDS = 10;
export const FORWARD_BUFFER_SECONDS = 45;
export const VIDEO_MIN_BUFFER_SECONDS = 4;
export const PLAYBACK_WAIT_NOTICE_MS = 15_000;
export const PLAYBACK_RATES: readonly number[] = [0.75, 1, 1.25, 1.5, 2];

const RENEWAL_MS = 60_000;

export function nextPlaybackRate(rate: number): number {
  return PLAYBACK_RATES[(PLAYBACK_RATES.indexOf(rate) + 1) % PLAYBACK_RATES.length]!;
}

/** Android shows a full-screen video in a window of its own, which sends the app's to the background. */
export function isVideoForeground(activity: AppActivity, platform: string, isFullScreen: boolean): boolean {
  return activity === "active" || (platform === "android" && isFullScreen);
}

export function shouldRenewPlaybackSource(expiresAt: number | null, now = Date.now()): boolean {
  return expiresAt !== null && expiresAt <= now + RENEWAL_MS;
}

/** A server that only hands out short-lived addresses must not be asked in a circle. */
export function canAutomaticallyRenew(lastRenewAt: number | null, now = Date.now()): boolean {
  return lastRenewAt === null || now - lastRenewAt >= RENEWAL_MS;
}

/** "62:05": minutes go on past the hour. */
export function formatGuidedContentTime(seconds: number): string {
  const whole = Math.floor(Math.max(0, seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, "0")}`;
}

import type { SystemPage } from "./links";

/** Addresses come from servers too; a "javascript:" one would run inside the app. */
const OUTSIDE = new Set(["http:", "https:", "mailto:", "tel:", "sms:"]);

export async function openLink(address: string): Promise<boolean> {
  if (!URL.canParse(address) || !OUTSIDE.has(new URL(address).protocol)) return false;
  // Null when the browser blocks new windows; with "noopener" it would always be.
  const opened = window.open(address, "_blank");
  if (opened) opened.opener = null;
  return opened !== null;
}

export const hasSystemPages = false;

export async function openSystemPage(_page: SystemPage): Promise<boolean> {
  return false;
}

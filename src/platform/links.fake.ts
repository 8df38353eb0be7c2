import type { SystemPage } from "./links";

export const openedLinks: string[] = [];
export const openedPages: SystemPage[] = [];

/** Put an address or page here to have the device refuse it. */
export const refusedLinks = new Set<string>();

export async function openLink(address: string): Promise<boolean> {
  if (refusedLinks.has(address)) return false;
  openedLinks.push(address);
  return true;
}

export const hasSystemPages = true;

export async function openSystemPage(page: SystemPage): Promise<boolean> {
  if (refusedLinks.has(page)) return false;
  openedPages.push(page);
  return true;
}

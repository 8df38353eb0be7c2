/*
 * Opens the account page, so that callers need not know its route.
 */
import { openPage } from "@/core/kit/pageNavigation";

export function openAccountPage(): void {
  openPage("/account");
}

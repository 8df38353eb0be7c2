/*
 * Tells whether commitment mode may be offered now, which takes a visible discovery, a
 * configuration that protects focus, an authorized status and the mode still being off.
 */
import { protectsFocus } from "@/protection/model/protectionSettings";
import { isAuthorized } from "@/protection/store/nativeProtection";
import type { ProtectionState } from "@/protection/store/protectionState";

export function isCommitmentOfferDue(protection: ProtectionState): boolean {
  const { isCommitmentDiscoveryVisible, effectiveConfiguration: configuration, nativeStatus } = protection;
  return (
    isCommitmentDiscoveryVisible &&
    protectsFocus(configuration) &&
    isAuthorized(nativeStatus) &&
    !configuration.commitmentModeEnabled
  );
}

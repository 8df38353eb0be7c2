/*
 * Gives the quick test client its way to the companion's service: shared identity, wallet check
 * and headers, with the origin looked up anew at each access.
 */
import type { QuickTestService } from "@/cards/selftests/quickTestClient";
import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { walletAccessAllowed } from "@/companion/client/storedIdentity";
import { wylaHeaders } from "@/companion/client/wylaHeaders";
import { backendBase } from "@/core/requests/backendBase";

export const quickTestService: QuickTestService = {
  get origin() {
    return backendBase() ?? "";
  },
  ensureIdentity,
  walletAccessAllowed,
  wylaHeaders,
};

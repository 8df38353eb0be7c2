import { useSafeAreaInsets } from "react-native-safe-area-context";
import { accountWalletScope } from "@/companion/wallet/accountWalletScope";
import { deviceWalletKept, takeDeviceWalletKept } from "@/companion/wallet/prepareAccountWallet";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";

/** Tells once, after a sign-in, that the guest's points have not come along. It stays until it is read. */
export function KeptPointsNotice() {
  const owner = useSignal(accountWalletScope, (scope) => scope?.owner ?? null);
  const kept = useSignal(deviceWalletKept);
  // It may stand there for long, and so leaves the tabs and the chat's field free.
  const footer = useTabContentInset() - useSafeAreaInsets().bottom;
  if (kept === null || kept !== owner) return null;
  return (
    <AppPortal>
      <AppSnackbar
        visible
        action={{ label: appStrings.smartWyla.control.close }}
        duration={Infinity}
        onDismiss={() => void takeDeviceWalletKept(owner)}
        wrapperStyle={{ bottom: footer }}
      >
        {appStrings.wylaGuest.pointsKept}
      </AppSnackbar>
    </AppPortal>
  );
}

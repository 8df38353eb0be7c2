import type { PropsWithChildren } from "react";
import { AccountProvider } from "@/account/AccountProvider";
import { useFocusAtmosphere } from "@/home/atmospheres/FocusAtmosphereProvider";

/** Hands home's atmosphere down to the backups. */
export function AccountRoot({ children }: PropsWithChildren) {
  const { isReady, isChosen, preferredAtmosphereId, selectAtmosphere } = useFocusAtmosphere();
  const atmosphere = {
    isReady,
    preferredAtmosphereId: isChosen ? preferredAtmosphereId : null,
    selectAtmosphere,
  };
  return <AccountProvider atmosphere={atmosphere}>{children}</AccountProvider>;
}

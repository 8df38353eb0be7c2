import type { PropsWithChildren } from "react";
import { AccountProvider } from "@/account/AccountProvider";
import { useFocusAtmosphere } from "@/home/atmospheres/FocusAtmosphereProvider";
import { backupAtmosphereOf } from "./backupAtmosphereOf";

/** Hands home's atmosphere down to the backups. */
export function AccountRoot({ children }: PropsWithChildren) {
  const atmosphere = backupAtmosphereOf(useFocusAtmosphere());
  return <AccountProvider atmosphere={atmosphere}>{children}</AccountProvider>;
}

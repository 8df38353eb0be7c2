import { usePathname } from "expo-router";
import { use, useEffect, useRef } from "react";
import { useAccount } from "@/account/AccountProvider";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";

/**
 * Lets a step that was interrupted for a sign-in go on, or fall away, once the user is back.
 * The wallet follows a change of account by itself.
 */
export function WylaAccountBridge() {
  const wyla = use(SmartWylaContext);
  const account = useAccount();
  const isSigningIn = account?.status === "signing-in";
  const isSignedIn = Boolean(account?.ready && account.metadata);
  const isOnAccountPages = usePathname().startsWith("/account");
  const before = useRef({ isSigningIn, isOnAccountPages });

  useEffect(() => {
    const was = before.current;
    before.current = { isSigningIn, isOnAccountPages };
    if (was.isSigningIn && !isSigningIn) wyla.get().signInEnded(isSignedIn);
    if (was.isOnAccountPages && !isOnAccountPages) wyla.get().abandonSignIn();
  }, [isOnAccountPages, isSignedIn, isSigningIn, wyla]);
  return null;
}

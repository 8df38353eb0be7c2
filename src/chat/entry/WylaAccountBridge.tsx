import { router, useGlobalSearchParams, usePathname } from "expo-router";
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
  const path = usePathname();
  const isOnAccountPages = path.startsWith("/account");
  const { after, from, ...others } = useGlobalSearchParams<Record<string, string>>();
  const query = new URLSearchParams(others).toString();
  const address = query ? `${path}?${query}` : path;
  const before = useRef({ isSigningIn, isOnAccountPages, address, after });

  useEffect(() => {
    const was = before.current;
    before.current = { isSigningIn, isOnAccountPages, address, after };
    if (was.isSigningIn && !isSigningIn) wyla.get().signInEnded(isSignedIn);
    // A reload forgets the waiting step and the page below; the address keeps both.
    if (!was.isOnAccountPages && isOnAccountPages && after && !from) router.setParams({ from: was.address });
    if (was.isOnAccountPages && !isOnAccountPages) {
      const hadStep = wyla.get().abandonSignIn();
      if (!hadStep && was.after === "chat" && isSignedIn) wyla.get().open();
    }
  }, [address, after, from, isOnAccountPages, isSignedIn, isSigningIn, wyla]);
  return null;
}

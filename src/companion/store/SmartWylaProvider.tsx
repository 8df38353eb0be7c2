import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { createShared } from "@/core/async/shared";
import { captureError } from "@/core/errors/captureError";
import { openPage } from "@/core/kit/pageNavigation";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { lazyPart } from "@/core/launch/lazyPart";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { createSignalHook } from "@/core/state/storeContext";
import { type SmartWyla, SWITCHED_OFF } from "./smartWyla";

const SmartWylaViews = lazyPart(() => import("./SmartWylaViews"), "SmartWylaViews");

export const SmartWylaContext = createContext<ReadonlySignal<SmartWyla>>(createSignal(SWITCHED_OFF));

export function SmartWylaProvider({ children }: PropsWithChildren) {
  return isCompanionAvailable() ? <RunningWyla>{children}</RunningWyla> : children;
}

function RunningWyla({ children }: PropsWithChildren) {
  const [late] = useState(createLateStore);
  const isLaunched = useAppLaunchFinished();
  // This effect stands before the loading one, so the store is marked as kept before a load can
  // begin.
  useEffect(() => late.keep(), [late]);
  // `void` hides the result, which React would otherwise take for a clean-up function.
  useEffect(() => void (isLaunched && late.load()), [isLaunched, late]);
  return (
    <SmartWylaContext value={late.wyla}>
      {children}
      <SmartWylaViews wyla={late.wyla} />
    </SmartWylaContext>
  );
}

/** Outside the provider the companion is switched off. */
export const useSmartWyla = createSignalHook(() => use(SmartWylaContext));

/** The store's code comes after the first screen, or when that screen asks for the wallet. */
function createLateStore() {
  let stops: (() => void)[] = [];
  let isKept = true;

  // A failed load is reported and answers SWITCHED_OFF instead of rejecting, so a waiting
  // operation goes on with that state's version.
  const load = createShared(async (): Promise<SmartWyla> => {
    try {
      if (stops.length > 0) return wyla.get();
      const { createSmartWylaStore } = await import("./smartWylaStore");
      // The provider may have gone while the code was loading; a store started now would have
      // nobody to stop it.
      if (!isKept) return SWITCHED_OFF;
      const store = createSmartWylaStore((after) => openPage({ pathname: "/account", params: { after } }));
      const show = () => wyla.set(store.wyla.get());
      // Subscribing comes before the start so that changes made during it are seen; `show` then
      // copies the state as it stands.
      stops = [store.wyla.subscribe(show), store.start()];
      show();
      return wyla.get();
    } catch (error) {
      captureError(error, {
        operation: "wyla.code.load",
        safeMessage: "Could not load the companion's code",
      });
      return SWITCHED_OFF;
    }
  });

  const wyla = createSignal<SmartWyla>({
    ...SWITCHED_OFF,
    enabled: true,
    whenReady: () => load().then((loaded) => loaded.whenReady()),
    refreshWallet: () => load().then((loaded) => loaded.refreshWallet()),
    readAccess: () => load().then((loaded) => loaded.readAccess()),
    ensureBalance: () => load().then((loaded) => loaded.ensureBalance()),
    activate: () => load().then((loaded) => loaded.activate()),
  });

  function keep(): () => void {
    isKept = true;
    return () => {
      isKept = false;
      // `splice` empties the list as it hands it over, so nothing is stopped twice and a later
      // load builds a new store.
      stops.splice(0).forEach((stop) => stop());
    };
  }
  return { wyla, load, keep };
}

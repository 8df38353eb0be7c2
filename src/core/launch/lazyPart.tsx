import { type ComponentType, useEffect, useState } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { appStrings } from "@/core/texts/appStrings";
import { useAppLaunchFinished } from "./AppLaunchProvider";
import { createLazyCode, type PropsOf, useLazyCode } from "./lazyCode";

const RETRY_MS = 3000;

/**
 * A view that the first screen is whole without: its code is loaded once that stands, and nothing
 * waits for it. It is asked for until it is there; what the app needs later on sooner, and missed aloud.
 */
export function lazyPart<Module, Name extends keyof Module>(
  importModule: () => Promise<Module>,
  name: Name,
  { isNeeded = false } = {},
): ComponentType<PropsOf<Module, Name>> {
  const code = createLazyCode(importModule, name);

  return function LazyPart(props) {
    const state = useLazyCode(code, useAppLaunchFinished());
    const [retries, setRetries] = useState(0);
    // Each failure is a state of its own, also one that follows the last at once.
    useEffect(() => {
      if (state.status !== "failed") return;
      const retry = () => {
        if (isNeeded) setRetries((count) => count + 1);
        void code.load();
      };
      const timer = setTimeout(retry, isNeeded ? RETRY_MS : 5 * RETRY_MS);
      return () => clearTimeout(timer);
    }, [state]);
    if (state.status === "loaded") return <state.Component {...props} />;
    // The first retry is silent; from then on the message stays, also during the next ones.
    const isMissed = retries > 1 || (retries === 1 && state.status === "failed");
    return isMissed ? <PartMissing onRetry={code.retry} /> : null;
  };
}

/** In its own place, so that it lies over no other page. */
function PartMissing({ onRetry }: { onRetry: () => Promise<void> }) {
  const bottom = useTabContentInset() - useSafeAreaInsets().bottom - 12;
  return (
    <AppSnackbar
      action={{ label: appStrings.common.retry, onPress: () => void onRetry() }}
      duration={Infinity}
      // It goes once the part is there.
      onDismiss={() => undefined}
      tone="error"
      visible
      wrapperStyle={{ bottom }}
    >
      {appStrings.common.loadFailed}
    </AppSnackbar>
  );
}

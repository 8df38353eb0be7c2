import { router, useIsFocused, useLocalSearchParams } from "expo-router";
import { useEffect } from "react";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { useThoughtVault, useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";
import { LazyThoughtVaultSheet } from "./LazyThoughtVaultSheet";

/** Shows a review that was asked for, also by the reminder's link, as soon as its screen allows it. */
export function ThoughtVaultReviewHost({ allowed }: { allowed: boolean }) {
  const { requestReview, dismissReview, setReviewPresented } = useThoughtVaultActions();
  const isShown = useThoughtVault((vault) => vault.isReviewRequested) && allowed;

  const isFocused = useIsFocused();
  // Removed during the start, the parameter would stay in a browser's address and come back with a reload.
  const isLaunched = useAppLaunchFinished();
  const { thoughtVault } = useLocalSearchParams<{ thoughtVault?: string | string[] }>();
  const isSettled = useThoughtVault((vault) => vault.isReady || vault.hasLoadError);
  const isLinked = isLaunched && isFocused && isSettled && [thoughtVault].flat()[0] === "review";
  useEffect(() => {
    if (!isLinked) return;
    requestReview();
    router.setParams({ thoughtVault: undefined });
  }, [isLinked, requestReview]);

  useEffect(() => {
    setReviewPresented(isShown);
    return () => setReviewPresented(false);
  }, [isShown, setReviewPresented]);

  return <LazyThoughtVaultSheet onDismiss={dismissReview} visible={isShown} />;
}

import { useLocalSearchParams, useNavigation } from "expo-router";
import { useEffect } from "react";
import { useThoughtVault, useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";
import { LazyThoughtVaultSheet } from "./LazyThoughtVaultSheet";

/** Shows a review that was asked for, also by the reminder's link, as soon as its screen allows it. */
export function ThoughtVaultReviewHost({ allowed }: { allowed: boolean }) {
  const { requestReview, dismissReview, setReviewPresented } = useThoughtVaultActions();
  const isShown = useThoughtVault((vault) => vault.isReviewRequested) && allowed;

  const navigation = useNavigation<{ setParams(params: { thoughtVault: undefined }): void }>();
  const { thoughtVault } = useLocalSearchParams<{ thoughtVault?: string | string[] }>();
  const isSettled = useThoughtVault((vault) => vault.isReady || vault.hasLoadError);
  const isLinked = isSettled && [thoughtVault].flat()[0] === "review";
  useEffect(() => {
    if (!isLinked) return;
    requestReview();
    navigation.setParams({ thoughtVault: undefined });
  }, [isLinked, navigation, requestReview]);

  useEffect(() => {
    setReviewPresented(isShown);
    return () => setReviewPresented(false);
  }, [isShown, setReviewPresented]);

  return <LazyThoughtVaultSheet onDismiss={dismissReview} visible={isShown} />;
}

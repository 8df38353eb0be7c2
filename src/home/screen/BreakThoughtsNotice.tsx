/*
 * Offers, in a snackbar, a review of the thoughts that were put aside. The keys come from a signal
 * and the thoughts from the vault, and only a key found in both counts. The action asks the vault
 * for a review, while dismissal is left to the owner through onSeen.
 */
import type { StyleProp, ViewStyle } from "react-native";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import type { ReadonlySignal } from "@/core/state/signal";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useThoughtVault, useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";

const texts = appStrings.mentalExercises.mindDump.review;

interface Props {
  /** A short break is on, and nothing else is being said. */
  hasRoom: boolean;
  offeredKeys: ReadonlySignal<readonly string[]>;
  onSeen(): void;
  wrapperStyle: StyleProp<ViewStyle>;
}

/** Points to the thoughts that were put aside before the round. */
export function BreakThoughtsNotice({ hasRoom, offeredKeys, onSeen, wrapperStyle }: Props) {
  const { requestReview } = useThoughtVaultActions();
  const keys = new Set(useSignal(offeredKeys));
  // With three keys offered and one of them no longer in the vault, the count is 2.
  const count = useThoughtVault((vault) => vault.allThoughts.filter(({ key }) => keys.has(key)).length);
  const isRequested = useThoughtVault((vault) => vault.isReviewRequested);
  const isUncovered = useIsTopOverlayScope(null);
  // All conditions are read anew at each render, so the notice can return until the owner changes
  // hasRoom or the keys.
  if (!hasRoom || count === 0 || isRequested || !isUncovered) return null;
  return (
    <AppSnackbar
      action={{ label: texts.title, onPress: requestReview }}
      onDismiss={onSeen}
      visible
      wrapperStyle={wrapperStyle}
    >
      {texts.newIdeas(count)}
    </AppSnackbar>
  );
}

/*
 * Holds the state of the setup: the message, the stage of the permission guide and whether the
 * user has acted. Buttons call editList and authorize directly, while an intent in the page's
 * address drives the same steps through a poll that stops once a step has been taken. Both ways
 * share the progress ref, so that the intent doesn't reopen a picker that the user has already
 * opened.
 */
import { useIsFocused, useLocalSearchParams } from "expo-router";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import type { ProtectionStatus } from "./protectionStatus";

const GUARD_POLL_MS = 50;

/** The ways to the picker and the guide, taken by hand or by the intent that the page was opened with. */
export function useSetupFlow({ hasChosenApps, hasPermission }: ProtectionStatus) {
  const { intent } = useLocalSearchParams<{ intent?: string }>();
  const { isCommitmentLocked, effectiveConfiguration, nativeStatus, areSettingsRead } = useFocusProtection();
  const isFocused = useIsFocused();
  const [message, setMessage] = useState<string | null>(null);
  const [guide, setGuide] = useState<"closed" | "preparing" | "shown">("closed");
  const [hasActed, setActed] = useState(false);
  // Leaving the page closes the guide, so it isn't open on return and pending activations aren't
  // held back.
  if (!isFocused && guide !== "closed") setGuide("closed");

  function beginStep() {
    setActed(true);
    setMessage(null);
    selectionFeedback();
  }
  const openPicker = (listId: string) => openPage({ pathname: "/focus-protection-apps", params: { listId } });
  const showLock = () => setMessage(appStrings.focusProtection.status.commitmentLocked);

  function authorize() {
    beginStep();
    setGuide("preparing");
  }

  // Runs from start through apps, while the picker is or was open, to done. It is a ref because
  // moving on needs no render.
  const progress = useRef(intent === "setup" || intent === "permission" ? "start" : "done");
  /** False while the picker cannot be opened yet. */
  const advance = useEffectEvent((): boolean => {
    if (progress.current === "done") return true;
    if (progress.current === "start" && intent === "setup" && !hasChosenApps) {
      // A refused opening leaves progress at start, so the next tick tries again. After success
      // the stage is apps, and coming back without a choice ends the intent instead of opening the
      // picker again.
      if (!openPicker(effectiveConfiguration.activeListId)) return false;
      progress.current = "apps";
      beginStep();
      return true;
    }
    progress.current = "done";
    // Reached at once for the permission intent, or after the picker for setup. Without chosen
    // apps, or with the permission already granted, the intent ends silently.
    if (hasChosenApps && !hasPermission) authorize();
    return true;
  });
  // Before the settings are read, hasChosenApps can't be relied on and the wrong step could be
  // taken.
  const canAdvance = isFocused && nativeStatus.platformAvailable && areSettingsRead;
  useEffect(() => {
    if (!canAdvance || progress.current === "done") return;
    // This page's own opening still holds the guard against double taps.
    const poll = setInterval(() => advance() && clearInterval(poll), GUARD_POLL_MS);
    return () => clearInterval(poll);
  }, [canAdvance, hasChosenApps]);

  return {
    message,
    setMessage,
    showLock,
    hasActed,
    isGuideOpen: guide !== "closed",
    isBusy: guide === "preparing",
    authorize,
    // Ignored unless still preparing, so a guide that was closed meanwhile doesn't reappear.
    onGuidePrepared: () => setGuide((current) => (current === "preparing" ? "shown" : current)),
    closeGuide: () => setGuide("closed"),
    editList(listId: string) {
      beginStep();
      // The lock message must follow beginStep, which clears the message.
      if (isCommitmentLocked) showLock();
      else if (openPicker(listId) && progress.current === "start") progress.current = "apps";
    },
  };
}

export type SetupFlow = ReturnType<typeof useSetupFlow>;

/*
 * Renders a settings row that copies the stored install id and reports the outcome in its own
 * description. One state key picks the look: idle, loading, then copied or error. Copied falls
 * back to idle after four seconds, while an error stays until the next press.
 */
import { useEffect, useRef, useState } from "react";
import { AccessibilityInfo } from "react-native";
import { getStoredInstallId } from "@/core/analytics/trackEvent";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";
import { copyCode } from "./copyCode";

const COPIED_MS = 4000;
const texts = appStrings.preferences.supportCode;
const looks = {
  idle: { description: texts.description, descriptionTone: "neutral", icon: "content-copy" },
  loading: { description: texts.loading, descriptionTone: "neutral", icon: "content-copy" },
  copied: { description: texts.copied, descriptionTone: "primary", icon: "check" },
  error: { description: texts.failed, descriptionTone: "error", icon: "content-copy" },
} as const;

/** Copies the id under which the server knows this installation. */
export function SupportCodeRow() {
  const [state, setState] = useState<keyof typeof looks>("idle");
  // A ref and not state, because a second press before the next render must already see it.
  const isInFlight = useRef(false);
  const isMounted = useRef(true);
  useEffect(() => {
    // Set again here because React's strict mode runs the cleanup once and keeps the ref, which
    // would otherwise stay false.
    isMounted.current = true;
    return () => void (isMounted.current = false);
  }, []);
  useEffect(() => {
    if (state !== "copied") return;
    const timer = setTimeout(() => setState("idle"), COPIED_MS);
    return () => clearTimeout(timer);
  }, [state]);

  async function copy() {
    if (isInFlight.current) return;
    isInFlight.current = true;
    selectionFeedback();
    setState("loading");
    const code = await getStoredInstallId().catch(() => null);
    // Leaving the page during the read skips the copy, so the clipboard isn't changed afterwards.
    // A failed read arrives as null, which copyCode answers with false.
    const outcome = isMounted.current && (await copyCode(code)) ? "copied" : "error";
    isInFlight.current = false;
    if (!isMounted.current) return;
    setState(outcome);
    AccessibilityInfo.announceForAccessibility(looks[outcome].description);
  }

  return (
    <SettingsRow
      {...looks[state]}
      accessibilityHint={texts.description}
      accessibilityLabel={texts.title}
      accessory="none"
      loading={state === "loading"}
      onPress={() => void copy()}
      title={texts.title}
    />
  );
}

/*
 * Offers a link that opens the report sheet for an answer, and shows the outcome in a snackbar.
 * One state holds the input being reported, which also says whether the sheet is open; another
 * holds the result. Success closes the sheet, while failure leaves it open beneath the message for
 * another try.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { AppButton } from "@/core/kit/AppButton";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { appStrings } from "@/core/texts/appStrings";
import type { ReportInput } from "./contentReport";

const ReportSheet = lazyDialog(() => import("./ReportSheet"), "ReportSheet", { keepsPage: () => true });
const texts = appStrings.smartWyla.reporting;

interface Props extends ReportInput {
  trigger?: "button" | "none";
  openOnMount?: boolean;
  onOpen?: () => void;
  onOpenChange?: (open: boolean) => void;
}

/** Lets the user report what the companion wrote as harmful or wrong. */
export function WylaReportAction({
  trigger = "button",
  openOnMount = false,
  onOpen,
  onOpenChange,
  ...input
}: Props) {
  const { colors } = useTheme();
  // Holds the input as it was on opening, so later props don't change a report already begun.
  // openOnMount counts on the first render only.
  const [reported, setReported] = useState<ReportInput | null>(openOnMount ? input : null);
  const [result, setResult] = useState<"sent" | "failed" | null>(null);
  const isOpen = reported !== null;
  // An effect event, so the newest callbacks are called without making the effect below run again
  // when they change.
  const tell = useEffectEvent((open: boolean) => {
    if (open) onOpen?.();
    onOpenChange?.(open);
  });
  useEffect(() => {
    if (!isOpen) return;
    tell(true);
    // Runs on closing and also when the component unmounts with the sheet open, so each true is
    // followed by a false.
    return () => tell(false);
  }, [isOpen]);

  // Opening or closing without a result also clears the message of an earlier try.
  function show(next: ReportInput | null, told: typeof result = null) {
    setReported(next);
    setResult(told);
  }

  return (
    <>
      {trigger === "button" && input.answer.trim() && isCompanionAvailable() ? (
        <AppButton
          compact
          icon="flag-outline"
          textColor={colors.onSurfaceVariant}
          onPress={() => show(input)}
          style={styles.link}
        >
          {texts.action}
        </AppButton>
      ) : null}
      {reported ? (
        <ReportSheet
          input={reported}
          onDismiss={() => show(null)}
          onResult={(isSent) => (isSent ? show(null, "sent") : setResult("failed"))}
        />
      ) : null}
      {result ? (
        <AppPortal>
          <AppSnackbar
            visible
            tone={result === "sent" ? "success" : "error"}
            onDismiss={() => setResult(null)}
            wrapperStyle={styles.aboveButtons}
          >
            {texts[result]}
          </AppSnackbar>
        </AppPortal>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ link: { alignSelf: "flex-end" }, aboveButtons: { bottom: 76 } });

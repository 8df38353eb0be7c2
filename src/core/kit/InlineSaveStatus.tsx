import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { touchTarget } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";

interface Props {
  message: string;
  /** Every text that may stand here: the tallest of them gives the height. */
  messages: readonly string[];
  hasError: boolean;
  busy?: boolean;
  retryLabel: string;
  onRetry: () => void;
}

/** The state of a save in one line, with a retry after a failure. Nothing below it moves when its text changes. */
export function InlineSaveStatus({ message, messages, ...rest }: Props) {
  return (
    <View style={styles.slot}>
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.reservation}>
        {[...new Set([...messages, message])].map((text) => (
          <View key={text} style={styles.copy}>
            <StatusRow {...rest} message={text} isReservation />
          </View>
        ))}
      </View>
      <View style={styles.presented}>
        <StatusRow {...rest} message={message} />
      </View>
    </View>
  );
}

interface RowProps extends Omit<Props, "messages"> {
  isReservation?: boolean;
}

function StatusRow({
  message,
  hasError,
  busy = false,
  retryLabel,
  onRetry,
  isReservation = false,
}: RowProps) {
  const { colors } = useTheme();
  const { fontScale, width } = useWindowSize();
  const isStacked = fontScale > 1.3 || width < 360;
  const canRetry = hasError && !isReservation;
  return (
    <View style={isStacked ? styles.stacked : styles.inLine}>
      <AppText
        variant="bodySmall"
        aria-live={isReservation ? undefined : "polite"}
        role={canRetry ? "alert" : undefined}
        style={[
          styles.text,
          !isStacked && styles.textInLine,
          { color: hasError ? colors.error : colors.onSurfaceVariant },
        ]}
      >
        {message}
      </AppText>
      <View
        aria-hidden={!canRetry}
        importantForAccessibility={canRetry ? "auto" : "no-hide-descendants"}
        style={[styles.retry, !canRetry && styles.hidden]}
      >
        <AppButton
          compact
          disabled={!canRetry || busy}
          onPress={canRetry ? onRetry : undefined}
          contentStyle={styles.retryContent}
        >
          {retryLabel}
        </AppButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  slot: { width: "100%" },
  reservation: { flexDirection: "row", opacity: 0, overflow: "hidden", pointerEvents: "none" },
  copy: { flexShrink: 0, width: "100%" },
  presented: { inset: 0, justifyContent: "center", position: "absolute" },
  inLine: { alignItems: "center", flexDirection: "row-reverse", gap: 8, minHeight: touchTarget },
  stacked: { alignItems: "stretch" },
  text: { lineHeight: 21 },
  textInLine: { flex: 1 },
  retry: { alignSelf: "flex-start" },
  hidden: { opacity: 0, pointerEvents: "none" },
  retryContent: { minHeight: touchTarget },
});

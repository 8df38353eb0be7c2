import { ActivityIndicator, Pressable, StyleSheet, View } from "react-native";
import { AppBackground } from "@/core/background/AppBackground";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

interface Props {
  title: string;
  description: string;
  /** A new attempt is under way. */
  isWaiting?: boolean;
  /** Missing where no retry can help. */
  onRetry?: () => void;
}

/** Tells what keeps the app from starting. Needs no store, theme or font, so it can be shown at any point. */
export function RecoveryScreen({ title, description, isWaiting = false, onRetry }: Props) {
  return (
    <AppBackground>
      <SafeAreaFrame style={styles.frame}>
        <View style={styles.margin}>
          <View accessibilityLiveRegion="polite" style={styles.card}>
            <AppText variant="headlineSmall" style={styles.title}>
              {title}
            </AppText>
            <AppText variant="bodyLarge" style={styles.description}>
              {description}
            </AppText>
            {isWaiting ? (
              <ActivityIndicator color={BUTTON_COLOR} size="large" style={styles.waiting} />
            ) : onRetry ? (
              <Pressable
                accessibilityRole="button"
                onPress={onRetry}
                style={({ pressed }) => [styles.retry, pressed && styles.pressed]}
              >
                <AppText variant="labelLarge" style={styles.retryLabel}>
                  {appStrings.common.retry}
                </AppText>
              </Pressable>
            ) : null}
          </View>
        </View>
      </SafeAreaFrame>
    </AppBackground>
  );
}

const BUTTON_COLOR = "#2F6D57";

const styles = StyleSheet.create({
  frame: { flex: 1 },
  margin: { alignItems: "center", flex: 1, justifyContent: "center", padding: 24 },
  card: {
    alignItems: "stretch",
    backgroundColor: "rgba(255,255,255,0.84)",
    borderColor: "rgba(255,255,255,0.90)",
    borderRadius: 30,
    borderWidth: StyleSheet.hairlineWidth,
    gap: 14,
    maxWidth: 460,
    padding: 24,
    width: "100%",
  },
  title: { color: "#17372C", fontFamily: fontFamilies.extraBold, textAlign: "right" },
  description: { color: "#52645D", fontFamily: fontFamilies.regular, textAlign: "right" },
  retry: {
    alignItems: "center",
    backgroundColor: BUTTON_COLOR,
    borderRadius: 18,
    justifyContent: "center",
    marginTop: 6,
    minHeight: 52,
  },
  waiting: { minHeight: 58 },
  pressed: { opacity: 0.78 },
  retryLabel: { color: "#FFFFFF", fontFamily: fontFamilies.bold },
});

import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.onboarding;

export const ONBOARDING_HEADER = touchTarget + space.xs;

interface Props {
  onBack?: () => void;
  /** Stands where there is no way back. */
  start: ReactNode;
  busy: boolean;
  muted: boolean;
  onToggleMuted: () => void;
}

export function OnboardingHeader({ onBack, start, busy, muted, onToggleMuted }: Props) {
  const { colors } = useTheme();
  const disc = { containerColor: colors.surface, iconColor: colors.onSurface, style: styles.disc };
  return (
    <View style={styles.header}>
      {onBack ? (
        <IconButton
          {...disc}
          accessibilityLabel={texts.back}
          disabled={busy}
          icon="arrow-right"
          onPress={() => onBack()}
          size={24}
        />
      ) : (
        start
      )}
      <IconButton
        {...disc}
        accessibilityLabel={muted ? texts.voiceOff : texts.voiceOn}
        icon={muted ? "volume-off" : "volume-high"}
        onPress={() => onToggleMuted()}
        size={22}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    justifyContent: "space-between",
    minHeight: ONBOARDING_HEADER,
    paddingHorizontal: space.xs,
  },
  disc: { borderRadius: 20, height: 40, margin: space.xxs, width: 40 },
});

/*
 * Shows a floating card with a title, a short text, a button for setting up the reminder and a
 * button for closing. It keeps no state: visibility, position and both answers belong to the
 * owner, which takes the card away by no longer rendering it.
 */
import { StyleSheet, View, type ViewProps } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.preferences.focusReminder;

interface Props {
  /** From the bottom of the screen. */
  bottomOffset: number;
  /**
   * Reports the layout of the outer band, which has the height of the card, so the owner can learn
   * how much room it takes.
   */
  onLayout?: ViewProps["onLayout"];
  onDismiss: () => void;
  onSetup: () => void;
}

/** Offers a reminder of the focus routine, above the screen. */
export function FocusReminderDiscoveryCard({ bottomOffset, onLayout, onDismiss, onSetup }: Props) {
  const { colors } = useTheme();
  // The portal lifts the band out of its parent's layout, so bottomOffset counts from the edge of
  // the portal's host. The icon's background appends two hex digits of opacity to the primary
  // colour, which works only while that colour is a six-digit hex string.
  return (
    <AppPortal>
      <View onLayout={onLayout} style={[styles.band, { bottom: bottomOffset }]}>
        <View
          style={[
            styles.card,
            {
              backgroundColor: colors.surface,
              borderColor: colors.outlineVariant,
              shadowColor: colors.shadow,
            },
          ]}
        >
          <View style={styles.header}>
            <View style={[styles.well, { backgroundColor: `${colors.primary}14` }]}>
              <Icon source="calendar-clock-outline" size={27} color={colors.primary} />
            </View>
            <AppText variant="titleMedium" style={[styles.title, { color: colors.onSurface }]}>
              {texts.discoveryTitle}
            </AppText>
            <IconButton
              icon="close"
              size={18}
              iconColor={colors.onSurfaceVariant}
              accessibilityLabel={texts.discoveryDismiss}
              onPress={onDismiss}
              style={styles.close}
            />
          </View>
          <AppText variant="bodyMedium" style={[styles.body, { color: colors.onSurfaceVariant }]}>
            {texts.discoveryBody}
          </AppText>
          <AppButton mode="contained" onPress={onSetup} contentStyle={styles.setup}>
            {texts.discoveryOpen}
          </AppButton>
        </View>
      </View>
    </AppPortal>
  );
}

/**
 * The band keeps 32 free on both sides and centres the card, which grows to 480 at most. A width
 * of 360 gives a card of 296; a width of 600 gives a band of 536 with the card at 480. There
 * "box-none" matters: touches beside the card pass through the band to the screen below, while the
 * card still takes its own.
 */
const styles = StyleSheet.create({
  band: { alignItems: "center", left: 32, pointerEvents: "box-none", position: "absolute", right: 32 },
  card: {
    borderRadius: 24,
    borderWidth: 1,
    elevation: 6,
    gap: 12,
    maxWidth: 480,
    padding: 16,
    shadowOffset: { width: 0, height: 8 },
    shadowOpacity: 0.16,
    shadowRadius: 20,
    width: "100%",
  },
  header: { alignItems: "center", flexDirection: "row-reverse", gap: 12 },
  well: { alignItems: "center", borderRadius: 16, height: 44, justifyContent: "center", width: 44 },
  title: { flex: 1, fontFamily: fontFamilies.bold },
  close: { alignSelf: "flex-start", height: 44, margin: 0, width: 44 },
  body: { lineHeight: 23 },
  setup: { minHeight: 44 },
});

/*
 * Shows a card above home when an update reminder is due, and a snackbar when an update action has
 * failed. Both read the same update store and both need the parent's allowed flag, but they are
 * independent: the error can appear with no card on the screen. The card's two actions are opening
 * the store, through the shared update button, and putting the reminder off with defer.
 */
import { ScrollView, StyleSheet, View, type ViewProps } from "react-native";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { AppButton } from "@/core/kit/AppButton";
import { SettingsIconWell } from "@/core/kit/SettingsIconWell";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useWindowSize } from "@/platform/view/window";
import { useAfterPause } from "@/settings/frame/useAfterPause";
import { useAppUpdates } from "./AppUpdatesProvider";
import { UpdateButton } from "./UpdateButton";

const texts = appStrings.preferences.appUpdates;
/**
 * Keyed by the store's error value, so a new kind of error needs a text here as well as in the
 * settings section, which keeps the same map.
 */
const failures = { storage: texts.storageFailed, store: texts.storeFailed };

interface Props {
  /**
   * Turning this off hides the card and the snackbar, but does not clear the error: one still in
   * the store shows again when allowed returns.
   */
  allowed: boolean;
  /** From the bottom of the screen. */
  bottomOffset: number;
  /** Of the card, once it is there. */
  onLayout?: ViewProps["onLayout"];
}

/** Reminds of a recommended update, above home. */
export function AppUpdateCard({ allowed, bottomOffset, onLayout }: Props) {
  const { update, isReminderDue, error, clearError } = useAppUpdates();
  const insets = useSafeAreaInsets();
  // The pause covers both conditions together, so the card waits after whichever of them comes
  // true last.
  const isShown = useAfterPause(allowed && isReminderDue);
  // The update is tested again beside isShown because the card needs its description. The
  // snackbar's wrapper gets the offset less the bottom inset: an offset of 100 with an inset of 34
  // places it at 66, while the card uses the full 100.
  return (
    <>
      {isShown && update ? (
        <Card bottomOffset={bottomOffset} description={update.description} onLayout={onLayout} />
      ) : null}
      {allowed && error ? (
        <AppPortal>
          <AppSnackbar
            duration={6000}
            onDismiss={clearError}
            tone="error"
            visible
            wrapperStyle={{ bottom: bottomOffset - insets.bottom }}
          >
            {failures[error]}
          </AppSnackbar>
        </AppPortal>
      ) : null}
    </>
  );
}

function Card({ description, bottomOffset, onLayout }: Omit<Props, "allowed"> & { description: string }) {
  const { colors } = useTheme();
  const { opening, defer } = useAppUpdates();
  const { height } = useWindowSize();
  const insets = useSafeAreaInsets();
  // Only the description scrolls, so the title and buttons stay in reach. Its limit is what the
  // window leaves: a height of 800, an offset of 100 and a top inset of 40 give 800 - 100 - 40 -
  // 180 = 480. In a window 380 high the same sum is 60, and the floor of 72 holds instead.
  return (
    <AppPortal>
      <View onLayout={onLayout} style={[styles.band, { bottom: bottomOffset }]}>
        {/* Nothing is blurred behind it, and home's own words must not show through. */}
        <GlassSurface intensity={76} style={[styles.card, { backgroundColor: colors.surface }]}>
          <View style={styles.row}>
            <SettingsIconWell icon="arrow-up-circle-outline" />
            <AppText accessibilityRole="header" style={styles.title} variant="titleMedium">
              {texts.title}
            </AppText>
          </View>
          <ScrollView style={{ maxHeight: Math.max(72, height - bottomOffset - insets.top - 180) }}>
            <AppText style={[styles.description, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
              {description}
            </AppText>
          </ScrollView>
          <View style={styles.row}>
            <UpdateButton style={styles.update} />
            <AppButton
              accessibilityLabel={texts.dismiss}
              contentStyle={styles.later}
              disabled={opening}
              onPress={withTick(defer)}
            >
              {texts.later}
            </AppButton>
          </View>
        </GlassSurface>
      </View>
    </AppPortal>
  );
}

/**
 * With box-none the band itself takes no touches, so the page stays usable beside a card that is
 * narrower than it.
 */
const styles = StyleSheet.create({
  band: { alignItems: "center", left: 18, pointerEvents: "box-none", position: "absolute", right: 18 },
  card: { borderRadius: radius.card, gap: space.sm, maxWidth: 520, padding: space.md, width: "100%" },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  title: { flex: 1, fontFamily: fontFamilies.bold },
  description: { lineHeight: 23 },
  update: { flex: 1 },
  later: { minHeight: touchTarget },
});

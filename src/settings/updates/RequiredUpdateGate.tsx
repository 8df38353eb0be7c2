/*
 * Puts a full-screen modal over the app while an update is required, offering the store or a way
 * to go on without it. The outer component decides whether the gate shows and remembers which
 * policy was set aside; the inner one draws it and holds the back action and the layer guard.
 * Continuing by button, by back action or by the modal's close request runs the same callback,
 * while opening the store leaves the gate in place.
 */
import { useState } from "react";
import { Modal, ScrollView, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { useOverlayScope } from "@/core/dialogs/overlayScope";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { AppButton } from "@/core/kit/AppButton";
import { noteTouch } from "@/core/kit/DoubleTapGuard";
import { useGuardedLayer } from "@/core/kit/LayerGuard";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { AppUpdate } from "./appUpdatePolicy";
import { useAppUpdates } from "./AppUpdatesProvider";
import { UpdateButton } from "./UpdateButton";

const texts = appStrings.preferences.appUpdates;

/** Covers every screen while the app is older than the maker requires, until the user sets this policy aside. */
export function RequiredUpdateGate() {
  // Selecting null when nothing is required means the rest of the component has one value to test.
  const update = useAppUpdates((updates) => (updates.isRequired ? updates.update : null));
  // Kept in component state only, so a fresh mount, such as the next start of the app, shows the
  // gate again.
  const [setAside, setSetAside] = useState<string | null>(null);
  // Names the policy by its two versions, for example "1.5.0:2.0.0". A change to either brings the
  // gate back after it was set aside; a change to the description alone does not.
  const policy = update && `${update.minimumVersion}:${update.recommendedVersion}`;
  // The update is tested first because, with none, policy and setAside can both be null.
  if (!update || policy === setAside) return null;
  return <Gate onContinue={withTick(() => setSetAside(policy))} update={update} />;
}

/**
 * A component of its own so that its hooks live exactly as long as the gate is on the screen:
 * called from the outer one, which stays mounted, their constant true would hold at all times.
 */
function Gate({ update, onContinue }: { update: AppUpdate; onContinue: () => void }) {
  const { colors, dark } = useTheme();
  const { installedVersion, error } = useAppUpdates();
  // The system's modal takes a phone's back action itself; a browser's must not reach a sheet below.
  useBackAction(true, onContinue, useOverlayScope(true));
  useGuardedLayer(true);
  const muted = [styles.centred, { color: colors.onSurfaceVariant }];
  // The half-clear backdrop is a sibling laid under the content, so its opacity doesn't fade the
  // card. Only a store failure gets a line at the foot of the card; a storage error is not shown
  // here.
  return (
    <Modal
      animationType="fade"
      navigationBarTranslucent
      onRequestClose={onContinue}
      statusBarTranslucent
      transparent
    >
      <View
        style={[StyleSheet.absoluteFill, { backgroundColor: colors.background, opacity: dark ? 0.94 : 0.96 }]}
      />
      <SafeAreaFrame
        accessibilityViewIsModal
        // A browser draws a modal beside the app's root, which hears no touch of it.
        onStartShouldSetResponderCapture={noteTouch}
        style={styles.fill}
        testID="required-update-gate"
      >
        <ScrollView contentContainerStyle={styles.middle}>
          <GlassSurface intensity={72} style={[styles.card, { backgroundColor: colors.surface }]}>
            {/* A browser's modal focuses the first thing that it can, and would draw a ring round the icon. */}
            <View style={[styles.mark, { backgroundColor: colors.primaryContainer }]} tabIndex={-1}>
              <Icon color={colors.primary} size={34} source="arrow-up-circle-outline" />
            </View>
            <AppText
              accessibilityRole="header"
              style={[styles.centred, styles.title]}
              variant="headlineSmall"
            >
              {texts.requiredTitle}
            </AppText>
            <AppText style={styles.centred} variant="bodyLarge">
              {texts.requiredDescription}
            </AppText>
            <AppText style={muted} variant="bodyMedium">
              {update.description}
            </AppText>
            <AppText style={muted} variant="bodySmall">
              {`${texts.installed(installedVersion ?? "")}\n${texts.minimum(update.minimumVersion ?? "")}`}
            </AppText>
            <UpdateButton style={styles.update} />
            <AppButton contentStyle={styles.continue} onPress={onContinue}>
              {texts.continueLocally}
            </AppButton>
            {error === "store" ? (
              <AppText
                aria-live="polite"
                style={[styles.centred, { color: colors.error }]}
                variant="bodySmall"
              >
                {texts.storeFailed}
              </AppText>
            ) : null}
          </GlassSurface>
        </ScrollView>
      </SafeAreaFrame>
    </Modal>
  );
}

/**
 * The middle grows to at least the full height, which centres a short card, and a tall one can
 * still scroll.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  middle: { alignItems: "center", flexGrow: 1, justifyContent: "center", padding: space.gutter },
  card: { borderRadius: radius.sheet, gap: space.sm, maxWidth: 440, padding: space.xl, width: "100%" },
  mark: {
    alignItems: "center",
    alignSelf: "center",
    borderRadius: 32,
    height: 64,
    justifyContent: "center",
    outlineStyle: "solid",
    outlineWidth: 0,
    width: 64,
  },
  centred: { textAlign: "center" },
  title: { fontFamily: fontFamilies.extraBold },
  update: { marginTop: space.xs },
  continue: { minHeight: touchTarget },
});

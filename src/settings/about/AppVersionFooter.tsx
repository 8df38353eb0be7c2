/*
 * Draws the app's icon, name and version, and opens the device code dialog after five quick taps
 * on the version. `tap` lets `advanceDeviceCodeTap` judge each press by its time and keeps the
 * resulting counter in a ref. Leaving the app clears both the counter and the dialog, so the taps
 * must be made in one stay.
 */
import { Image } from "expo-image";
import { useEffect, useRef, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useCampaigns } from "@/campaigns/CampaignProvider";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { onAppActivityChange } from "@/platform/appState";
import { advanceDeviceCodeTap, TAPS_AT_REST } from "./advanceDeviceCodeTap";
import { CampaignDeviceCodeDialog } from "./CampaignDeviceCodeDialog";
import { getAppVersion } from "./getAppVersion";

/**
 * The fifth tap opens the dialog; with at most a second allowed between taps, all five fit within
 * four seconds.
 */
const TAPS_TO_OPEN = 5;
const texts = appStrings.preferences.appInformation;

/** The app's icon, name and version. Quick taps on the version show the device's code, for support. */
export function AppVersionFooter() {
  const { colors } = useTheme();
  // Null while there is no campaign state. The dialog opens all the same and says that the code is
  // unavailable.
  const deviceCode = useCampaigns(({ state }) => state?.id ?? null);
  // A ref rather than state, since the count is not shown and a tap need not draw the footer
  // again.
  const taps = useRef(TAPS_AT_REST);
  const [isCodeShown, setCodeShown] = useState(false);
  const version = getAppVersion();
  const line = version ? texts.version(version) : texts.versionUnavailable;

  function tap() {
    // Taps while the dialog is open are not counted, so closing it does not leave a half-made
    // count behind.
    if (isCodeShown) return;
    taps.current = advanceDeviceCodeTap(taps.current, Date.now());
    if (taps.current.count < TAPS_TO_OPEN) return;
    // Cleared on opening; otherwise a sixth quick tap after the dialog is closed would open it
    // again at once.
    taps.current = TAPS_AT_REST;
    selectionFeedback();
    setCodeShown(true);
  }

  useEffect(
    () =>
      onAppActivityChange((activity) => {
        // Whatever is not `active` counts as leaving, and returning restores neither the count nor
        // the dialog.
        if (activity === "active") return;
        taps.current = TAPS_AT_REST;
        setCodeShown(false);
      }),
    [],
  );

  return (
    <View style={styles.footer}>
      <View aria-hidden importantForAccessibility="no-hide-descendants">
        <Image source={require("@assets/images/icon-calm.png")} style={styles.icon} />
      </View>
      <AppText accessibilityRole="header" style={[styles.centred, styles.name]} variant="titleLarge">
        {texts.appName}
      </AppText>
      <Pressable aria-label={line} onPress={tap} role="button" style={styles.version}>
        <AppText style={[styles.centred, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
          {line}
        </AppText>
      </Pressable>
      {isCodeShown ? (
        <CampaignDeviceCodeDialog deviceCode={deviceCode} onDismiss={() => setCodeShown(false)} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { alignItems: "center", marginTop: space.section },
  icon: { borderRadius: 18, height: 72, width: 72 },
  centred: { textAlign: "center" },
  name: { fontFamily: fontFamilies.bold, marginTop: space.sm },
  version: { justifyContent: "center", marginTop: -space.xs, minHeight: 44, paddingHorizontal: space.md },
});

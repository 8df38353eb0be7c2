/*
 * Lays out the wallet pages, reads the wallet for them and offers to read it again.
 * `useWalletRefresh` starts a read on mounting and holds its outcome; the page that calls it hands
 * `status` and `refresh` on to `RefreshOffer`, whose button starts the next round. The frame knows
 * nothing of that state beyond `ready`.
 */
import { type PropsWithChildren, useEffect, useEffectEvent, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { AppBackground } from "@/core/background/AppBackground";
import { AppButton } from "@/core/kit/AppButton";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { CalmReveal } from "@/core/waiting/CalmReveal";
import { UnreadableWallet } from "./UnreadableWallet";

/** The frame of the usage and of the balance. */
export function WalletPage({
  title,
  ready = true,
  children,
}: PropsWithChildren<{ title: string; ready?: boolean }>) {
  // The header stands outside `CalmReveal`, so the way back is there whatever `ready` says.
  return (
    <AppBackground backdrop="canvas">
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={appStrings.preferences.settingsNavigation.back}
          onBack={() => navigateBack()}
          style={[styles.column, pageHeader]}
          title={title}
        />
        <CalmReveal ready={ready}>
          <ScrollView
            showsVerticalScrollIndicator={false}
            contentContainerStyle={[styles.column, styles.content]}
          >
            <UnreadableWallet />
            {children}
          </ScrollView>
        </CalmReveal>
      </SafeAreaFrame>
    </AppBackground>
  );
}

/** Reads the wallet when the page opens, and again at a wish. */
export function useWalletRefresh() {
  const refreshWallet = useSmartWyla((wyla) => wyla.refreshWallet);
  const [status, setStatus] = useState<"loading" | "read" | "failed">("loading");
  // Doesn't set "loading" itself: the first read starts from that initial state, and `refresh`
  // sets it before a later one.
  const read = () => void refreshWallet().then((isRead) => setStatus(isRead ? "read" : "failed"));
  // `read` is a new function at each render. As an effect event it needn't be a dependency, so a
  // render doesn't read the wallet again.
  const readAtOpening = useEffectEvent(read);
  useEffect(() => readAtOpening(), []);
  function refresh() {
    setStatus("loading");
    read();
  }
  return { status, refresh };
}

export function RefreshOffer({
  text,
  loading,
  onPress,
}: {
  text: string;
  loading: boolean;
  onPress: () => void;
}) {
  // Without `enabled` the button stays disabled, though the text is still shown.
  const enabled = useSmartWyla((wyla) => wyla.enabled);
  return (
    <View aria-live="polite" style={styles.offer}>
      <SettingsFootnote>{text}</SettingsFootnote>
      <AppButton
        mode="contained"
        loading={loading}
        disabled={loading || !enabled}
        contentStyle={styles.button}
        onPress={onPress}
      >
        {appStrings.smartWyla.refresh}
      </AppButton>
    </View>
  );
}

/**
 * Header and content share `column`: full width up to 720, centred beyond it.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { alignSelf: "center", maxWidth: 720, width: "100%" },
  content: {
    paddingBottom: space.xxl,
    paddingHorizontal: space.gutter,
  },
  offer: { gap: space.sm, marginTop: space.sm },
  button: { minHeight: 50 },
});

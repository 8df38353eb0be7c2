/*
 * Shows how far the watch is set up, with the help that fits, followed by fixed notes on use and
 * notifications. The companion context gives the status and error; from these one stage is worked
 * out, which picks the title, the line below it, the icon and the buttons. A retry goes back
 * through the context's `refresh`, and its outcome returns as a new status or error.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsInfoRow } from "@/core/kit/SettingsInfoRow";
import { SettingsGroup } from "@/core/kit/SettingsRow";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { watchStrings as texts } from "@/core/texts/watchStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { getWatchSetupStage, useWatchCompanion } from "./watchCompanion";

/**
 * Each stage has a title and perhaps a line below it. Where there is just a title, as for "pair",
 * `line` is undefined and its text is left out.
 */
const STAGES = {
  loading: [texts.connecting],
  error: [texts.setupFailed],
  unavailable: [texts.unavailable],
  pair: [texts.notPaired],
  install: [texts.installTitle, texts.notInstalled],
  ready: [texts.readyTitle, texts.readyBody],
};

/** The content of the settings' section on the watch. */
export function WatchSettings() {
  const { colors } = useTheme();
  const { status, statusLoaded, syncing, error, refresh } = useWatchCompanion();
  // Kept apart from `syncing`: a sync that began by itself disables the button, but the spinner
  // turns only for a press.
  const [isRetrying, setRetrying] = useState(false);
  const [hasSteps, setSteps] = useState(false);
  const stage = getWatchSetupStage(status, statusLoaded, error);
  const [title, line] = STAGES[stage];

  async function retry() {
    selectionFeedback();
    setRetrying(true);
    // A rejection is swallowed so that the next line still runs; otherwise the button would stay
    // disabled. What went wrong is shown through `error` from the context.
    await refresh().catch(() => undefined);
    setRetrying(false);
  }

  function toggleSteps() {
    selectionFeedback();
    setSteps(!hasSteps);
  }

  // The steps need both the install stage and an open toggle, so they vanish once the app is
  // installed. Retry is left out while loading, and without a connection, where there is nothing
  // to ask again. The alert follows `error` itself and not the stage, so it can stand under any
  // title.
  return (
    <View>
      <GlassSurface style={styles.card}>
        <View style={[styles.badge, { backgroundColor: colors.primaryContainer }]}>
          {stage === "loading" ? (
            <ActivityIndicator accessibilityLabel={title} />
          ) : (
            <Icon
              source={stage === "ready" ? "check-circle-outline" : "watch"}
              size={30}
              color={colors.primary}
            />
          )}
        </View>
        <HabitText variant="titleMedium" role="heading" centred>
          {title}
        </HabitText>
        {line ? (
          <HabitText tone="muted" centred>
            {line}
          </HabitText>
        ) : null}
        {stage === "install" ? (
          <HabitButton tone="tonal" aria-expanded={hasSteps} onPress={toggleSteps}>
            {texts.installHelp}
          </HabitButton>
        ) : null}
        {stage === "install" && hasSteps ? (
          <HabitText style={styles.steps}>{texts.installSteps}</HabitText>
        ) : null}
        {stage === "loading" || stage === "unavailable" ? null : (
          <HabitButton
            tone={stage === "error" ? "filled" : "text"}
            disabled={isRetrying || syncing}
            loading={isRetrying}
            onPress={retry}
          >
            {texts.retry}
          </HabitButton>
        )}
        {error ? (
          <HabitText variant="bodySmall" tone="error" role="alert" aria-live="assertive" centred>
            {texts.syncError}
          </HabitText>
        ) : null}
      </GlassSurface>
      <SettingsGroup>
        <SettingsInfoRow icon="watch-variant" text={texts.phoneInstructions} />
        <SettingsInfoRow icon="gesture-tap" text={texts.phoneDetails} />
        <SettingsInfoRow icon="cellphone-off" text={texts.phoneLimitations} />
        <SettingsInfoRow icon="sync" text={texts.offlineAccess} />
        <SettingsInfoRow icon="shield-lock-outline" text={texts.privacy} />
      </SettingsGroup>
      <SettingsGroup label={texts.notifications}>
        <SettingsInfoRow icon="bell-outline" text={texts.notificationRouting} />
        <SettingsInfoRow icon="volume-high" text={texts.notificationNote} />
      </SettingsGroup>
    </View>
  );
}

/**
 * The badge's radius is half its side, 32 of 64, which makes it a circle around the icon or the
 * spinner.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.card, gap: space.sm, padding: space.lg },
  badge: {
    alignItems: "center",
    alignSelf: "center",
    borderRadius: 32,
    height: 64,
    justifyContent: "center",
    width: 64,
  },
  steps: { lineHeight: 26 },
});

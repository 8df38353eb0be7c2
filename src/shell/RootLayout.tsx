import { DarkTheme, DefaultTheme, ThemeProvider, useNavigationContainerRef, usePathname } from "expo-router";
import * as SplashScreen from "expo-splash-screen";
import { StatusBar } from "expo-status-bar";
import { useEffect, useState } from "react";
import { type GestureResponderEvent, StyleSheet, useColorScheme, View } from "react-native";
import { PaperProvider, Portal } from "react-native-paper";
import { ImageBannerProvider } from "@/campaigns/banners/ImageBannerProvider";
import { CampaignProvider } from "@/campaigns/CampaignProvider";
import { CardsProvider } from "@/cards/CardsProvider";
import { WylaChatProvider } from "@/chat/WylaChatProvider";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { WylaHelpProvider } from "@/companion/help/WylaHelpProvider";
import { SmartWylaProvider } from "@/companion/store/SmartWylaProvider";
import { setErrorReportingRoute } from "@/core/errors/captureError";
import { NativeCrashReports } from "@/core/errors/NativeCrashReports";
import { noteTouch } from "@/core/kit/DoubleTapGuard";
import { LayerGuard } from "@/core/kit/LayerGuard";
import { settlePageOpen } from "@/core/kit/pageOpenGuard";
import { AppLaunchProvider } from "@/core/launch/AppLaunchProvider";
import { lazyPart } from "@/core/launch/lazyPart";
import { useForegroundDeadline } from "@/core/launch/useForegroundDeadline";
import { PowerSavingContext } from "@/core/look/PowerSavingContext";
import { darkPaperTheme, lightPaperTheme } from "@/core/look/theme";
import { handleNotification } from "@/core/notifications/foregroundPresentation";
import { AppPreferencesProvider, useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { resolveAppThemeMode } from "@/core/preferences/themeMode";
import { GuidedContentProvider } from "@/guided/GuidedContentProvider";
import { HabitsProvider } from "@/habits/HabitsProvider";
import { WatchCompanionProvider } from "@/habits/watch/WatchCompanionProvider";
import { FocusAtmosphereProvider } from "@/home/atmospheres/FocusAtmosphereProvider";
import { IntentionsProvider } from "@/intentions/IntentionsProvider";
import { PlanningProvider } from "@/planning/PlanningProvider";
import { overrideAppearance } from "@/platform/appearance";
import { useAllArrived } from "@/platform/arrivals";
import { useFonts } from "@/platform/fonts";
import { KeyboardProvider } from "@/platform/keyboard";
import { notifications } from "@/platform/notifications";
import { GestureRoot } from "@/platform/view/GestureRoot";
import { leftToRight } from "@/platform/view/viewStyles";
import { PrayerRemindersProvider } from "@/prayer/PrayerRemindersProvider";
import { FocusProtectionProvider } from "@/protection/FocusProtectionProvider";
import { RecallProvider } from "@/readiness/recall/RecallProvider";
import { ThoughtVaultProvider } from "@/readiness/vault/ThoughtVaultProvider";
import { FocusRoomsProvider } from "@/rooms/service/FocusRoomsProvider";
import { AppUpdatesProvider } from "@/settings/updates/AppUpdatesProvider";
import { RequiredUpdateGate } from "@/settings/updates/RequiredUpdateGate";
import { AmbientAudioProvider } from "@/sound/mixer/AmbientAudioProvider";
import { QuranRadioProvider } from "@/sound/radio/QuranRadioProvider";
import { AmbientAudioPanel } from "@/sound/views/AmbientAudioPanel";
import { FocusGoalProvider } from "@/statistics/goal/FocusGoalProvider";
import { stopForegroundCompletionAlertOnTouch } from "@/timer/alerts/foregroundCompletionAlert";
import { preferencesServices } from "@/timer/alerts/preferencesServices";
import barlowCondensedSemiBold from "@assets/fonts/BarlowCondensed-SemiBold.ttf";
import tajawalBold from "@assets/fonts/Tajawal-Bold.ttf";
import tajawalExtraBold from "@assets/fonts/Tajawal-ExtraBold.ttf";
import tajawalMedium from "@assets/fonts/Tajawal-Medium.ttf";
import tajawalRegular from "@assets/fonts/Tajawal-Regular.ttf";
import { AccountRoot } from "./AccountRoot";
import { ApplicationNavigator } from "./ApplicationNavigator";
import { keepRoot } from "./keepRoot";
import { WylaBridges } from "./WylaBridges";

const WylaChatViews = lazyPart(() => import("@/chat/WylaChatViews"), "WylaChatViews");
const WylaVoiceHost = lazyPart(() => import("./WylaVoiceHost"), "WylaVoiceHost");

const FONT_DEADLINE_MS = 4000;

const fonts = {
  "BarlowCondensed-SemiBold": barlowCondensedSemiBold,
  "Tajawal-Bold": tajawalBold,
  "Tajawal-ExtraBold": tajawalExtraBold,
  "Tajawal-Medium": tajawalMedium,
  "Tajawal-Regular": tajawalRegular,
};

SplashScreen.preventAutoHideAsync().catch(() => undefined);
SplashScreen.setOptions({ duration: 250, fade: true });
notifications.setForegroundHandler(handleNotification);

/** A retry of the start throws the whole tree away and mounts a new one; these hooks stay. */
export function RootLayout() {
  const [attempt, setAttempt] = useState(0);
  useErrorReportingScreen();
  usePageOpenGuard();
  useLastingRoot();
  return <RootApplication key={attempt} onRetry={() => setAttempt((count) => count + 1)} />;
}

function useErrorReportingScreen() {
  const path = usePathname();
  useEffect(() => setErrorReportingRoute(path), [path]);
}

function usePageOpenGuard() {
  const container = useNavigationContainerRef();
  useEffect(() => container.addListener("state", () => settlePageOpen()), [container]);
}

function useLastingRoot() {
  const container = useNavigationContainerRef();
  useEffect(() => keepRoot(container.current), [container]);
}

function RootApplication({ onRetry }: { onRetry: () => void }) {
  const [isLoaded, error] = useFonts(fonts);
  const isLate = useForegroundDeadline(FONT_DEADLINE_MS, useAllArrived() && !isLoaded && !error);
  const hasFonts = isLoaded && !error && !isLate;
  return (
    <AppLaunchProvider canShowLoadingCopy={hasFonts} failed={Boolean(error) || isLate} onRetry={onRetry}>
      {hasFonts ? <Stores /> : null}
    </AppLaunchProvider>
  );
}

/** Each provider reads only those above it. The order of reading is right to left, drawn by the screens. */
function Stores() {
  return (
    <GestureRoot style={styles.root}>
      <View onStartShouldSetResponderCapture={onTouch} style={styles.fill}>
        <KeyboardProvider>
          <FocusAtmosphereProvider>
            <FocusProtectionProvider>
              <AppPreferencesProvider services={preferencesServices}>
                <FocusGoalProvider>
                  <IntentionsProvider>
                    <PlanningProvider>
                      <HabitsProvider>
                        <CardsProvider>
                          <WatchCompanionProvider>
                            <ThoughtVaultProvider>
                              <RecallProvider>
                                <ThemedApplication />
                              </RecallProvider>
                            </ThoughtVaultProvider>
                          </WatchCompanionProvider>
                        </CardsProvider>
                      </HabitsProvider>
                    </PlanningProvider>
                  </IntentionsProvider>
                </FocusGoalProvider>
              </AppPreferencesProvider>
            </FocusProtectionProvider>
          </FocusAtmosphereProvider>
        </KeyboardProvider>
      </View>
    </GestureRoot>
  );
}

function onTouch(event: GestureResponderEvent): boolean {
  noteTouch(event);
  return stopForegroundCompletionAlertOnTouch();
}

function ThemedApplication() {
  const themeMode = useAppPreferences((preferences) => preferences.themeMode);
  const powerSavingEnabled = useAppPreferences((preferences) => preferences.powerSavingEnabled);
  const isDark = resolveAppThemeMode(themeMode, useColorScheme()) === "dark";
  const theme = isDark ? darkPaperTheme : lightPaperTheme;
  const navigationTheme = isDark ? DarkTheme : DefaultTheme;

  useEffect(() => {
    overrideAppearance(themeMode === "system" ? "unspecified" : themeMode);
    return () => overrideAppearance("unspecified");
  }, [themeMode]);

  return (
    <PowerSavingContext value={powerSavingEnabled}>
      <WylaHelpProvider>
        <PaperProvider theme={theme}>
          <ThemeProvider
            value={{
              ...navigationTheme,
              colors: { ...navigationTheme.colors, background: theme.colors.background },
            }}
          >
            <SmartWylaProvider>
              <WylaChatProvider>
                <PrayerRemindersProvider>
                  <QuranRadioProvider>
                    <AmbientAudioProvider>
                      <GuidedContentProvider>
                        <AccountRoot>
                          <NativeCrashReports />
                          <WylaBridges />
                          <CampaignProvider>
                            <ImageBannerProvider>
                              <AppUpdatesProvider>
                                <FocusRoomsProvider>
                                  {/* Dialogs are drawn here, so that they can read every store above. */}
                                  <Portal.Host>
                                    <ApplicationNavigator />
                                    <LayerGuard />
                                    <AmbientAudioPanel renderHelp={renderSoundHelp} />
                                    <WylaVoiceHost />
                                    <WylaChatViews />
                                  </Portal.Host>
                                </FocusRoomsProvider>
                                <RequiredUpdateGate />
                              </AppUpdatesProvider>
                              <StatusBar style={isDark ? "light" : "dark"} />
                            </ImageBannerProvider>
                          </CampaignProvider>
                        </AccountRoot>
                      </GuidedContentProvider>
                    </AmbientAudioProvider>
                  </QuranRadioProvider>
                </PrayerRemindersProvider>
              </WylaChatProvider>
            </SmartWylaProvider>
          </ThemeProvider>
        </PaperProvider>
      </WylaHelpProvider>
    </PowerSavingContext>
  );
}

function renderSoundHelp() {
  return <WylaHelp topic="env_sounds_ambiance" />;
}

const styles = StyleSheet.create({ fill: { flex: 1 }, root: { ...leftToRight, flex: 1 } });

import { Stack, ThemeProvider, useTheme } from "expo-router";
import { useEffect, useSyncExternalStore } from "react";
import { Platform } from "react-native";
import { AppBackgroundHost } from "@/core/background/AppBackground";
import { BackgroundVideoGate } from "@/core/background/BackgroundVideoGate";
import { useAppLaunchBootstrapReady } from "@/core/launch/AppLaunchProvider";
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useFocusAtmosphere } from "@/home/atmospheres/FocusAtmosphereProvider";
import { readHomeAhead } from "@/home/session/readHomeAhead";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { OnboardingProvider, useOnboardingGate } from "@/onboarding/gate/OnboardingProvider";
import { usePlanning } from "@/planning/PlanningProvider";
import { usePendingTicks } from "@/planning/usePendingTicks";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { isAudioCaptureActive, subscribeAudioCapture } from "@/sound/session/audioSession";
import { useFocusGoal } from "@/statistics/goal/FocusGoalProvider";
import { ClosedStorage } from "./ClosedStorage";
import { useNotificationRouting } from "./notificationRouting";

const importFlow = () => import("@/onboarding/flows");
const NewUserOnboarding = lazyScreen(importFlow, "NewUserOnboarding", { tellsWhenReady: true });

/** Waits for the stores of the first screens, then shows the onboarding or the stack of screens. */
export function ApplicationNavigator() {
  const isPreferencesReady = useAppPreferences((preferences) => preferences.isPreferencesReady);
  const atmosphere = useFocusAtmosphere();
  const goal = useFocusGoal();
  const isProtectionReady = useFocusProtection((protection) => protection.isReady);
  const intentions = useIntentions();
  const isPlanningSettled = usePlanning((planning) => planning.hasToday || planning.hasStorageError);
  const areStoresReady =
    isPreferencesReady &&
    atmosphere.isReady &&
    goal.isReady &&
    isProtectionReady &&
    (intentions.isReady || intentions.hasStorageError) &&
    isPlanningSettled;
  const gate = useOnboardingGate(areStoresReady);
  const isDecided = areStoresReady && gate.phase === "ready";
  // Without a record this is most likely a newcomer: the code comes while the databases open.
  useEffect(() => {
    if (gate.phase === "unclassified") importFlow().catch(() => undefined);
  }, [gate.phase]);
  // Once a database has answered, the records are this page's alone: no other window changes them.
  const isAlone = usePlanning((planning) => planning.hasToday) || intentions.isReady;
  useEffect(() => {
    if (isAlone) readHomeAhead();
  }, [isAlone]);
  useNotificationRouting(isDecided && !gate.showsFlow);
  useAppLaunchBootstrapReady(isDecided || intentions.closedStorage !== null);
  usePendingTicks();
  const isRecording = useSyncExternalStore(subscribeAudioCapture, isAudioCaptureActive);

  if (intentions.closedStorage) return <ClosedStorage reason={intentions.closedStorage} />;
  if (!isDecided) return null;
  return (
    <OnboardingProvider gate={gate}>
      {gate.showsFlow ? null : (
        // On an iPhone even a silent film takes the microphone away when it starts, stops or goes round.
        <BackgroundVideoGate enabled={Platform.OS !== "ios" || !isRecording}>
          <Screens />
        </BackgroundVideoGate>
      )}
      {gate.hasShownFlow ? <NewUserOnboarding gate={gate} /> : null}
    </OnboardingProvider>
  );
}

function Screens() {
  const { isTabletLayout } = useResponsiveLayout();
  const navigationTheme = useTheme();
  const page = isTabletLayout ? ({ animation: "fade" } as const) : fromLeft();
  const editor = { gestureEnabled: false };
  const rising = { animation: "slide_from_bottom" } as const;
  // A slide would show that nothing is there.
  const redirect = { animation: "fade" } as const;
  return (
    <AppBackgroundHost>
      {/* A browser fills each screen with the theme's background, which would hide the scene. */}
      <ThemeProvider
        value={{ ...navigationTheme, colors: { ...navigationTheme.colors, background: "transparent" } }}
      >
        <Stack
          screenOptions={{
            ...page,
            contentStyle: { backgroundColor: "transparent" },
            headerShown: false,
          }}
        >
          {/* A page that is missing here slides in like most. */}
          <Stack.Screen name="(tabs)" options={{ animation: "fade" }} />
          <Stack.Screen
            name="settings-custom-timer"
            options={{ animation: "none", gestureEnabled: false, presentation: "transparentModal" }}
          />
          <Stack.Screen name="focus-protection-apps" options={editor} />
          <Stack.Screen name="focus-protection-schedule" options={editor} />
          <Stack.Screen name="content-player" options={rising} />
          <Stack.Screen name="cards-review" options={rising} />
          <Stack.Screen name="campaign" options={redirect} />
          <Stack.Screen name="account/apple" options={redirect} />
          <Stack.Screen name="dev-lake-presence" options={redirect} />
          <Stack.Screen name="+not-found" options={redirect} />
        </Stack>
      </ThemeProvider>
    </AppBackgroundHost>
  );
}

/** Forward is to the left in Arabic, and the swipe back begins at the right edge. */
function fromLeft() {
  if (Platform.OS !== "ios") return { animation: "ios_from_left" } as const;
  // Over the full width, an iPhone would wait for a swipe the other way.
  const gesture = { animationMatchesGesture: true, fullScreenGestureEnabled: false };
  return { animation: "slide_from_left", ...gesture } as const;
}

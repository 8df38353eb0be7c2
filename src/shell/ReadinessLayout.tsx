import { Stack, useIsFocused } from "expo-router";
import { AppScreenBackgroundProvider } from "@/core/background/AppBackground";
import { useAppBackgroundMotionSuppressed } from "@/core/background/backgroundMotion";

/** The exercises lie in a stack of their own, always above their hub, with a scene of their own. */
export function ReadinessLayout() {
  useAppBackgroundMotionSuppressed(useIsFocused());
  return (
    <AppScreenBackgroundProvider>
      <Stack
        screenOptions={{
          animation: "fade",
          contentStyle: { backgroundColor: "transparent" },
          headerShown: false,
        }}
      />
    </AppScreenBackgroundProvider>
  );
}

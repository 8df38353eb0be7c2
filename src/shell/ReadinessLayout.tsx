import { Stack, useIsFocused } from "expo-router";
import { type PropsWithChildren, useEffect } from "react";
import { AppScreenBackgroundProvider } from "@/core/background/AppBackground";
import { useAppBackgroundMotionSuppressed } from "@/core/background/backgroundMotion";

/** The exercises lie in a stack of their own, always above their hub, with a scene of their own. */
export function ReadinessLayout() {
  useAppBackgroundMotionSuppressed(useIsFocused());
  return (
    <AppScreenBackgroundProvider>
      <Stack
        screenLayout={(screen) => <PlainAddress {...screen} />}
        screenOptions={{
          animation: "fade",
          contentStyle: { backgroundColor: "transparent" },
          headerShown: false,
        }}
      />
    </AppScreenBackgroundProvider>
  );
}

type ScreenProps = PropsWithChildren<{
  route: { params?: object };
  navigation: { setParams(params: object): void };
}>;

/** To lay the hub below an exercise, the router gives it a parameter that a browser would show in the address. */
function PlainAddress({ route, navigation, children }: ScreenProps) {
  const { initial } = (route.params ?? {}) as { initial?: boolean };
  useEffect(() => {
    if (initial === undefined) return;
    // A stack that is just being mounted does not know its screens yet.
    const timer = setTimeout(() => navigation.setParams({ initial: undefined }));
    return () => clearTimeout(timer);
  }, [initial, navigation]);
  return children;
}

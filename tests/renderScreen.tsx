import { render } from "@testing-library/react-native";
import type { ReactElement, ReactNode } from "react";
import { GestureHandlerRootView } from "react-native-gesture-handler";
import { PaperProvider } from "react-native-paper";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { darkPaperTheme, lightPaperTheme } from "@/core/look/theme";
import { KeyboardProvider } from "@/platform/keyboard";

export interface ScreenOptions {
  dark?: boolean;
  /** The feature's own providers, with the stores of the test. */
  within?: (screen: ReactNode) => ReactNode;
}

const METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 47, right: 0, bottom: 34, left: 0 },
};

/** A screen as the app shows it on a phone; the services under it are the doubles of `src/platform`. */
export function renderScreen(
  screen: ReactElement,
  { dark = false, within = (inner) => inner }: ScreenOptions = {},
) {
  return render(screen, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <GestureHandlerRootView>
        <SafeAreaProvider initialMetrics={METRICS}>
          <KeyboardProvider>
            <PaperProvider theme={dark ? darkPaperTheme : lightPaperTheme}>{within(children)}</PaperProvider>
          </KeyboardProvider>
        </SafeAreaProvider>
      </GestureHandlerRootView>
    ),
  });
}

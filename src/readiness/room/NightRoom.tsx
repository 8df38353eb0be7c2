/*
 * Gives its children the dark Paper theme and lights the status bar's content to match.
 */
import { useIsFocused } from "expo-router";
import { StatusBar } from "expo-status-bar";
import type { PropsWithChildren } from "react";
import { ThemeProvider } from "react-native-paper";
import { darkPaperTheme } from "@/core/look/theme";

/** Dark, whatever theme the user chose. */
export function NightRoom({ children }: PropsWithChildren) {
  // A screen can stay mounted beneath another, where its light status bar would still apply to the
  // one in front.
  const isFocused = useIsFocused();
  return (
    <ThemeProvider theme={darkPaperTheme}>
      {children}
      {isFocused ? <StatusBar style="light" /> : null}
    </ThemeProvider>
  );
}

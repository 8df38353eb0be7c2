import type { PropsWithChildren } from "react";
import { ThemeProvider, useTheme } from "react-native-paper";
import { dialogBackdropColors } from "@/core/look/colorSets";

/** A dialog that is opened from inside another one dims the screen less. */
export function DialogContentTheme({ children }: PropsWithChildren) {
  const theme = useTheme();
  const backdrop = theme.dark ? dialogBackdropColors.nestedDark : dialogBackdropColors.nestedLight;
  return (
    <ThemeProvider theme={{ ...theme, colors: { ...theme.colors, backdrop } }}>{children}</ThemeProvider>
  );
}

import type { ComponentProps } from "react";
import { Button, useTheme } from "react-native-paper";

/** In the app's green; the toolkit's tonal button takes the second colour. */
export function TonalButton(props: ComponentProps<typeof Button>) {
  const { primaryContainer, onPrimaryContainer } = useTheme().colors;
  return (
    <Button {...props} buttonColor={primaryContainer} mode="contained-tonal" textColor={onPrimaryContainer} />
  );
}

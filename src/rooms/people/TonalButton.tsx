import type { ComponentProps } from "react";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";

/** In the app's green; the toolkit's tonal button takes the second colour. */
export function TonalButton(props: ComponentProps<typeof AppButton>) {
  const { primaryContainer, onPrimaryContainer } = useTheme().colors;
  return (
    <AppButton
      {...props}
      buttonColor={primaryContainer}
      mode="contained-tonal"
      textColor={onPrimaryContainer}
    />
  );
}

/*
 * The one button for opening the store, shared by the reminder card and the required gate.
 */
import type { StyleProp, ViewStyle } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { withTick } from "@/core/kit/withTick";
import { touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useAppUpdates } from "./AppUpdatesProvider";

const texts = appStrings.preferences.appUpdates;
const content = { minHeight: touchTarget };

/** Leads to the app's listing in the store. */
export function UpdateButton({ style }: { style?: StyleProp<ViewStyle> }) {
  // The opening flag comes from the shared store, so every copy of this button shows loading and
  // refuses a second press together.
  const { opening, openStore } = useAppUpdates();
  return (
    <AppButton
      accessibilityHint={texts.storeHint}
      contentStyle={content}
      disabled={opening}
      loading={opening}
      mode="contained"
      onPress={withTick(openStore)}
      style={style}
    >
      {texts.update}
    </AppButton>
  );
}

/*
 * Draws the share button, with the failure message above it when the last try failed. It holds no
 * state: the caller says when the picture is ready and when sharing runs, and either "not ready"
 * or "sharing" disables the button, while only sharing shows the spinner.
 */
import { View } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { AlertText } from "@/statistics/kit/MutedText";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

interface Props {
  isReady: boolean;
  isSharing: boolean;
  hasFailed: boolean;
  onShare: () => void;
}

/** A failure stands by the button: under a tall preview it would be out of sight. */
export function ShareFooter({ isReady, isSharing, hasFailed, onShare }: Props) {
  return (
    <View style={statisticsStyles.stack}>
      {hasFailed ? <AlertText style={statisticsStyles.centred}>{texts.exportError}</AlertText> : null}
      <AppButton
        contentStyle={statisticsStyles.button}
        disabled={isSharing || !isReady}
        icon="share-variant-outline"
        loading={isSharing}
        mode="contained"
        onPress={onShare}
      >
        {texts.share}
      </AppButton>
    </View>
  );
}

/*
 * Shows a wait in stages: nothing while quiet, then the mark, then the mark with its message.
 * `CalmWait` runs the stages itself from mounting, while `CalmWaitMark` only draws the stage it is
 * given, so `CalmReveal` can drive it with its own.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";
import { CalmLoadingState } from "./CalmLoadingState";
import { type CalmWaitStage, useCalmWaitStage } from "./useCalmWaitStage";

interface CalmWaitLook {
  message?: string;
  color?: string;
}

interface Props extends CalmWaitLook {
  style?: StyleProp<ViewStyle>;
}

/** Waits from the moment it is mounted. */
export function CalmWait({ style, ...look }: Props) {
  const stage = useCalmWaitStage(true);
  return (
    <View style={[styles.fill, style]}>
      <CalmWaitMark stage={stage} {...look} />
    </View>
  );
}

export function CalmWaitMark({
  stage,
  message = appStrings.common.preparing,
  color,
}: CalmWaitLook & { stage: CalmWaitStage }) {
  const { colors } = useTheme();
  const ink = color ?? colors.primary;
  // Comes after `useTheme`, since hooks must run in the same order on every render.
  if (stage === "quiet") return null;
  return (
    <CalmLoadingState
      markSize={36}
      color={ink}
      textColor={ink}
      message={message}
      showCopy={stage === "copy"}
    />
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, alignItems: "center", justifyContent: "center", pointerEvents: "none" },
});

import { Pressable, StyleSheet } from "react-native";
import { space, touchTarget } from "@/core/look/theme";
import { GuidedText } from "./GuidedText";

/** A failure that is its own button. A plain button would cut the sentence off on a narrow phone. */
export function RetryLine({ text, onPress }: { text: string; onPress: () => void }) {
  return (
    <Pressable onPress={() => onPress()} role="button" style={styles.line}>
      <GuidedText centred tone="error" variant="labelLarge">
        {text}
      </GuidedText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { justifyContent: "center", minHeight: touchTarget, paddingHorizontal: space.sm },
});

/*
 * Draws a text field with its example as a separate text laid over it. The example stands in the
 * normal flow and so sets the height, while the input is stretched over the same area. Once there
 * is a value, the example only turns transparent, so the field keeps its size.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { TextInput } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { radius, space } from "@/core/look/theme";
import { HabitText } from "@/habits/parts/HabitText";

interface Props extends ComponentProps<typeof TextInput> {
  /**
   * Also read out as the accessibility hint, since the drawn text is hidden from screen readers.
   */
  example: string;
}

/** A field whose example stands in it until the first character is typed, and gives it its size. */
export function HabitExampleInput({ example, style, contentStyle, ...input }: Props) {
  return (
    <View>
      <TextInput
        mode="outlined"
        outlineStyle={styles.outline}
        {...input}
        accessibilityHint={example}
        render={renderImeSafeInput}
        style={[StyleSheet.absoluteFill, styles.input, style]}
        contentStyle={[styles.text, contentStyle]}
      />
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        style={[styles.example, input.value ? styles.unseen : null]}
      >
        <HabitText variant="bodyLarge" tone="muted" numberOfLines={input.multiline ? undefined : 1}>
          {example}
        </HabitText>
      </View>
    </View>
  );
}

/**
 * The transparent input and the example without pointer events belong together: the text stays
 * visible and touches reach the input.
 */
const styles = StyleSheet.create({
  outline: { borderRadius: radius.control },
  input: { backgroundColor: "transparent", textAlign: "right" },
  text: { writingDirection: "rtl" },
  example: {
    justifyContent: "center",
    minHeight: 56,
    paddingHorizontal: space.md,
    paddingVertical: 14,
    pointerEvents: "none",
  },
  unseen: { opacity: 0 },
});

import type { ComponentProps, ReactNode } from "react";
import { StyleSheet } from "react-native";
import { Text } from "react-native-paper";
import { isLatinOnly, rightToLeftLines } from "@/core/texts/direction";
import { lineFollowsFirstLetter, marksAboveLine } from "@/platform/view/viewStyles";
import { displayText } from "./displayText";
import { roomForMarks } from "./roomForMarks";

type AppTextProps = ComponentProps<typeof Text>;

export function AppText({ style, children, ...rest }: AppTextProps) {
  const isLatin = typeof children === "string" && isLatinOnly(children);
  const text = displayText(children);
  // Headings are large already, and would push what they name out of a small window.
  const largest = rest.variant?.startsWith("headline") ? 1.5 : undefined;
  return (
    <Text
      maxFontSizeMultiplier={largest}
      {...rest}
      style={[
        styles.rightToLeft,
        rest.numberOfLines === 1 && marksAboveLine,
        style,
        isLatin && styles.latin,
        // Who measures a text means its lines.
        rest.onLayout ? null : roomForMarks(style, rest.numberOfLines),
      ]}
    >
      {lineFollowsFirstLetter && !isLatin ? fromTheRight(text, style) : text}
    </Text>
  );
}

/** What Android would start at the left, although its style does not. Nested elements are left alone. */
function fromTheRight(text: ReactNode, style: AppTextProps["style"]): ReactNode {
  const pieces: ReactNode[] = Array.isArray(text) ? text : [text];
  if (!pieces.every((piece) => typeof piece === "string" || typeof piece === "number")) return text;
  const plain = pieces.join("");
  const marked = rightToLeftLines(plain);
  return marked === plain || StyleSheet.flatten(style)?.writingDirection === "ltr" ? text : marked;
}

const styles = StyleSheet.create({
  rightToLeft: { textAlign: "right", writingDirection: "rtl" },
  latin: { writingDirection: "ltr" },
});

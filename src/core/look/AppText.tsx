import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { Text } from "react-native-paper";
import { isLatinOnly } from "@/core/texts/direction";
import { displayText } from "./displayText";

type AppTextProps = ComponentProps<typeof Text>;

export function AppText({ style, children, ...rest }: AppTextProps) {
  const isLatin = typeof children === "string" && isLatinOnly(children);
  // Headings are large already, and would push what they name out of a small window.
  const largest = rest.variant?.startsWith("headline") ? 1.5 : undefined;
  return (
    <Text
      maxFontSizeMultiplier={largest}
      {...rest}
      style={[styles.rightToLeft, style, isLatin && styles.latin]}
    >
      {displayText(children)}
    </Text>
  );
}

const styles = StyleSheet.create({
  rightToLeft: { textAlign: "right", writingDirection: "rtl" },
  latin: { writingDirection: "ltr" },
});

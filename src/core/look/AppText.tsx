import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { Text } from "react-native-paper";
import { isLatinOnly } from "@/core/texts/direction";
import { displayText } from "./displayText";

type AppTextProps = ComponentProps<typeof Text>;

export function AppText({ style, children, ...rest }: AppTextProps) {
  const isLatin = typeof children === "string" && isLatinOnly(children);
  return (
    <Text {...rest} style={[styles.rightToLeft, style, isLatin && styles.latin]}>
      {displayText(children)}
    </Text>
  );
}

const styles = StyleSheet.create({
  rightToLeft: { textAlign: "right", writingDirection: "rtl" },
  latin: { writingDirection: "ltr" },
});

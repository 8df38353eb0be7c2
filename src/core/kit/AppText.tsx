import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { Text } from "react-native-paper";
import { displayText } from "./displayText";

type AppTextProps = ComponentProps<typeof Text>;

export function AppText({ style, children, ...rest }: AppTextProps) {
  return (
    <Text {...rest} style={[styles.rightToLeft, style]}>
      {displayText(children)}
    </Text>
  );
}

const styles = StyleSheet.create({ rightToLeft: { textAlign: "right", writingDirection: "rtl" } });

import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { Button } from "react-native-paper";
import { touchTarget } from "@/core/look/theme";

/** A button of a finger's height, with its icon where the Arabic line begins. */
export function ActionButton({ children, ...rest }: ComponentProps<typeof Button>) {
  return (
    <Button
      accessibilityLabel={typeof children === "string" ? children : undefined}
      {...rest}
      contentStyle={styles.content}
    >
      {children}
    </Button>
  );
}

const styles = StyleSheet.create({ content: { flexDirection: "row-reverse", minHeight: touchTarget } });

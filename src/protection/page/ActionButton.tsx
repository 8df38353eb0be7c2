import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { touchTarget } from "@/core/look/theme";

/** A button of a finger's height, with its icon where the Arabic line begins. */
export function ActionButton({ children, ...rest }: ComponentProps<typeof AppButton>) {
  return (
    <AppButton
      accessibilityLabel={typeof children === "string" ? children : undefined}
      {...rest}
      contentStyle={styles.content}
    >
      {children}
    </AppButton>
  );
}

const styles = StyleSheet.create({ content: { flexDirection: "row-reverse", minHeight: touchTarget } });

import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { touchTarget } from "@/core/look/theme";

/** A button with its icon at the right, and room for a finger. */
export function GuidedButton({ icon, loading, ...rest }: ComponentProps<typeof AppButton>) {
  return <AppButton {...rest} contentStyle={styles.content} icon={icon} loading={loading} />;
}

const styles = StyleSheet.create({ content: { flexDirection: "row-reverse", minHeight: touchTarget } });

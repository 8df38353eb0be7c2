import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { Button } from "react-native-paper";
import { touchTarget } from "@/core/look/theme";

/** A button with its icon at the right, and room for a finger. */
export function GuidedButton({ icon, loading, ...rest }: ComponentProps<typeof Button>) {
  return <Button {...rest} contentStyle={styles.content} icon={icon} loading={loading} />;
}

const styles = StyleSheet.create({ content: { flexDirection: "row-reverse", minHeight: touchTarget } });

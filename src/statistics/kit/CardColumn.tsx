/*
 * Scrolls a page's children inside the shared page and stack styles.
 */
import type { PropsWithChildren } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { space } from "@/core/look/theme";
import { statisticsStyles } from "./statisticsStyles";

/** The scrolling body of a page. */
export function CardColumn({ children }: PropsWithChildren) {
  return (
    <ScrollView contentContainerStyle={[statisticsStyles.page, statisticsStyles.stack, styles.ends]}>
      {children}
    </ScrollView>
  );
}

/**
 * Last in the style array, so its paddings win over the same keys in the shared styles.
 */
const styles = StyleSheet.create({ ends: { paddingBottom: space.xxl, paddingTop: space.xxs } });

import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import { useGuardedLayer } from "@/core/kit/LayerGuard";
import { hiddenInPlace } from "@/platform/view/viewStyles";

/** Fills its parent. While another view stands in its place it stays laid out, and keeps its scroll position. */
export function Coverable({ isCovered, children }: PropsWithChildren<{ isCovered: boolean }>) {
  useGuardedLayer(isCovered);
  return (
    <View
      aria-hidden={isCovered}
      collapsable={false}
      importantForAccessibility={isCovered ? "no-hide-descendants" : "auto"}
      style={[StyleSheet.absoluteFill, isCovered && hiddenInPlace]}
    >
      {children}
    </View>
  );
}

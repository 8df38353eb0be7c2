import type { PropsWithChildren } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { hiddenInPlace } from "@/platform/view/viewStyles";

interface Props {
  ready: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Lays its content out unseen until it is ready, so that what must be measured first appears without a jump. */
export function StableReveal({ ready, style, children }: PropsWithChildren<Props>) {
  return (
    <View aria-hidden={!ready} style={[style, !ready && hiddenInPlace]}>
      {children}
    </View>
  );
}

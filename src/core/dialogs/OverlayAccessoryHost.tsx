import { Fragment, type PropsWithChildren, type ReactNode, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { getWindowRect } from "@/platform/view/window";
import { AccessoryContext, type OverlayAccessoryHandle, PerchContext } from "./overlayAccessory";

export interface OverlayFrame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Props {
  /** The surface's place, or null until it is measured. */
  frame: OverlayFrame | null;
  /** "window" for window coordinates; otherwise the host's own. */
  frameSpace?: "window";
  /** The height below the surface's upper edge that holds nothing an accessory could cover. */
  perch: number;
  /** The surface's own offset, which accessories follow. */
  translateY?: SharedValue<number>;
}

/** Lets a figure that floats over the page sit on the upper edge of a dialog instead. */
export function OverlayAccessoryHost({
  frame,
  frameSpace,
  perch,
  translateY,
  children,
}: PropsWithChildren<Props>) {
  const [accessories, setAccessories] = useState<{ id: string; element: ReactNode }[]>([]);
  const host = useRef<View>(null);
  const [origin, setOrigin] = useState({ x: 0, y: 0 });
  const [handle] = useState<OverlayAccessoryHandle>(() => {
    const hide = (id: string) => setAccessories((current) => current.filter((shown) => shown.id !== id));
    return {
      hide,
      show(id, element) {
        hide(id);
        setAccessories((current) => [...current, { id, element }]);
      },
    };
  });
  const followSurface = useAnimatedStyle(() => ({ transform: [{ translateY: translateY?.get() ?? 0 }] }));
  const space = frameSpace === "window" ? origin : { x: 0, y: 0 };
  return (
    <AccessoryContext value={handle}>
      <View
        style={[StyleSheet.absoluteFill, styles.passTouches]}
        ref={host}
        onLayout={() => {
          const place = getWindowRect(host.current);
          if (place) setOrigin({ x: place.x, y: place.y });
        }}
      >
        {children}
        {frame && accessories.length > 0 ? (
          <PerchContext value={{ x: frame.x - space.x, y: frame.y - space.y + perch / 4 }}>
            <Animated.View style={[styles.accessories, followSurface]}>
              {accessories.map(({ id, element }) => (
                <Fragment key={id}>{element}</Fragment>
              ))}
            </Animated.View>
          </PerchContext>
        ) : null}
      </View>
    </AccessoryContext>
  );
}

const styles = StyleSheet.create({
  passTouches: { pointerEvents: "box-none" },
  // Without a height of its own: in a browser an animated view lets no touch through.
  accessories: { height: 0, left: 0, position: "absolute", right: 0, top: 0 },
});

import {
  createContext,
  type PropsWithChildren,
  type ReactNode,
  use,
  useEffect,
  useId,
  useRef,
  useState,
} from "react";
import { StyleSheet, View } from "react-native";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { getWindowRect } from "@/platform/window";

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

interface OverlayAccessoryHandle {
  show(id: string, element: ReactNode): void;
  hide(id: string): void;
}

const AccessoryContext = createContext<OverlayAccessoryHandle | null>(null);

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
          <Animated.View
            style={[
              styles.edge,
              { left: frame.x - space.x, top: frame.y - space.y + perch / 4, width: frame.width },
              followSurface,
            ]}
          >
            {accessories.map(({ id, element }) => (
              <View key={id} style={styles.accessory}>
                {element}
              </View>
            ))}
          </Animated.View>
        ) : null}
      </View>
    </AccessoryContext>
  );
}

/** The nearest dialog's host; null tells that the caller isn't inside a dialog. */
export function useOverlayAccessory(): OverlayAccessoryHandle | null {
  return use(AccessoryContext);
}

/** The host draws the element over its surface; the caller then draws nothing in its own place. */
export function useOverlayAccessoryNode(handle: OverlayAccessoryHandle | null, element: ReactNode): void {
  const id = useId();
  useEffect(() => {
    if (!handle || !element) return;
    handle.show(id, element);
    return () => handle.hide(id);
  }, [element, handle, id]);
}

const styles = StyleSheet.create({
  passTouches: { pointerEvents: "box-none" },
  edge: { position: "absolute", height: 0, pointerEvents: "box-none" },
  // Stands on the edge, at the start of a line that is read from the right.
  accessory: { position: "absolute", bottom: 0, right: 0 },
});

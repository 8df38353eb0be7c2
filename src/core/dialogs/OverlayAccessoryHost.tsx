import {
  createContext,
  Fragment,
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
import { getWindowRect } from "@/platform/view/window";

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
const PerchContext = createContext<{ x: number; y: number } | null>(null);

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

/** The nearest dialog's host; null tells that the caller isn't inside a dialog. */
export function useOverlayAccessory(): OverlayAccessoryHandle | null {
  return use(AccessoryContext);
}

/** Where an accessory may stand: at the left end of the surface's upper edge. */
export function useOverlayPerch(): { x: number; y: number } | null {
  return use(PerchContext);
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
  // Without a height of its own: in a browser an animated view lets no touch through.
  accessories: { height: 0, left: 0, position: "absolute", right: 0, top: 0 },
});

import { BlurTargetView, BlurView } from "expo-blur";
import { useIsFocused } from "expo-router";
import { type PropsWithChildren, type RefObject, useEffect, useId, useRef } from "react";
import { StyleSheet, type View } from "react-native";
import { createSignal, useSignal } from "@/core/state/signal";

/** Android blurs only a view that it is shown, and one that does not hold the blur itself. */
const frontScene = createSignal<{ id: string; view: RefObject<View | null> } | null>(null);

/** Round each tab's screen: the one in front is what the bar blurs. */
export function TabScene({ children }: PropsWithChildren) {
  const id = useId();
  const view = useRef<View>(null);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    frontScene.set({ id, view });
    return () => frontScene.update((scene) => (scene?.id === id ? null : scene));
  }, [id, isFocused]);
  return (
    <BlurTargetView ref={view} style={styles.fill}>
      {children}
    </BlurTargetView>
  );
}

export function TabBarBlur({ dark }: { dark: boolean }) {
  const scene = useSignal(frontScene);
  if (!scene) return null;
  return (
    <BlurView
      blurMethod="dimezisBlurViewSdk31Plus"
      blurReductionFactor={3}
      blurTarget={scene.view}
      intensity={72}
      key={scene.id}
      style={StyleSheet.absoluteFill}
      tint={dark ? "dark" : "light"}
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

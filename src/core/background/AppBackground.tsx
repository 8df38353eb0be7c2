import { BlurTargetView } from "expo-blur";
import { Image } from "expo-image";
import { LinearGradient } from "expo-linear-gradient";
import { useIsFocused } from "expo-router";
import { createContext, type PropsWithChildren, type RefObject, use } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import lakeStill from "@assets/images/mobile-background-loop-v2-poster-enhanced.jpg";
import lakePoster from "@assets/images/mobile-background-loop-v2-poster.jpg";
import { AppBackgroundVideo } from "./AppBackgroundVideo";
import {
  BackgroundMotionProvider,
  useAppBackgroundMotionSuppressed,
  useIsBackgroundMotionSuppressed,
} from "./backgroundMotion";
import { LakeSceneWash } from "./LakeSceneWash";
import { type Backdrop, SurfaceBackdropContext } from "./surfaceBackdrop";

/**
 * Who draws the scene behind a screen: nobody above it ("standalone"), the host of the root
 * stack ("hosted"), or the screen itself inside a nested stack ("screen").
 */
const BackgroundHostContext = createContext<"standalone" | "screen" | "hosted">("standalone");

interface Props {
  backdrop?: Backdrop;
  /** Bound to the backdrop's own layer, so that glass cards can blur it. */
  blurTarget?: RefObject<View | null>;
}

/** The background of a screen: the flat canvas, or the lake. */
export function AppBackground({ backdrop = "canvas", blurTarget, children }: PropsWithChildren<Props>) {
  const host = use(BackgroundHostContext);
  return (
    <View style={styles.fill}>
      {backdrop === "canvas" ? (
        <>
          <BlurLayer target={blurTarget}>
            <CanvasSurface />
          </BlurLayer>
          {host === "hosted" ? <HostedSceneRelease /> : null}
        </>
      ) : host === "screen" ? (
        <BlurLayer target={blurTarget}>
          <FocusAwareBackgroundSurface />
        </BlurLayer>
      ) : host === "standalone" ? (
        <BackgroundSurface />
      ) : null}
      <SurfaceBackdropContext value={backdrop}>{children}</SurfaceBackdropContext>
    </View>
  );
}

function BlurLayer({ target, children }: PropsWithChildren<{ target: RefObject<View | null> | undefined }>) {
  if (!target) return children;
  return (
    <BlurTargetView ref={target} style={styles.layer}>
      {children}
    </BlurTargetView>
  );
}

/** The one scene behind a whole stack of screens. */
export function AppBackgroundHost({
  children,
  focusAware = false,
}: PropsWithChildren<{ focusAware?: boolean }>) {
  return (
    <BackgroundMotionProvider>
      <BackgroundHostContext value="hosted">
        <View style={styles.fill}>
          {focusAware ? <FocusAwareBackgroundSurface /> : <SuppressionAwareBackgroundSurface />}
          {children}
        </View>
      </BackgroundHostContext>
    </BackgroundMotionProvider>
  );
}

/** For a nested stack with transitions of its own: a still scene, over which each screen draws its own. */
export function AppScreenBackgroundProvider({ children }: PropsWithChildren) {
  return (
    <BackgroundMotionProvider>
      <BackgroundHostContext value="screen">
        <View style={styles.fill}>
          <BackgroundSurface />
          {children}
        </View>
      </BackgroundHostContext>
    </BackgroundMotionProvider>
  );
}

function CanvasSurface() {
  const { dark } = useTheme();
  const { canvasTop, canvasBottom } = canvasSurfaceColors[dark ? "dark" : "light"];
  return (
    <LinearGradient
      aria-hidden
      colors={[canvasTop, canvasBottom]}
      importantForAccessibility="no-hide-descendants"
      style={styles.layer}
    />
  );
}

/** The opaque canvas hides the host's scene, which then need not move. */
function HostedSceneRelease() {
  useAppBackgroundMotionSuppressed(useIsFocused());
  return null;
}

function FocusAwareBackgroundSurface() {
  const isFocused = useIsFocused();
  const isSuppressed = useIsBackgroundMotionSuppressed();
  return <BackgroundSurface animated={isFocused && !isSuppressed} />;
}

function SuppressionAwareBackgroundSurface() {
  return <BackgroundSurface animated={!useIsBackgroundMotionSuppressed()} />;
}

function BackgroundSurface({ animated = false }: { animated?: boolean }) {
  const { dark } = useTheme();
  const powerSaving = usePowerSaving();
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.layer, styles.scene, { backgroundColor: dark ? "#0E1814" : "#E7F0ED" }]}
    >
      <Image contentFit="cover" source={lakeStill} style={StyleSheet.absoluteFill} transition={0} />
      {animated && !powerSaving ? <AppBackgroundVideo poster={lakePoster} /> : null}
      <LakeSceneWash />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  layer: { inset: 0, pointerEvents: "none", position: "absolute" },
  scene: { overflow: "hidden" },
});

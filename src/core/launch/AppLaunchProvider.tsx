import * as SplashScreen from "expo-splash-screen";
import {
  createContext,
  type PropsWithChildren,
  use,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { StyleSheet, View } from "react-native";
import { BackgroundVideoGate } from "@/core/background/BackgroundVideoGate";
import { useAppActive } from "@/core/state/useAppActive";
import { AppLaunchScreen } from "@/core/waiting/AppLaunchScreen";
import { useAllArrived } from "@/platform/arrivals";
import { AppErrorScreen } from "./AppErrorScreen";
import { useForegroundDeadline } from "./useForegroundDeadline";

export const MAXIMUM_LAUNCH_WAIT_MS = 15_000;

interface AppLaunch {
  didReachLaunchDeadline: boolean;
  signalBootstrapReady: () => void;
  signalInitialScreenReady: () => void;
}

const AppLaunchContext = createContext<AppLaunch | null>(null);
const LaunchFinishedContext = createContext(true);

interface Props {
  /** The fonts are there, in time and without an error. */
  canShowLoadingCopy: boolean;
  failed?: boolean;
  onRetry?: () => void;
}

/** Covers the app until its stores and its first screen are ready, or tells that the start failed. */
export function AppLaunchProvider({
  canShowLoadingCopy,
  failed = false,
  onRetry = nothing,
  children,
}: PropsWithChildren<Props>) {
  const [isBootstrapReady, setBootstrapReady] = useState(false);
  const [isInitialScreenReady, setInitialScreenReady] = useState(false);
  const [isPresented, setPresented] = useState(false);
  const [isActive, setActive] = useState(false);
  const [isCovered, setCovered] = useState(true);
  const didHideSplash = useRef(false);
  const didReachLaunchDeadline = useForegroundDeadline(MAXIMUM_LAUNCH_WAIT_MS, useAllArrived());
  const isReady = canShowLoadingCopy && isBootstrapReady && isInitialScreenReady;
  // A browser's page draws nothing behind another one, so the cover can't leave. The reminders must not wait for it.
  const [isReadyUnseen, setReadyUnseen] = useState(false);
  const isInFront = useAppActive();
  if (isReady && isCovered && !isInFront && !isReadyUnseen) setReadyUnseen(true);

  // The system's splash fades only once this cover is drawn beneath it.
  useEffect(() => {
    if (!isPresented || didHideSplash.current) return;
    const frame = requestAnimationFrame(() => {
      if (didHideSplash.current) return;
      didHideSplash.current = true;
      SplashScreen.hide();
      setActive(true);
    });
    return () => cancelAnimationFrame(frame);
  }, [isPresented]);

  const launch = {
    didReachLaunchDeadline,
    signalBootstrapReady: () => setBootstrapReady(true),
    signalInitialScreenReady: () => setInitialScreenReady(true),
  };

  return (
    <AppLaunchContext value={launch}>
      <View style={styles.fill}>
        <View
          aria-hidden={isCovered}
          accessibilityElementsHidden={isCovered}
          collapsable={false}
          importantForAccessibility={isCovered ? "no-hide-descendants" : "auto"}
          style={styles.fill}
        >
          <LaunchFinishedContext value={!isCovered || isReadyUnseen}>
            <BackgroundVideoGate enabled>{children}</BackgroundVideoGate>
          </LaunchFinishedContext>
        </View>
        {!isCovered ? null : failed || (didReachLaunchDeadline && !isReady) ? (
          <View
            accessibilityViewIsModal
            aria-modal
            onLayout={() => setPresented(true)}
            style={StyleSheet.absoluteFill}
          >
            <AppErrorScreen onRetry={onRetry} />
          </View>
        ) : (
          <AppLaunchScreen
            canShowLoadingCopy={canShowLoadingCopy}
            isActive={isActive}
            isReady={isReady}
            onHidden={() => setCovered(false)}
            onPresented={() => setPresented(true)}
          />
        )}
      </View>
    </AppLaunchContext>
  );
}

/** The stores that the first screens need are loaded. */
export function useAppLaunchBootstrapReady(ready: boolean): void {
  const { signalBootstrapReady } = useAppLaunch();
  useSignalOnce(ready, signalBootstrapReady);
}

/** Every screen that can be the first one calls this, true once its content is drawn. */
export function useAppLaunchScreenReady(ready: boolean): void {
  const { signalInitialScreenReady } = useAppLaunch();
  useSignalOnce(ready, signalInitialScreenReady);
}

/** The first screen shows, or will once the app is in front: what the start has put off may load now. */
export function useAppLaunchFinished(): boolean {
  return use(LaunchFinishedContext);
}

export function useAppLaunchDeadlineReached(): boolean {
  return useAppLaunch().didReachLaunchDeadline;
}

/** Before the first frame is drawn, so that the screen in it answers a tap already. */
function useSignalOnce(ready: boolean, signal: () => void) {
  useLayoutEffect(() => {
    if (ready) signal();
  }, [ready, signal]);
}

function useAppLaunch(): AppLaunch {
  const launch = use(AppLaunchContext);
  if (!launch) throw new Error("App launch hooks require AppLaunchProvider.");
  return launch;
}

function nothing() {}

const styles = StyleSheet.create({ fill: { flex: 1 } });

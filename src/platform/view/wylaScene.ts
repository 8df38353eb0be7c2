import { requireNativeView } from "expo";
import type { ComponentType } from "react";
import type { ViewProps } from "react-native";
import { nativeModule } from "@/platform/nativeModule";

export interface WylaSceneProps extends ViewProps {
  /** Names this presentation; the view hands it back. */
  generation: string;
  /** Its content is there, and may be shown. */
  reveal: boolean;
  /** Without it the content shows at once. */
  animate: boolean;
  onRevealComplete(event: { nativeEvent: { generation: string } }): void;
}

const PRESENTATION_VERSION = 1;

/** A native view that reveals Wyla in its own way; null in a build without it. */
export const WylaScene: ComponentType<WylaSceneProps> | null =
  nativeModule<{ presentationVersion?: number }>("WylaScene")?.presentationVersion === PRESENTATION_VERSION
    ? requireNativeView<WylaSceneProps>("WylaScene")
    : null;

import { Image } from "expo-image";
import { useEffect, useRef, useSyncExternalStore } from "react";
import { StyleSheet } from "react-native";
import { getAppActivity, onAppActivityChange } from "../appState";

export interface AnimatedPictureProps {
  source: number;
  /** A browser can't be told to wait: there it plays from the moment it shows. */
  playing: boolean;
  /** Its first frame is there. */
  onShown(): void;
  onError?(): void;
  testID?: string;
}

/** An animated WebP that begins at its first frame each time it is mounted. It stands on its parent's lower edge. */
export function AnimatedPicture({ source, playing, onShown, onError, testID }: AnimatedPictureProps) {
  const image = useRef<Image>(null);
  const isInFront = useSyncExternalStore(onAppActivityChange, getAppActivity) === "active";
  const plays = playing && isInFront;
  const played = useRef(plays);
  // `autoplay` is asked only when the picture arrives.
  useEffect(() => {
    if (played.current === plays) return;
    played.current = plays;
    (plays ? image.current?.startAnimating() : image.current?.stopAnimating())?.catch(() => undefined);
  }, [plays]);
  return (
    <Image
      accessible={false}
      autoplay={plays}
      // From the memory's cache it would stand on its last frame.
      cachePolicy="disk"
      contentFit="contain"
      contentPosition="bottom"
      onDisplay={onShown}
      onError={onError}
      ref={image}
      source={source}
      style={StyleSheet.absoluteFill}
      testID={testID}
      transition={0}
    />
  );
}

/*
 * Shows an animated picture from its first frame at each mount. The file is fetched once and kept
 * as a blob, from which each mount makes an object address for its image. `onShown` waits until
 * the image is decoded.
 */
import { Asset } from "expo-asset";
import { useEffect, useEffectEvent, useRef } from "react";
import type { AnimatedPictureProps } from "./AnimatedPicture";

const files = new Map<number, Promise<Blob>>();

function fetchOnce(source: number): Promise<Blob> {
  const known = files.get(source);
  if (known) return known;
  const file = fetch(Asset.fromModule(source).uri).then((response) => {
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    return response.blob();
  });
  // The promise is stored, not the blob, so pictures mounted together share one request. A failure
  // is forgotten, and the next mount tries again.
  files.set(source, file);
  file.catch(() => files.delete(source));
  return file;
}

/** A browser keeps one animation for each address, so each showing gets an address of its own. */
export function AnimatedPicture({ source, onShown, onError, testID }: AnimatedPictureProps) {
  const image = useRef<HTMLImageElement>(null);
  const tell = useEffectEvent((isShown: boolean) => (isShown ? onShown() : onError?.()));
  useEffect(() => {
    let isCurrent = true;
    let address: string | null = null;
    fetchOnce(source)
      .then((file) => {
        // After an unmount no address may be made, because the cleanup that would revoke it has
        // already run.
        if (!isCurrent || !image.current) return;
        address = URL.createObjectURL(file);
        image.current.src = address;
        return image.current.decode();
      })
      .then(
        () => isCurrent && tell(true),
        () => isCurrent && tell(false),
      );
    return () => {
      isCurrent = false;
      if (address) URL.revokeObjectURL(address);
    };
  }, [source]);
  return <img alt="" data-testid={testID} decoding="sync" draggable={false} ref={image} style={style} />;
}

const style = {
  height: "100%",
  inset: 0,
  objectFit: "contain",
  objectPosition: "bottom",
  position: "absolute",
  width: "100%",
} as const;

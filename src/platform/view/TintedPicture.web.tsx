import { Asset } from "expo-asset";
import { useEffect, useState } from "react";
import { View, type ViewStyle } from "react-native";
import type { TintedPictureProps } from "./TintedPicture";

const copies = new Map<string, Promise<string>>();

async function paintCopy(uri: string, tint: string): Promise<string> {
  const shape = new Image();
  shape.src = uri;
  await shape.decode();
  const canvas = Object.assign(document.createElement("canvas"), {
    width: shape.width,
    height: shape.height,
  });
  const brush = canvas.getContext("2d")!;
  brush.drawImage(shape, 0, 0);
  brush.globalCompositeOperation = "source-in";
  brush.fillStyle = tint;
  brush.fillRect(0, 0, shape.width, shape.height);
  // `toBlob` waits until the page is idle, which a busy one may not be for seconds.
  return URL.createObjectURL(await (await fetch(canvas.toDataURL())).blob());
}

function tintedCopy(uri: string, tint: string): Promise<string> {
  const key = `${tint} ${uri}`;
  const known = copies.get(key);
  if (known) return known;
  const copy = paintCopy(uri, tint);
  copies.set(key, copy);
  copy.catch(() => copies.delete(key));
  return copy;
}

/** Painted once for each colour: a browser would work out a tinting filter again in every frame. */
export function TintedPicture({ source, tint, style }: TintedPictureProps) {
  const { uri } = Asset.fromModule(source);
  const [copy, setCopy] = useState<string | null>(null);
  useEffect(() => {
    if (!tint) return;
    let isCurrent = true;
    tintedCopy(uri, tint).then(
      (address) => isCurrent && setCopy(address),
      // Rather the plain shape than none.
      () => isCurrent && setCopy(uri),
    );
    return () => void (isCurrent = false);
  }, [tint, uri]);
  const shown = tint ? copy : uri;
  const picture = shown && { backgroundImage: `url("${shown}")`, backgroundSize: "100% 100%" };
  return <View style={[style, picture] as ViewStyle[]} />;
}

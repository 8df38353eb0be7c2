/*
 * Shows a room's code as a QR picture and as text below it. The dialog gives the picture a key
 * made of base address and code, so a change of either mounts a new picture, which fetches its own
 * SVG and begins with the spinner again. Both an answer without a picture and an SVG that cannot
 * be drawn end in the same error text.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ActivityIndicator } from "react-native-paper";
import { SvgXml } from "react-native-svg";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { fetchRoomQrSvg } from "@/rooms/share/fetchRoomQrSvg";

const texts = focusRoomsStrings.room;
/**
 * Spinner and error text stand on a square that is white in every theme, so their colour is fixed,
 * too.
 */
const INK = "#18342A";

interface Props {
  code: string;
  shareBaseUrl: string | null;
  visible: boolean;
  onDismiss(): void;
}

export function RoomQrDialog({ code, shareBaseUrl, visible, onDismiss }: Props) {
  return (
    <AppPortal>
      <GlassDialog
        actions={[{ label: texts.close, tone: "neutral", onPress: onDismiss }]}
        description={texts.qrHint}
        onDismiss={onDismiss}
        title={texts.qrTitle}
        visible={visible}
      >
        <View style={styles.square} testID="room-qr">
          <QrPicture code={code} key={`${shareBaseUrl} ${code}`} shareBaseUrl={shareBaseUrl} />
        </View>
        <AppText style={styles.code}>{code}</AppText>
      </GlassDialog>
    </AppPortal>
  );
}

/** The text comes from outside: it is drawn shape by shape, and never becomes markup of the page. */
function QrPicture({ code, shareBaseUrl }: Pick<Props, "code" | "shareBaseUrl">) {
  // Undefined means that the answer is still awaited; null or an empty text means that there is no
  // picture to draw.
  const [svg, setSvg] = useState<string | null>();
  // The void makes the effect return undefined, since React would take a returned promise for a
  // cleanup function. An answer that comes late for an old code reaches a picture that is already
  // unmounted, so it cannot replace the new one.
  useEffect(() => void fetchRoomQrSvg(shareBaseUrl, code).then(setSvg), [code, shareBaseUrl]);
  if (svg === undefined) return <ActivityIndicator color={INK} />;
  const failure = <AppText style={styles.error}>{texts.qrError}</AppText>;
  // The picture measures 220 in a square of 236, which leaves a white margin of 8 on each side.
  return svg ? (
    <SvgXml fallback={failure} height={220} onError={() => undefined} width={220} xml={svg} />
  ) : (
    failure
  );
}

const styles = StyleSheet.create({
  // White in the dark, too: a camera needs the contrast.
  square: {
    alignItems: "center",
    alignSelf: "center",
    backgroundColor: "#FFFFFF",
    borderRadius: 16,
    height: 236,
    justifyContent: "center",
    width: 236,
  },
  error: { color: INK, fontFamily: fontFamilies.medium, padding: 16, textAlign: "center" },
  code: {
    fontFamily: fontFamilies.bold,
    fontSize: 20,
    letterSpacing: 4,
    lineHeight: 28,
    marginTop: 12,
    textAlign: "center",
    writingDirection: "ltr",
  },
});

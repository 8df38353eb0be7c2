/*
 * Lays out the lake on the home screen: the presence layer with its lights, then a block with a
 * sign, an optional invite button and the current line. One scene is built from the layer and
 * shared with the presence layer, and its landmark decides whether the sign still has to name the
 * room. Whether the list of people is open is held here, because both the sign and the presence
 * layer can change it. While the layer is covered, the block is hidden from screen readers and its
 * buttons are disabled.
 */
import { type ReactNode, useState } from "react";
import { Animated, Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, sceneTextHalo } from "@/core/look/colorSets";
import { typeRoles } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { useWindowSize } from "@/platform/view/window";
import { isolatedRoomName } from "@/rooms/labels/isolatedRoomName";
import { isHost } from "@/rooms/people/personWords";
import { lakeLightLook } from "@/rooms/scene/lakeLightLook";
import type { LakeLine } from "@/rooms/scene/lakeLineFor";
import type { LakeLayer } from "./lakeLayer";
import { LakeLineText } from "./LakeLineText";
import { LakePresenceLayer } from "./LakePresenceLayer";
import { LINE_GUTTER, type LineBlock, lineBlockHeights } from "./lineBlock";
import { useLakeScene } from "./useLakeScene";

const texts = focusRoomsStrings.lakeHome;
/** The sign's touch area reaches this far beyond its words, up and down. */
const REACH = 10;

interface Props {
  /**
   * Carries the view, the user's own light, the shown opacity and the covered flag that the parts
   * below share.
   */
  layer: LakeLayer;
  /**
   * Null leaves the line empty; a line with a pid also marks that person's light as the speaking
   * one.
   */
  line: LakeLine | null;
  /** Null where the screen has no room for it. */
  block: LineBlock | null;
  /** Names the lake where it is no room. */
  place: string | null;
  roomName: string | null;
  onInvite(): void;
}

/** The lake of the home screen: its lights, and below them where the user is and with whom. */
export function LakeHomeLayer({ layer, line, block, place, roomName, onInvite }: Props) {
  const { fontScale } = useWindowSize();
  const scene = useLakeScene(layer);
  // Lives above the presence layer, since a press on the sign opens the same list as the lake
  // itself.
  const [isListOpen, setListOpen] = useState(false);
  const side = layer.isDark ? "dark" : "light";
  const color = capsuleSurfaceColors[side].sceneInk;
  const ownColor = lakeLightLook(layer.self.light).color;
  // The landmark bears the room's name already.
  const name = roomName && !scene.landmark ? isolatedRoomName(roomName) : null;
  // A place wins over a room's name. The name is wrapped in its longer wording only where the
  // block gives the sign no spot of its own; in such a spot it stands bare.
  const sign = place ?? (name && !block?.sign ? texts.roomName(name) : name);
  // In the landmark's place, the sign also tells a host who is waiting.
  const room = layer.view?.room;
  // Stays 0 for anyone but a host, so neither the dot nor the spoken news tells others of
  // requests.
  const waiting = room && isHost(room.role) ? room.requestsCount : 0;
  // Shared by the buttons and the line, so the words fade together with the lights, which use the
  // same value.
  const fading = { opacity: layer.shown };

  // Called as a function and not rendered as a component: a component defined in here would be a
  // new type on each render, and React would mount it afresh each time. News is joined to the
  // spoken label only, and sighted users get the mark instead.
  const button = (label: string, mark: ReactNode, onPress: () => void, hint?: string, news?: string) => (
    <Animated.View style={[styles.shrinks, fading, { pointerEvents: layer.covered ? "none" : "auto" }]}>
      <Pressable
        accessibilityHint={hint}
        aria-label={news ? `${label}${focusRoomsStrings.listSeparator}${news}` : label}
        disabled={layer.covered}
        onPress={() => {
          selectionFeedback();
          onPress();
        }}
        role="button"
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <AppText
          maxFontSizeMultiplier={1.2}
          // Among the header's buttons a long name has little width, but two lines' height.
          numberOfLines={block?.sign ? 2 : 1}
          style={[styles.sign, sceneTextHalo[side], { color }]}
        >
          {label}
        </AppText>
        {mark}
      </Pressable>
    </Animated.View>
  );

  // The sign opens the list only when a view is there to fill it. Its dot has the colour of the
  // user's own light and shows for a place or for waiting requests. The invite button needs a line
  // of kind "first" and a block that is not compact. The sign row has a fixed height from the font
  // scale, so it keeps its space even with no sign in it.
  return (
    <>
      <LakePresenceLayer
        isListOpen={isListOpen}
        layer={layer}
        onListOpenChange={setListOpen}
        scene={scene}
        speakingPid={line && "pid" in line ? line.pid : null}
      />
      {/* After the lights: no reflection runs over the words. */}
      {block ? (
        <View aria-hidden={layer.covered} style={[styles.block, { bottom: block.bottomOffset }]}>
          <View
            style={[
              styles.signs,
              { height: lineBlockHeights(block.compact, fontScale).sign },
              block.sign && { bottom: block.sign.lift, paddingHorizontal: 0, width: block.sign.width },
            ]}
          >
            {sign
              ? button(
                  sign,
                  place || waiting > 0 ? (
                    <View
                      style={[styles.dot, { backgroundColor: ownColor, boxShadow: `0 0 6px ${ownColor}` }]}
                    />
                  ) : null,
                  () => setListOpen(layer.view !== null),
                  place ? texts.placeHint : texts.roomNameHint,
                  waiting > 0 ? focusRoomsStrings.lake.requestsWaiting(waiting) : undefined,
                )
              : null}
            {line?.kind === "first" && !block.compact
              ? button(texts.invite, <Icon color={color} size={16} source="account-plus-outline" />, onInvite)
              : null}
          </View>
          <Animated.View style={[styles.untouched, fading]}>
            <LakeLineText compact={block.compact} layer={layer} line={line} />
          </Animated.View>
        </View>
      ) : null}
    </>
  );
}

/**
 * The block and its row are box-none, so touches between the buttons reach the lights underneath,
 * and the line itself takes none. A button is at least 24 + 2 × 10 = 44 high. Both the button's
 * wrapper and its words may shrink, which lets a long name give way to the mark and the invite
 * button beside it.
 */
const styles = StyleSheet.create({
  block: { left: 0, pointerEvents: "box-none", position: "absolute", right: 0 },
  signs: {
    alignItems: "center",
    alignSelf: "center",
    maxWidth: "100%",
    flexDirection: "row-reverse",
    justifyContent: "center",
    paddingHorizontal: LINE_GUTTER,
    pointerEvents: "box-none",
  },
  shrinks: { flexShrink: 1 },
  button: {
    alignItems: "center",
    flexDirection: "row",
    gap: 6,
    minHeight: 24 + 2 * REACH,
    paddingHorizontal: 10,
  },
  pressed: { opacity: 0.6 },
  sign: { ...typeRoles.label, flexShrink: 1, fontSize: 13, lineHeight: 19 },
  dot: { borderRadius: 4, height: 8, width: 8 },
  untouched: { pointerEvents: "none" },
});

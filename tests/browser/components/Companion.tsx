/*
 * Shows the companion in its clips, expressions, auras and poses, and its speech bubbles at
 * several places on a small stage. Three pieces of state are steered by the buttons at the top: a
 * counter that replays the clips and bubbles, a flag for the topic menu and a flag for the
 * controls around the figure. The clips are read from the keys of `clipFiles`, so a new clip
 * appears without a change here. The bubbles are laid out from `BUBBLES`, whose coordinates place
 * both the speaker's portrait and the bubble that has to find room beside it.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, IconButton } from "react-native-paper";
import { clipFiles } from "@/companion/figure/clipFiles";
import { growthArtwork } from "@/companion/figure/growthArtwork";
import { paintedHeads } from "@/companion/figure/paintedHeads";
import type { WylaClip } from "@/companion/figure/wylaClips";
import { ReadinessCompanion } from "@/companion/floating/ReadinessCompanion";
import { WylaFocusHalo } from "@/companion/focus/WylaFocusHalo";
import { TopicMenu } from "@/companion/help/TopicMenu";
import { wylaEyeLight } from "@/companion/portrait/aura";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { SpeakingIndicator } from "@/companion/portrait/SpeakingIndicator";
import { peekingArtwork, STANDING_HEAD } from "@/companion/portrait/stillArtworks";
import { CompanionSpeechBubble } from "@/companion/speech/CompanionSpeechBubble";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { AppText } from "@/core/look/AppText";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { AnimatedPicture } from "@/platform/view/AnimatedPicture";

/**
 * Taken from the app's own texts with every full stop removed. The height of a bubble's frame is
 * chosen by comparing with this constant, so a bubble with another long text would get the low
 * frame.
 */
const LONG = wylaFocusStrings.toneCues.calm.focus_tap_mid_01.replaceAll(".", "");
const SHORT = "أنا هنا معك.";
/**
 * The places are measured in an area 350 wide and 190 high, with a speaker 24 wide and 55 high.
 * Left 0 and left 326 touch the two edges, as 326 + 24 = 350. Head 130 puts the feet at 185,
 * leaving 5 below, so the room is above; head 0 puts them at 55, with 135 left below. Whatever
 * else an entry holds, such as `islet` or `plain`, is passed on to the bubble as props, and `as
 * const` keeps those values literal for its types.
 */
const BUBBLES = [
  { bodyLeft: 0, head: 30, text: SHORT },
  { bodyLeft: 326, head: 30, text: SHORT },
  { bodyLeft: 160, head: 130, text: LONG },
  { bodyLeft: 160, head: 0, text: LONG },
  { bodyLeft: 0, head: 30, text: SHORT, islet: "right" },
  { bodyLeft: 0, head: 30, text: SHORT, plain: true },
] as const;

function nothing() {}

/**
 * A voice that stays the same through every render: ready but muted, with no speech, no wait and
 * no failure. It lets the figure be shown without any sound.
 */
const SILENT = {
  ready: true,
  muted: true,
  speaking: false,
  pending: false,
  lowVolume: false,
  failed: false,
  saveFailed: false,
  // Answers false without starting anything.
  play: () => false,
  stop: nothing,
};

export function Companion() {
  // Part of the React keys of the clip row and of each bubble. Raising it from 0 to 1 turns the
  // key `0 2` into `1 2`, so React discards the old elements and mounts new ones, and their
  // animations start from the beginning.
  const [showing, setShowing] = useState(0);
  // The menu is mounted only while this is true; choosing a topic and closing the menu both set it
  // back.
  const [isMenuOpen, setMenuOpen] = useState(false);
  // Makes the figure active. The two sample buttons handed to it sit at left 0 and at `reach +
  // width`, both measures that the figure supplies, so they stand on either side of it.
  const [hasControls, setControls] = useState(false);
  return (
    <>
      <View style={styles.row}>
        <Button onPress={() => setShowing(showing + 1)}>أعد العرض</Button>
        <Button onPress={() => setMenuOpen(true)}>المواضيع</Button>
        <Button onPress={() => setControls(!hasControls)}>أدوات حوله</Button>
        <SpeakingIndicator />
      </View>
      <ReadinessCompanion
        active={hasControls}
        placement="help"
        renderControls={({ reach, width }) => (
          <>
            <IconButton accessibilityLabel="يسار" icon="minus" style={[styles.control, { left: 0 }]} />
            <IconButton
              accessibilityLabel="يمين"
              icon="plus"
              style={[styles.control, { left: reach + width }]}
            />
          </>
        )}
        voice={SILENT}
      />
      <View key={showing} style={styles.row}>
        {(Object.keys(clipFiles) as WylaClip[]).map((clip) => (
          <View key={clip}>
            <View style={styles.clip}>
              <AnimatedPicture onShown={nothing} playing source={clipFiles[clip]} />
            </View>
            <AppText style={styles.name}>{clip}</AppText>
          </View>
        ))}
      </View>
      <View style={styles.row}>
        {["open", "up", "smile", "sorry"].map((expression) => (
          <View key={expression} style={styles.face}>
            <CompanionPortrait active calm expression={expression} size={200} />
          </View>
        ))}
      </View>
      <View style={styles.row}>
        <CompanionPortrait active closed size={52} />
        {(["listening", "thinking", "speaking"] as const).map((aura) => (
          <View key={aura}>
            <WylaFocusHalo head={STANDING_HEAD} input={0.2} state={aura} />
            <CompanionPortrait active eyeLight={wylaEyeLight(aura, { input: 0.2 })} size={64} />
          </View>
        ))}
        <CompanionPortrait active artwork={peekingArtwork} size={52} />
      </View>
      <View style={styles.row}>
        {(["standing", "seated"] as const).map((pose) => (
          <View key={pose}>
            <WylaFocusHalo head={paintedHeads[pose]} input={0.2} state="listening" />
            <CompanionPortrait
              active
              artwork={growthArtwork}
              calm
              seated
              size={140}
              working={pose === "seated"}
            />
          </View>
        ))}
      </View>
      <SpeechStatusBubble icon="volume-low" text={wylaFocusStrings.lowVolume} />
      {BUBBLES.map(({ bodyLeft, head, text, ...form }, index) => (
        <View key={`${showing} ${index}`} style={{ height: text === LONG ? 190 : 84 }}>
          <View style={[styles.speaker, { left: bodyLeft, top: head }]}>
            <CompanionPortrait active calm size={24} />
          </View>
          <CompanionSpeechBubble
            {...form}
            area={{ left: 0, right: 350, top: 0, bottom: 190 }}
            onDone={nothing}
            speaker={{ bodyLeft, bodyWidth: 24, head, feet: head + 55 }}
            transcript={{ key: "sample", text, duration: 600 }}
          />
        </View>
      ))}
      {isMenuOpen ? (
        <TopicMenu
          cues={["plan_daily_overview", "plan_past_incomplete"]}
          isMuted
          onChoose={() => setMenuOpen(false)}
          onClose={() => setMenuOpen(false)}
        />
      ) : null}
    </>
  );
}

/**
 * `speaker` and `control` are absolute, so that the coordinates given inline count from the
 * surrounding box instead of the flow. `face` is a window 84 wide and 110 high that cuts a
 * portrait of size 200 down to its upper middle, which brings the expression close.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    columnGap: 2,
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    justifyContent: "space-between",
  },
  clip: { height: 80, width: 48 },
  name: { fontSize: 10, textAlign: "center" },
  face: { alignItems: "center", height: 110, overflow: "hidden", width: 84 },
  control: { position: "absolute" },
  speaker: { position: "absolute" },
});

/*
 * Shows the one line under the lake, with a smaller second line where there is room. The line is
 * turned into words, measured by estimate, and handed to useLingering under a block key, so a
 * change of block fades one text out and the next in. Lines that share a block only swap their
 * words. The container's height depends on the font scale and the compact flag, not on the line,
 * so nothing around it moves when a line comes or goes.
 */
import { StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, sceneTextHalo } from "@/core/look/colorSets";
import { FittedText } from "@/core/look/FittedText";
import { typeRoles } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";
import { estimateTextWidth } from "@/rooms/geometry/estimateTextWidth";
import { Fade } from "@/rooms/lights/Fade";
import { useLingering } from "@/rooms/lights/useLingering";
import type { LakeLine } from "@/rooms/scene/lakeLineFor";
import { lakeLineTexts } from "@/rooms/scene/lakeLineTexts";
import type { LakeLayer } from "./lakeLayer";
import { LINE_GUTTER, lineBlockHeights, lineScale } from "./lineBlock";

const FONT_SIZE = 15;
/** One line shrinks this far before anything of it is cut. */
const LEAST_SCALE = 0.85;
/** A passing line takes the standing one's place once that is gone; the others change their words in place. */
const TIMES = {
  sample: { delay: 600, outMs: 320 },
  started: { delay: 240, outMs: 320 },
  youHere: { delay: 240, outMs: 320 },
  hostWord: { delay: 240, outMs: 120 },
  standing: { delay: 240, outMs: 120 },
};

/**
 * A kind without times of its own counts as standing, so all such kinds share one key and change
 * in place.
 */
function blockOf({ kind }: LakeLine): keyof typeof TIMES {
  return kind in TIMES ? (kind as keyof typeof TIMES) : "standing";
}

export function LakeLineText({
  line,
  layer,
  compact,
}: {
  line: LakeLine | null;
  layer: LakeLayer;
  compact: boolean;
}) {
  const { fontScale } = useWindowSize();
  const side = layer.isDark ? "dark" : "light";
  const ink = [sceneTextHalo[side], { color: capsuleSurfaceColors[side].sceneInk }];
  // The widest a line may be at full size and still fit once shrunk. With 340 between the gutters
  // the limit is 400, since 400 × 0.85 = 340.
  const oneLine = {
    width: (layer.stage.frame.width - 2 * LINE_GUTTER) / LEAST_SCALE,
    fontSize: FONT_SIZE * lineScale(fontScale),
  };
  // Only a compact block passes the measure on, so that words can be chosen to fit one line.
  const words = line && lakeLineTexts(line, layer.mode, compact ? oneLine : null);
  // A long line takes the second one's place, too.
  const isLong = words !== null && estimateTextWidth(words.main, oneLine.fontSize) > oneLine.width;
  // Undefined, not empty, so the layout below sees one long text and lets it wrap onto two lines.
  const second = compact || isLong ? undefined : words?.second;
  // Holds one item at most; a second block on screen is one that is still fading out.
  const blocks = useLingering(line && words ? [{ key: blockOf(line), main: words.main, second }] : []);
  const heights = lineBlockHeights(compact, fontScale);

  // Text that must stay on one line, being compact or having a second below it, goes into
  // FittedText and may shrink to 0.85. Otherwise it keeps its size and may take two lines. The
  // blocks are placed absolutely, so an old and a new one overlap during the change.
  return (
    <View style={{ height: heights.main + heights.second }}>
      {blocks.map(({ item, ...leaving }) => (
        <Fade
          {...leaving}
          {...TIMES[item.key]}
          inMs={260}
          key={item.key}
          motion={layer.motion}
          style={styles.block}
        >
          {compact || item.second ? (
            <FittedText
              aria-live="polite"
              maxFontSizeMultiplier={1.4}
              minimumFontScale={LEAST_SCALE}
              style={[styles.main, ink]}
            >
              {item.main}
            </FittedText>
          ) : (
            <AppText
              aria-live="polite"
              maxFontSizeMultiplier={1.4}
              numberOfLines={2}
              style={[styles.main, ink]}
            >
              {item.main}
            </AppText>
          )}
          {item.second ? (
            <AppText maxFontSizeMultiplier={1.4} numberOfLines={1} style={[styles.second, ink]}>
              {item.second}
            </AppText>
          ) : null}
        </Fade>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { left: LINE_GUTTER, position: "absolute", right: LINE_GUTTER, top: 0 },
  main: { ...typeRoles.label, fontSize: FONT_SIZE, lineHeight: 23, textAlign: "center" },
  second: { ...typeRoles.body, fontSize: 13, lineHeight: 20, textAlign: "center" },
});

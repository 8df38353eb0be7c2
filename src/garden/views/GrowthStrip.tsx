import { useEffect, useEffectEvent, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { keepLastWordsTogether } from "@/companion/speech/speechLines";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics, sceneTextHalo } from "@/core/look/colorSets";
import { fontFamilies, radius, touchTarget } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { useWaitingReveal, WYLA_REVEAL_GRACE_MS } from "@/garden/model/useWaitingReveal";
import { useNativeDriver } from "@/platform/view/animation";

const MOST_GLYPHS = 5;

export interface StripProps {
  /** Six hexadecimal digits. */
  foregroundColor?: string;
  /** What lies behind it is dark, also by day. */
  onDark?: boolean;
  /** It can be seen, so that the news of a flower is not told to nobody. */
  inView?: boolean;
  /** What is new about a flower that was shown elsewhere. */
  news?: string;
  /** The news of a flower takes the label's place for a moment, and needs more room. */
  onTelling?(isTelling: boolean): void;
}

interface Props extends StripProps {
  today: readonly GrowthPlant[];
  label: string;
  onPress(): void;
}

/** Today's flowers in a line, which also reveals those that nobody has shown. */
export function GrowthStrip({
  today,
  label,
  foregroundColor,
  onDark = false,
  inView = true,
  news,
  onTelling,
  onPress,
}: Props) {
  const { colors, dark } = useTheme();
  const { state, ready, failed } = useGrowthStore();
  const reveal = useWaitingReveal(!failed && inView, state.display === "hidden" ? 0 : WYLA_REVEAL_GRACE_MS);
  const told = failed ? undefined : (reveal?.speech[0] ?? news);
  const words = told === undefined ? undefined : keepLastWordsTogether(told);
  const isTelling = words !== undefined;
  const tell = useEffectEvent((now: boolean) => onTelling?.(now));
  useEffect(() => tell(isTelling), [isTelling]);
  const rises = useRises(ready ? today.length : null);
  const reduceMotion = useReduceMotion(true);
  const textOffset = useIconAlignedTextOffset();
  const isLoading = !ready && !failed;
  const hasFlowers = today.length > 0 && !failed;
  const { ink, mutedInk } = capsuleSurfaceColors[dark ? "dark" : "light"];
  const lettering = [
    styles.text,
    sceneTextHalo[dark || onDark ? "dark" : "light"],
    { color: foregroundColor ?? (hasFlowers ? ink : mutedInk), top: textOffset },
  ];

  return (
    <TouchableRipple
      accessibilityHint={texts.todayHint}
      aria-label={label}
      borderless
      disabled={isLoading}
      onPress={onPress}
      rippleColor={`${foregroundColor ?? colors.primary}12`}
      role="button"
      style={styles.strip}
    >
      <View style={[styles.content, isLoading && styles.hidden]}>
        {failed ? <Icon color={colors.error} size={18} source="alert-circle-outline" /> : null}
        <AppText
          accessibilityLiveRegion={isTelling ? "polite" : "none"}
          numberOfLines={isTelling ? 3 : 2}
          style={[lettering, isTelling && styles.told]}
        >
          {failed ? texts.shortError : (words ?? (hasFlowers ? texts.todayLabel : texts.todayEmpty))}
        </AppText>
        {hasFlowers ? (
          <View style={styles.glyphs}>
            {today.slice(-MOST_GLYPHS).map((plant) => (
              <FreshGlyph
                bud={state.unseen.includes(plant.id)}
                key={plant.id}
                look={plant.look}
                token={plant === today.at(-1) && !reduceMotion ? rises : 0}
              />
            ))}
            {today.length > MOST_GLYPHS ? (
              <AppText style={[lettering, styles.more]}>{`+${today.length - MOST_GLYPHS}`}</AppText>
            ) : null}
          </View>
        ) : null}
        {hasFlowers || failed ? null : (
          <View>
            {/* On the bright lake its own colours would be lost. */}
            {dark || onDark ? null : (
              <View style={StyleSheet.absoluteFill}>
                <PlantGlyph faded silhouette="dark" size={20} stage={1} />
              </View>
            )}
            <PlantGlyph faded size={20} stage={1} />
          </View>
        )}
      </View>
    </TouchableRipple>
  );
}

/** How often the count has gone up; the first one that is known is no rise. */
function useRises(count: number | null): number {
  const [known, setKnown] = useState({ count, rises: 0 });
  if (count !== null && count !== known.count) {
    setKnown({ count, rises: known.rises + (known.count !== null && count > known.count ? 1 : 0) });
  }
  return known.rises;
}

/** Springs up from the ground for each new token but 0. */
function FreshGlyph({ look, bud, token }: { look: FlowerLook; bud: boolean; token: number }) {
  const [scale] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (token === 0) return;
    scale.setValue(0.3);
    const spring = Animated.spring(scale, { toValue: 1, friction: 5, tension: 120, useNativeDriver });
    spring.start();
    return () => {
      spring.stop();
      scale.setValue(1);
    };
  }, [scale, token]);
  return (
    <Animated.View style={[styles.glyph, { transform: [{ scale }] }]}>
      <PlantGlyph look={look} size={20} stage={bud ? 3 : 4} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  strip: { alignSelf: "center", borderRadius: radius.card, flexShrink: 1, maxWidth: "100%" },
  content: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 8,
    minHeight: touchTarget,
    paddingHorizontal: 12,
  },
  hidden: { opacity: 0 },
  text: {
    ...capsuleTextMetrics,
    flexShrink: 1,
    fontFamily: fontFamilies.medium,
    // The halo is cut off where the text's view ends.
    margin: -8,
    padding: 8,
    textAlign: "center",
  },
  /** A browser would show the tops of a line that is cut off. */
  told: { marginBottom: -2, paddingBottom: 2 },
  glyphs: { alignItems: "center", flexDirection: "row-reverse", gap: 2 },
  glyph: { transformOrigin: "bottom" },
  more: { marginRight: -6, writingDirection: "ltr" },
});

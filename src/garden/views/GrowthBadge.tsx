/*
 * Shows how many flowers opened today and opens the garden dialog when pressed. One count from the
 * growth store feeds three looks: a tile, a capsule or a strip. The dialog is a sibling of all
 * three, so its open state does not depend on which look is drawn.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { ControlTile } from "@/core/kit/ControlTile";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { useToday } from "@/core/time/useToday";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import { plantsInRange } from "@/garden/model/plantDays";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { GrowthStrip, type StripProps } from "./GrowthStrip";
import { LazyGrowthDialog } from "./LazyGrowthDialog";

/**
 * Shared by the tile and the capsule, so that a failure looks the same in both.
 */
const FAILURE_ICON = "alert-circle-outline";

/**
 * The inherited strip props reach GrowthStrip alone; the tile and the capsule ignore them. If row
 * and inline are both set, row wins.
 */
interface Props extends StripProps {
  /** A row of a control sheet. */
  row?: boolean;
  /** A small capsule. With neither, it is a strip. */
  inline?: boolean;
  /** The garden leads to the timer, over which the badge's sheet lies. */
  onLeave?(): void;
}

/** The garden's door on other screens, with today's flowers. */
export function GrowthBadge({ row = false, inline = false, onLeave, ...strip }: Props) {
  const { colors, dark } = useTheme();
  const { state, ready, failed } = useGrowthStore();
  const day = useToday();
  const [isOpen, setOpen] = useState(false);
  // The same day at both ends makes a range of one day, as both ends are included.
  const today = plantsInRange(state.plants, { from: day, to: day });
  const count = today.length;
  // A failure ends the loading. The capsule is disabled only while loading, so after a failure it
  // can still open the dialog, where the retry button is.
  const isLoading = !ready && !failed;
  // Failure is tested first here and below, so that a count from a state that could not be read is
  // not shown as today's.
  const label = failed ? texts.error : texts.todayAccessibility(count);
  const value = failed ? texts.shortError : texts.todayCount(count);

  // For the capsule and the strip. The tile sets the state directly, without this haptic call.
  function open() {
    selectionFeedback();
    setOpen(true);
  }

  // The tile has a text of its own for a count of 0, while the capsule shows the count and a stage
  // 1 plant instead of stage 4. While loading, the capsule is transparent but keeps its place in
  // the layout.
  return (
    <>
      {row ? (
        <ControlTile
          accessibilityHint={texts.todayHint}
          icon={failed ? FAILURE_ICON : drawFlower}
          onPress={() => setOpen(true)}
          title={texts.gardenTitle}
          tone={failed ? "attention" : "neutral"}
          value={isLoading ? " " : failed || count > 0 ? value : texts.rowEmpty}
        />
      ) : inline ? (
        <CapsuleButton
          accessibilityHint={texts.todayHint}
          accessibilityLabel={label}
          disabled={isLoading}
          onPress={open}
          style={styles.capsule}
          surfaceStyle={isLoading && styles.hidden}
          tone="plain"
        >
          {failed ? (
            <Icon color={colors.error} size={18} source={FAILURE_ICON} />
          ) : (
            <PlantGlyph size={18} stage={count > 0 ? 4 : 1} />
          )}
          <AppText
            numberOfLines={1}
            style={[
              styles.text,
              { color: failed ? colors.error : capsuleSurfaceColors[dark ? "dark" : "light"].ink },
            ]}
          >
            {value}
          </AppText>
        </CapsuleButton>
      ) : (
        <GrowthStrip {...strip} label={label} onPress={open} today={today} />
      )}
      <LazyGrowthDialog onDismiss={() => setOpen(false)} onLeave={onLeave} visible={isOpen} />
    </>
  );
}

/**
 * Kept outside the component, so the tile receives the same function on every render.
 */
function drawFlower() {
  return <PlantGlyph size={28} />;
}

const styles = StyleSheet.create({
  capsule: { flexShrink: 0 },
  hidden: { opacity: 0 },
  text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium },
});

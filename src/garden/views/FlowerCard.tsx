/*
 * Presents one flower in a dialog and lets the user share the card. `useCardShare` supplies the
 * ref, the share action and its progress; the ref sits on the view with the picture, texts and
 * footer, while the buttons and the error message stay outside it. The texts arrive ready from the
 * parent, which also decides when the card goes away.
 */
import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { FlowerSprite } from "@/garden/art/FlowerSprite";
import type { FlowerNewsNote } from "@/garden/model/flowerNewsLines";
import { speciesTint } from "@/garden/model/flowerSpecies";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import { GardenNote } from "./GardenNote";
import { ShareError } from "./ShareError";
import { useCardShare } from "./useCardShare";

interface Props {
  plant: GrowthPlant;
  title: string;
  description: string;
  /** The description is the user's own intention. */
  named?: boolean;
  /**
   * Null, undefined and an empty text all leave the badge out.
   */
  badge?: string | null;
  /**
   * Each note's `text` is also its React key, so two notes on one card must not have the same
   * text.
   */
  notes: readonly FlowerNewsNote[];
  /**
   * The parts are joined into one line with " · " between them; an empty list leaves no line.
   */
  meta: readonly string[];
  onDismiss(): void;
}

/**
 * The dialog is `visible` as long as this component is mounted, so the parent has to unmount it in
 * `onDismiss`. `named` changes just the colour of the description, which is muted when it is a
 * placeholder; either way it is cut after three lines.
 */
export function FlowerCard({
  plant,
  title,
  description,
  named = true,
  badge = null,
  notes,
  meta,
  onDismiss,
}: Props) {
  const { colors } = useTheme();
  // While `isSharing` holds, the share button is disabled, so a second press cannot start another
  // share.
  const { cardRef, isSharing, hasFailed, share } = useCardShare(texts.shareFlowerTitle);
  const { species, color, dew } = plant.look;
  // The gradient appends hex alphas to this colour, "1F" for about 12% and "B3" for about 70%, so
  // it must be a six-digit hex value. Because both ends are translucent, the card behind them
  // needs its own surface colour.
  const tint = speciesTint(species, color);
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          {
            label: texts.shareFlower,
            tone: "primary",
            loading: isSharing,
            disabled: isSharing,
            onPress: share,
          },
          { label: texts.gardenClose, onPress: onDismiss },
        ]}
        onDismiss={onDismiss}
        stickyActions
        stickyFooter={hasFailed ? <ShareError>{texts.shareFlowerError}</ShareError> : null}
        visible
      >
        <View style={[styles.frame, { borderColor: colors.outlineVariant }]}>
          <View collapsable={false} ref={cardRef} style={{ backgroundColor: colors.surface }}>
            <LinearGradient colors={[`${tint}1F`, `${tint}B3`]} style={styles.stage}>
              <FlowerSprite color={color} dew={dew} portrait size={140} species={species} />
              {badge ? (
                <View style={[styles.badge, { backgroundColor: colors.surface }]}>
                  <AppText style={{ color: colors.primary }} variant="labelMedium">
                    {badge}
                  </AppText>
                </View>
              ) : null}
            </LinearGradient>
            <View style={styles.body}>
              <AppText accessibilityRole="header" style={styles.centred} variant="titleLarge">
                {title}
              </AppText>
              <AppText
                numberOfLines={3}
                style={[styles.centred, { color: named ? colors.onSurface : colors.onSurfaceVariant }]}
                variant="bodyMedium"
              >
                {description}
              </AppText>
              {notes.length > 0 ? <Notes notes={notes} /> : null}
              {meta.length > 0 ? <GardenNote style={styles.centred}>{meta.join(" · ")}</GardenNote> : null}
              <AppText style={[styles.centred, { color: colors.primary }]} variant="labelSmall">
                {texts.shareFlowerFooter}
              </AppText>
            </View>
          </View>
        </View>
      </GlassDialog>
    </AppPortal>
  );
}

/**
 * The dividing line is a top border from the second note on: three notes have two lines, and a
 * single note has none.
 */
function Notes({ notes }: Pick<Props, "notes">) {
  const { colors } = useTheme();
  return (
    <View>
      {notes.map(({ icon, text }, index) => (
        <View
          key={text}
          style={[styles.note, index > 0 && styles.divided, { borderColor: colors.outlineVariant }]}
        >
          <Icon color={colors.primary} size={18} source={icon} />
          <AppText style={styles.noteText} variant="bodySmall">
            {text}
          </AppText>
        </View>
      ))}
    </View>
  );
}

/**
 * The rounded border belongs to the frame around the shared view, not to that view itself. The
 * badge is positioned absolutely, so it does not move the flower from the centre of the gradient.
 */
const styles = StyleSheet.create({
  frame: { borderRadius: 20, borderWidth: 1, marginTop: space.xl, overflow: "hidden" },
  stage: { alignItems: "center", height: 176, justifyContent: "center" },
  badge: {
    borderRadius: radius.pill,
    paddingHorizontal: 10,
    paddingVertical: 4,
    position: "absolute",
    right: space.sm,
    top: space.sm,
  },
  body: { gap: 6, padding: space.md },
  centred: { textAlign: "center" },
  note: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 10,
    minHeight: 44,
    paddingVertical: space.xxs,
  },
  divided: { borderTopWidth: StyleSheet.hairlineWidth },
  noteText: { flex: 1, fontSize: 13, lineHeight: 20 },
});

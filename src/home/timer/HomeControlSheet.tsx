/*
 * Shows the bottom sheet from which the user reaches the session's surroundings and the day's
 * progress. The outer component owns the sheet and its visibility, and the content arranges tiles
 * into groups. Tiles that lead elsewhere are given `leave`, which hides the sheet at once and
 * tells the parent, whereas the close button just calls `onDismiss`. Optional tiles may be absent,
 * and the group then closes the gap.
 */
import { Fragment, type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { useSmartWylaTile } from "@/chat/entry/useSmartWylaTile";
import { SurfaceBackdropContext } from "@/core/background/surfaceBackdrop";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { ControlTile } from "@/core/kit/ControlTile";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GrowthBadge } from "@/garden/views/GrowthBadge";
import { TomorrowAnchorCard } from "@/home/anchor/TomorrowAnchorCard";
import { useFocusAtmosphereTile } from "@/home/atmospheres/useFocusAtmosphereTile";
import { useWindowSize } from "@/platform/view/window";
import { useFocusProtectionTile } from "@/protection/control/useFocusProtectionTile";
import { useAmbientSoundTile } from "@/sound/views/useAmbientSoundTile";
import { DailyFocusGoalProgress } from "@/statistics/goal/DailyFocusGoalProgress";

const texts = appStrings.vererazu.home.controlSheet;

interface Props {
  visible: boolean;
  onDismiss: () => void;
  onOpenThoughts: () => void;
  /** Given while the toolbar has no room for adding time to the round. */
  onExtend?: () => void;
  todayFocusSeconds: number;
}

/** The session's surroundings and the day, in one sheet. */
export function HomeControlSheet({ visible, onDismiss, ...content }: Props) {
  const { dark } = useTheme();
  // Hides the sheet ahead of the parent: it is shown only while `visible` is true and this is
  // false.
  const [hasLeft, setLeft] = useState(false);
  // Resets during rendering, once the parent has set `visible` to false, so that the sheet can
  // open again. The condition fails right after the reset, which keeps this from looping. As long
  // as the parent leaves `visible` true, a sheet that was left stays hidden.
  if (!visible && hasLeft) setLeft(false);
  // What opens next must not lie under the sheet on its way out.
  function leave() {
    setLeft(true);
    onDismiss();
  }
  return (
    <SwipeDismissableDialog
      canStartContentDrag={preventContentDrag}
      enterFromBottom
      onDismiss={onDismiss}
      opaque
      presentation="bottom-sheet"
      style={styles.sheet}
      surfaceColor={canvasSurfaceColors[dark ? "dark" : "light"].canvasTop}
      visible={visible && !hasLeft}
    >
      <SurfaceBackdropContext value="canvas">
        <Content {...content} leave={leave} onClose={onDismiss} />
      </SurfaceBackdropContext>
    </SwipeDismissableDialog>
  );
}

/**
 * Two ways out: `leave` is for rows that open something else, `onClose` for simply putting the
 * sheet away.
 */
interface ContentProps extends Pick<Props, "onOpenThoughts" | "onExtend" | "todayFocusSeconds"> {
  leave: () => void;
  onClose: () => void;
}

function Content({ onOpenThoughts, onExtend, todayFocusSeconds, leave, onClose }: ContentProps) {
  const { colors } = useTheme();
  // The content may take 78 percent of the window's height, so 800 gives at most 624; what exceeds
  // that is scrolled.
  const { height } = useWindowSize();
  // The tile hooks run on every render, whether or not their tile is shown. Protection and the
  // companion may yield nothing, and the checks are made where the tiles are placed.
  const atmosphere = useFocusAtmosphereTile(leave);
  const sound = useAmbientSoundTile(leave);
  const protection = useFocusProtectionTile(leave);
  const companion = useSmartWylaTile(leave);
  const { review } = appStrings.mentalExercises.mindDump;
  const today = [
    <DailyFocusGoalProgress key="goal" onLeave={leave} row totalFocusSeconds={todayFocusSeconds} />,
    <GrowthBadge key="flowers" onLeave={leave} row />,
    <ControlTile
      icon="tray-arrow-down"
      key="thoughts"
      onPress={() => {
        // The sheet is told to go before the thoughts open, and the same order holds for adding
        // time to the round.
        leave();
        onOpenThoughts();
      }}
      title={review.title}
      value={texts.thoughtsHint}
    />,
    <TomorrowAnchorCard key="anchor" />,
  ];

  return (
    <KeyboardAwareScrollView
      bounces={false}
      contentContainerStyle={styles.content}
      style={{ maxHeight: height * 0.78 }}
    >
      <View style={styles.header}>
        <AppText accessibilityRole="header" style={styles.title} variant="titleLarge">
          {texts.title}
        </AppText>
        <IconButton
          accessibilityLabel={texts.close}
          icon="close"
          iconColor={colors.onSurfaceVariant}
          onPress={onClose}
          size={20}
          style={styles.close}
        />
      </View>
      <View style={styles.section}>
        <SectionLabel>{texts.session}</SectionLabel>
        <Group
          rows={[
            onExtend && (
              <ControlTile
                icon="plus"
                key="extension"
                onPress={() => {
                  leave();
                  onExtend();
                }}
                title={appStrings.vererazu.home.extendFocusRound}
                value={texts.extensionHint}
              />
            ),
            <ControlTile key="atmosphere" {...atmosphere} />,
            <ControlTile key="sound" {...sound} />,
            protection && <ControlTile key="protection" {...protection} />,
          ]}
        />
      </View>

      <View style={styles.section}>
        <SectionLabel>{texts.today}</SectionLabel>
        <Group rows={today} />
      </View>

      {companion ? <Group rows={[<ControlTile key="companion" {...companion} />]} /> : null}
    </KeyboardAwareScrollView>
  );
}

/** Only the rows that are there, with a line between them that begins under their texts. */
function Group({ rows }: { rows: readonly ReactNode[] }) {
  // Falsy rows are removed before the index is counted, so the first row present has no line above
  // it even when the extension is missing. An element counts as a row even if it renders nothing,
  // so an optional row has to be left out by the caller or it brings a stray line.
  const { dark } = useTheme();
  const { card, cardBorder } = canvasSurfaceColors[dark ? "dark" : "light"];
  return (
    <View style={[styles.group, { backgroundColor: card, borderColor: cardBorder }]}>
      {rows.filter(Boolean).map((row, index) => (
        <Fragment key={index}>
          {index > 0 ? <View style={[styles.divider, { backgroundColor: cardBorder }]} /> : null}
          {row}
        </Fragment>
      ))}
    </View>
  );
}

/** A drag on the content scrolls it and never takes the sheet away. */
function preventContentDrag() {
  // Defined outside the component, so the dialog receives the same function on every render.
  return false;
}

/**
 * The group's hidden overflow clips the rows to its rounded corners. The divider's right margin is
 * much the larger because the rows begin at the right, with the icon before the texts.
 */
const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  content: { gap: space.md, paddingBottom: space.xl, paddingHorizontal: space.gutter },
  header: { alignItems: "center", flexDirection: "row-reverse", justifyContent: "space-between" },
  title: { flexShrink: 1, fontFamily: fontFamilies.bold },
  close: { margin: 0 },
  section: { gap: space.xs },
  group: { borderRadius: 20, borderWidth: 1, overflow: "hidden" },
  divider: { height: StyleSheet.hairlineWidth, marginLeft: 14, marginRight: 62 },
});

/*
 * Shows the garden in a bottom sheet with two tabs, the flowers and the book, both fed from one
 * reading of the growth store. The outer component handles closing and the way to the timer;
 * Garden keeps what the user has opened or chosen. Unfolding the rules takes two steps: the press
 * marks a scroll as due, and the next change of the content's size carries it out.
 */
import { useRef, useState } from "react";
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { returnToTab } from "@/core/kit/pageNavigation";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { getDialogWidth } from "@/core/look/responsiveLayout";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import { flushGrowth, repairGrowth } from "@/garden/model/growthStore";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { useWindowSize } from "@/platform/view/window";
import { FlowerBook } from "./FlowerBook";
import { GardenFlowerCard } from "./GardenFlowerCard";
import { GardenFlowers } from "./GardenFlowers";
import { GardenNote } from "./GardenNote";
import { GardenWelcome } from "./GardenWelcome";
import { HowItGrows } from "./HowItGrows";
import { useGardenNow } from "./useGardenNow";

export type GardenTab = "flowers" | "book";

/**
 * The const assertion keeps the values as literals, so setTab accepts what the control hands back.
 */
const TABS = [
  { value: "flowers", label: texts.tabFlowers },
  { value: "book", label: texts.tabBook },
] as const;
/**
 * Limits the sheet and also enters the width given to the flowers; the two must agree or the
 * flowers would not fit.
 */
const MAX_WIDTH = 560;
/**
 * Both the first amount and the step: 7, then 14, then 21.
 */
const DAYS_AT_A_TIME = 7;

interface Props {
  visible: boolean;
  onDismiss(): void;
  initialTab?: GardenTab;
  /** Before the timer is shown, for a sheet that lies over it. */
  onLeave?(): void;
}

/** The garden. Its content lives only while it is open, so each opening begins afresh. */
export function GrowthDialog({ visible, onDismiss, initialTab = "flowers", onLeave }: Props) {
  // The garden closes first, then any sheet beneath it through onLeave, and only then does the tab
  // change, so that no sheet is left over the timer.
  function showTimer() {
    selectionFeedback();
    onDismiss();
    onLeave?.();
    returnToTab("/");
  }
  // The key builds a new Garden when initialTab changes, since useState reads its argument only on
  // the first render. A drag that begins in the content is refused as a swipe, which leaves it to
  // the scroll view.
  return (
    <SwipeDismissableDialog
      canStartContentDrag={() => false}
      enterFromBottom
      onDismiss={onDismiss}
      opaque
      presentation="bottom-sheet"
      style={styles.sheet}
      visible={visible}
    >
      <Garden initialTab={initialTab} key={initialTab} onDismiss={onDismiss} onStart={showTimer} />
    </SwipeDismissableDialog>
  );
}

interface GardenProps {
  initialTab: GardenTab;
  onDismiss(): void;
  onStart(): void;
}

/**
 * The day count and the chosen flower are held here and not in the tabs, because a tab's content
 * is unmounted when the other is shown. A trip to the book therefore keeps the older days
 * unfolded.
 */
function Garden({ initialTab, onDismiss, onStart }: GardenProps) {
  const { colors } = useTheme();
  const window = useWindowSize();
  const reduceMotion = useReduceMotion(true);
  const { state, ready, failed, isDamaged } = useGrowthStore();
  const now = useGardenNow(state);
  const [tab, setTab] = useState(initialTab);
  const [dayCount, setDayCount] = useState(DAYS_AT_A_TIME);
  // Holds the plant itself, not its id, so the card keeps showing it as it was when pressed.
  const [selected, setSelected] = useState<GrowthPlant | null>(null);
  const [showsRules, setShowsRules] = useState(false);
  const scroll = useRef<ScrollView>(null);
  // A ref, since neither value affects what is drawn: top is written on layout and read when
  // scrolling, without a render in between.
  const rules = useRef({ top: 0, isScrollDue: false });
  // An empty garden shows the rules unfolded and without a toggle. Once there is a plant,
  // showsRules decides.
  const isEmpty = state.plants.length === 0;

  function toggleRules() {
    selectionFeedback();
    // Due only when opening. Folding the rules also changes the content's size, and must not
    // scroll.
    rules.current.isScrollDue = !showsRules;
    setShowsRules(!showsRules);
  }

  // Only once they are laid out is there enough to scroll.
  function scrollToRules() {
    // The size also changes for other reasons, such as older days being added. Clearing the mark
    // first gives one scroll for each opening.
    if (!rules.current.isScrollDue) return;
    rules.current.isScrollDue = false;
    // Leaves a gutter above the rules. With a gutter of 16, say, a top of 400 scrolls to 384,
    // while a top of 10 would give -6 and is held at 0.
    scroll.current?.scrollTo({ y: Math.max(0, rules.current.top - space.gutter), animated: !reduceMotion });
  }

  // The flowers wait for ready, but the book and the rules do not. On a failure, damaged data is
  // offered repairGrowth and anything else flushGrowth; a rejected promise is swallowed, as the
  // notice depends on the store's failed flag. The flowers' width takes off two gutters, matching
  // the content's horizontal padding.
  return (
    <ScrollView
      bounces={false}
      contentContainerStyle={styles.content}
      onContentSizeChange={scrollToRules}
      ref={scroll}
      style={{ maxHeight: window.height * 0.82 }}
    >
      <View style={styles.header}>
        <AppText accessibilityRole="header" style={styles.title} variant="titleLarge">
          {texts.gardenTitle}
        </AppText>
        <IconButton
          accessibilityLabel={appStrings.common.close}
          icon="close"
          iconColor={colors.onSurfaceVariant}
          onPress={onDismiss}
          size={20}
          style={styles.close}
        />
      </View>
      <SegmentedControl accessibilityLabel={texts.gardenTitle} onChange={setTab} options={TABS} value={tab} />
      {failed ? (
        <View style={styles.failure}>
          <GardenNote role="alert" style={styles.title}>
            {isDamaged ? texts.damaged : texts.error}
          </GardenNote>
          <AppButton
            compact
            onPress={() => void (isDamaged ? repairGrowth : flushGrowth)().catch(() => undefined)}
          >
            {isDamaged ? texts.repair : appStrings.common.retry}
          </AppButton>
        </View>
      ) : null}
      {tab === "book" ? (
        <FlowerBook focusSeconds={state.focusSeconds} now={now} plants={state.plants} />
      ) : null}
      {tab === "flowers" && ready && isEmpty ? <GardenWelcome onStart={onStart} /> : null}
      {tab === "flowers" && ready ? (
        <GardenFlowers
          dayCount={dayCount}
          now={now}
          onMoreDays={() => setDayCount(dayCount + DAYS_AT_A_TIME)}
          onSelect={setSelected}
          state={state}
          width={getDialogWidth(window.width, MAX_WIDTH, 1, 0) - 2 * space.gutter}
        />
      ) : null}
      {tab === "flowers" ? (
        <View
          onLayout={({ nativeEvent }) => void (rules.current.top = nativeEvent.layout.y)}
          style={styles.rules}
        >
          {isEmpty ? (
            <SectionLabel style={styles.label}>{texts.stagesTitle}</SectionLabel>
          ) : (
            <Pressable aria-expanded={showsRules} onPress={toggleRules} role="button" style={styles.toggle}>
              <AppText style={{ color: colors.primary }} variant="labelLarge">
                {texts.stagesTitle}
              </AppText>
              <Icon color={colors.primary} size={18} source={showsRules ? "chevron-up" : "chevron-down"} />
            </Pressable>
          )}
          {isEmpty || showsRules ? <HowItGrows onLeave={onDismiss} /> : null}
        </View>
      ) : null}
      {selected ? <GardenFlowerCard onDismiss={() => setSelected(null)} plant={selected} /> : null}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: MAX_WIDTH, width: "100%" },
  content: { gap: space.md, paddingBottom: space.xl, paddingHorizontal: space.gutter },
  header: { alignItems: "center", flexDirection: "row-reverse" },
  title: { flex: 1 },
  close: { margin: 0 },
  failure: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  rules: { gap: space.sm },
  label: { paddingHorizontal: 0 },
  toggle: {
    alignItems: "center",
    alignSelf: "flex-end",
    flexDirection: "row-reverse",
    gap: space.xxs,
    minHeight: touchTarget,
  },
});

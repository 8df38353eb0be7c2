/*
 * Shows the news of one release in a dialog that can be swiped away, as a scrolling list with a
 * button at its end. The parent owns the release and the visible flag and has to lower that flag
 * in onDismiss. The scroll position feeds back into the dialog and decides whether a drag on the
 * content may move it. An item can carry an action, which runs inside the dialog without closing
 * it.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { Icon, useTheme } from "react-native-paper";
import { useCardsSettings } from "@/cards/CardsProvider";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { AppButton } from "@/core/kit/AppButton";
import { SettingsIconWell } from "@/core/kit/SettingsIconWell";
import { useScrollTop } from "@/core/kit/useScrollTop";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { WhatsNewItem, WhatsNewRelease } from "./whatsNewRelease";

const texts = appStrings.whatsNew;

interface Props {
  /**
   * Null keeps the dialog closed even while visible is true.
   */
  release: WhatsNewRelease | null;
  visible: boolean;
  onDismiss: () => void;
}

export function WhatsNewDialog({ release, visible, onDismiss }: Props) {
  const { colors } = useTheme();
  // Away from the top, a downward drag has to scroll the text back; only at the top may it start
  // to pull the dialog away.
  const { isAtTop, reset, scrollProps } = useScrollTop();
  return (
    <SwipeDismissableDialog
      canStartContentDrag={isAtTop}
      onDismiss={() => {
        // Comes before the parent is told, so that the next opening doesn't begin with the scroll
        // state of this one.
        reset();
        onDismiss();
      }}
      style={styles.dialog}
      visible={visible && release !== null}
    >
      {({ androidScrollGesture, dismiss }) => (
        <GestureDetector gesture={androidScrollGesture}>
          <ScrollView
            {...scrollProps}
            contentContainerStyle={styles.content}
            showsVerticalScrollIndicator={false}
          >
            <View style={styles.header}>
              <View style={[styles.mark, { backgroundColor: colors.primaryContainer }]}>
                <Icon color={colors.primary} size={30} source="party-popper" />
              </View>
              <AppText accessibilityRole="header" style={styles.title} variant="headlineSmall">
                {texts.title}
              </AppText>
              <AppText style={[styles.centred, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
                {texts.introduction}
              </AppText>
            </View>
            {release?.items.map((item) => (
              <Item item={item} key={item.id} />
            ))}
            <AppButton contentStyle={styles.continue} mode="contained" onPress={dismiss}>
              {texts.continueAction}
            </AppButton>
          </ScrollView>
        </GestureDetector>
      )}
    </SwipeDismissableDialog>
  );
}

/**
 * One piece of news. The action key chooses the component below the text, and an item without a
 * key shows its text alone.
 */
function Item({ item }: { item: WhatsNewItem }) {
  const { colors } = useTheme();
  return (
    <View style={styles.item}>
      <SettingsIconWell icon={item.icon} />
      <View style={styles.texts}>
        <AppText style={styles.itemTitle} textBreakStrategy="balanced" variant="titleMedium">
          {item.title}
        </AppText>
        <AppText style={{ color: colors.onSurfaceVariant }} textBreakStrategy="balanced" variant="bodyMedium">
          {item.description}
        </AppText>
        {item.action === "enable-cards" ? <EnableCards /> : null}
      </View>
    </View>
  );
}

/**
 * Has three faces: nothing, the button, or the confirmation. The confirmation depends on local
 * state, so it appears only after a press here; someone whose tab was already on sees nothing.
 */
function EnableCards() {
  const { colors } = useTheme();
  const { settings, settingsReady, setTabEnabled } = useCardsSettings();
  const [isDone, setDone] = useState(false);
  const { action, actionDone } = texts.releases.current.cards;

  async function enable() {
    // Set before the write is done, so the confirmation shows at once and the button is gone
    // before it can be pressed twice. A false result brings the button back.
    setDone(true);
    if (!(await setTabEnabled(true))) setDone(false);
  }

  // Has to stand before the check of tabEnabled. After a success that setting is true, and the
  // confirmation would vanish in the same moment.
  if (isDone) {
    return (
      <View aria-live="polite" style={styles.done}>
        <Icon color={colors.primary} size={18} source="check" />
        <AppText style={{ color: colors.primary }} variant="labelLarge">
          {actionDone}
        </AppText>
      </View>
    );
  }
  // Until the settings are ready it isn't known whether the tab is on, so no button is offered
  // that might have to be withdrawn.
  if (!settingsReady || settings.tabEnabled) return null;
  return (
    <AppButton compact mode="contained-tonal" onPress={withTick(enable)} style={styles.action}>
      {action}
    </AppButton>
  );
}

/**
 * The dialog takes 92% of the width until that reaches 390, at a width of about 424. The mark is a
 * circle because its radius is half its side of 60.
 */
const styles = StyleSheet.create({
  dialog: { maxWidth: 390, width: "92%" },
  content: { gap: space.lg, paddingBottom: space.lg, paddingHorizontal: space.lg },
  header: { alignItems: "center", gap: space.xxs },
  mark: { alignItems: "center", borderRadius: 30, height: 60, justifyContent: "center", width: 60 },
  title: { fontFamily: fontFamilies.extraBold, marginTop: space.xs, textAlign: "center" },
  centred: { textAlign: "center" },
  item: { flexDirection: "row-reverse", gap: space.sm },
  texts: { flex: 1, gap: 2 },
  itemTitle: { fontFamily: fontFamilies.bold },
  action: { alignSelf: "flex-end", marginTop: space.xs, paddingHorizontal: space.xs },
  done: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    marginTop: space.xs,
    minHeight: 40,
  },
  continue: { minHeight: touchTarget },
});

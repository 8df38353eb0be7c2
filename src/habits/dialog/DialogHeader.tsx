/*
 * Draws the top of the habit dialog in two forms: a centred icon and title for a question, or a
 * title row with help, a menu and a way out for a page. The arrow and the cross call the same
 * `dismiss`; the header only decides which of them fits, and the caller decides where it leads.
 * Title and help topic are worked out from the facts on each render, so the open menu is the only
 * state kept here.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { habitOptionTitle } from "@/habits/editor/habitOptions";
import { HabitText } from "@/habits/parts/HabitText";
import { formatHabitDayTitle } from "@/habits/rules/habitWording";
import type { DialogFacts } from "./dialogFacts";
import type { DialogQuestion } from "./dialogQuestion";
import type { DialogView } from "./dialogView";
import { HabitConfirmationIcon } from "./HabitConfirmation";

const texts = appStrings.habits;

export function QuestionHeader({ icon, title }: DialogQuestion) {
  return (
    <View style={styles.question}>
      <HabitConfirmationIcon icon={icon} />
      <HabitText variant="titleLarge" role="heading" centred>
        {title}
      </HabitText>
    </View>
  );
}

interface Props extends DialogView {
  /** Also when a write that is slow keeps everything else disabled. */
  canLeave: boolean;
  dismiss: () => void;
}

export function DialogHeader({ facts, flow, disabled, canLeave, dismiss }: Props) {
  // The delete item appends D9 to the error colour as an alpha of about 85 percent, which only
  // works while the theme gives that colour as six hex digits.
  const { colors } = useTheme();
  const [isMenuOpen, setMenuOpen] = useState(false);
  const { target, page, option } = facts;
  // With no page to return to, the obstacle question is the whole dialog, so leaving it closes the
  // dialog.
  const isOnlyPage = page === "obstacle" && facts.obstacleReturn === null;
  // A new habit's editor shows the cross, but the arrow once an option is open. For an existing
  // habit, the pages beyond its details show the arrow, as dismissing them is a step back and not
  // the end.
  const leadsBack =
    (page === "edit" && option !== null) || (target.kind === "details" && page !== "details" && !isOnlyPage);
  const button = { size: 20, iconColor: colors.onSurfaceVariant, disabled, style: styles.button };
  // Later keys win over spread ones, so `canLeave` replaces the shared disabled flag for the arrow
  // and the cross, while the menu button keeps the shared one.
  const wayOut = { ...button, disabled: !canLeave, onPress: dismiss };
  // The menu is closed before the action because the action may change the page. This component
  // can outlive that change, and a menu left open would be open again on return and would keep the
  // help inactive.
  const fromMenu = (action: () => void) => () => {
    setMenuOpen(false);
    action();
  };
  // The row runs from right to left, so the arrow is at the right edge, pointing outwards, and the
  // cross at the left. An answered obstacle with nothing to go back to shows neither of them.
  return (
    <View style={[styles.header, leadsBack && styles.withArrow, { borderColor: colors.outlineVariant }]}>
      {leadsBack ? <IconButton {...wayOut} icon="arrow-right" accessibilityLabel={texts.back} /> : null}
      <HabitText variant="titleLarge" role="heading" numberOfLines={2} style={styles.title}>
        {titleOf(facts)}
      </HabitText>
      <WylaHelp topic={helpTopicOf(facts)} active={!disabled && !isMenuOpen} />
      {page === "details" && facts.habit ? (
        <AnchoredMenu
          visible={isMenuOpen}
          onDismiss={() => setMenuOpen(false)}
          anchor={
            <IconButton
              {...button}
              icon="dots-vertical"
              accessibilityLabel={texts.moreActions}
              onPress={() => setMenuOpen(true)}
            />
          }
        >
          <AnchoredMenu.Item
            leadingIcon="pencil-outline"
            title={texts.edit}
            onPress={fromMenu(flow.openEditor)}
          />
          <AnchoredMenu.Item
            leadingIcon="archive-arrow-down-outline"
            title={texts.startOver}
            onPress={fromMenu(flow.askRestart)}
          />
          <AnchoredMenu.Item
            leadingIcon="trash-can-outline"
            title={texts.delete}
            titleStyle={{ color: `${colors.error}D9` }}
            onPress={fromMenu(flow.askDelete)}
          />
        </AnchoredMenu>
      ) : null}
      {leadsBack || facts.isObstacleAnswered ? null : (
        <IconButton {...wayOut} icon="close" accessibilityLabel={texts.close} />
      )}
    </View>
  );
}

function titleOf(facts: DialogFacts): string {
  switch (facts.page) {
    case "complete":
      return texts.completedBadge;
    case "obstacle": {
      // The chosen obstacle becomes the title only once it counts as answered. Until then, or when
      // the attempt holds none, the question stays.
      const answer = facts.isObstacleAnswered ? facts.obstacleAttempt?.obstacle : undefined;
      return answer ? texts.obstacleChosen(texts.obstacles[answer]) : texts.obstacleQuestion;
    }
    case "edit":
      if (facts.option) return habitOptionTitle(facts.option, facts.draft);
      return facts.target.kind === "details" ? texts.edit : texts.add;
    case "explain":
      return texts.explainTitle;
    case "review":
      return texts.reviewTitle;
    case "history":
      // Without the calendar the page is about a single day, so the title names that day.
      return facts.hasCalendar ? texts.historyTitle : formatHabitDayTitle(facts.selectedDay, facts.today);
    case "reminder":
      return texts.reminderTitle;
    // Covers the details page, and falls back to the general title when its habit is not there.
    default:
      return facts.habit?.title ?? texts.title;
  }
}

function helpTopicOf({ page, option, archived }: DialogFacts) {
  // An open option falls through to the next line and ends with no topic, as do the pages not
  // named there.
  if (page === "edit" && !option) return "habits_setup_guide";
  return page === "details" || (page === "history" && !archived) ? "habits_balance_calendar" : undefined;
}

/**
 * `withArrow` comes later in the style list and narrows the right padding, because the arrow's
 * 44-point button already brings space around its 20-point icon.
 */
const styles = StyleSheet.create({
  question: { gap: space.sm, paddingHorizontal: space.lg },
  header: {
    alignItems: "center",
    borderBottomWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    minHeight: 52,
    paddingBottom: space.xs,
    paddingLeft: space.xs,
    paddingRight: space.lg,
  },
  withArrow: { paddingRight: space.xs },
  title: { flex: 1 },
  button: { borderRadius: 22, height: 44, margin: 0, width: 44 },
});

/*
 * Chooses the panel for the controller's current step: the reminder times, a demo, or hello with
 * the user's totals and goals. It holds no state; chips and demos call the controller, whose
 * changed state comes back as props and redraws the panel. The small components below share the
 * text styles, and `Block` staggers their entrance by `order`.
 */
import type { PropsWithChildren } from "react";
import { StyleSheet, View, type ViewProps } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { balancedLines } from "@/platform/view/viewStyles";
import { CardsDemo } from "../demos/CardsDemo";
import { ShieldDemo } from "../demos/ShieldDemo";
import { ONBOARDING_GOALS } from "../gate/onboardingRecords";
import { Entrance } from "../look/Entrance";
import type { Welcome, WelcomeState } from "./createWelcome";
import { GoalChip } from "./GoalChip";
import type { WelcomeContent } from "./useWelcomePlan";
import { focusTotal } from "./welcomePlan";

const { welcomeBack: texts, cards, reminder, intention } = appStrings.onboarding;

interface Props {
  content: WelcomeContent;
  state: WelcomeState;
  welcome: Welcome;
}

/** What the welcome's panel holds. */
export function WelcomeStep({ content, state, welcome }: Props) {
  const { ask, demo, goals, tried } = state;
  // An open ask wins over the demo, which is still set while the reminder is offered.
  if (ask) {
    // The chip whose time equals `ask.timeMinutes` is the checked one, so `pickTime` moves the
    // mark by changing that single number.
    return (
      <>
        <Heading
          body={reminder.note}
          title={ask.kind === "cards" ? reminder.titleCards : reminder.titleFocus}
        />
        <Block aria-label={reminder.timesLabel} order={1} role="radiogroup" style={styles.chips}>
          {ask.times.map((time) => (
            <GoalChip
              key={time}
              label={reminder.time(time)}
              onPress={() => welcome.pickTime(time)}
              radio
              selected={time === ask.timeMinutes}
            />
          ))}
        </Block>
      </>
    );
  }
  if (demo) {
    const { title, body } = texts.demos[demo];
    // Availability of the companion matters to the cards demo alone; for the shield this is true
    // without asking. When it is false, the demo stays and only the text under the title is
    // replaced.
    const canMakeCards = demo !== "cards" || isCompanionAvailable();
    // The demos may report more than once, since `playDemo` ignores a demo already in `tried`.
    // That list is not emptied on the way back to hello, so a shield locked before is drawn locked
    // again. A user with no earlier intention gets the first of the ready study texts.
    return (
      <>
        <Heading body={canMakeCards ? body : cards.honestUnavailable} title={title} />
        <Block order={1}>
          {demo === "cards" ? (
            <CardsDemo memorize={goals.includes("cards")} onFlip={welcome.playDemo} />
          ) : (
            <ShieldDemo
              intention={content.lastIntention ?? intention.ready.study[0]!}
              locked={tried.includes(demo)}
              onLock={welcome.playDemo}
            />
          )}
        </Block>
      </>
    );
  }
  // Hello is what remains when there is neither an ask nor a demo. Its blocks enter in the order
  // title, totals, goals.
  return (
    <>
      <Heading title={texts.title[content.plan.kind]} />
      <Totals {...content} />
      <Block order={2} style={styles.goals}>
        <Caption>{texts.goalsLabel}</Caption>
        <View aria-label={texts.goalsLabel} role="group" style={styles.chips}>
          {ONBOARDING_GOALS.map((goal) => (
            <GoalChip
              key={goal}
              label={texts.goals[goal]}
              onPress={() => welcome.toggleGoal(goal)}
              selected={goals.includes(goal)}
            />
          ))}
        </View>
      </Block>
    </>
  );
}

/**
 * Used at the top of each step with order 0, so it enters without delay. The body line is left out
 * when there is no text for it.
 */
function Heading({ title, body }: { title: string; body?: string }) {
  const { colors } = useTheme();
  return (
    <Block order={0} style={styles.heading}>
      <AppText role="heading" style={styles.title}>
        {title}
      </AppText>
      {body ? <AppText style={[styles.body, { color: colors.onSurfaceVariant }]}>{body}</AppText> : null}
    </Block>
  );
}

/**
 * Takes the whole content by spreading, but reads just the two totals and the plan.
 */
function Totals({ facts: { totalSessions, totalFocusSeconds }, plan }: WelcomeContent) {
  const { colors } = useTheme();
  // With no counted sessions there is no amount worth showing, so a plain line stands in for the
  // figures.
  if (totalSessions === 0) {
    return (
      <Block order={1}>
        <Caption>{texts.keptAll}</Caption>
      </Block>
    );
  }
  // The unit is chosen along with the value, and the value is rounded down: 7199 seconds give
  // "hours" and 1, 3599 give "minutes" and 59.
  const { unit, value } = focusTotal(totalFocusSeconds);
  // The unit doubles as the name of the text function, so a new unit in `focusTotal` needs a text
  // of the same name.
  const amount = texts[unit](value);
  // The amount and its caption form one accessible element, read out as a single sentence. The
  // extra line for a returner stands outside it and is read separately.
  return (
    <Block order={1} style={styles.heading}>
      <View accessible aria-label={texts.totals(amount, totalSessions)} role="summary">
        <View style={styles.hero}>
          <Icon color={colors.primary} size={28} source="flower" />
          <AppText style={[styles.amount, { color: colors.primary }]}>{amount}</AppText>
        </View>
        <Caption>{texts.totalsCaption(totalSessions)}</Caption>
      </View>
      {plan.kind === "returner" ? (
        <AppText style={[styles.body, { color: colors.primary }]}>{texts.kept}</AppText>
      ) : null}
    </Block>
  );
}

function Caption({ children }: PropsWithChildren) {
  return (
    <AppText style={[styles.caption, { color: useTheme().colors.onSurfaceVariant }]}>{children}</AppText>
  );
}

/** The blocks of a step come one after another. */
function Block({ order, ...rest }: ViewProps & { order: number }) {
  // The delay grows by 60 ms per step of `order`: the goals, with order 2, start after 120 ms and
  // are in place at 440 ms. `delay`, `duration` and `rise` follow the spread, so props passed in
  // cannot override them.
  return <Entrance {...rest} delay={order * 60} duration={320} rise={-space.sm} />;
}

/**
 * `row-reverse` puts the first chip, and the icon beside the amount, at the right in a
 * left-to-right layout.
 */
const styles = StyleSheet.create({
  heading: { gap: space.xxs },
  title: { fontFamily: fontFamilies.bold, fontSize: 20, lineHeight: 28, textAlign: "center" },
  body: { ...balancedLines, fontSize: 14, lineHeight: 21, textAlign: "center" },
  hero: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs, justifyContent: "center" },
  amount: { fontFamily: fontFamilies.bold, fontSize: 34, lineHeight: 44 },
  caption: { fontFamily: fontFamilies.medium, fontSize: 15, lineHeight: 22, textAlign: "center" },
  goals: { gap: space.xs },
  chips: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs, justifyContent: "center" },
});

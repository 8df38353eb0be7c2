/*
 * Shows a focus session as a small capsule during the review, with a dialog to pause or resume it
 * and to switch the time display on or off. The wording comes from one function that maps the
 * session summary to texts and an icon, and the components pick single values from it through
 * selectors. The ticking time is selected only in the parts that need it, so the rest is not
 * redrawn with it. A missing session is a valid state with words of its own.
 */
import { type ComponentProps, type ReactNode, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { useCardsSettings } from "@/cards/CardsProvider";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { formatTime } from "@/core/time/formatTime";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useRowColors } from "@/study/rows/useRowColors";
import {
  useVererazuFocusDisplay,
  useVererazuSessionSummary,
  type VererazuSessionSummary,
} from "@/timer/session/focusDisplay";

const texts = cardsStrings.sessionTimer;

/** Keeps a focus session in sight, if one was going on when the screen opened. */
export function CardsSessionTimer() {
  const { colors, canvas } = useRowColors();
  const { settings, settingsReady } = useCardsSettings();
  // These selectors return plain values that stay equal from one second to the next, so a tick
  // alone gives the capsule nothing new to draw.
  const hasSession = useVererazuSessionSummary((session) => session !== null);
  const isRunning = useVererazuSessionSummary((session) => session?.status === "running");
  const state = useVererazuSessionSummary((session) => sessionWords(session).state);
  const icon = useVererazuSessionSummary((session) => sessionWords(session).icon);
  // Keeps the first answer: a session that starts later does not bring the capsule in, and one
  // that ends leaves it standing with the ended words.
  const [isShown] = useState(hasSession);
  const [isOpen, setOpen] = useState(false);
  if (!isShown) return null;

  // Until the settings are ready the time stays hidden, so it cannot flash up for someone who has
  // turned it off.
  const showsTime = hasSession && settingsReady && settings.sessionTime;
  return (
    <>
      <TellingButton onPress={withTick(() => setOpen(true))} tellsTime={showsTime}>
        <View
          style={[
            layout.row,
            styles.capsule,
            { backgroundColor: canvas.card, borderColor: canvas.cardBorder },
          ]}
        >
          <Icon source={icon} size={18} color={isRunning ? colors.primary : colors.onSurfaceVariant} />
          <StudyText variant="labelLarge" numberOfLines={1}>
            {state}
          </StudyText>
          {showsTime ? <Time style={styles.time} /> : null}
        </View>
      </TellingButton>
      <SessionDialog visible={isOpen} onDismiss={() => setOpen(false)} />
    </>
  );
}

interface TellingButtonProps {
  tellsTime: boolean;
  onPress: () => void;
  children: ReactNode;
}

/** Its name may hold the time, and is then drawn each second; its content is not. */
function TellingButton({ tellsTime, onPress, children }: TellingButtonProps) {
  // Null stands for no session: the Pressable then loses its role, is disabled and is named as
  // ended. Without the time, the label changes only with the description.
  const label = useVererazuSessionSummary((session) => {
    if (!session) return null;
    const { description, time, timeLabel } = sessionWords(session);
    return tellsTime ? texts.open(description, time, timeLabel) : texts.openWithoutTime(description);
  });
  return (
    <Pressable
      role={label ? "button" : undefined}
      aria-label={label ?? texts.ended}
      disabled={!label}
      onPress={onPress}
      style={styles.touch}
    >
      {children}
    </Pressable>
  );
}

/**
 * Selects the time itself, so that a tick redraws this text and not the component around it.
 */
function Time(props: Pick<ComponentProps<typeof StudyText>, "centred" | "style">) {
  return (
    <StudyText {...props}>{useVererazuSessionSummary((session) => sessionWords(session).time)}</StudyText>
  );
}

/**
 * The returns stand in order of precedence: no session, waiting for the next round, paused, and
 * last the phase by itself. A null summary would count as a break, so it has to leave before phase
 * is used.
 */
function sessionWords(summary: VererazuSessionSummary | null) {
  // Cut to whole seconds and kept from going below zero: 59.9 gives 59, and -0.4 gives 0.
  const time = formatTime(Math.max(0, Math.floor(summary?.remainingSeconds ?? 0)));
  const isFocus = summary?.phase === "focus";
  // An open timer counts up in its focus phase only; its breaks are labelled as time remaining.
  // The number is taken from remainingSeconds in both cases.
  const countsUp = isFocus && summary.isOpenTimer;
  // The description repeats the short state unless one is given. Only a pause gives its own, to
  // add the phase that its short word leaves out.
  const words = (state: string, icon: string, description = state) => ({
    state,
    description,
    icon,
    time,
    timeLabel: countsUp ? texts.elapsed : texts.remaining,
  });
  const phase = countsUp ? texts.openFocus : isFocus ? texts.focus : texts.break;
  if (!summary) return words(texts.ended, "check");
  if (summary.status === "awaitingNextRound") return words(texts.ready, "timer-outline");
  if (summary.status === "paused") return words(texts.paused, "pause", `${phase} · ${texts.paused}`);
  return words(phase, isFocus ? "timer-outline" : "coffee-outline");
}

/**
 * Any status other than awaitingNextRound and running is offered as resume.
 */
function timerActionLabel({ status, isOpenTimer, currentRound }: VererazuSessionSummary): string {
  const { controls, focusMode, returnToFocus } = appStrings.vererazu.home;
  if (status === "awaitingNextRound")
    return isOpenTimer ? returnToFocus : focusMode.startNextRound(currentRound);
  return status === "running" ? controls.pause : controls.resume;
}

function SessionDetails(dialog: { visible: boolean; onDismiss: () => void }) {
  const { toggleFocusSession } = useVererazuFocusDisplay();
  const { settings, settingsReady, updateSettings } = useCardsSettings();
  const [hasFailed, setFailed] = useState(false);
  const description = useVererazuSessionSummary((session) => sessionWords(session).description);
  const icon = useVererazuSessionSummary((session) => sessionWords(session).icon);
  const timeLabel = useVererazuSessionSummary((session) => sessionWords(session).timeLabel);
  const action = useVererazuSessionSummary((session) => session && timerActionLabel(session));
  // Without a session the list is empty, and the dialog is left with its back button and the
  // settings switch.
  const timerAction = action
    ? [{ label: action, tone: "primary", onPress: toggleFocusSession } as const]
    : [];

  // A falsy answer from updateSettings is taken as a failed save. The error of an earlier try is
  // cleared first, so that it does not stand while the new one is under way.
  async function switchTime() {
    setFailed(false);
    setFailed(!(await updateSettings({ sessionTime: !settings.sessionTime })));
  }

  return (
    <GlassDialog
      {...dialog}
      icon={icon}
      title={texts.title}
      description={description}
      actions={[...timerAction, { label: texts.back, onPress: dialog.onDismiss }]}
    >
      {action ? (
        <>
          <Time centred style={[styles.time, styles.large]} />
          <StudyText centred tone="muted">
            {timeLabel}
          </StudyText>
        </>
      ) : null}
      <SettingsGroup>
        <SettingsRow
          title={cardsStrings.settings.showSessionTime}
          accessory="switch"
          checked={settings.sessionTime}
          disabled={!settingsReady}
          onPress={withTick(switchTime)}
        />
      </SettingsGroup>
      <StudyText tone="error">{hasFailed && cardsStrings.settings.saveFailed}</StudyText>
    </GlassDialog>
  );
}

const SessionDialog = freshDialog(SessionDetails);

/**
 * Tabular digits and a minimum width keep the capsule steady as the time ticks, and ltr keeps the
 * time's parts in order in right-to-left text. In a style array large must follow time, whose font
 * size it replaces.
 */
const styles = StyleSheet.create({
  touch: { alignSelf: "center", justifyContent: "center", minHeight: touchTarget },
  capsule: { borderRadius: radius.pill, borderWidth: 1, paddingHorizontal: space.md, paddingVertical: 6 },
  time: {
    fontFamily: fontFamilies.timer,
    fontSize: 18,
    fontVariant: ["tabular-nums"],
    minWidth: 38,
    writingDirection: "ltr",
  },
  large: { fontSize: 56, lineHeight: 64 },
});

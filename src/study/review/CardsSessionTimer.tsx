import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { useCardsSettings } from "@/cards/CardsProvider";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { formatTime } from "@/core/time/formatTime";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { withTick } from "@/study/kit/withTick";
import { useRowColors } from "@/study/rows/useRowColors";
import {
  useVererazuFocusDisplay,
  useVererazuSessionSummary,
  type VererazuSessionSummary,
} from "@/timer/session/focusDisplay";

const texts = cardsStrings.sessionTimer;

/** Keeps a focus session in sight, if one was going on when the screen opened. It alone is drawn each second. */
export function CardsSessionTimer() {
  const { colors, canvas } = useRowColors();
  const summary = useVererazuSessionSummary();
  const { settings, settingsReady } = useCardsSettings();
  const [isShown] = useState(summary !== null);
  const [isOpen, setOpen] = useState(false);
  if (!isShown) return null;

  const { state, description, icon, time, timeLabel } = sessionWords(summary);
  const showsTime = summary !== null && settingsReady && settings.sessionTime;
  const spoken = showsTime ? texts.open(description, time, timeLabel) : texts.openWithoutTime(description);
  return (
    <>
      <Pressable
        role={summary ? "button" : undefined}
        aria-label={summary ? spoken : texts.ended}
        disabled={!summary}
        onPress={withTick(() => setOpen(true))}
        style={styles.touch}
      >
        <View
          style={[
            layout.row,
            styles.capsule,
            { backgroundColor: canvas.card, borderColor: canvas.cardBorder },
          ]}
        >
          <Icon
            source={icon}
            size={18}
            color={summary?.status === "running" ? colors.primary : colors.onSurfaceVariant}
          />
          <StudyText variant="labelLarge" numberOfLines={1}>
            {state}
          </StudyText>
          {showsTime ? <StudyText style={styles.time}>{time}</StudyText> : null}
        </View>
      </Pressable>
      <SessionDialog visible={isOpen} summary={summary} onDismiss={() => setOpen(false)} />
    </>
  );
}

function sessionWords(summary: VererazuSessionSummary | null) {
  const time = formatTime(Math.max(0, Math.floor(summary?.remainingSeconds ?? 0)));
  const isFocus = summary?.phase === "focus";
  const countsUp = isFocus && summary.isOpenTimer;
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

function timerActionLabel({ status, isOpenTimer, currentRound }: VererazuSessionSummary): string {
  const { controls, focusMode, returnToFocus } = appStrings.vererazu.home;
  if (status === "awaitingNextRound")
    return isOpenTimer ? returnToFocus : focusMode.startNextRound(currentRound);
  return status === "running" ? controls.pause : controls.resume;
}

function SessionDetails({
  summary,
  ...dialog
}: {
  visible: boolean;
  summary: VererazuSessionSummary | null;
  onDismiss: () => void;
}) {
  const { toggleFocusSession } = useVererazuFocusDisplay();
  const { settings, settingsReady, updateSettings } = useCardsSettings();
  const [hasFailed, setFailed] = useState(false);
  const { description, icon, time, timeLabel } = sessionWords(summary);
  const timerAction = summary
    ? [{ label: timerActionLabel(summary), tone: "primary", onPress: toggleFocusSession } as const]
    : [];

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
      {summary ? (
        <>
          <StudyText centred style={[styles.time, styles.large]}>
            {time}
          </StudyText>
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

import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { TextInput } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { FilterChip } from "@/core/kit/FilterChip";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { radius } from "@/core/look/theme";
import { mixedTitle } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { MemberTask } from "@/rooms/contract/members";
import { ROOM_OUTCOMES, type RoomOutcome, TASK_PRESETS, TASK_TEXT_MAX } from "@/rooms/contract/vocabulary";
import { TonalButton } from "@/rooms/people/TonalButton";
import { taskWords } from "./tableWords";

const texts = focusRoomsStrings.table;

interface Props {
  task: MemberTask | null;
  outcome: RoomOutcome | null;
  /** In a break and after the session. */
  asksForOutcome: boolean;
  isOver: boolean;
  /** Kept outside: it outlasts the sheet's closing. */
  draft: string;
  onDraft(text: string): void;
  onTask(task: MemberTask): void;
  onOutcome(outcome: RoomOutcome): void;
}

/** What the user sets out to do in this session, and what came of it. */
export function TableTask(props: Props) {
  const { task, outcome, asksForOutcome, isOver, draft, onDraft, onTask, onOutcome } = props;
  const [isChanging, setChanging] = useState(false);
  const written = draft.trim();
  function choose(next: MemberTask) {
    selectionFeedback();
    setChanging(false);
    onDraft("");
    onTask(next);
  }

  if (task && !isChanging) {
    return (
      <View>
        <SectionLabel style={styles.label}>{texts.task}</SectionLabel>
        <View style={styles.chosen}>
          <AppText numberOfLines={2} style={styles.words} variant="bodyLarge">
            {mixedTitle(taskWords(task) ?? "")}
          </AppText>
          {isOver ? null : (
            <AppButton compact contentStyle={styles.button} onPress={() => setChanging(true)}>
              {texts.changeTask}
            </AppButton>
          )}
        </View>
        {asksForOutcome ? (
          <>
            <SectionLabel style={styles.label}>{texts.howWasIt}</SectionLabel>
            <View style={styles.chips}>
              {ROOM_OUTCOMES.map((choice) => (
                <FilterChip
                  key={choice}
                  label={texts.outcomes[choice]}
                  onPress={() => {
                    selectionFeedback();
                    onOutcome(choice);
                  }}
                  selected={choice === outcome}
                />
              ))}
            </View>
          </>
        ) : null}
      </View>
    );
  }

  if (isOver) return null;
  return (
    <KeyboardRevealGroup>
      <SectionLabel style={styles.label}>{texts.task}</SectionLabel>
      <View style={styles.chips}>
        {TASK_PRESETS.map((preset) => (
          <FilterChip
            key={preset}
            label={texts.presets[preset]}
            onPress={() => choose({ preset })}
            selected={task !== null && "preset" in task && task.preset === preset}
          />
        ))}
      </View>
      <View style={styles.chosen}>
        <TextInput
          aria-label={texts.taskField}
          dense
          maxLength={TASK_TEXT_MAX}
          mode="outlined"
          onChangeText={onDraft}
          onSubmitEditing={() => written && choose({ text: written })}
          outlineStyle={styles.outline}
          placeholder={texts.taskPlaceholder}
          render={renderImeSafeInput}
          style={styles.field}
          value={draft}
        />
        {written ? (
          <TonalButton compact contentStyle={styles.button} onPress={() => choose({ text: written })}>
            {texts.saveTask}
          </TonalButton>
        ) : null}
      </View>
    </KeyboardRevealGroup>
  );
}

const styles = StyleSheet.create({
  label: { paddingHorizontal: 0 },
  chosen: { alignItems: "center", flexDirection: "row-reverse", gap: 8, minHeight: 48 },
  words: { flex: 1 },
  button: { minHeight: 44, minWidth: 60 },
  chips: { columnGap: 8, flexDirection: "row-reverse", flexWrap: "wrap" },
  field: { backgroundColor: "transparent", flex: 1, textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.row },
});

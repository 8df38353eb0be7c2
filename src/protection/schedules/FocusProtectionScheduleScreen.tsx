/*
 * Edits one protection schedule, or a new one when the address has no id. The screen first makes
 * sure that protection is available and the settings are read, then mounts the editor, which keeps
 * a draft of plain field values apart from the store. Nothing reaches the store until save hands
 * the draft to saveSchedule, which either answers a refusal to show above the button or lets the
 * page close. Any change to the draft takes the last refusal away.
 */
import { useLocalSearchParams } from "expo-router";
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { TextInput } from "react-native-paper";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { FilterChip } from "@/core/kit/FilterChip";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { getListTitle } from "@/protection/model/describeProtection";
import type { ProtectionSchedule } from "@/protection/model/protectionSchedule";
import { ActionButton } from "@/protection/page/ActionButton";
import { InlineNotice } from "@/protection/page/InlineNotice";
import { protectionColumn, ProtectionFrame } from "@/protection/page/ProtectionFrame";
import { ProtectionRedirect } from "@/protection/page/ProtectionRedirect";
import { createScheduleDraft, saveSchedule, type ScheduleDraft, type ScheduleRefusal } from "./scheduleDraft";

const { scheduleEditor: texts, schedules, lists, errors } = appStrings.focusProtection;

export function FocusProtectionScheduleScreen() {
  const { scheduleId } = useLocalSearchParams<{ scheduleId?: string }>();
  const { settings, nativeStatus, areSettingsRead } = useFocusProtection();
  // Undefined both for a new schedule and for an id that no longer exists; the check below tells
  // them apart by scheduleId.
  const edited = settings.schedules.find(({ id }) => id === scheduleId);
  // The editor copies its starting values only once, so it must not mount before the settings are
  // read. An unknown id redirects too, so a schedule deleted in the meantime isn't opened as a new
  // one.
  if (!nativeStatus.platformAvailable || !areSettingsRead || (scheduleId && !edited))
    return <ProtectionRedirect />;
  // The key gives another schedule a fresh editor; otherwise the draft of the previous one would
  // stay.
  return <Editor edited={edited} key={scheduleId} />;
}

function Editor({ edited }: { edited: ProtectionSchedule | undefined }) {
  const protection = useFocusProtection();
  const { settings } = protection;
  // Later changes in the store don't touch the draft, so typing isn't overwritten. A new schedule
  // starts with the list that is active now.
  const [draft, setDraft] = useState(() => createScheduleDraft(edited, settings.activeListId));
  const [refusal, setRefusal] = useState<ScheduleRefusal | null>(null);
  // The button can be pressed again while the page slides away.
  const isSaved = useRef(false);

  // Merges into the draft of the current render, so fields that change together must go into one
  // call; a second call in the same handler would undo the first.
  function change(fields: Partial<ScheduleDraft>) {
    setDraft({ ...draft, ...fields });
    setRefusal(null);
  }

  // The day is the chip's index in weekdaysShort. From [0, 1, 2, 3, 4], pressing 2 leaves [0, 1,
  // 3, 4], and pressing it again appends it as [0, 1, 3, 4, 2]. No day occurs twice, and the order
  // is restored on saving. The last day can be taken away too; saving then refuses the draft.
  function toggleDay(day: number) {
    const others = draft.weekdays.filter((other) => other !== day);
    selectionFeedback();
    change({ weekdays: draft.weekdays.includes(day) ? others : [...others, day] });
  }

  function save() {
    // A ref changes at once, without waiting for a render, so a second press can't add the same
    // new schedule twice.
    if (isSaved.current) return;
    const refused = saveSchedule(protection, draft, edited);
    // Null clears the notice. A refusal returns before the flag is set, so the user can correct
    // the draft and save again.
    setRefusal(refused);
    if (refused) return;
    isSaved.current = true;
    selectionFeedback();
    // The path is for when there is no page to go back to.
    navigateBack("/focus-protection");
  }

  return (
    <ProtectionFrame
      backFallback="/focus-protection"
      footer={
        <View style={styles.group}>
          {refusal ? <InlineNotice icon="alert-circle-outline" text={errors[refusal]} /> : null}
          <ActionButton mode="contained" onPress={save}>
            {texts.save}
          </ActionButton>
        </View>
      }
      title={edited ? texts.editTitle : texts.newTitle}
    >
      <KeyboardAwareScrollView contentContainerStyle={[protectionColumn, styles.content]} style={styles.fill}>
        <View>
          <View style={styles.times}>
            <TimeField label={texts.startLabel} onChange={(start) => change({ start })} value={draft.start} />
            <TimeField label={texts.endLabel} onChange={(end) => change({ end })} value={draft.end} />
          </View>
          <SettingsFootnote>{texts.timeHint}</SettingsFootnote>
        </View>
        <View style={styles.group}>
          <SectionLabel>{texts.daysLabel}</SectionLabel>
          <View style={styles.days}>
            {schedules.weekdaysShort.map((name, day) => (
              <FilterChip
                key={name}
                label={name}
                onPress={() => toggleDay(day)}
                selected={draft.weekdays.includes(day)}
              />
            ))}
          </View>
        </View>
        <View style={styles.group}>
          <SectionLabel>{texts.listLabel}</SectionLabel>
          <EditorChoiceGroup>
            {settings.lists.map((list) => (
              <EditorChoiceRow
                description={
                  list.selectionCount ? lists.selectedApps(list.selectionCount) : lists.noneSelected
                }
                key={list.id}
                label={getListTitle(list)}
                onPress={() => change({ listId: list.id })}
                selected={list.id === draft.listId}
              />
            ))}
          </EditorChoiceGroup>
        </View>
      </KeyboardAwareScrollView>
    </ProtectionFrame>
  );
}

/**
 * Passes on the raw text, even when it is half typed or not a time, because correcting it on each
 * key would disturb the typing. It is parsed only on saving. Both fields share the row equally
 * through flex.
 */
function TimeField(props: { label: string; value: string; onChange: (text: string) => void }) {
  return (
    <View style={[styles.fill, styles.group]}>
      <SectionLabel>{props.label}</SectionLabel>
      <TextInput
        accessibilityLabel={props.label}
        autoCorrect={false}
        contentStyle={styles.time}
        // A number pad has no colon. Android does not know this kind, and shows its whole keyboard.
        keyboardType="numbers-and-punctuation"
        mode="outlined"
        onChangeText={props.onChange}
        outlineStyle={styles.outline}
        selectTextOnFocus
        value={props.value}
      />
    </View>
  );
}

/**
 * The reversed rows put the first item on the right, so the start time stands right of the end
 * time and the days run from right to left. The time itself is written left to right, which keeps
 * the hour before the colon.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  content: { gap: space.section, paddingVertical: space.md },
  group: { gap: space.xs },
  times: { flexDirection: "row-reverse", gap: space.sm },
  time: { fontFamily: fontFamilies.bold, fontSize: 22, textAlign: "center", writingDirection: "ltr" },
  outline: { borderRadius: radius.row },
  days: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
});

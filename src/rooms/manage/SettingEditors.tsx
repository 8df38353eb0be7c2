/*
 * Holds the editors for a room's settings and shows the one whose name is asked for. They share
 * one error and one saving state, which come from the managed room, and each passes its new value
 * to update or updateLake. The promise of that call tells whether it was saved, and only then is
 * the editor dismissed. An emptied word, closing line or goal is stored as null.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { westernDigits } from "@/core/texts/westernDigits";
import type { RoomSchedule } from "@/rooms/contract/schedule";
import { ANNOUNCEMENT_MAX, CLOSING_LINE_MAX } from "@/rooms/contract/vocabulary";
import { roomLightTint } from "@/rooms/scene/lakeLightLook";
import { ROOM_NAME_MAX_LENGTH, ROOM_NAME_MIN_LENGTH } from "@/rooms/sheets/roomName";
import { IntentionsDialog } from "./IntentionsDialog";
import { LightDialog } from "./LightDialog";
import { PlanSheet } from "./PlanSheet";
import { RoomTextDialog } from "./RoomTextDialog";
import { ScheduleSheet } from "./ScheduleSheet";
import type { ManagedRoom } from "./useManagedRoom";

const { manage: texts, roomsSheet, lake: lakeTexts } = focusRoomsStrings;
/**
 * Also sets the length of the goal field: 1000000 has 7 digits, so 7 characters fit.
 */
const MOST_HOURS = 1_000_000;

/**
 * Each name belongs to one editor. A misspelt one in a call of the editor helper does not compile,
 * while the edited setting itself arrives as plain text.
 */
export type EditedSetting =
  | "name"
  | "word"
  | "closingLine"
  | "light"
  | "schedule"
  | "plan"
  | "goal"
  | "intentions";

interface Props extends ManagedRoom {
  /**
   * Null, or a text that names no setting, leaves every editor closed.
   */
  edited: string | null;
  /** As long as anything is to come of it. */
  schedule: RoomSchedule | null;
  onDismiss(): void;
}

/**
 * Number reads only the digits 0 to 9, so others are converted first. Text that is no number
 * becomes NaN, which isGoal refuses.
 */
const hoursIn = (text: string) => Number(westernDigits(text));
/**
 * Whole hours from 1 to a million: "0" and "1.5" are refused. An empty field would be read as 0,
 * which is why the goal's accepts lets it through separately, as the way to remove a goal.
 */
const isGoal = (hours: number) => Number.isInteger(hours) && hours >= 1 && hours <= MOST_HOURS;

/** One dialog for each setting. It stays open, with what was typed, until the setting is saved. */
export function SettingEditors({ edited, schedule, onDismiss, ...managed }: Props) {
  // Without a lake the closing line, light, goal and intentions have nothing to edit, so their
  // editors are not mounted.
  const { room, lake, nextAt, update, updateLake } = managed;
  // The props that the editors have in common. Because all of them get the same message, a failure
  // shows in whichever one is open.
  const editor = (setting: EditedSetting) => ({
    error: managed.message,
    isSaving: managed.isActing,
    onDismiss,
    visible: edited === setting,
  });
  // A promise that resolves to false keeps the editor open with its draft and the error. Choosing
  // the light that is already stored skips the request and dismisses at once.
  const closing = (saving: Promise<boolean>) => void saving.then((isSaved) => isSaved && onDismiss());
  return (
    <>
      <RoomTextDialog
        {...editor("name")}
        accepts={(name) => name.length >= ROOM_NAME_MIN_LENGTH}
        maxLength={ROOM_NAME_MAX_LENGTH}
        onSave={(name) => closing(update({ name }))}
        title={roomsSheet.nameLabel}
        value={room.name}
      />
      <RoomTextDialog
        {...editor("word")}
        description={texts.wordHint}
        isLong
        maxLength={ANNOUNCEMENT_MAX}
        onSave={(word) => closing(update({ announcement: word || null }))}
        title={lakeTexts.hostWord}
        value={room.announcement ?? ""}
      />
      <ScheduleSheet
        {...editor("schedule")}
        nextAt={nextAt}
        onSave={(planned) => closing(update({ schedule: planned }))}
        plan={room.plan}
        schedule={schedule}
      />
      <PlanSheet
        {...editor("plan")}
        onSave={(plan) => closing(update({ plan }))}
        plan={room.plan}
        schedule={schedule}
      />
      {lake ? (
        <>
          <RoomTextDialog
            {...editor("closingLine")}
            description={texts.closingLineHint}
            isLong
            maxLength={CLOSING_LINE_MAX}
            onSave={(line) => closing(updateLake({ closingLine: line || null }))}
            title={texts.closingLine}
            value={lake.closingLine ?? ""}
          />
          <LightDialog
            {...editor("light")}
            chosen={roomLightTint(lake)}
            onChoose={(lightColor) =>
              lightColor === lake.lightColor ? onDismiss() : closing(updateLake({ lightColor }))
            }
          />
          <RoomTextDialog
            {...editor("goal")}
            accepts={(hours) => hours === "" || isGoal(hoursIn(hours))}
            description={texts.goalHint}
            isNumber
            maxLength={String(MOST_HOURS).length}
            onSave={(hours) => closing(updateLake({ goal: hours ? { hours: hoursIn(hours) } : null }))}
            title={texts.goal}
            value={lake.goal ? String(lake.goal.hours) : ""}
          />
          <IntentionsDialog
            {...editor("intentions")}
            intentions={lake.presetIntentions}
            onSave={(presetIntentions) => closing(updateLake({ presetIntentions }))}
          />
        </>
      ) : null}
    </>
  );
}

/*
 * Lists the settings of a room with their present values and opens the editor or question that
 * belongs to a row. Most rows set one shared name, which is handed to both the editors and the
 * questions; the two switches for listing and approval skip that and send their update directly.
 * An archived room shows nothing but the row that restores it. The standing schedule is worked out
 * once here and used by the rows as well as the editors, so they agree on whether there is one.
 */
import { useState } from "react";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { mixedTitle } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { planLabel } from "@/rooms/labels/roomLines";
import { scheduleLabel, standingSchedule } from "@/rooms/labels/scheduleLabel";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { useServerNow } from "@/rooms/people/useServerNow";
import { roomLightTint } from "@/rooms/scene/lakeLightLook";
import { type RoomQuestion, RoomQuestions } from "./RoomQuestions";
import { type EditedSetting, SettingEditors } from "./SettingEditors";
import type { ManagedRoom } from "./useManagedRoom";

const { manage: texts, roomsSheet, lake: lakeTexts } = focusRoomsStrings;

/** What only a room's owner may change. */
export function OwnerSettings(managed: ManagedRoom) {
  // lake can be absent. The rows for the closing line, the light, the goal and the intentions read
  // from it and are left out without it, while the name, the host's word and the schedule come
  // from room and remain.
  const { room, lake, nextAt, isActing, update } = managed;
  // Holds the names of editors and questions in one state, so one opening replaces another. Both
  // components at the end receive it whatever it names, which means a name must not be used for an
  // editor and a question alike.
  const [open, setOpen] = useState<EditedSetting | RoomQuestion | null>(null);
  const now = useServerNow(null);
  // Judged against the server's time rather than the device's, and used in place of room.schedule.
  // Null makes the schedule row say that there is none and takes away the plan row, since a plan
  // describes the sessions of a schedule.
  const schedule = standingSchedule(room, now);
  const close = () => setOpen(null);
  // Gives a row its press handler and disables it while a request is under way. It is spread
  // first, so a property written after it on the row would win.
  const opening = (name: typeof open) => ({
    disabled: isActing,
    onPress() {
      // Clears the message of an earlier attempt before the next editor opens; otherwise a failed
      // change of the name could still be shown under the goal.
      managed.forgetMessage();
      setOpen(name);
    },
  });

  return (
    <>
      {room.archived ? (
        <SettingsGroup>
          <SettingsRow {...opening("restore")} icon="archive-arrow-up-outline" title={texts.restore.title} />
        </SettingsGroup>
      ) : (
        <>
          <SettingsGroup label={texts.settings}>
            <SettingsRow
              {...opening("name")}
              description={room.name}
              icon="pencil-outline"
              title={roomsSheet.nameLabel}
            />
            <SettingsRow
              {...opening("word")}
              description={room.announcement || texts.wordHint}
              icon="format-quote-close"
              title={lakeTexts.hostWord}
            />
            {lake ? (
              <SettingsRow
                {...opening("closingLine")}
                description={lake.closingLine || texts.closingLineHint}
                icon="flag-checkered"
                title={texts.closingLine}
              />
            ) : null}
            {lake ? (
              <SettingsRow
                {...opening("light")}
                icon="lightbulb-on-outline"
                title={texts.light}
                trailing={<PersonLight light={roomLightTint(lake)} size={32} />}
              />
            ) : null}
          </SettingsGroup>
          <SettingsGroup label={texts.planning}>
            <SettingsRow
              {...opening("schedule")}
              description={schedule ? scheduleLabel(schedule, nextAt, now) : texts.schedule.none}
              icon="calendar-clock-outline"
              title={texts.schedule.title}
            />
            {schedule ? (
              <SettingsRow
                {...opening("plan")}
                description={planLabel(room.plan)}
                icon="timer-outline"
                title={texts.plan.title}
              />
            ) : null}
            {lake ? (
              <SettingsRow
                {...opening("goal")}
                description={lake.goal ? texts.goalHours(lake.goal.hours) : texts.goalHint}
                icon="bullseye-arrow"
                title={texts.goal}
              />
            ) : null}
            {lake ? (
              <SettingsRow
                {...opening("intentions")}
                description={
                  lake.presetIntentions.map(mixedTitle).join(focusRoomsStrings.listSeparator) ||
                  texts.intentionsHint
                }
                icon="format-list-checks"
                title={texts.intentions}
              />
            ) : null}
          </SettingsGroup>
          <SettingsGroup label={texts.entry}>
            <SettingsRow
              accessory="switch"
              checked={room.visibility === "listed"}
              description={texts.listedHint}
              disabled={isActing}
              icon="earth"
              onPress={() =>
                void update({ visibility: room.visibility === "listed" ? "unlisted" : "listed" })
              }
              title={texts.listed}
            />
            <SettingsRow
              accessory="switch"
              checked={room.access === "approval"}
              description={texts.approvalHint}
              disabled={isActing}
              icon="shield-account-outline"
              onPress={() => void update({ access: room.access === "approval" ? "open" : "approval" })}
              title={texts.approval}
            />
            <SettingsRow {...opening("rotate")} icon="key-change" title={texts.rotate.title} />
          </SettingsGroup>
          <SettingsGroup>
            <SettingsRow
              {...opening("archive")}
              icon="archive-outline"
              title={texts.archive.title}
              tone="error"
            />
          </SettingsGroup>
        </>
      )}
      <SettingEditors {...managed} edited={open} onDismiss={close} schedule={schedule} />
      <RoomQuestions {...managed} asked={open} onDismiss={close} />
    </>
  );
}

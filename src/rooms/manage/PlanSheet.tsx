/*
 * Edits the rounds, focus time and breaks of a room's sessions with one wheel for each, and sums
 * up the draft in a sentence below them. EditorSheet holds the draft and the save button; this
 * component supplies the starting plan, the fields and the rule that blocks a plan too long for
 * the schedule.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import type { RoomPlan, RoomSchedule } from "@/rooms/contract/schedule";
import { planSentence, sessionMinutes } from "@/rooms/labels/roomLines";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { type EditorProps, EditorSheet } from "./EditorSheet";

const texts = focusRoomsStrings.manage.plan;
/**
 * Each field is a key of the plan, used both to read the draft and to change it; the remaining
 * properties go to the wheel as they are.
 */
const FIELDS = [
  { field: "rounds", label: texts.rounds, max: 12 },
  { field: "focusMinutes", label: texts.focus, max: 180, suffix: texts.minutes },
  { field: "breakMinutes", label: texts.rest, max: 60, suffix: texts.minutes },
] as const;

interface Props extends EditorProps {
  plan: RoomPlan;
  schedule: RoomSchedule | null;
  onSave(plan: RoomPlan): void;
}

/** The rounds and breaks of a room's sessions. */
export function PlanSheet({ plan, schedule, ...editor }: Props) {
  // A session must end before the next one starts.
  const mostMinutes = schedule?.kind === "interval" ? schedule.everyMinutes : Infinity;
  // With a session every 60 minutes, a plan of 60 passes and one of 61 is refused. A weekly
  // schedule or none sets no limit here, as nothing exceeds Infinity. With a single round the
  // break wheel is disabled but its value stays in the draft.
  return (
    <EditorSheet
      {...editor}
      begin={() => plan}
      faultOf={(draft) => (sessionMinutes(draft) > mostMinutes ? texts.tooLong : null)}
      title={texts.title}
    >
      {(draft, change) => (
        <>
          {FIELDS.map(({ field, ...range }) => (
            <WheelValueField
              {...range}
              disabled={field === "breakMinutes" && draft.rounds === 1}
              key={field}
              min={1}
              onChange={(value) => change({ [field]: value })}
              value={draft[field]}
            />
          ))}
          <SheetNote>{planSentence(draft)}</SheetNote>
        </>
      )}
    </EditorSheet>
  );
}

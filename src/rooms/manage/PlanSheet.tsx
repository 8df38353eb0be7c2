import { useState } from "react";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import type { RoomPlan } from "@/rooms/contract/schedule";
import { planSentence } from "@/rooms/labels/roomLines";
import { RoomSheet, SheetNote, SheetScroll } from "@/rooms/people/RoomSheet";
import { EditorFoot, type EditorState } from "./EditorFoot";

const texts = focusRoomsStrings.manage.plan;
const FIELDS = [
  { field: "rounds", label: texts.rounds, max: 12 },
  { field: "focusMinutes", label: texts.focus, max: 180, suffix: texts.minutes },
  { field: "breakMinutes", label: texts.rest, max: 60, suffix: texts.minutes },
] as const;

interface FormProps extends EditorState {
  plan: RoomPlan;
  onSave(plan: RoomPlan): void;
}

/** The rounds and breaks of a room's sessions. */
export function PlanSheet({
  visible,
  onDismiss,
  ...form
}: FormProps & { visible: boolean; onDismiss(): void }) {
  return (
    <RoomSheet isFramed onDismiss={onDismiss} title={texts.title} visible={visible}>
      <PlanForm {...form} />
    </RoomSheet>
  );
}

function PlanForm({ plan, onSave, ...state }: FormProps) {
  const [draft, setDraft] = useState(plan);
  return (
    <>
      <SheetScroll>
        {FIELDS.map(({ field, ...range }) => (
          <WheelValueField
            {...range}
            disabled={field === "breakMinutes" && draft.rounds === 1}
            key={field}
            min={1}
            onChange={(value) => setDraft({ ...draft, [field]: value })}
            value={draft[field]}
          />
        ))}
        <SheetNote>{planSentence(draft)}</SheetNote>
      </SheetScroll>
      <EditorFoot {...state} onSave={() => onSave(draft)} />
    </>
  );
}

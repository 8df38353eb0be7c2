/*
 * Lets the user tick any number of an exam's units and hands the ticked ones back through one
 * button. The selection is local state made of ids; each render turns it back into units, and the
 * parent hears nothing of the ticks until `onChoose` runs.
 */
import { useState } from "react";
import { type ExamUnit, packShortTitle } from "@/cards/packs/examUnits";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { withTick } from "@/core/kit/withTick";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";

interface Props {
  visible: boolean;
  examTitle: string;
  units: readonly ExamUnit[];
  /** These are chosen at first; taking one off does not unfollow it. */
  followed: readonly string[];
  onChoose: (units: readonly ExamUnit[]) => void;
  onDismiss: () => void;
}

function UnitChoice({ examTitle, units, followed, onChoose, ...dialog }: Props) {
  // `followed` only seeds the state: while the dialog stays mounted, a later change of the prop
  // does not touch the ticks.
  const [selected, setSelected] = useState(followed);
  // Filtering `units` keeps their order, not that of the taps, and drops a followed id that is not
  // among them. If only such ids are selected, `chosen` is empty and the button stays disabled.
  const chosen = units.filter(({ id }) => selected.includes(id));
  const toggle = (id: string) =>
    setSelected(selected.includes(id) ? selected.filter((other) => other !== id) : [...selected, id]);
  return (
    <GlassDialog
      {...dialog}
      closable
      stickyActions
      title={cardSubjectsStrings.whichSubjects(examTitle)}
      actions={[
        {
          label: cardSubjectsStrings.continue,
          tone: "primary",
          disabled: chosen.length === 0,
          onPress: () => onChoose(chosen),
        },
      ]}
    >
      <EditorChoiceGroup>
        {units.map((unit) => (
          <EditorChoiceRow
            key={unit.id}
            multiple
            label={packShortTitle(unit)}
            selected={selected.includes(unit.id)}
            onPress={withTick(() => toggle(unit.id))}
          />
        ))}
      </EditorChoiceGroup>
    </GlassDialog>
  );
}

/** Which subjects of an exam the user studies. */
export const UnitChoiceDialog = freshDialog(UnitChoice);

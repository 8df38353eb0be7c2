/*
 * Asks what to do about one person: hide them or report them. The menu is open while person is
 * set, and its content comes from useLastSubject. Reporting hands over to a ReportDialog that has
 * its own target here, apart from the menu's person.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { mixedTitle } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakePerson } from "@/rooms/contract/lake";
import { ReportDialog, type ReportTarget } from "./ReportDialog";
import { useLastSubject } from "./useLastSubject";

const texts = focusRoomsStrings.lake;

interface Props {
  person: LakePerson | null;
  /** The room in which the person was met. */
  code: string | null;
  onHide(person: LakePerson): void;
  onDismiss(): void;
}

export function PersonMenu({ person, code, onHide, onDismiss }: Props) {
  const shown = useLastSubject(person);
  const [report, setReport] = useState<ReportTarget | null>(null);
  // The report dialog is rendered below this line too, so it depends on shown remaining after the
  // menu has closed and person is null.
  if (!shown) return null;
  const choice = (label: string, act: () => void) => ({
    label,
    tone: "choice" as const,
    onPress() {
      // The menu closes before the choice takes effect. The action still has its person, because
      // it uses shown from this render and not the cleared prop.
      onDismiss();
      act();
    },
  });
  return (
    <>
      <AppPortal>
        <GlassDialog
          actions={[
            choice(texts.hidePerson, () => onHide(shown)),
            choice(texts.reportPerson, () => setReport({ pid: shown.pid, code })),
            { label: focusRoomsStrings.room.cancel, tone: "neutral", onPress: onDismiss },
          ]}
          description={texts.personActionsHint}
          onDismiss={onDismiss}
          title={mixedTitle(shown.title)}
          visible={person !== null}
        />
      </AppPortal>
      <ReportDialog onDismiss={() => setReport(null)} target={report} />
    </>
  );
}

/*
 * Reports a person or a room for one of a fixed set of reasons. A target opens the dialog, a
 * reason sends the report, and the outcome then replaces the reasons, leaving a button to close.
 * Reports are told apart by the identity of the target object, so callers must keep the same
 * object while the dialog is open and make a new one for the next report.
 */
import { useRef, useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { focusRoomsApi, presenceApi } from "@/rooms/client/roomsClient";
import type { ReportReason } from "@/rooms/contract/vocabulary";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { useLastSubject } from "./useLastSubject";

const texts = focusRoomsStrings.room;
const REASONS: ReportReason[] = ["spam", "abuse", "sexual", "hate", "impersonation", "other"];

/** A member of a room, without a code a person on the together lake, without a person the room itself. */
export type ReportTarget = { pid: string; code: string | null } | { pid: null; code: string };

function sendReport({ pid, code }: ReportTarget, reason: ReportReason): Promise<unknown> {
  // A target without a pid has a code by its type, so the room itself can be reported here without
  // a further check.
  if (pid === null) return focusRoomsApi.report(code, { reason, target: "room" });
  return code
    ? focusRoomsApi.report(code, { pid, reason, target: "member" })
    : presenceApi.report(pid, reason);
}

export function ReportDialog({ target, onDismiss }: { target: ReportTarget | null; onDismiss(): void }) {
  // With its target: a late answer says nothing of the next person.
  const [report, setReport] = useState<{ target: ReportTarget; outcome: string | null } | null>(null);
  // A ref and not state, because it changes at once: a second press before the next render is
  // already turned away.
  const sentFor = useRef<ReportTarget | null>(null);
  const subject = useLastSubject(target);
  // An outcome counts for its own target alone. If A's answer arrives while B is shown and unsent,
  // it is stored, but own stays null and B still sees the reasons.
  const own = report?.target === subject ? report : null;

  async function send(reason: ReportReason) {
    if (!target || sentFor.current === target) return;
    sentFor.current = target;
    setReport({ target, outcome: null });
    // A failure becomes its message and is shown like a success. The target stays marked as sent,
    // so trying again takes a new target object.
    const outcome = await sendReport(target, reason).then(() => {
      successFeedback();
      return texts.reportSent;
    }, roomFailureMessage);
    // If B was sent meanwhile, sentFor holds B, and A's late answer must not overwrite B's report.
    if (sentFor.current === target) setReport({ target, outcome });
  }

  if (!subject) return null;
  return (
    <AppPortal>
      <GlassDialog
        actions={
          own?.outcome
            ? [{ label: texts.close, tone: "primary", onPress: onDismiss }]
            : [
                ...REASONS.map((reason) => ({
                  label: texts.reasons[reason],
                  tone: "choice" as const,
                  disabled: own !== null,
                  onPress: () => void send(reason),
                })),
                { label: texts.cancel, tone: "neutral", onPress: onDismiss },
              ]
        }
        description={own?.outcome ?? undefined}
        icon="flag-outline"
        onDismiss={onDismiss}
        title={texts.reportTitle}
        visible={target !== null}
      />
    </AppPortal>
  );
}

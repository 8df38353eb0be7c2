/*
 * Turns the effective configuration, the session's timer snapshot and an optional running schedule
 * into one status text. The list's title, the source and the end are worked out separately and
 * handed to a text function, which is chosen by whether a commitment is locked.
 */
import { appStrings } from "@/core/texts/appStrings";
import { mixedTitle } from "@/core/texts/direction";
import type { ProtectionTimerSnapshot } from "./protectionSession";
import { findList, type FocusProtectionConfiguration, type ProtectionList } from "./protectionSettings";
import { formatProtectionInstant, type RunningSchedule } from "./protectionTime";

const texts = appStrings.focusProtection.statusDescription;

/**
 * An undefined list and a null title both end in the basic list's name, so a caller can pass the
 * result of a failed search as it is.
 */
export function getListTitle(list: ProtectionList | undefined): string {
  return mixedTitle(list?.title ?? appStrings.focusProtection.basicList);
}

/**
 * An end counts only while the timer runs; in every other status the answer is null, even if the
 * snapshot carries one.
 */
export function getSessionEnd(snapshot: ProtectionTimerSnapshot | null): number | null {
  return snapshot?.status === "running" ? snapshot.endsAt : null;
}

interface Blocking {
  effectiveConfiguration: FocusProtectionConfiguration;
  sessionProtectionSnapshot: ProtectionTimerSnapshot | null;
  isCommitmentLocked: boolean;
}

/** Which list is blocked, by what and until when: by the schedule where one is given, else by the session. */
export function describeProtection(blocking: Blocking, schedule: RunningSchedule | undefined): string {
  const { effectiveConfiguration: configuration, sessionProtectionSnapshot: snapshot } = blocking;
  const isBreak = snapshot !== null && snapshot.phase !== "focus";
  // A schedule has an end in every case, so null can only come from the session. The text then
  // speaks of the end of the break or of the focus round in place of a clock time.
  const endsAt = schedule?.endsAt ?? getSessionEnd(snapshot);
  return (blocking.isCommitmentLocked ? texts.activeCommitment : texts.activeDetails)(
    getListTitle(findList(configuration, schedule?.listId ?? configuration.activeListId)),
    schedule ? texts.sourceSchedule : isBreak ? texts.sourceBreak : texts.sourceFocusSession,
    endsAt !== null ? formatProtectionInstant(endsAt) : isBreak ? texts.endOfBreak : texts.endOfFocus,
  );
}

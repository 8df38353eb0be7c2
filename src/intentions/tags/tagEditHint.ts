import { createOneTimeMark } from "@/core/storage/oneTimeMark";

/** Whether the user has found out that a long press edits a tag. */
const hint = createOneTimeMark("@vererazu/intention-tag-edit-hint-seen-v1");

export const hasSeenIntentionTagEditHint = hint.isSet;
export const markIntentionTagEditHintSeen = hint.set;

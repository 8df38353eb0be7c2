/*
 * Checks that known, unknown and already worded actions get a fitting title, and that a member's
 * id is replaced by a general word.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { logEntryTexts } from "./logEntryTexts";

const { log } = focusRoomsStrings.manage;
/**
 * Shaped like a member id: the prefix and 22 characters.
 */
const pid = `p_${"a".repeat(22)}`;

test.each([
  ["kick", pid, `${log.actions.kick} · ${log.someone}`],
  ["constructor", null, log.otherAction],
  ["غيّر الصورة", "سامي", "غيّر الصورة · سامي"],
])("the service's action %s reads in Arabic, and no id is shown", (action, target, title) => {
  expect(logEntryTexts({ action, actor: "هدى", at: 0, target }, 0).title).toBe(title);
});

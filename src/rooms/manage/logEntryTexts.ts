/*
 * Turns an entry of the moderation log into a title, the action and whom it concerned, and a
 * detail line with who did it and when. Ids are replaced by a general word.
 */
import { mixedTitle } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { MEMBER_ID } from "@/rooms/contract/identifiers";
import type { ModerationEntry } from "@/rooms/contract/members";
import { sessionWhenLabel } from "@/rooms/labels/sessionWhenLabel";

const texts = focusRoomsStrings.manage.log;

const nameOf = (person: string) => (MEMBER_ID.test(person) ? texts.someone : mixedTitle(person));

/** The service's word for an action may be one of a later version, or a sentence already. */
function actionText(action: string): string {
  // Looks at own keys only: "constructor" would otherwise find what every object inherits. Unknown
  // single words get a general text, whereas a sentence, having blanks or other letters, is shown
  // as it is.
  if (Object.hasOwn(texts.actions, action)) return texts.actions[action]!;
  return /^[\w.-]*$/.test(action) ? texts.otherAction : action;
}

export function logEntryTexts({ action, actor, at, target }: ModerationEntry, now: number) {
  const about = target ? ` · ${nameOf(target)}` : "";
  return { title: actionText(action) + about, detail: `${nameOf(actor)} · ${sessionWhenLabel(at, now)}` };
}

/*
 * Reads the answers about the user's presence: the start, and the bare acknowledgement.
 */
import { lakePid, sessionId } from "./checks";
import { boolean, fail, fieldsOf, maybe, record, rooted, shownText } from "./readers";

/** What became of the intention that the user sent. */
export type PresenceIntention = ReturnType<typeof readIntention>;
/**
 * A blank display text fails, whereas null or none gives null.
 */
const readIntention = record({ display: maybe(shownText(120)), hidden: boolean, rejected: boolean });

export const parsePresenceStart = rooted(
  "presence",
  record({ intention: readIntention, pid: lakePid, sessionId }),
);

export function parseOk(value: unknown, root = "ok"): true {
  // Only a literal true passes: 1 fails at `ok.ok`.
  return fieldsOf(value, root).ok === true || fail(`${root}.ok`);
}

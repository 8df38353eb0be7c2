/*
 * Declares how passing thoughts are saved, moved, planned and removed. They live in two places,
 * the session's holder and the Readiness vault, and the commands differ mainly in which of these
 * they start from.
 */
import { inGroup, type CommandNote } from "./commandDeclaration";
import { ITEM_ID } from "./sharedArguments";

/**
 * The scope argument changes its role: the destination in idea.save and idea.move, the source in
 * idea.remove. idea.plan needs none, since it takes vault thoughts only. Removal is the one action
 * here that waits for a yes.
 */
export const IDEA_COMMANDS = inGroup("ideas", {
  "idea.save": {
    policy: "direct",
    summary:
      "Keep a passing thought. During a running or paused timer save it to parked; outside a session save it to vault. Both appear in the same manually opened saved-thoughts list. An ending may offer a quiet cue for new thoughts, never an automatic review. It is not a timed notification.",
    args: {
      text: { meaning: "The thought.", required: true },
      scope: {
        meaning: "Where it goes.",
        required: true,
        options: {
          parked: "Session holder, only during a timer.",
          vault: "Readiness vault, outside a session.",
        },
      },
    },
  },
  "idea.move": {
    policy: "direct",
    summary: "Move a parked thought; it leaves the holder only after the destination saved it.",
    args: {
      id: ITEM_ID,
      scope: {
        meaning: "Destination (default vault).",
        options: { vault: "Readiness vault.", planning: "An unscheduled intention." },
      },
    },
  },
  "idea.plan": {
    policy: "direct",
    summary: "Turn a vault thought into a planning intention.",
    args: { id: ITEM_ID },
  },
  "idea.remove": {
    policy: "confirm",
    summary:
      "Remove a saved thought that is no longer important, from either source. It never records a completion or earns progress.",
    args: {
      id: ITEM_ID,
      scope: {
        meaning: "The source of the thought being removed.",
        required: true,
        options: { vault: "Readiness vault.", parked: "Wyla saved thoughts." },
      },
    },
  },
});

/**
 * As ids are separate per source, an id alone does not say which thought is meant; this is why
 * idea.remove requires a scope.
 */
export const IDEA_NOTES: CommandNote = {
  group: "ideas",
  text: "Both sources share a manual saved-thoughts UI but retain separate ids and storage. Keep the source when addressing an item; never deduplicate by text.",
};

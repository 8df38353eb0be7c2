/*
 * Declares how a preference is kept and forgotten; the key ties the two commands together, since
 * memory.delete needs the key that memory.set stored, as context.memory shows it.
 */
import { inGroup } from "./commandDeclaration";

export const MEMORY_COMMANDS = inGroup("memory", {
  "memory.set": {
    policy: "direct",
    summary:
      "Remember a short preference the user explicitly asked Wyla to keep. Never save inferred feelings, diagnoses or sensitive personal information.",
    args: {
      key: { meaning: "Short ASCII key (letters, digits, . _ -).", required: true },
      text: { meaning: "The preference.", required: true },
    },
  },
  "memory.delete": {
    policy: "direct",
    summary: "Forget a remembered preference.",
    args: { key: { meaning: "Its key from context.memory.", required: true } },
  },
});

import type { CommandHandler } from "@/chat/commands/commandHandler";
import type { HandlersOf } from "@/chat/commands/commandRegistry";
import { updateCommandData } from "@/chat/commands/journal";
import { isMemoryKey } from "@/companion/memory/wylaBackup";
import { check, DONE, revisionOf } from "./handlerRules";
import type { HeldValues } from "./heldValues";

export function createMemoryHandlers(held: HeldValues): HandlersOf<"memory"> {
  const memoryHandler = (keeps: boolean): CommandHandler => ({
    // Only the one note, once it is named: a plan may keep several.
    revision({ key }) {
      const memory = held.journal()?.memory;
      return revisionOf(memory && key && isMemoryKey(key) ? [key, memory[key]] : memory);
    },
    async run({ key, text }) {
      const note = text?.trim();
      check(held.journal() && key && isMemoryKey(key) && (note || !keeps));
      await updateCommandData((data) => {
        // A note that is written anew goes last: a request carries only the latest.
        const { [key]: _former, ...others } = data.memory;
        return { ...data, memory: keeps && note ? { ...others, [key]: note } : others };
      });
      return DONE;
    },
  });
  return { "memory.set": memoryHandler(true), "memory.delete": memoryHandler(false) };
}

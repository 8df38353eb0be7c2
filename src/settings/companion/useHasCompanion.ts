import { useWylaHelpStore } from "@/companion/entry";

/** Whether Wyla is in the app at all. Without him his page holds the prayer reminders alone. */
export function useHasCompanion(): boolean {
  return useWylaHelpStore() !== null;
}

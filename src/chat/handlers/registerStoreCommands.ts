/*
 * Joins the stores to the chat: it builds the command handlers, registers them with the context
 * the companion is given, and adds the search and the watch over staged plans. The held values are
 * created once and shared by the settings, idea and memory handlers and the context. The caller
 * gets prepare, which loads what the commands read, and remove, which takes everything back.
 */
import { type HandlersOf, registerCommands, registerCommandSearch } from "@/chat/commands/commandRegistry";
import { observeStagedPlans } from "@/chat/commands/stagePlan";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import type { Registration } from "@/chat/entry/registerOnFirstUse";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { appContext } from "./appContext";
import { createAppSettings } from "./appSettings";
import { createCardHandlers } from "./cardHandlers";
import { cardsContext } from "./cardsContext";
import { createHabitHandlers } from "./habitHandlers";
import { holdValues } from "./heldValues";
import { createIdeaHandlers } from "./ideaHandlers";
import { lookUp } from "./lookUp";
import { createMediaHandlers } from "./mediaHandlers";
import { createMemoryHandlers } from "./memoryHandlers";
import { createPageHandlers } from "./pageHandlers";
import { createPlanningHandlers } from "./planningHandlers";
import { createPrayerHandler } from "./prayerHandler";
import { createSettingsHandlers } from "./settingsHandlers";

/** The timer and the cards register their own, and the chat itself writes and asks. */
type StoreHandlers = Omit<HandlersOf<string>, keyof HandlersOf<"timer" | "cards" | "answer" | "quiz">>;

/** Every command but the timer's, with what the companion is told about their stores. */
export function registerStoreCommands(stores: BridgeStores): Registration {
  const { cards, cardsSettings } = stores;
  const held = holdValues();
  const settings = createAppSettings(stores, held);
  // The type demands a handler for each store command, so one that is missing shows up when the
  // types are checked.
  const handlers: StoreHandlers = {
    ...createPlanningHandlers(stores),
    ...createHabitHandlers(stores),
    ...createIdeaHandlers(stores, held),
    ...createMediaHandlers(stores),
    ...createSettingsHandlers(stores, settings),
    "prayer.configure": createPrayerHandler(stores),
    ...createPageHandlers(stores),
    ...createMemoryHandlers(held),
  };
  // The capabilities are the keys of the handlers above, so a new command is listed without
  // further work. The card commands are registered apart and are not among them.
  const sources = { stores, held, settings, capabilities: Object.keys(handlers) };

  /** He suggests the cards tab once, whatever the user then says. */
  function noteCardsOffer({ intent, actions }: WylaPlan) {
    // Only a suggestion that would turn the cards on counts; the same action in a plan of another
    // intent leaves the offer open.
    const isOffer =
      intent === "suggestion" && actions.some(({ kind, args }) => kind === "cards.enable" && args.enabled);
    if (isOffer && cards.get().settings.wylaOffer === "available") {
      // Not awaited, so staging a plan doesn't wait for the settings to be written.
      void cardsSettings.updateSettings({ wylaOffer: "used" });
    }
  }

  // Each entry is a function that ends one registration, so whatever is added here is also undone
  // by remove.
  const stops = [
    registerCommands(handlers, "app", (text) => appContext(sources, text)),
    registerCommands(createCardHandlers(stores), "cards", (text) => cardsContext(cards.get(), text)),
    registerCommandSearch((lookup) => lookUp(stores, lookup)),
    observeStagedPlans(noteCardsOffer),
    held.stop,
  ];

  return {
    async prepare() {
      // Both must be there before the lines below, which read the journal and the cards settings.
      // Settings that are already read aren't read again.
      await Promise.all([held.load(), cardsSettings.state.get().settingsReady || cardsSettings.read()]);
      // The log that an undo needs is read with the cards, also when the command hid their tab.
      const mayRevert = held.journal()?.entries.some(({ undo }) => undo?.kind === "cards.revert");
      // Taken after the wait, so the settings just read count. Cards that are neither shown nor
      // needed for an undo stay unloaded.
      const { status, settings: ofCards, load } = cards.get();
      if (status !== "ready" && (ofCards.tabEnabled || mayRevert)) await load();
    },
    remove: () => stops.forEach((stop) => stop()),
  };
}

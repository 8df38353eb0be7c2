/*
 * Puts together the one flat type that users of the cards see: the state of cards, reminders and
 * settings beside the operations that change it. As these are intersections, a member name should
 * occur in one part only.
 */
import type { CardReminderOperations } from "@/cards/reminders/cardReminders";
import type { CardRemindersState } from "@/cards/reminders/cardRemindersState";
import type { BackupOperations } from "./backupOperations";
import type { CardOperations } from "./cardOperations";
import type { CardsState } from "./cardsState";
import type { ChapterOperations } from "./chapterOperations";
import type { CardsSettings, CardsSettingsState } from "./createCardsSettings";
import type { DeckOperations } from "./deckOperations";
import type { GradingOperations } from "./grading";
import type { LoadOperations } from "./loading";
import type { PackOperations } from "./packOperations";
import type { StudyOperations } from "./studyOperations";
import type { WylaCardOperations } from "./wylaOperations";

/**
 * The `wyla` operations keep a key of their own instead of being mixed in.
 */
export type CardsOperations = LoadOperations &
  DeckOperations &
  ChapterOperations &
  CardOperations &
  GradingOperations &
  StudyOperations &
  PackOperations &
  BackupOperations &
  CardReminderOperations &
  Pick<CardsSettings, "setTabEnabled" | "updateSettings"> & { wyla: WylaCardOperations };

/**
 * `settingsReady` is left out here; it stays on the state of the settings themselves.
 */
export type Cards = CardsState & CardRemindersState & CardsOperations & Pick<CardsSettingsState, "settings">;

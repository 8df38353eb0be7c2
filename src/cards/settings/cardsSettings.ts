/*
 * Keeps the settings of the cards as one stored record and repairs whatever is read, so that
 * callers get every field with a permitted value. Reading and changing both go through the record
 * made at the end.
 */
import { asOneOf } from "@/core/parse";
import { createRecord } from "@/core/storage/record";

export interface CardsSettingsRecord {
  version: 1;
  /** The cards have their tab. */
  tabEnabled: boolean;
  demo: "pending" | "created" | "removed";
  /** The companion may still offer to switch the cards on. */
  wylaOffer: "available" | "used";
  recitation: "locked" | "offered" | "dismissed";
  /** The running focus session shows while studying. */
  sessionTime: boolean;
}

export const CARDS_SETTINGS_KEY = "@ostrel/cards/settings/v1";

export const DEFAULT_CARDS_SETTINGS: CardsSettingsRecord = {
  version: 1,
  tabEnabled: true,
  demo: "pending",
  wylaOffer: "available",
  recitation: "locked",
  sessionTime: true,
};

export function parseCardsSettings(value: unknown): CardsSettingsRecord {
  // Only something that is no object falls back as a whole; otherwise each field is judged alone.
  if (typeof value !== "object" || value === null) return DEFAULT_CARDS_SETTINGS;
  const fields = value as Record<string, unknown>;
  // The two flags are off only for a stored `false`, so "no" or a missing field reads as on. For
  // the others, an unknown word gives the default.
  return {
    version: 1,
    tabEnabled: fields.tabEnabled !== false,
    demo: asOneOf(fields.demo, ["created", "removed"] as const) ?? "pending",
    wylaOffer: fields.wylaOffer === "used" ? "used" : "available",
    recitation: asOneOf(fields.recitation, ["offered", "dismissed"] as const) ?? "locked",
    sessionTime: fields.sessionTime !== false,
  };
}

const record = createRecord<CardsSettingsRecord>({
  key: CARDS_SETTINGS_KEY,
  empty: () => DEFAULT_CARDS_SETTINGS,
  parse: parseCardsSettings,
});

export const readCardsSettings = record.read;
export const changeCardsSettings = record.update;

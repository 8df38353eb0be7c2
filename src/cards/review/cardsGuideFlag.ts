/*
 * Remembers through a one-time mark that the cards guide was seen.
 */
import { createOneTimeMark } from "@/core/storage/oneTimeMark";

export const CARDS_GUIDE_KEY = "@ostrel/cards/guide/v1";

const mark = createOneTimeMark(CARDS_GUIDE_KEY, "seen");

/** Null when it cannot be read. */
export const readCardsGuideSeen = () => mark.isSet().catch(() => null);

/**
 * A failed write is dropped, so callers get no rejection.
 */
export const markCardsGuideSeen = () => mark.set().catch(() => undefined);

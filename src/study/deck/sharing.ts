/*
 * Shares a deck as a file, or a pack as a link in a text message. Failures of the file route
 * become notices for the caller to show.
 */
import type { Card, Deck } from "@/cards/content/types";
import { packShareUrl } from "@/cards/packs/packAddresses";
import { createDeckShare, deckShareFileName } from "@/cards/share/deckShare";
import { DeckShareFileError, shareDeckFile } from "@/cards/share/deckShareFile";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { shareText } from "@/platform/share";
import { failure, type Notice } from "@/study/kit/NoticeBar";

const texts = cardsStrings.share;

/**
 * Takes the error's own code when it is a DeckShareFileError, and otherwise the code that the
 * caller names.
 */
export function deckFileFailure(error: unknown, otherwise: "write-failed" | "read-failed"): Notice {
  return failure(texts.errors[error instanceof DeckShareFileError ? error.code : otherwise]);
}

/**
 * Returns before the sharing ends; only a failure reaches onNotice.
 */
export function shareDeck(deck: Deck, cards: readonly Card[], onNotice: (notice: Notice) => void): void {
  shareDeckFile(createDeckShare(deck, cards), deckShareFileName(deck.title), texts.dialogTitle).catch(
    (error) => onNotice(deckFileFailure(error, "write-failed")),
  );
}

/** Null without a content server, where a pack has no link. */
export function packLinkSharing(
  packId: string,
  title: string,
  chapterId?: string | null,
): (() => void) | null {
  // The link is worked out now and the sharing waits for the returned function, so a caller can
  // hide its button on null.
  const link = packShareUrl(packId, chapterId);
  return link ? () => void shareText(cardsStrings.pack.shareMessage(title, link)) : null;
}

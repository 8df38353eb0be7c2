/*
 * Starts the two kinds of share: a view as an image, or CSV pieces written to a cache file that is
 * then handed to the share sheet. Pieces are encoded and written one by one, so the whole text is
 * never joined in memory here.
 */
import type { RefObject } from "react";
import type { View } from "react-native";
import { shareTemporaryFile } from "@/core/kit/shareTemporaryFile";
import { shareViewImage } from "@/core/kit/shareViewImage";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { files } from "@/platform/files";

export const canShareStatisticsImage = true;

export interface ShareOptions {
  /** The share sheet has been asked to open. */
  onPresent?: () => void;
}

export function shareStatisticsImage(
  view: RefObject<View | null>,
  { onPresent }: ShareOptions = {},
): Promise<void> {
  // The ref is read at the moment of the call, so it must be attached by then; otherwise null is
  // passed on.
  return shareViewImage(view.current, texts.share, undefined, onPresent);
}

export function shareStatisticsCsv(
  chunks: Iterable<string>,
  { onPresent }: ShareOptions = {},
): Promise<void> {
  return shareTemporaryFile(() => writeCsv(chunks), {
    mimeType: "text/csv",
    typeId: "public.comma-separated-values-text",
    title: texts.exportCsv,
    onPresent,
  });
}

async function writeCsv(chunks: Iterable<string>): Promise<string> {
  const uri = files.uri("cache", `focus-sessions-${Date.now()}.csv`);
  const writer = await files.openWriter(uri);
  const encoder = new TextEncoder();
  try {
    for (const chunk of chunks) {
      await writer.write(encoder.encode(chunk));
      await yieldToEventLoop();
    }
    await writer.close();
    return uri;
  } catch (error) {
    // Close the broken writer before removing its file. Errors of both steps are swallowed, so
    // that the caller gets the one that stopped the export.
    await writer.abort().catch(() => undefined);
    await files.remove(uri).catch(() => undefined);
    throw error;
  }
}

/** Touches and drawing go on during a long export. */
function yieldToEventLoop(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, 0));
}

/*
 * Draws the speed button and the controls for a lesson's offline film. What appears follows from
 * the download's state: a stored file brings its size and a delete button, a missing or outdated
 * one brings the download button, and a running download replaces both with its progress.
 * Downloading goes straight to the download object, while deleting goes through the parent,
 * because the player may still hold the file.
 */
import { StyleSheet, View } from "react-native";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { contentMediaBytes, type GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { DownloadProgress } from "@/guided/kit/DownloadProgress";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { SpeedButton } from "@/guided/kit/SpeedButton";
import type { LessonDetails } from "@/guided/lesson/lessonDetails";
import type { VideoDownload } from "./videoDownload";

const texts = appStrings.learning;
/**
 * Keyed by the download state's `error`, so a new kind of error there needs its text here.
 */
const FAILURES = {
  storage: texts.downloadStorageFailed,
  save: texts.downloadSaveFailed,
  download: appStrings.guidedContent.downloadFailed,
};

interface Props {
  item: GuidedContentItem;
  /** They are stored with the film, so there is no download without them. */
  details: LessonDetails | null;
  download: VideoDownload;
  /**
   * False while the film is still loading; the delete button then shows but can't be pressed.
   */
  canDelete: boolean;
  isDeleting: boolean;
  onDelete: () => void;
}

export function VideoTools({ item, details, download, canDelete, isDeleting, onDelete }: Props) {
  const { ready, local, isOutdated, busy, progress, error } = useSignal(download.state);
  const once = useSingleTap();
  // An outdated file shows both buttons: it can be deleted, or the new revision fetched.
  return (
    <>
      <View style={[layout.row, styles.tools]}>
        <SpeedButton />
        {local && !busy ? (
          <>
            <GuidedText tone="muted">{texts.downloadedSize(sizeText(local.bytes))}</GuidedText>
            <GuidedButton
              disabled={isDeleting || !canDelete}
              icon="delete-outline"
              loading={isDeleting}
              onPress={once(onDelete)}
            >
              {texts.deleteDownload}
            </GuidedButton>
          </>
        ) : null}
        {busy || (local && !isOutdated) ? null : (
          <GuidedButton
            disabled={!ready || !details || item.offlineOnly}
            icon="download"
            onPress={once(() => details && download.download(item, details))}
          >
            {texts.downloadVideo(sizeText(contentMediaBytes(item)))}
          </GuidedButton>
        )}
      </View>
      {busy ? <DownloadProgress onCancel={once(download.cancel)} progress={progress} /> : null}
      {error ? <GuidedText tone="error">{FAILURES[error]}</GuidedText> : null}
    </>
  );
}

/**
 * Counts 1024 × 1024 bytes to the unit and keeps one decimal: 52,428,800 bytes give "50.0". An
 * unknown size gets words instead of a number.
 */
function sizeText(bytes: number | null): string {
  return bytes === null ? texts.downloadSizeUnknown : texts.fileSize((bytes / 1024 / 1024).toFixed(1));
}

const styles = StyleSheet.create({ tools: { flexWrap: "wrap", justifyContent: "space-between", rowGap: 0 } });

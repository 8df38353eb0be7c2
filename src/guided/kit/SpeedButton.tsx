import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { nextPlaybackRate } from "@/guided/playback/playbackRules";
import { GuidedButton } from "./GuidedButton";
import { RetryLine } from "./RetryLine";

const texts = appStrings.learning;

export function SpeedButton() {
  const { playbackRate, setPlaybackRate } = useGuidedContentPlayback();
  function next() {
    selectionFeedback();
    setPlaybackRate(nextPlaybackRate(playbackRate));
  }
  return (
    <GuidedButton
      accessibilityLabel={texts.speed(playbackRate)}
      icon="speedometer"
      mode="contained-tonal"
      onPress={next}
    >
      {texts.speedShort(playbackRate)}
    </GuidedButton>
  );
}

export function SpeedSaveFailure() {
  const { playbackRate, setPlaybackRate, rateSaveFailed } = useGuidedContentPlayback();
  if (!rateSaveFailed) return null;
  return <RetryLine onPress={() => setPlaybackRate(playbackRate)} text={texts.settingsSaveFailed} />;
}

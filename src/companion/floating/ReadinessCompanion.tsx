import { type ReactNode, type RefObject, useState } from "react";
import type { View } from "react-native";
import type { Transcript } from "@/companion/speech/transcript";
import { canSound } from "@/companion/voice/canSound";
import { companionClip, type CompanionClipId } from "@/companion/voice/companionClips";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { useOverlayAccessory, useOverlayAccessoryNode } from "@/core/dialogs/overlayAccessory";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { PRESENCE_EXIT_MS, usePresence } from "@/core/kit/usePresence";
import { appStrings } from "@/core/texts/appStrings";
import type { CompanionPlacement, Peek } from "./companionSpot";
import { type FigureRoom, FloatingCompanion } from "./FloatingCompanion";

const texts = appStrings.mentalExercises.companion;

export interface ReadinessCompanionProps {
  active: boolean;
  /** A slower way out. */
  exitMs?: number;
  voice: Pick<
    CompanionVoice,
    "ready" | "muted" | "speaking" | "pending" | "lowVolume" | "failed" | "saveFailed" | "play" | "stop"
  > & { active?: boolean };
  /** What a tap makes him say. */
  cue?: CompanionClipId | null;
  placement: CompanionPlacement;
  /** On a narrow page he peeks without being asked. */
  peek?: Peek;
  /** Where the user has dragged him to. Without it he can't be moved. */
  onMove?(peek: Peek): void;
  /** Any view on the page, whose buttons he then never hides. */
  pageView?: RefObject<View | null>;
  renderControls?(figure: FigureRoom): ReactNode;
  /** Each change is a nod. */
  acknowledged?: number;
  labels?: { name: string; hint: string };
  /** While set, he wears a dot. */
  invite?: string | null;
  notice?: string | null;
  /** The notice has found a free place. */
  onNoticeShown?(): void;
  /** In place of playing the cue. */
  onListen?(): void;
  /** In place of showing the cue's words, when they can't be heard. */
  onRead?(reason: "tap"): void;
  /** A tap before the voice is ready. */
  onPassPress?(): void;
  /** Every tap goes to `onListen`. */
  listenFirst?: boolean;
  /** A caller that passes it, even as null, owns the bubble. */
  transcript?: Transcript | null;
  onTranscriptDone?(): void;
}

/** Wyla over a page or on a dialog. A tap makes him speak, or shows his words where he can't be heard. */
export function ReadinessCompanion(props: ReadinessCompanionProps) {
  const isPresent = usePresence(props.active, Math.max(PRESENCE_EXIT_MS, (props.exitMs ?? 0) + 80));
  return isPresent ? <PresentCompanion {...props} /> : null;
}

function PresentCompanion(props: ReadinessCompanionProps) {
  const { active, voice, cue, onListen, onRead } = props;
  const [own, setOwn] = useState<Transcript | null>(null);
  const [hasTapped, setTapped] = useState(false);
  if (!active && own) setOwn(null);
  const transcript = props.transcript === undefined ? own : props.transcript;

  function closeTranscript() {
    if (props.transcript === undefined) setOwn(null);
    else props.onTranscriptDone?.();
  }

  function read() {
    if (onRead) return onRead("tap");
    if (!cue) return;
    const { transcript: text, duration } = companionClip(cue);
    setOwn({ key: `${cue}:${Date.now()}`, text, duration });
  }

  function tap() {
    setTapped(true);
    if (props.listenFirst) {
      if (transcript) closeTranscript();
      onListen?.();
    } else if (voice.speaking || voice.pending || voice.active) voice.stop();
    else if (transcript) closeTranscript();
    else if (!voice.ready) props.onPassPress?.();
    else if (voice.muted || (cue && !canSound(companionClip(cue)))) read();
    else if (onListen) onListen();
    else if (cue && !voice.play(cue, false, false, undefined, { onUnheard: read })) read();
  }

  const failure = voice.saveFailed ? texts.settingFailed : voice.failed ? texts.audioFailed : null;
  const figure = (
    <FloatingCompanion
      acknowledged={props.acknowledged}
      active={active}
      exitMs={props.exitMs}
      failure={hasTapped && active ? failure : null}
      footer={useTabContentInset()}
      isInviting={Boolean(props.invite)}
      labels={props.labels ?? { name: texts.name }}
      lowVolume={voice.lowVolume}
      notice={props.notice ?? null}
      onNoticeShown={props.onNoticeShown}
      onFailureDismiss={() => setTapped(false)}
      onTap={tap}
      onTranscriptDone={closeTranscript}
      onMove={props.onMove}
      pageView={props.pageView}
      peek={props.peek}
      pending={voice.pending}
      placement={props.placement}
      renderControls={props.renderControls}
      speaking={voice.speaking}
      transcript={transcript}
    />
  );
  const dialog = useOverlayAccessory();
  useOverlayAccessoryNode(dialog, figure);
  return dialog ? null : <AppPortal>{figure}</AppPortal>;
}

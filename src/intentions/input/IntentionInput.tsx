import { useState } from "react";
import { type Animated, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { lazyPart } from "@/core/launch/lazyPart";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionReview } from "@/intentions/closure/IntentionReviewActions";
import { DictationNotice } from "@/intentions/speech/DictationNotice";
import { useDictation } from "@/intentions/speech/useDictation";
import { CommittedIntention } from "./CommittedIntention";
import {
  ContinuationMarker,
  type ContinuationOffer,
  IntentionContinuationRow,
} from "./IntentionContinuationRow";
import { INTENTION_EDITOR_MIN_HEIGHT, IntentionEditor } from "./IntentionEditor";
import { intentionInputColors } from "./intentionInputColors";
import { IntentionSuggestions } from "./IntentionSuggestions";

const IntentionReviewActions = lazyPart(
  () => import("@/intentions/closure/IntentionReviewActions"),
  "IntentionReviewActions",
  { isNeeded: true },
);

interface Props {
  value: string;
  onChangeText: (text: string) => void;
  /** Editing has ended; the text stands. */
  onCommit: () => void;
  onFocus?: () => void;
  onBlur?: () => void;
  disabled?: boolean;
  /** "draft" before a session, "session" while it runs, "rest" in a break. */
  mode: "draft" | "session" | "rest";
  /** A companion's scene lies behind the field. */
  darkOverlay?: boolean;
  /** The pencil stands beside the intention instead of at the edge. */
  inlineEditAction?: boolean;
  /** Fades the pencil alone, while the intention stays in sight. */
  pencil?: { opacity: Animated.Value; isHidden: boolean };
  reduceMotion?: boolean;
  review?: IntentionReview;
  /** An intention kept earlier, offered again. */
  continuation?: ContinuationOffer;
  /** The text is that intention: the next start goes on with it. */
  isContinuation?: boolean;
  onClearContinuation?: () => void;
  suggestions?: readonly string[];
  onSelectSuggestion?: (text: string) => void;
  onDismissSuggestion?: (text: string) => void;
  restMessage?: string;
  /** Keeps the suggestions' room while there are none, for a text of several lines: nothing below moves. */
  reserveSuggestionSpace?: boolean;
}

/** What the next focus is for: written, spoken, chosen or taken up again. */
export function IntentionInput({
  value,
  onChangeText,
  onCommit,
  onFocus,
  onBlur,
  disabled = false,
  mode,
  darkOverlay = false,
  inlineEditAction = false,
  pencil,
  reduceMotion = false,
  review,
  continuation,
  isContinuation = false,
  onClearContinuation,
  suggestions = [],
  onSelectSuggestion,
  onDismissSuggestion,
  restMessage,
  reserveSuggestionSpace = false,
}: Props) {
  const colors = intentionInputColors(useTheme(), darkOverlay);
  const [isEditing, setEditing] = useState(false);
  // The answers fold away after the question, and are not there before the first.
  const [hadReview, setHadReview] = useState(false);
  if (review && !hadReview) setHadReview(true);
  const dictation = useDictation({
    enabled: !disabled,
    value,
    onChangeText,
    onStart: onFocus,
    // The microphone can be used without the keyboard.
    onEnd: () => {
      if (!isEditing) endEditing();
    },
  });

  function endEditing() {
    setEditing(false);
    onCommit();
    onBlur?.();
  }

  const isBlank = value.trim() === "";
  const isWriting = isEditing || dictation.phase !== "ready";
  const showsEditor = !review && (isWriting || (mode === "draft" && isBlank));
  const showsOffers = mode === "draft" && !disabled && !review && isBlank;

  return (
    <KeyboardRevealGroup style={[styles.field, reserveSuggestionSpace && styles.withSuggestions]}>
      {showsEditor ? (
        <IntentionEditor
          value={value}
          onChangeText={onChangeText}
          disabled={disabled}
          isFocused={isEditing}
          onFocus={() => {
            setEditing(true);
            onFocus?.();
          }}
          onBlur={endEditing}
          dictation={dictation}
          colors={colors}
        />
      ) : (
        <CommittedIntention
          text={value.trim()}
          // The next round's intention can be written now.
          emptyText={mode === "rest" ? restMessage : undefined}
          onEdit={disabled || review ? undefined : () => setEditing(true)}
          isInline={inlineEditAction}
          pencil={pencil}
          colors={colors}
        />
      )}
      {isContinuation && !isBlank && !isEditing && onClearContinuation ? (
        <ContinuationMarker onClear={onClearContinuation} colors={colors} />
      ) : null}
      {review ? (
        <AppText style={[styles.question, { color: colors.mutedInk }]}>
          {appStrings.intentions.closure.question}
        </AppText>
      ) : null}
      {hadReview ? <IntentionReviewActions review={review} reduceMotion={reduceMotion} /> : null}
      {showsOffers && continuation ? <IntentionContinuationRow {...continuation} colors={colors} /> : null}
      {showsOffers && suggestions.length > 0 ? (
        <IntentionSuggestions
          suggestions={suggestions}
          onSelect={onSelectSuggestion}
          onDismiss={onDismissSuggestion}
          colors={colors}
        />
      ) : null}
      <DictationNotice {...dictation} />
    </KeyboardRevealGroup>
  );
}

const styles = StyleSheet.create({
  field: { alignSelf: "stretch", gap: space.xs },
  withSuggestions: { minHeight: INTENTION_EDITOR_MIN_HEIGHT + space.xs + touchTarget },
  question: { ...typeRoles.secondary, textAlign: "center" },
});

/*
 * Shows the thought field and, once it holds text, the buttons that save the thought or let it go
 * as a bubble. The draft lives in the vault's store and not in this component, which subscribes to
 * it. Both ways out pass through begin(), which locks the area, and end(), which unlocks it.
 * Saving waits for the vault and keeps the draft on failure; discarding hands the text to the
 * parent at once and empties the field after a short dissolve.
 */
import { type Ref, useEffect, useRef, useState, useSyncExternalStore } from "react";
import { AccessibilityInfo, Keyboard, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { nextCompanionVariant } from "@/companion/voice/companionClips";
import { AppButton } from "@/core/kit/AppButton";
import { rigidImpactFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { motion, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { useThoughtVault, useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";
import { normalizeThoughtText } from "@/readiness/vault/thoughtVaultRecord";
import type { MindDumpFeedback } from "./mindDumpFeedback";
import { ThoughtInput } from "./ThoughtInput";

const texts = appStrings.mentalExercises.mindDump;
/** The field dissolves for this long before it is empty again. */
const HAND_OVER_MS = 250;

interface Props {
  fieldRef: Ref<View>;
  feedback: MindDumpFeedback;
  isBusy: boolean;
  onBusyChange(isBusy: boolean): void;
  onEditing(): void;
  /**
   * Receives the normalized text, and only after the vault has confirmed the save.
   */
  onSaved(text: string): void;
  onSaveFailed(): void;
  onDiscard(text: string): void;
}

/** The field with its two ways out. It alone follows the draft, so a keystroke redraws nothing else. */
export function DraftArea(props: Props) {
  const { fieldRef, feedback, isBusy, onBusyChange, onEditing, onSaved, onSaveFailed, onDiscard } = props;
  const { title } = exerciseColors(useTheme().dark);
  const { getDraft, subscribeDraft, updateDraft, clearDraft, saveThought } = useThoughtVaultActions();
  const draft = useSyncExternalStore(subscribeDraft, getDraft);
  const isReady = useThoughtVault((vault) => vault.isReady);
  const [hasDiscarded, setDiscarded] = useState(false);
  // A ref and not state, because a second press can come before the busy state has been rendered.
  const isRunning = useRef(false);
  const isMounted = useRef(true);
  useEffect(() => {
    // Set again here because React may run the cleanup and then the effect once more on the same
    // instance, as Strict Mode does; the ref would otherwise stay false.
    isMounted.current = true;
    return () => void (isMounted.current = false);
  }, []);

  const dissolve = useSharedValue(0);
  const dissolving = useAnimatedStyle(() => ({
    opacity: 1 - dissolve.get(),
    transform: [{ scale: 1 - 0.2 * dissolve.get() }],
  }));

  // An empty result replaces the buttons with the guide and makes begin() refuse.
  const text = normalizeThoughtText(draft);

  /** Refuses a second press, and one that was meant for an earlier text. */
  function begin(): boolean {
    // The handler holds the draft of its own render. If the store already has a newer text, the
    // two differ and the press is dropped.
    if (!text || isRunning.current || draft !== getDraft()) return false;
    isRunning.current = true;
    onBusyChange(true);
    return true;
  }

  function end() {
    isRunning.current = false;
    onBusyChange(false);
  }

  async function save() {
    if (!begin()) return;
    // Begun before the wait, but reported only when the save has succeeded and the area is still
    // mounted.
    const report = feedback.begin("saved");
    Keyboard.dismiss();
    const isSaved = (await saveThought(text)) === "saved";
    // The draft is cleared even if the user has left meanwhile, since the thought is already
    // stored. After a failure it stays in the field for another try.
    if (isSaved) clearDraft(draft);
    // Unlocks before the mounted check, so the parent's busy flag is released on success, on
    // failure and after leaving.
    end();
    if (!isMounted.current) return;
    if (!isSaved) return onSaveFailed();
    onSaved(text);
    successFeedback();
    report(() => nextCompanionVariant("saved"));
    AccessibilityInfo.announceForAccessibility(texts.saved);
  }

  function discard() {
    if (!begin()) return;
    rigidImpactFeedback();
    const report = feedback.begin("discarded");
    // Comes before the keyboard is dismissed, so the parent can work out where the bubble starts
    // while the field is still in its place.
    onDiscard(text);
    setDiscarded(true);
    Keyboard.dismiss();
    dissolve.set(withTiming(1, { duration: motion.standard }));
    // The draft is cleared before the dissolve returns to 0. In the other order the old text could
    // appear again at full size. The lock holds until then, so no second press can use the same
    // text.
    setTimeout(() => {
      if (!isMounted.current) return;
      clearDraft(draft);
      end();
      dissolve.set(0);
      report("discarded");
      AccessibilityInfo.announceForAccessibility(texts.discarded);
    }, HAND_OVER_MS);
  }

  // Saving needs a vault that is ready; discarding stores nothing and is blocked only while
  // another action runs.
  return (
    <View style={styles.column}>
      <View collapsable={false} ref={fieldRef}>
        <Animated.View style={dissolving}>
          <ThoughtInput
            disabled={isBusy || !isReady}
            onChangeText={(written) => {
              // Runs on each change as well as on the start of editing, so the parent can quieten
              // the companion whichever comes first.
              onEditing();
              updateDraft(written);
            }}
            onEditingStart={onEditing}
            placeholder={hasDiscarded ? texts.nextPlaceholder : undefined}
            value={draft}
          />
        </Animated.View>
      </View>
      {text ? (
        <View style={styles.actions}>
          <AppButton
            contentStyle={styles.button}
            disabled={isBusy || !isReady}
            icon="tray-arrow-down"
            loading={isBusy}
            mode="contained"
            onPress={save}
            style={styles.save}
          >
            {texts.save}
          </AppButton>
          <AppButton
            contentStyle={styles.button}
            disabled={isBusy}
            icon="chart-bubble"
            onPress={discard}
            textColor={title}
          >
            {texts.discardAsBubble}
          </AppButton>
        </View>
      ) : (
        <View style={styles.guide}>
          <AppText style={[styles.centred, { color: title }]} variant="bodyMedium">
            {texts.guide}
          </AppText>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.sm },
  actions: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xxs, justifyContent: "center" },
  save: { flexGrow: 1 },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
  // As high as the buttons, so that the list below stays where it is.
  guide: { justifyContent: "center", minHeight: touchTarget },
  centred: { textAlign: "center" },
});

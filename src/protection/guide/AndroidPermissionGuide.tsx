/*
 * Shows a dialog that explains the accessibility permission, lists the steps for this device and
 * opens the system settings. The device's facts are read first, and the dialog stays hidden until
 * they arrive; they choose the steps, the help and the film. Inside, the view switches between the
 * steps and the film, while the foot with its buttons stays in place below both. Once
 * authorization is granted, the foot confirms it instead of offering the settings.
 */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { Icon, useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { useScrollTop } from "@/core/kit/useScrollTop";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { ActionButton } from "@/protection/page/ActionButton";
import type { AndroidPermissionEnvironment } from "@/protection/store/protectionModule";
import { GuideHelp } from "./GuideHelp";
import { useProtectionGuideLayout } from "./guideLayout";
import { GuideFilm, GuideHeader, GuideSteps, guideStyles } from "./GuideParts";
import { getAndroidPermissionGuide, getAndroidProtectionVideoGuide, paragraph } from "./permissionGuides";
import { ProtectionGuideWatchButton } from "./ProtectionGuideWatchButton";
import { canWatchGuide } from "./protectionVideoGuides";

const { androidDisclosure: texts, authorization, errors, videoGuide } = appStrings.focusProtection;
/**
 * Built once and given to both the steps' header and the film, so the same disclosure is on screen
 * in either view.
 */
const disclosure = paragraph(texts.disclosureStart, texts.accessibilityName, texts.disclosureEnd);

interface Props {
  isAuthorized?: boolean;
  onDismiss: () => void;
  /** Answers whether they opened. */
  onOpenSettings: () => Promise<boolean>;
  /** The device's facts are read, and the dialog shows. */
  onPrepared: () => void;
}

/** Says what the accessibility service is used for, and leads to its switch. Every showing starts clean. */
export function AndroidPermissionGuide({ visible, ...props }: Props & { visible: boolean }) {
  // Unmounting is what clears the facts, the film's state and a failed opening; hiding the dialog
  // by its `visible` prop alone would keep them.
  return visible ? <Showing {...props} /> : null;
}

function Showing(props: Props) {
  const { colors } = useTheme();
  const read = useFocusProtection((protection) => protection.readPermissionEnvironment);
  // Undefined means the facts are still being read and keeps the dialog hidden. Null counts as an
  // answer and shows it.
  const [environment, setEnvironment] = useState<AndroidPermissionEnvironment | null>();
  const onPrepared = useEffectEvent(props.onPrepared);
  useEffect(() => {
    // An answer that arrives after the guide is closed is dropped, so onPrepared is not called for
    // a dialog that is gone.
    let isCurrent = true;
    void read().then((facts) => {
      if (!isCurrent) return;
      setEnvironment(facts);
      onPrepared();
    });
    return () => void (isCurrent = false);
  }, [read]);

  // "kept": back at the steps, the film waits where it was.
  const [film, setFilm] = useState<"unseen" | "watched" | "kept">("unseen");
  // The film is mounted from the first "watched" on, so nothing is downloaded before it is asked
  // for. In "kept" it stays mounted but inactive, which preserves its player and position.
  const isWatching = film === "watched";
  const { dialogHeight } = useProtectionGuideLayout();
  const { isAtTop, reset, scrollProps } = useScrollTop();
  const steps = useRef<ScrollView>(null);
  // These also run while the facts are being read; `?? null` turns undefined into null, so the
  // first render already has content to build from.
  const content = getAndroidPermissionGuide(environment ?? null);
  const video = getAndroidProtectionVideoGuide(environment ?? null);

  // The steps' ScrollView is unmounted during the film and starts at the top when it returns, so
  // the tracked scroll position is reset with each switch.
  function show(next: "watched" | "kept") {
    selectionFeedback();
    reset();
    setFilm(next);
  }

  return (
    <SwipeDismissableDialog
      canStartContentDrag={() => !isWatching && isAtTop()}
      onBackPress={() => {
        if (isWatching) show("kept");
        // Still the value of this render, even after show("kept"): back during the film answers
        // true and leads to the steps, while back at the steps answers false.
        return isWatching;
      }}
      onDismiss={props.onDismiss}
      style={[
        guideStyles.dialog,
        { borderColor: colors.outlineVariant },
        isWatching && { maxHeight: dialogHeight },
      ]}
      visible={environment !== undefined}
    >
      {({ androidScrollGesture, dismiss }) => (
        <>
          {isWatching ? null : (
            <GestureDetector gesture={androidScrollGesture}>
              <ScrollView
                {...scrollProps}
                contentContainerStyle={guideStyles.content}
                ref={steps}
                style={guideStyles.scroll}
              >
                <GuideHeader icon="shield-key-outline" intro={disclosure} title={texts.title} />
                <GuideSteps steps={content.steps} />
                {canWatchGuide(video) ? (
                  <ProtectionGuideWatchButton guide={video} onPress={() => show("watched")} />
                ) : null}
                <GuideHelp content={content} onUnfolded={() => steps.current?.scrollToEnd()} />
              </ScrollView>
            </GestureDetector>
          )}
          {video && film !== "unseen" ? (
            <GuideFilm active={isWatching} guide={video} intro={disclosure} />
          ) : null}
          <Foot
            {...props}
            back={
              isWatching ? (
                <ActionButton compact icon="arrow-right" onPress={() => show("kept")}>
                  {videoGuide.back}
                </ActionButton>
              ) : null
            }
            onDismiss={dismiss}
          />
        </>
      )}
    </SwipeDismissableDialog>
  );
}

/**
 * Keeps its place in the tree when the view switches, so a busy or failed opening survives going
 * to the film and back. The onDismiss it gets is the dialog's own `dismiss`, which is passed after
 * the spread props and so replaces the caller's.
 */
function Foot({ isAuthorized = false, onDismiss, onOpenSettings, back }: Props & { back: ReactNode }) {
  const { colors } = useTheme();
  const [opening, setOpening] = useState<"idle" | "busy" | "failed">("idle");

  async function openSettings() {
    // Disables the button until the answer is in, so a second tap can't open the settings twice,
    // and removes the error of an earlier try.
    setOpening("busy");
    // A rejection counts the same as an answer of false: both show the error and enable the button
    // again.
    setOpening((await onOpenSettings().catch(() => false)) ? "idle" : "failed");
  }

  // isAuthorized can turn true while the dialog is open, and the foot then changes in place.
  // `back` is in both branches, because the film may be showing at that moment and needs its way
  // to the steps.
  return isAuthorized ? (
    <View style={guideStyles.foot}>
      <View style={styles.granted}>
        <Icon color={colors.primary} size={20} source="check-circle-outline" />
        <AppText aria-live="polite" style={{ color: colors.primary }} variant="titleSmall">
          {authorization.authorized}
        </AppText>
      </View>
      <ActionButton mode="contained" onPress={onDismiss}>
        {appStrings.common.done}
      </ActionButton>
      {back}
    </View>
  ) : (
    <View style={guideStyles.foot}>
      {opening === "failed" ? (
        <SettingsFootnote tone="error">{errors.openSettingsFailed}</SettingsFootnote>
      ) : null}
      <ActionButton
        disabled={opening === "busy"}
        icon="open-in-new"
        loading={opening === "busy"}
        mode="contained"
        onPress={openSettings}
      >
        {texts.accept}
      </ActionButton>
      <View style={back ? styles.ways : null}>
        {back}
        <ActionButton compact onPress={onDismiss}>
          {texts.cancel}
        </ActionButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "space-around" },
  granted: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "center",
    paddingBottom: space.xs,
  },
});

/*
 * Stacks what stands at the foot of the chat: attachment rows, cards chips, pictures, cards mode,
 * the text field with its toolbar, and lines about dictation. The parts share no props to speak
 * of; each reads the composer, flow, engine or sheet signals through `useChat` and returns null
 * when it has nothing to show. Two choices are made centrally, because they concern more than one
 * part: whether there is a field at all, and which part shows the pictures.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AttachRows } from "@/chat/attachments/AttachRows";
import { ChatPicture } from "@/chat/attachments/ChatPicture";
import { PictureTray } from "@/chat/attachments/PictureTray";
import { LinkCardsChip, ResumeCardsChip } from "@/chat/cards/cardsChips";
import { CardsMaterialLine } from "@/chat/cards/CardsMaterialLine";
import { CardsModeHead } from "@/chat/cards/CardsModeHead";
import { CardsPreparation } from "@/chat/cards/CardsPreparation";
import { type CardsSource, isTypedSource } from "@/chat/cards/cardsTask";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import type { ChatParts } from "@/chat/host/chatParts";
import { isRestricted, videoLinkOf } from "@/chat/host/chatRules";
import { chatTones } from "@/chat/look/chatTones";
import { QuietLink } from "@/chat/look/QuietLink";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { SettingsSwitch } from "@/core/kit/SettingsSwitch";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { hasSystemPages, openSystemPage } from "@/platform/links";
import { typedSourceOf } from "./composerField";
import { ComposerInput } from "./ComposerInput";
import { ComposerToolbar, useAttachKinds } from "./ComposerToolbar";
import { RoundButton } from "./RoundButton";

const texts = appStrings.smartWyla;
const { voice } = appStrings.intentions;

/** The foot of the chat while no call runs. */
export function ComposerArea() {
  const { engine, composer, flow, scroll } = useChat();
  const attachRowsOpen = useSignal(composer, (state) => state.attachRowsOpen);
  const isCardsMode = useSignal(flow.state, (state) => state.active);
  // Outside cards mode there is always a field. In cards mode it stays only while `typedSourceOf`
  // gives a source, that is, while the material is typed.
  const hasField = useChatRule(typedSourceOf) !== null || !isCardsMode;
  // Keeps the material from being submitted while the chat is busy or dictated words may still be
  // arriving.
  const isHeld = useChatRule(() => engine.state.get().busy || composer.get().dictation !== "ready");
  const pictures = useChatRule(picturesShownAs);
  return (
    <View style={styles.area}>
      {attachRowsOpen ? <InlineAttachRows /> : null}
      <CardsChips />
      {pictures === "tray" ? <Tray /> : null}
      {isCardsMode ? <CardsMode /> : null}
      {hasField ? <Frame showsPicture={pictures === "row"} /> : null}
      <CardsMaterialLine disabled={isHeld} flow={flow} onSubmitted={scroll.toEnd} />
      <DictationLines />
      {isCardsMode ? null : <WrittenAnswersSwitch />}
    </View>
  );
}

/**
 * One answer for both places, so that a picture is never shown in the tray and in the frame at
 * once.
 */
function picturesShownAs({ engine, composer, flow }: ChatParts): "tray" | "row" | null {
  const { pictures, parking, dictation } = composer.get();
  // Parking and cards mode hide the pictures without removing them: they stay in the composer and
  // show again afterwards.
  if (pictures.length === 0 || parking || flow.state.get().active) return null;
  // The tray needs a chat that supports commands and a dictation at rest. With one picture
  // waiting, starting to dictate therefore moves it from the tray into the frame, and it moves
  // back when the phase is "ready" again.
  return engine.state.get().supportsCommands && dictation === "ready" ? "tray" : "row";
}

function InlineAttachRows() {
  const theme = useTheme();
  const { composer, attach } = useChat();
  // A constant `true` is enough, because this component is mounted only while the rows are open.
  // Closing them unmounts it and gives up the back action.
  useBackAction(true, () => changeFields(composer, { attachRowsOpen: false }));
  const look = { backgroundColor: chatTones(theme).raised, borderColor: theme.colors.outlineVariant };
  return (
    <View role="menu" style={[styles.attachRows, look]}>
      <AttachRows kinds={useAttachKinds()} onPick={attach} />
    </View>
  );
}

function CardsChips() {
  const { composer, flow, scroll, cardsFromLink } = useChat();
  const link = useChatRule(videoLinkOf);
  // A task that exists but isn't active has been set aside, and can be resumed. The offer gives
  // way to open attachment rows, to parking and to restricted moments.
  const offersResume = useChatRule((parts) => {
    const { task, active } = flow.state.get();
    const { attachRowsOpen, parking } = composer.get();
    return task !== null && !active && !attachRowsOpen && !parking && !isRestricted(parts);
  });
  function resume() {
    flow.resume();
    scroll.toEnd();
  }
  // An empty row would still take up the `gap` of the area, so nothing is rendered at all.
  if (link === null && !offersResume) return null;
  return (
    <View style={styles.row}>
      {link === null ? null : <LinkCardsChip onPress={() => cardsFromLink(link)} />}
      {offersResume ? <ResumeCardsChip onPress={resume} /> : null}
    </View>
  );
}

/**
 * `onExplain` is the ordinary `send`, so explaining a picture takes the same path as a message.
 * The tray is locked while a message is being sent or the cards flow is busy.
 */
function Tray() {
  const { composer, sheet, removePicture, pickImage, send, cardsFromPicture } = useChat();
  return (
    <PictureTray
      cardsEnabled={useSignal(sheet, (state) => state.cardsEnabled)}
      disabled={useChatRule(
        ({ thread, flow }) => thread.state.get().isSending || flow.state.get().busy !== null,
      )}
      isBlank={useSignal(composer, (state) => state.text.trim() === "")}
      onAdd={() => void pickImage()}
      onCards={cardsFromPicture}
      onExplain={send}
      onRemove={removePicture}
      pictures={useSignal(composer, (state) => state.pictures)}
    />
  );
}

function CardsMode() {
  const { engine, composer, flow, scroll, attach, focusField, stopDictation } = useChat();
  const attachRowsOpen = useSignal(composer, (state) => state.attachRowsOpen);
  const mayReview = useChatRule((parts) => parts.sheet.get().cardsEnabled && !isRestricted(parts));
  const isKeyboardUp = useKeyboardVisible();
  function chooseSource(source: CardsSource) {
    // Returns before `flow.choose`: picking "pdf" only starts the attaching and leaves the source
    // of the flow as it is here.
    if (source === "pdf") return attach("pdf");
    flow.choose(source);
    // Only typed sources bring up a field that could take the focus.
    if (isTypedSource(source)) focusField();
  }
  // Dictation is stopped first, while the field it writes to is still that of the cards task.
  function setAside() {
    stopDictation();
    flow.setAside();
  }
  const review = () => engine.onOpenLink({ at: "cards-due", to: "cards", kind: "result" });
  return (
    <>
      <CardsModeHead
        flow={flow}
        onChooseSource={chooseSource}
        onReviewCards={mayReview ? review : undefined}
        onSetAside={setAside}
        onSubmitted={scroll.toEnd}
      />
      {attachRowsOpen ? null : <CardsPreparation flow={flow} keyboardShown={isKeyboardUp} />}
    </>
  );
}

function Frame({ showsPicture }: { showsPicture: boolean }) {
  const theme = useTheme();
  const { colors } = theme;
  const { composer, removePicture } = useChat();
  const isFocused = useSignal(composer, (state) => state.focused);
  // Undefined when there is no picture, hence the second check below. Of several pictures the row
  // shows the first.
  const picture = useSignal(composer, (state) => state.pictures[0]);
  const borderColor = isFocused ? colors.outline : colors.outlineVariant;
  return (
    <View style={[styles.frame, { backgroundColor: chatTones(theme).raised, borderColor }]}>
      {showsPicture && picture ? (
        <View style={styles.row}>
          <ChatPicture style={styles.thumbnail} uri={picture} />
          <AppText style={[styles.fill, { color: colors.onSurfaceVariant }]} variant="bodySmall">
            {texts.imageReady}
          </AppText>
          <RoundButton icon="close" label={texts.removeImage} onPress={removePicture} />
        </View>
      ) : null}
      <ComposerInput />
      <ComposerToolbar />
    </View>
  );
}

/**
 * One line serves both the progress of dictation and its last problem. While the phase is anything
 * but "ready", the status wins and an older problem stays out of sight.
 */
function DictationLines() {
  const { colors } = useTheme();
  const { composer } = useChat();
  const phase = useSignal(composer, (state) => state.dictation);
  const problem = useSignal(composer, (state) => state.dictationProblem);
  async function openSettings() {
    // Replaces "permission", so the text changes and the settings link goes away.
    // `DictationButton` writes this field only when its phase or notice changes, so the message
    // stays until then.
    if (!(await openSystemPage("app"))) changeFields(composer, { dictationProblem: "settingsFailed" });
  }
  // "settingsFailed" is set by this component and has a text of its own; the other problems are
  // looked up among the voice errors. Without a problem this is null, and the line disappears.
  const trouble = problem === "settingsFailed" ? voice.settingsFailed : problem && voice.errors[problem];
  const text = phase === "ready" ? trouble : voice.status[phase];
  if (!text) return null;
  const color = phase === "ready" ? colors.onSurfaceVariant : colors.primary;
  return (
    <View style={[styles.row, styles.inset]}>
      <AppText aria-live="polite" style={[styles.fill, { color }]} variant="bodySmall">
        {text}
      </AppText>
      {problem === "permission" && hasSystemPages ? (
        <QuietLink label={voice.settings} onPress={openSettings} />
      ) : null}
    </View>
  );
}

function WrittenAnswersSwitch() {
  const { composer } = useChat();
  // Hiding the switch doesn't reset it: `writtenAnswers` keeps its value in the composer.
  const isOffered = useChatRule((parts) => isRestricted(parts) && !composer.get().parking);
  const value = useSignal(composer, (state) => state.writtenAnswers);
  if (!isOffered) return null;
  return (
    <View style={[styles.row, styles.inset]}>
      <AppText style={styles.fill} variant="bodyMedium">
        {texts.written}
      </AppText>
      <SettingsSwitch
        accessibilityLabel={texts.written}
        accessible
        onValueChange={(writtenAnswers) => changeFields(composer, { writtenAnswers })}
        value={value}
      />
    </View>
  );
}

/**
 * In `frame`, `paddingTop` takes precedence over `padding`, so the top edge gets `space.xxs` and
 * the other three `space.xs`.
 */
const styles = StyleSheet.create({
  area: { gap: space.xs, paddingHorizontal: space.sm, paddingTop: space.xs },
  attachRows: { borderRadius: radius.row, borderWidth: StyleSheet.hairlineWidth, overflow: "hidden" },
  row: { alignItems: "center", columnGap: space.xs, flexDirection: "row-reverse", flexWrap: "wrap" },
  inset: { paddingHorizontal: space.xs },
  fill: { flex: 1 },
  frame: { borderRadius: radius.card, borderWidth: 1, padding: space.xs, paddingTop: space.xxs },
  thumbnail: { borderRadius: radius.badge, height: 40, margin: space.xxs, width: 40 },
});

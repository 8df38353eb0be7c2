/*
 * Lays out the whole conversation: the previous talk, a greeting, the lines with what belongs to
 * them, passing states such as thinking or a notice, then offers and the saved summary. The parts
 * take their data from the chat's signals, so a change in one need not redraw the others. Local
 * rows and card batches carry the id of the line they follow, and that id decides where they are
 * drawn. Actions return to the engine, the flow or the scroll and come back as new state.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import type { CardsEvent } from "@/chat/cards/cardsEvents";
import { CardsJobCards } from "@/chat/cards/CardsJobCards";
import { CardsStep } from "@/chat/cards/CardsStep";
import type { Transcript, TranscriptItem } from "@/chat/engine/transcript";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { isRestricted } from "@/chat/host/chatRules";
import { promptOf } from "@/chat/host/composing";
import { useIsSlow } from "@/chat/host/useIsSlow";
import { QuietLink } from "@/chat/look/QuietLink";
import { WylaThinking } from "@/chat/messages/WylaThinking";
import { noticeLine } from "@/chat/offers/linkPlaces";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { Bubble } from "./Bubble";
import { ClearQuestion } from "./ClearQuestion";
import { KeepSummary } from "./KeepSummary";
import { LinkCards, useLinkAt } from "./LinkCards";
import { hasOwnTask, isStray } from "./offerRules";
import type { DueCards } from "./OpeningOffers";
import { ThreadLine } from "./ThreadLine";
import { visibleRows } from "./threadLines";
import { ThreadOffers } from "./ThreadOffers";
import { TypingBubble } from "./TypingBubble";

const texts = appStrings.smartWyla;
/**
 * The bound is included: at 60 seconds left the warning shows, at 61 it does not.
 */
const LOW_TIME_SECONDS = 60;

interface Props {
  dueCards: DueCards;
  /**
   * Receives the view of a line's block, or null when React detaches it. Null may also come just
   * before the view is handed over again after a render, so it does not prove that the line is
   * gone.
   */
  onLineView(id: string, view: View | null): void;
}

/** The thread's blocks from top to bottom. Each watches only what it draws. */
export function ThreadBody({ dueCards, onLineView }: Props) {
  const { thread, flow } = useChat();
  const lines = useSignal(thread.state, (state) => state.lines);
  // Needed beside the current lines to place the batches. One that follows an earlier line goes
  // below the running job; without this list it would be taken for a stray and drawn at the top.
  const earlier = useSignal(thread.state, (state) => state.earlier);
  const localRows = useSignal(thread.state, (state) => state.localRows);
  const events = useSignal(flow.state, (state) => state.events);
  // Local rows and batches use these two helpers wherever they are placed, so they look the same
  // at the top, under a line or further down.
  const bubble = (row: TranscriptItem) => <Bubble item={row} key={row.id} />;
  const step = (event: CardsEvent) => <Batch event={event} key={event.id} />;
  return (
    <>
      <PreviousTalk />
      <Greeting />
      {/* A line that has left the history was older than all that are shown. */}
      {localRows.filter(({ after }) => after === null || isStray(after, lines)).map(bubble)}
      {events.filter(({ after }) => after === null || isStray(after, [...earlier, ...lines])).map(step)}
      {lines.map((line) => (
        <View
          collapsable={false}
          key={line.id}
          ref={(view) => onLineView(line.id, view)}
          style={styles.block}
        >
          <ThreadLine line={line} />
          {localRows.filter(({ after }) => after === line.id).map(bubble)}
          {events.filter(({ after }) => after === line.id).map(step)}
        </View>
      ))}
      <TaskPrompt />
      <WrittenAnswer />
      <Notice />
      <Thinking />
      <Job />
      {/* Finished after its conversation was put aside. */}
      {events.filter(({ after }) => earlier.some(({ id }) => id === after)).map(step)}
      <ThreadOffers dueCards={dueCards} />
      <LowTime />
      <Summary />
    </>
  );
}

function PreviousTalk() {
  const { thread, sheet, scroll } = useChat();
  const earlier = useSignal(thread.state, (state) => state.earlier);
  const isShown = useSignal(sheet, (state) => state.previousShown);
  if (earlier.length === 0) return null;
  function toggle() {
    // The scroll is told what to do before the sheet changes, so it knows in advance whether to go
    // to the end or hold its place when the earlier lines appear above.
    if (isShown) scroll.toEnd();
    else scroll.stay();
    changeFields(sheet, { previousShown: !isShown });
  }
  return (
    <>
      <View style={styles.centred}>
        <QuietLink
          icon={isShown ? "chevron-up" : "history"}
          label={isShown ? texts.hidePreviousTalk : texts.previousTalk}
          muted
          onPress={toggle}
        />
      </View>
      {isShown ? earlier.map((line) => <Bubble item={line} key={line.id} />) : null}
    </>
  );
}

function Greeting() {
  // Greets only before anything has begun: no lines, no running flow, no batches. A chosen task
  // also silences it, because the task's prompt then speaks in its place.
  const text = useChatRule(({ engine, thread, composer, flow }) => {
    const { active, events } = flow.state.get();
    const hasBegun = thread.state.get().lines.length > 0 || active || events.length > 0;
    if (hasBegun || composer.get().taskKey !== null) return null;
    return engine.state.get().page?.greeting ?? texts.greeting;
  });
  return text === null ? null : <Bubble item={{ role: "assistant", text }} />;
}

function TaskPrompt() {
  // The prompt hangs on the composer's task key alone, so it goes as soon as the task is dropped
  // or changed.
  const text = useSignal(useChat().composer, (state) => promptOf(state.taskKey));
  return text ? <Bubble item={{ role: "assistant", text }} /> : null;
}

function WrittenAnswer() {
  const { thread, report } = useChat();
  const text = useSignal(thread.state, (state) => state.written);
  // The answer being written is not among the thread's lines, so it gets a fixed id. The same item
  // goes to the bubble and to the report.
  const item: TranscriptItem = { id: "written", role: "assistant", text };
  return text ? <Bubble item={item} onReport={() => report(item)} reveal /> : null;
}

function Notice() {
  const { colors } = useTheme();
  const notice = useSignal(useChat().engine.state, (chat) => chat.notice);
  // Looked up before the early return because hooks must run in the same order on each render,
  // even without a notice. A complete result link replaces the notice's own words, so the same
  // news is not told twice.
  const link = useLinkAt(noticeLine(notice ?? ""));
  if (!notice) return null;
  return (
    <>
      {link?.kind === "result" && link.complete ? null : (
        <View aria-live="polite" style={styles.notice}>
          {/* A notice may as well tell of a refusal. */}
          <Icon
            color={colors.primary}
            size={18}
            source={link || notice === texts.saved ? "check" : "information-outline"}
          />
          <AppText style={styles.noticeText} variant="bodyMedium">
            {notice}
          </AppText>
        </View>
      )}
      {link ? <LinkCards link={link} /> : null}
    </>
  );
}

function Thinking() {
  // Names the kind of waiting, or null for none. In a call only the thinking status counts.
  // Elsewhere sending counts too, until written text appears: from then on the growing answer is
  // itself the sign of life.
  const kind = useChatRule(({ engine, thread }) => {
    const { status, active } = engine.state.get();
    const { isSending, written } = thread.state.get();
    if (active) return status === "thinking" ? "call" : null;
    return (isSending || status === "thinking") && !written ? "message" : null;
  });
  // Given the kind, null included, so the hook runs on each render and stands before the early
  // return.
  const isSlow = useIsSlow(kind);
  if (kind === null) return null;
  return kind === "call" ? <TypingBubble slow={isSlow} /> : <WylaThinking slow={isSlow} />;
}

function Job() {
  const { engine, flow, scroll, attach, focusField } = useChat();
  const restricted = useChatRule(isRestricted);
  // Starts another batch from a chosen source. Video also focuses the field, while photos do not;
  // both end by scrolling down to the new step.
  function turnTo(source: "youtube" | "photo") {
    selectionFeedback();
    flow.turnTo(source, null, source === "youtube" ? "" : undefined);
    if (source === "youtube") focusField();
    scroll.toEnd();
  }
  return (
    <CardsJobCards
      flow={flow}
      offersWaysOn={!restricted}
      onAnotherVideo={() => turnTo("youtube")}
      onLater={engine.onClose}
      onPdf={() => attach("pdf")}
      onPhotos={() => turnTo("photo")}
    />
  );
}

function Batch({ event }: { event: CardsEvent }) {
  // The engine supplies closing and opening the drafts, while the flow drives the step itself. Its
  // actions are hidden while hasOwnTask holds.
  const { engine, flow } = useChat();
  return (
    <CardsStep
      event={event}
      flow={flow}
      onClose={engine.onClose}
      onOpenDrafts={() => engine.onOpenLink({ at: "cards", to: "cardDrafts", kind: "result" })}
      showActions={!useChatRule(hasOwnTask)}
    />
  );
}

function LowTime() {
  const { colors } = useTheme();
  // A call without a known remaining time counts as Infinity, so no warning appears until a number
  // is there. Outside a call the result is false whatever was left.
  const isLow = useSignal(
    useChat().engine.state,
    ({ active, call }) => active && (call?.secondsLeft ?? Infinity) <= LOW_TIME_SECONDS,
  );
  return isLow ? (
    <AppText aria-live="polite" style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
      {texts.lowBalance}
    </AppText>
  ) : null;
}

function Summary() {
  const { engine, sheet } = useChat();
  // During a call the summary reads as null, which hides the saved card even when the sheet asks
  // for it.
  const summary = useSignal(engine.state, (chat) => (chat.active ? null : chat.summary));
  const isShown = useSignal(sheet, (state) => state.summaryShown);
  // Kept here and not in SavedCard, which disappears once the summary is empty. The dialog
  // therefore outlives a successful clearing and can close itself in order.
  const [isAsked, setAsked] = useState(false);
  return (
    <>
      {isShown && summary?.length ? <SavedCard onClear={() => setAsked(true)} summary={summary} /> : null}
      <ClearQuestion onClose={() => setAsked(false)} visible={isAsked} />
    </>
  );
}

function SavedCard({ summary, onClear }: { summary: Transcript; onClear: () => void }) {
  // Clearing is disabled while the engine is busy, here at the link and again inside the dialog,
  // since work may begin after the dialog has opened.
  const isBusy = useSignal(useChat().engine.state, (chat) => chat.busy);
  // The same filtered rows feed the bubbles and KeepSummary, so study cards are made from what the
  // user can see.
  const rows = visibleRows(summary);
  return (
    <>
      <AppText role="heading" variant="titleMedium">
        {texts.summary}
      </AppText>
      <SettingsFootnote>{texts.summaryDescription}</SettingsFootnote>
      {rows.map((line) => (
        <Bubble item={line} key={line.id} />
      ))}
      <View style={styles.centred}>
        <KeepSummary rows={rows} />
        <QuietLink disabled={isBusy} label={texts.clearSummary} onPress={onClear} />
      </View>
    </>
  );
}

/**
 * The block's gap separates a line from the local rows and batches under it. The notice's text
 * takes the remaining width, so long words wrap beside the icon.
 */
const styles = StyleSheet.create({
  block: { gap: space.sm },
  centred: { alignItems: "center" },
  notice: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  noticeText: { flex: 1 },
});

/*
 * Shows the chat's overflow menu behind a three-dot button. `useEntries` derives the list from the
 * chat's current state, leaving out what does not apply and disabling what must wait, and
 * `ChatMenu` draws it. Choosing an entry closes the menu first and then runs its action.
 */
import { useState } from "react";
import { Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { radius } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useChat, useChatRule } from "./ChatContext";
import { isRestricted } from "./chatRules";
import { useWalletEntry } from "./useWalletEntry";

const texts = appStrings.smartWyla;

interface Entry {
  icon: string;
  label: string;
  disabled?: boolean;
  /**
   * The answer is ignored: the menu does not wait for an action or show its failure, so each
   * action must see to that itself.
   */
  run(): unknown;
}

export function ChatMenu() {
  const theme = useTheme();
  const [isOpen, setOpen] = useState(false);
  const entries = useEntries();
  return (
    <AnchoredMenu
      anchor={
        <Pressable
          aria-expanded={isOpen}
          aria-label={texts.moreActions}
          hitSlop={5}
          onPress={() => setOpen(true)}
          role="button"
          style={styles.button}
        >
          <Icon color={theme.colors.onSurfaceVariant} size={20} source="dots-vertical" />
        </Pressable>
      }
      contentStyle={[
        styles.menu,
        { backgroundColor: chatTones(theme).raised, borderColor: theme.colors.outlineVariant },
      ]}
      onDismiss={() => setOpen(false)}
      visible={isOpen}
    >
      {entries.map(({ icon, label, disabled, run }) => (
        <AnchoredMenu.Item
          disabled={disabled}
          key={icon}
          leadingIcon={icon}
          onPress={() => {
            // Closing comes before the action, so that the menu is not left open over whatever the
            // action shows, such as another page or sheet.
            setOpen(false);
            run();
          }}
          title={label}
        />
      ))}
    </AnchoredMenu>
  );
}

function useEntries(): Entry[] {
  const { engine, thread, sheet, flow, scroll, newConversation, report, summarize } = useChat();
  const wallet = useWalletEntry();
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  const isInCall = useSignal(engine.state, (chat) => chat.active);
  // Asks only whether there are rows, not for the rows themselves, so the answer stays the same
  // while a transcript grows from one row to many.
  const hasRows = useSignal(engine.state, (chat) => chat.transcript.length > 0);
  const hasSummary = useSignal(engine.state, (chat) => chat.summary.length > 0);
  const lines = useSignal(thread.state, (state) => state.lines);
  const isSending = useSignal(thread.state, (state) => state.isSending);
  const hasEvents = useSignal(flow.state, (state) => state.events.length > 0);
  const maySummarize = !useChatRule(isRestricted);
  // Discarding is offered only while the flow has a task that is not held.
  const mayDiscard = useChatRule(() => flow.state.get().task !== null && !flow.isHeld());
  // The newest reply of the assistant. Without one, both reporting and summarizing are left out.
  const answer = lines.findLast(({ role }) => role === "assistant");

  function toggleSummary() {
    // Reads the sheet at the time of the press, so the switch always turns the present value
    // round.
    changeFields(sheet, { summaryShown: !sheet.get().summaryShown });
    scroll.toEnd();
  }

  function save() {
    // Saving is not awaited; the list scrolls to its end at once, while the save may still be
    // running.
    void engine.onSave();
    scroll.toEnd();
  }

  // Entries appear in this order, and a condition that fails leaves a falsy value in place of its
  // entry. The icon also serves as the React key, so two entries must not share one. During a
  // call, new conversation, summarizing, saving and showing the summary are left out; memory is
  // always offered.
  const entries: (Entry | false | null | undefined)[] = [
    wallet && { icon: "wallet-outline", label: wallet.label, disabled: isBusy, run: wallet.open },
    (lines.length > 0 || hasEvents) &&
      !isInCall && { icon: "plus", label: texts.newConversation, disabled: isSending, run: newConversation },
    mayDiscard && { icon: "close", label: texts.tools.discard, run: flow.discard },
    answer && { icon: "flag-outline", label: texts.reportLast, run: () => report(answer) },
    answer &&
      maySummarize &&
      !isInCall && {
        icon: "text-box-edit-outline",
        label: texts.summarize,
        disabled: isSending || isBusy,
        run: summarize,
      },
    hasRows && !isInCall && { icon: "bookmark-outline", label: texts.saveSummary, run: save },
    hasSummary && !isInCall && { icon: "text-box-outline", label: texts.showSummary, run: toggleSummary },
    { icon: "brain", label: texts.control.memory, run: engine.onMemory },
  ];
  // Removes the falsy places; the type predicate tells TypeScript that only real entries remain.
  return entries.filter((entry): entry is Entry => Boolean(entry));
}

const styles = StyleSheet.create({
  button: { alignItems: "center", height: 38, justifyContent: "center", width: 38 },
  menu: { borderRadius: radius.row, borderWidth: StyleSheet.hairlineWidth },
});

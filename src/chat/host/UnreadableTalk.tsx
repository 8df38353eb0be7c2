import type { PropsWithChildren } from "react";
import { StyleSheet } from "react-native";
import { readWorkflow, WORKFLOW_KEY } from "@/chat/workflow/workflowRecord";
import { readSummary, SUMMARY_KEY } from "@/companion/client/localRecords";
import { COMMAND_DATA_KEY, readCommandData } from "@/companion/memory/commandData";
import { UnreadableWallet } from "@/companion/usage/UnreadableWallet";
import { WALLET_OWNER_KEY } from "@/companion/wallet/walletOwner";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";
import { PARKED_THOUGHTS_STORAGE_KEY, readParkedThoughts } from "@/readiness/vault/parkedThoughts";
import { useChat } from "./ChatContext";

const texts = appStrings.unreadable;

/** Every request needs the first three, so one that can't be read would fail them all. */
const PARTS = [
  { key: WORKFLOW_KEY, words: texts.conversation, read: readWorkflow },
  { key: COMMAND_DATA_KEY, words: texts.memory, read: readCommandData },
  { key: PARKED_THOUGHTS_STORAGE_KEY, words: texts.parkedThoughts, read: readParkedThoughts },
  { key: SUMMARY_KEY, words: texts.summary, read: readSummary },
];

/** What stands in the way of talking to the companion, one thing after the other; without that, its children. */
export function UnreadableTalk({ children }: PropsWithChildren) {
  const { engine } = useChat();
  const unreadable = useSignal(unreadableRecords);
  if (unreadable.has(WALLET_OWNER_KEY))
    return <UnreadableWallet onRetry={engine.onRetry} style={styles.notice} />;
  const part = PARTS.find(({ key }) => unreadable.has(key));
  if (!part) return children;
  return (
    <UnreadableNotice
      onRetry={() => void part.read().catch(() => undefined)}
      records={[part.key]}
      style={styles.notice}
      words={part.words}
    />
  );
}

const styles = StyleSheet.create({ notice: { marginHorizontal: space.sm, marginTop: space.xxs } });

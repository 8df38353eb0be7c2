/*
 * Shows one notice for two stored records, the vault and the parked thoughts, with a retry that
 * goes through the vault's actions.
 */
import type { StyleProp, ViewStyle } from "react-native";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";
import { PARKED_THOUGHTS_STORAGE_KEY } from "./parkedThoughts";
import { useThoughtVaultActions } from "./ThoughtVaultProvider";
import { THOUGHT_VAULT_STORAGE_KEY } from "./thoughtVaultRecord";

const texts = appStrings.unreadable;
const RECORDS = [THOUGHT_VAULT_STORAGE_KEY, PARKED_THOUGHTS_STORAGE_KEY];

/** In place of thoughts that could not be read. */
export function VaultNotice({ style }: { style?: StyleProp<ViewStyle> }) {
  const { retryLoad } = useThoughtVaultActions();
  const unreadable = useSignal(unreadableRecords);
  // True only when the parked thoughts alone are unreadable, so the notice can speak of those and
  // not alarm the user about the saved ones. If both fail, the wider wording is used.
  const isVaultSafe =
    unreadable.has(PARKED_THOUGHTS_STORAGE_KEY) && !unreadable.has(THOUGHT_VAULT_STORAGE_KEY);
  return (
    <UnreadableNotice
      onRetry={retryLoad}
      records={RECORDS}
      style={style}
      words={isVaultSafe ? texts.parkedThoughts : texts.thoughts}
    />
  );
}

import type { StyleProp, ViewStyle } from "react-native";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { appStrings } from "@/core/texts/appStrings";
import { PARKED_THOUGHTS_STORAGE_KEY } from "./parkedThoughts";
import { useThoughtVaultActions } from "./ThoughtVaultProvider";
import { THOUGHT_VAULT_STORAGE_KEY } from "./thoughtVaultRecord";

const RECORDS = [THOUGHT_VAULT_STORAGE_KEY, PARKED_THOUGHTS_STORAGE_KEY];

/** In place of thoughts that could not be read. */
export function VaultNotice({ style }: { style?: StyleProp<ViewStyle> }) {
  const { retryLoad } = useThoughtVaultActions();
  return (
    <UnreadableNotice
      onRetry={retryLoad}
      records={RECORDS}
      style={style}
      words={appStrings.unreadable.thoughts}
    />
  );
}
